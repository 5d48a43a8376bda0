import type { Object3D } from 'three'
import { BuffId } from '../../core/names/Ids'
import { AttrName } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { GameMgr } from '../../match/GameMgr'
import { EntitySystem } from '../role/EntitySystem'
import type { RoleEntity } from '../role/RoleEntity'
import { AudioHatred } from './AudioHatred'
import { HatredSource } from './HatredSource'
import { VisionHatred } from './VisionHatred'

/**
 * Whom a ghost hates, and how much: it hunts the human whom it hates most. All lists have one place for each
 * human, which is that human's `_index`.
 */
export class HatredSystem extends EntitySystem {
  targets: readonly RoleEntity[] = []
  target: RoleEntity | null = null

  readonly audiHatreds = new AudioHatred(this)
  readonly visionHatreds = new VisionHatred(this)
  /** Nothing feeds these two yet. */
  readonly damageHatreds = new HatredSource(this)
  readonly machineHatreds = new HatredSource(this)
  private readonly sources = [this.audiHatreds, this.visionHatreds, this.damageHatreds, this.machineHatreds]

  totalHatreds: number[] = []
  disToTargets: number[] = []
  heightDiffAbs: number[] = []
  /** Out of the match. */
  targetDead: boolean[] = []
  /** Hides: hatred only fades. */
  isDamping: boolean[] = []
  /** Tick at which that began. */
  dampStartFrame: number[] = []
  /** Ticks until the hatred of the player's human has faded. */
  hideDampFrames = 180

  get targetNum(): number {
    return this.targets.length
  }

  /** The humans of the match, before it begins. */
  setTagets(targets: readonly RoleEntity[]): void {
    this.targets = targets
    this.totalHatreds = targets.map(() => 0)
    this.disToTargets = targets.map(() => Number.POSITIVE_INFINITY)
    this.heightDiffAbs = targets.map(() => 0)
    this.targetDead = targets.map(() => false)
    this.isDamping = targets.map(() => false)
    this.dampStartFrame = targets.map(() => -1)
    this.hideDampFrames = CfgMgr.instance.getEnmityTriggerCfg().enmityTriggerHidingPointDecrement.value
    for (const source of this.sources) source.init()
  }

  override _update(): void {
    this.updateEntityMsg()
  }

  updateEntityMsg(): void {
    for (let i = 0; i < this.targets.length; i++) this.perceive(i, this.targets[i] as RoleEntity)
    const totals = this.totalHatreds
    GameMgr.instance.gameViewMgr?.showModelNumDebug(totals[0], totals[1], totals[2], totals[3])
    this.target = this.getMaxHaredEntity()
  }

  private perceive(i: number, target: RoleEntity): void {
    const { entity, visionHatreds } = this
    const state = target.stateSystem
    this.disToTargets[i] = entity.sp.position.distanceTo(target.sp.position)
    this.heightDiffAbs[i] = Math.abs(entity.sp.position.y - target.sp.position.y)
    this.targetDead[i] = state.hasLeft
    const isHidden = state.isHide || state.isBreath
    if (state.hasLeft || target.attrSystem.getData(AttrName.healthPoint) <= 0) {
      visionHatreds.targetInSight[i] = false
      this.clearTargetHatred(i)
      if (state.hasLeft) entity.visionSystem.removeOrders(entity, target)
      this.showTargetModel(i)
    } else if (isHidden || target.attrSystem.hasBuff(BuffId.Mask)) {
      this.damp(i, isHidden && target.isMainRole)
    } else {
      this.isDamping[i] = false
      for (const source of this.sources) source.updateItem(i)
    }
    this.updateTotalHatredByIndex(i)
    if (!target.isMainRole) return
    mark(state.beseen, entity.id, visionHatreds.targetInSight[i] as boolean)
    mark(state.behear, entity.id, this.getAudiHatredValue(i) > 0)
  }

  /** A bot is forgotten at once, the player's human little by little. */
  private damp(i: number, slowly: boolean): void {
    const { tick } = engine.timer
    if (!this.isDamping[i]) {
      this.isDamping[i] = true
      this.dampStartFrame[i] = tick
      this.markAllDampingValue(i)
    }
    this.visionHatreds.updateRange(i)
    const passed = (tick - (this.dampStartFrame[i] as number)) / this.hideDampFrames
    this.dampingHatredValue(slowly ? Math.max(0, 1 - passed) : 0, i)
  }

  /** The human hated most, the earlier one of equals; null when none is hated. */
  getMaxHaredEntity(): RoleEntity | null {
    let most = 0
    let found: RoleEntity | null = null
    for (let i = 0; i < this.targets.length; i++) {
      const total = this.totalHatreds[i] as number
      if (total <= most) continue
      most = total
      found = this.targets[i] as RoleEntity
    }
    return found
  }

  updateTotalHatredByIndex(i: number): void {
    let total = 0
    for (const { hatredValues } of this.sources) total += hatredValues[i] ?? 0
    this.totalHatreds[i] = total
  }

  getTotalHatredByIndex(i: number): number {
    this.updateTotalHatredByIndex(i)
    return this.totalHatreds[i] as number
  }

  getAudiHatredValue(i: number): number {
    return this.audiHatreds.hatredValues[i] ?? 0
  }

  isTargetInVisionSector(i: number): boolean {
    return this.visionHatreds.targetInRaySector[i] ?? false
  }

  markAllDampingValue(i: number): void {
    for (const source of this.sources) source.markDampingValue(i)
  }

  dampingHatredValue(factor: number, i: number): void {
    for (const source of this.sources) source.damping(factor, i)
  }

  clearTargetHatred(i: number): void {
    for (const source of this.sources) source.clearAllValues(i)
  }

  /** Hates nobody any more; the next tick finds no target. */
  resetAllHatredValue(): void {
    for (const [i, { isMainRole, stateSystem }] of this.targets.entries()) {
      this.clearTargetHatred(i)
      if (!isMainRole) continue
      stateSystem.beseen.delete(this.entity.id)
      stateSystem.behear.delete(this.entity.id)
    }
  }

  /** Shows or hides a human's body, but not what its bones carry, to the player's ghost. */
  showTargetModel(i: number, show = true): void {
    const target = this.targets[i]
    if (!this.entity.isMainRole || !target) return
    const { children } = target.sp
    for (let part = 1; part < children.length; part++) {
      ;(children[part] as Object3D).visible = show || target.attrSystem.hasBuff(BuffId.Revealed)
    }
  }
}

function mark(ids: Set<number>, id: number, present: boolean): void {
  if (present) ids.add(id)
  else ids.delete(id)
}
