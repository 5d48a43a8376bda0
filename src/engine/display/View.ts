import { Box } from './Box'

/** Root of screens and widgets. One that stands on the stage itself takes all taps on its rectangle. */
export class View extends Box {
  override takesTaps(): boolean {
    return (
      super.takesTaps() ||
      (this.mouseEnabled === undefined && this.parent !== null && this.parent === this.stage)
    )
  }
}
