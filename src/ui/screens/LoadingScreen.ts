import { screen } from '../../core/UIBaseView'
import { engine } from '../../engine/engine'
import { loadingViewLayout } from '../layouts/loadingViewLayout'

const BAR_WIDTH = 1310
/** Files often come all at once: the bar takes this long for its whole way, so that it is seen to move. */
const BAR_MS = 1200
/** Something of the bar is seen from the beginning. */
const LEAST_WIDTH = 10

/** A bar that fills while the game loads. */
export class LoadingScreen extends screen(loadingViewLayout) {
  override onAwake(): void {
    this.fitNarrowStage(this.box_content)
  }

  protected onProgress(share: number): void {
    const width = Math.max(LEAST_WIDTH, share * BAR_WIDTH)
    engine.tweens.clear(this.proImg)
    engine.tweens.to(this.proImg, { width }, (Math.abs(width - this.proImg.width) / BAR_WIDTH) * BAR_MS)
  }
}
