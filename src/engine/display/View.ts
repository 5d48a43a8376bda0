import { Box } from './Box'

/** Root of screens and widgets. One that stands on the stage itself takes all taps on its rectangle. */
export class View extends Box {
  override takesTaps(): boolean {
    const isScreen = this.mouseEnabled === undefined && !this.mouseThrough && this.parent === this.stage
    return super.takesTaps() || (isScreen && this.stage !== null)
  }
}
