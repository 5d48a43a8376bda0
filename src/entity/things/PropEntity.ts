import { type Object3D, Vector3 } from 'three'
import { PropKind } from '../../core/names/MatchEnums'
import type { ElementRelevantCfg } from '../../data/tables/combat'
import type { PropCfg } from '../../data/tables/goods'
import type { SkillData } from '../body/SkillData'
import type { RoleEntity } from '../role/RoleEntity'
import { TreasureBoxState } from './MapObjectState'
import { recoverNode } from './recoverNode'
import type { TreasureBoxView } from './TreasureBoxView'

/** Ids of jewels are those of their elements plus this. */
const FIRST_JEWEL = 100

/** A jewel or another prop: in a box, on the ground or in somebody's hands. */
export class PropEntity {
  type = PropKind.Jewel
  cfg!: Readonly<PropCfg | ElementRelevantCfg>
  sp: Object3D | null = null
  /** Slot of who carries it. */
  _index = 0
  owener: RoleEntity | null = null
  /** The box that hides it. */
  bindTreasure: TreasureBoxView | null = null
  readonly dropSpot = new Vector3()
  pickEffect: Object3D | null = null
  /** The skill that it gives... */
  skillData: SkillData | null = null
  /** ...or the normal attack. */
  nomorskillData: SkillData | null = null

  /** 1 to 5 for a jewel, 0 for all else. */
  get elementType(): number {
    return this.type === PropKind.Jewel ? this.cfg.id - FIRST_JEWEL : 0
  }

  setVisible(visible: boolean): void {
    if (this.sp) this.sp.visible = visible
  }

  bindOwener(role: RoleEntity): void {
    this.owener = role
    this.bindTreasure = null
  }

  unBindOwener(): void {
    this.owener = null
  }

  canPick(): boolean {
    return !this.owener && (!this.bindTreasure || this.bindTreasure.state === TreasureBoxState.Opened)
  }

  recover(): void {
    if (this.sp) recoverNode(this.sp)
    if (this.pickEffect) recoverNode(this.pickEffect)
    this.sp = this.pickEffect = null
  }
}
