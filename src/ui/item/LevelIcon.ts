import { screen } from '../../core/UIBaseView'
import { levelIconLayout } from '../layouts/levelIconLayout'

/** The badge of a level. */
export class LevelIcon extends screen(levelIconLayout) {}
