import { Vector3 } from 'three'
import { RangeDetect } from '../core/space/RangeDetect'
import { forward } from '../engine/scene/transform'
import type { RoleEntity } from '../entity/role/RoleEntity'
import { GameMgr } from '../match/GameMgr'

// Whom a blow reaches.

const axis = new Vector3()

/** The other one stands in the sector that opens where the role looks. */
export function isAhead(
  { sp }: RoleEntity,
  other: RoleEntity,
  radius: number,
  halfAngle: number,
  offset = 0,
): boolean {
  return RangeDetect.sectorRangeDectect(
    forward(sp, axis),
    sp.position,
    other.sp.position,
    radius,
    halfAngle,
    offset,
  )
}

/** The other one stands in the same sector at the role's back. */
export function isBehind({ sp }: RoleEntity, other: RoleEntity, radius: number, halfAngle: number): boolean {
  const back = forward(sp, axis).negate()
  return RangeDetect.sectorRangeDectect(back, sp.position, other.sp.position, radius, halfAngle)
}

/** A small ghost that waits to be summoned is nowhere, though it has a place. */
export const ghostsOnStage = (): RoleEntity[] =>
  GameMgr.instance.monsterCampEntitys.filter(({ canOverlap }) => canOverlap)

export function nearestTo({ sp }: RoleEntity, others: readonly RoleEntity[]): RoleEntity | null {
  let nearest: RoleEntity | null = null
  let least = Infinity
  for (const other of others) {
    const distance = sp.position.distanceToSquared(other.sp.position)
    if (distance >= least) continue
    least = distance
    nearest = other
  }
  return nearest
}
