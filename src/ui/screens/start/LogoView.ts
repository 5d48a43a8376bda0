import { loadOrAsk } from '../../../core/screen/loadOrAsk'
import { screen } from '../../../core/screen/UIBaseView'
import { ViewTable } from '../../../core/screen/ViewTable'
import { engine } from '../../../engine/engine'
import { changeScreen } from '../../changeScreen'
import { logoViewLayout } from '../../layouts/logoViewLayout'
import { picturesOf } from '../../picturesOf'

/** The makers' sign, the first thing that is seen. */
export class LogoView extends screen(logoViewLayout) {
  override onAwake(): void {
    engine.timer.sequence(this, async () => {
      // No screen was there before to load it.
      await engine.timer.when(loadOrAsk(picturesOf(ViewTable.LogoView)), this)
      changeScreen(this, ViewTable.LoadingView, { cover: [500, 1500], uncover: [300, 500] })
      // The network need not rest meanwhile.
      for (const next of [ViewTable.LoadingView, ViewTable.EnterView])
        await engine.loader.load(picturesOf(next))
    })
  }
}
