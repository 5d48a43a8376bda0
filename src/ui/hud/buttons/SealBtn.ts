import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { countdownParts } from '../Countdown'

/** Width and height of a button's place. */
export const SEAL = 128
const MIDDLE = { x: SEAL / 2, y: SEAL / 2 } as const

const SCALE = [
  { index: 0, value: 0, tween: true },
  { index: 3, value: 1.1, tween: true },
  { index: 5, value: 1 },
] as const
const ALPHA = [
  { index: 0, value: 0, tween: true },
  { index: 3, value: 1 },
] as const

/** A round seal. When it appears it pops in, and light flares up behind it. */
const sealLayout = {
  type: 'View',
  props: { width: SEAL, height: SEAL, visible: false },
  child: [
    {
      type: 'View',
      props: { var: 'shine_ani', runtime: 'ui.ani.DcBtn_efUI', ...MIDDLE, scaleX: 0.5, scaleY: 0.5 },
    },
    {
      type: 'Box',
      compId: 3,
      props: { var: 'btn', width: SEAL, height: SEAL, ...MIDDLE, anchorX: 0.5, anchorY: 0.5 },
      child: [
        { type: 'Image', props: { var: 'skillIcon', centerX: 0, centerY: 0 } },
        ...countdownParts(SEAL, 28),
      ],
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 30,
      nodes: [{ target: 3, keyframes: { scaleX: SCALE, scaleY: SCALE, alpha: ALPHA } }],
    },
  ],
} as const satisfies LayoutRecord

/** What an icon leaves free around its ring, as a share of its width. */
const RIM = 0.045

/** A round button. However often it is shown, it appears once. */
export abstract class SealBtn extends layout(sealLayout) {
  setIcon(skin: string, size = this.skillIcon.width): void {
    this.skillIcon.skin = skin
    this.skillIcon.width = this.skillIcon.height = size
    this.skillMask.radius = size * (0.5 - RIM)
  }

  showBtn(show: boolean): void {
    if (show === this.visible) return
    this.visible = show
    for (const animation of [this.ani1, this.shine_ani.ani1]) {
      if (show) animation.play()
      else animation.stop()
    }
  }

  /** Idle and hidden. */
  abstract resetBtnState(): void
}
