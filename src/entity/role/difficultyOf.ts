import { EntityType, PatternType } from '../../core/names/MatchEnums'
import { PlayerData } from '../../data/player/PlayerData'
import type { DifficultyStep } from '../../data/tables/match'
import type { RoleEntity } from './RoleEntity'

/** Ghosts that hunt the player sense and reach as far as his wins and losses say; undefined when nothing changes. */
export function difficultyOf({ inPattern, roleData }: RoleEntity): DifficultyStep | undefined {
  const isGhost = roleData.type === EntityType.Monster || roleData.type === EntityType.Boss
  return inPattern === PatternType.HiderIII && isGhost ? PlayerData.instance.getDifficultyStep() : undefined
}
