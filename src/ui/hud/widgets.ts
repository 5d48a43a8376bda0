import type { ClassTable } from '../../engine/ClassRegistry'
import { DebugBtn } from './DebugBtn'
import { GameView } from './GameView'
import { GuideView } from './GuideView'
import { Rocker } from './Rocker'

/** The HUD and its widgets by the keys under which layouts and `ViewTable` name them. */
export const widgets: ClassTable = {
  'script/GameView': GameView,
  'script/GuideView': GuideView,
  'script/component/DebugBtn': DebugBtn,
  'script/component/Rocker': Rocker,
}
