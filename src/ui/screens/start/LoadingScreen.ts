import { screen } from '../../../core/screen/UIBaseView'
import { engine } from '../../../engine/engine'
import { loadingViewLayout } from '../../layouts/loadingViewLayout'

const BAR_WIDTH = 1310
/** Files often come all at once: the bar takes this long for its whole way, so that it is seen to move. */
const BAR_MS = 1200
/** The picture comes nearer, so slowly that one hardly sees it. */
const NEARER = 1.06
const NEARER_MS = 15_000

/** A bar that fills while the game loads. */
export class LoadingScreen extends screen(loadingViewLayout) {
  override onAwake(): void {
    this.fitNarrowStage(this.box_content)
    engine.tweens.to(this.bg, { scaleX: NEARER, scaleY: NEARER }, NEARER_MS)
  }

  /** The bar waits where it stands for a progress that is behind it: it never goes back. */
  protected onProgress(share: number): void {
    const width = Math.max(this.proImg.width, share * BAR_WIDTH)
    engine.tweens.clear(this.proImg)
    engine.tweens.to(this.proImg, { width }, ((width - this.proImg.width) / BAR_WIDTH) * BAR_MS)
  }
}
