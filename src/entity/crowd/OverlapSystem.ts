import { EntityType } from '../../core/names/MatchEnums'
import type { RoleEntity } from '../role/RoleEntity'
import { WorldSystem } from './WorldSystem'

/** Closer than this, squared, two roles touch. */
const TOUCH = 0.5

/** Measures how far apart all roles are, and tells each who touches it. */
export class OverlapSystem extends WorldSystem {
  /** Every role of the match, each at its `_globalIndex`. */
  private entitys: readonly RoleEntity[] = []
  /** `_globalIndex` of the player's role. When he is out, or only bots play, a human stands for him who is not. */
  mainRoleIndex = 0
  /** Distance squared of roles i and j, i < j, at i + j(j - 1) / 2. */
  private readonly distances: number[] = []

  setEntitys(entitys: readonly RoleEntity[]): void {
    this.entitys = entitys
  }

  /** Distance squared after the last tick; undefined for a role and itself. */
  getTargetDis(a: RoleEntity, b: RoleEntity): number | undefined {
    if (a._globalIndex === b._globalIndex) return
    const low = Math.min(a._globalIndex, b._globalIndex)
    const high = Math.max(a._globalIndex, b._globalIndex)
    return this.distances[(high * (high - 1)) / 2 + low]
  }

  override update(): void {
    const { entitys, distances } = this
    if (entitys[this.mainRoleIndex]?.stateSystem.hasLeft) this.mainRoleIndex = entitys.findIndex(isHumanHere)
    const { mainRoleIndex } = this
    let pair = 0
    for (let j = 1; j < entitys.length; j++) {
      const second = entitys[j] as RoleEntity
      for (let i = 0; i < j; i++) {
        const first = entitys[i] as RoleEntity
        const distance = first.sp.position.distanceToSquared(second.sp.position)
        distances[pair++] = distance
        if (i === mainRoleIndex) tellDistance(second, first, distance)
        else if (j === mainRoleIndex) tellDistance(first, second, distance)
        if (distance < TOUCH && first.canOverlap && second.canOverlap) {
          first.addOverLap(second._globalIndex)
          second.addOverLap(first._globalIndex)
        } else {
          first.removeOverLap(second._globalIndex)
          second.removeOverLap(first._globalIndex)
        }
      }
    }
  }
}

const isHumanHere = ({ roleData, stateSystem }: RoleEntity) =>
  roleData.type === EntityType.Player && !stateSystem.hasLeft

function tellDistance(role: RoleEntity, mainRole: RoleEntity, distance: number): void {
  role.mainRoledisquart = distance
  role.mainRoleDisY = Math.abs(role.sp.position.y - mainRole.sp.position.y)
}
