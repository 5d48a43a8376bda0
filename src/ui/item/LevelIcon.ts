import { screen } from '../../core/screen/UIBaseView'
import { levelIconLayout } from '../layouts/levelIconLayout'

/** The badge of a level. */
export class LevelIcon extends screen(levelIconLayout) {}
