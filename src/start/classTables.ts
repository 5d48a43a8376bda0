import { combatClasses } from '../combat/combatClasses'
import type { ClassTable } from '../engine/ClassRegistry'
import { widgets } from '../ui/hud/widgets'
import { items } from '../ui/item/items'
import { layouts } from '../ui/layouts/layouts'
import { screens } from '../ui/screens/screens'

/** Everything that the game finds by its name. */
export const classTables: readonly ClassTable[] = [layouts, items, widgets, screens, combatClasses]
