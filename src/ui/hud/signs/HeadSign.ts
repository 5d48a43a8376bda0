import { layout } from '../../../engine/layout/layout'

const MIDDLE = { anchorX: 0.5, anchorY: 0.5 } as const

/** A small head that shows where its role is, in a frame that says why it shows. */
export class HeadSign extends layout({
  type: 'View',
  props: { visible: false },
  child: [
    { type: 'Image', props: { var: 'frame', ...MIDDLE } },
    { type: 'Image', props: { var: 'headicon', ...MIDDLE, width: 52, height: 52 } },
  ],
}) {
  /** Tick in which somebody asked for it. */
  asked = 0

  get skin(): string {
    return this.frame.skin
  }
  set skin(path: string) {
    this.frame.skin = path
  }

  moveTo({ x, y }: { x: number; y: number }): void {
    this.x = x
    this.y = y
  }
}
