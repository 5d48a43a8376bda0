import type { AttrName } from '../core/MatchEnums'

/** A role of the match, as far as trees and the match itself look at it. */
export interface RoleEntity {
  attrSystem: {
    getData(name: AttrName): number
    hasBuff(buffId: number): boolean
  }
  skillSystem: {
    /** Skills that hit the role and are not settled yet. */
    beAttkSkills: readonly object[]
    lastBeAttkSkill: object | null
  }
  stateSystem: {
    isDead: boolean
    isPuppet: boolean
    isCallFlider: boolean
  }
  destroy(): void
}
