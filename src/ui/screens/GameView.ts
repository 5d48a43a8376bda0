import { screen } from '../../core/UIBaseView'
import { gameViewLayout } from '../layouts/gameViewLayout'

/** The HUD of all matches. It opens once and is hidden between them. */
export class GameView extends screen(gameViewLayout) {}
