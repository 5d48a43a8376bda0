import type { ClassTable } from '../../engine/ClassRegistry'
import { LevelIcon } from './LevelIcon'

/** Cells and counters of the menus by the keys under which layouts name them. */
export const items: ClassTable = {
  'script/component/LevelIcon': LevelIcon,
}
