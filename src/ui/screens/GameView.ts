import { screen } from '../../core/screen/UIBaseView'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import { gameViewLayout } from '../layouts/gameViewLayout'

/** The HUD of all matches. It opens once and is hidden between them. */
export class GameView extends screen(gameViewLayout) {
  /** Fingers that turn the camera begin here. */
  get touchBox(): DisplayNode {
    return this.box_touch
  }
}
