import type { Mesh, Object3D } from 'three'
import type { RoleEntity } from '../entity/RoleEntity'

// What a match holds of rooms that do not stand yet, as far as the match itself looks at it. Each goes when
// the class of that name comes.

export type PatternMgr = object

/** The HUD. */
export interface GameViewMgr {
  showPropBtnAllMask(locked: boolean): void
  showRedScreenEffect(show: boolean): void
  showWarnScreenEffect(): void
  /** Whether the player's human is seen, and heard. */
  showRoleHintTip(seen: boolean, heard: boolean): void
  /** Toward a human whom the player's ghost may hear. */
  showTargetIndication(index: number, self: RoleEntity, target: RoleEntity, inRange: boolean): void
  removeCallMonsterItem(callIndex: number): void
  showModelNumDebug(a?: number, b?: number, c?: number, d?: number): void
  view: {
    buffBox: {
      setBuffNum(count: number): void
      setBuffIcon(place: number, picture: string): void
      setBuffMaskPro(place: number, share: number): void
    }
  }
}

export interface MapMgr {
  recoverEffect(effect: Object3D): void
  /** Makes the looks of all models of a name, from the mesh of one of them. */
  initRoleMat(model: string, skin: Mesh): void
}
