/*
 * Picks a place among the 'EscapePathCfg' points by the angle at which it lies to the remembered
 * ghost, and gives null while no ghost is remembered.
 */
import type { Vec3 } from '../../core/space/Vec3'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { nearestPoint, placeOf, pointsBy, pointsOf } from '../moving/wayPoints'

/** Away from the remembered ghost, and neither of the last two places. */
export function getEscapePoint(human: RoleEntity): Vec3 | null {
  const { memorySystem } = human
  const { curEsxapeIndex, lastEsxapeIndex, selfEnemyTargets } = memorySystem
  if (!selfEnemyTargets) return null
  const points = pointsOf(human, 'EscapePathCfg')
  const away = pointsBy(human, points, selfEnemyTargets, (angle) => angle < 90)
  const fresh = away.filter((i) => i !== curEsxapeIndex && i !== lastEsxapeIndex)
  // A negative answer, for no point found, becomes point 0, even if that is one of the last two.
  const index = Math.max(0, nearestPoint(human, points, fresh))
  // Shifted before it is overwritten: last 2 and current 5 become 5 and 7 when 7 is chosen, and 2
  // is allowed again.
  memorySystem.lastEsxapeIndex = curEsxapeIndex
  memorySystem.curEsxapeIndex = index
  return placeOf(points[index])
}

/** On the ghost's side, to turn around there. */
export function getFarUseSkillPoint(human: RoleEntity): Vec3 | null {
  const { selfEnemyTargets } = human.memorySystem
  if (!selfEnemyTargets) return null
  const points = pointsOf(human, 'EscapePathCfg')
  const toward = pointsBy(human, points, selfEnemyTargets, (angle) => angle > 90)
  return placeOf(points[nearestPoint(human, points, toward)])
}
