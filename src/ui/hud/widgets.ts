import type { ClassTable } from '../../engine/ClassRegistry'
import { DebugBtn } from './DebugBtn'
import { Rocker } from './Rocker'

/** Widgets of the HUD by the keys under which layouts name them. */
export const widgets: ClassTable = {
  'script/component/DebugBtn': DebugBtn,
  'script/component/Rocker': Rocker,
}
