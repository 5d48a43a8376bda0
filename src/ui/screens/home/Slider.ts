import type { Image } from '../../../engine/display/Image'
import type { PointerMessage, TouchFollower } from '../../../engine/display/Pointers'
import { engine } from '../../../engine/engine'

/** The knob stands this much right of the filled part's width. */
const KNOB = 40
/** Of the trough: an empty slider still shows a little of its colour. */
const LEAST = 0.01

/** A bar that a finger fills by its knob. */
export class Slider implements TouchFollower {
  private fingerX = 0

  constructor(
    private readonly trough: Image,
    private readonly bar: Image,
    private readonly knob: Image,
    private readonly moved: (width: number) => void,
  ) {
    knob.on('mousedown', this, this.onPress)
  }

  get width(): number {
    return this.bar.width
  }
  set width(width: number) {
    const most = this.trough.width
    this.bar.width = Math.min(most, Math.max(most * LEAST, width))
    this.knob.x = this.bar.width + KNOB
  }

  touchMoved(_touchId: number, stageX: number): void {
    this.width += stageX - this.fingerX
    this.fingerX = stageX
    this.moved(this.width)
  }

  touchEnded(): void {}

  private onPress({ touchId, stageX }: PointerMessage): void {
    this.fingerX = stageX
    engine.stage.follow(touchId, this)
  }
}
