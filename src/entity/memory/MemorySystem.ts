import type { Vector3 } from 'three'
import { EntityType, GhostStage, PatternType } from '../../core/names/MatchEnums'
import { distanceSquared } from '../../core/space/nearest'
import { RangeDetect } from '../../core/space/RangeDetect'
import { Util3D } from '../../core/space/Util3D'
import { Vec3 } from '../../core/space/Vec3'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { forward } from '../../engine/scene/transform'
import { GameMgr } from '../../match/GameMgr'
import { isSightBlocked } from '../hatred/isSightBlocked'
import type { RoleEntity } from '../role/RoleEntity'
import { MachineState, SelectState } from '../things/MapObjectState'
import { setTarget } from './claims'
import { Knowledge } from './Knowledge'
import { claimantOf, isTaken } from './MState'

/** Ticks between two looks at the other camp. */
const LOOK_INTERVAL = 20
const SIGHT_RADIUS = 10
const SIGHT_HALF_ANGLE = 80
/** Ghosts on another storey are not noticed. */
const STOREY_HEIGHT = 2.5

// Distances squared
/** So near to a soul or pedestal, a role sees what is the matter with it. */
const NEAR = 3
/** Of several who want a soul, the nearest within this distance has it. */
const AT_SOUL = 0.6
const PEDESTAL_SEEN = 225

/** An ordered door is given up from so far. */
const DOOR_LEFT = 2

const facing = new Vec3()

/**
 * What a human finds out as the match goes on. A bot acts on this only: it believes a soul to be free until it
 * comes near enough to see otherwise, and forgets a ghost after a while.
 */
export class MemorySystem extends Knowledge {
  /** The ghost that this human remembers. */
  selfEnemyTargets: RoleEntity | null = null
  /** Where this role stood when it took notice of its ghost. */
  selfEnemyPos: Vector3 | null = null
  private forgetAt = 0
  /** Who has struck this human unseen. He has not looked round yet. */
  startledBy: RoleEntity | null = null

  /** By `_index` of the other camp: the bot sees that role. */
  readonly isbeOcclusion: boolean[] = []
  /** The same for the player's ghost, but true when something stands between. */
  readonly isbeOcclusioninhide: boolean[] = []
  /** Something stands between the player's human and the wraith. */
  isbeOcclusiononboss = false

  /** Ms until the bot next decides whether it helps somebody. */
  treatCheckTime = 0

  /** Humans who were handed to the player's ghost, the latest first, and where they were then. */
  readonly selfAbsortTargets: RoleEntity[] = []
  readonly selfAbsortCheckPos: Vector3[] = []

  readonly targetHidePointId = this.slot('TargetHidePoint')
  private readonly targetTreasureId = this.slot('TargetTreasure')
  private readonly targetMachineId = this.slot('TargetMahine')
  private readonly targetTreatId = this.slot('TreatTarget')
  private readonly targetDoorId = this.slot('TargetcanConDoor')
  private readonly escapePointId = this.slot('TargetEscapePoint')

  override _update(): void {
    const { inPattern, isMainRole, roleData } = this.entity
    if (inPattern === PatternType.Guide) return
    if (roleData.type === EntityType.Player) this.noticeGhosts()
    if (isMainRole) {
      this.giveUpDoor()
      return
    }
    this.updateTargetTreasure()
    this.updateTargetMachine()
    this.lookAtMachines()
  }

  // ---- What is the matter with the bot's target

  private updateTargetTreasure(): void {
    const { propBoxTotal, propBoxOpened } = GameMgr.instance
    if (propBoxTotal <= propBoxOpened) return
    const box = this.read(this.targetTreasureId)
    const copy = box && this.selfTreasureMState[box._index]
    if (!copy) return
    const { record } = box
    const { position } = box.enterPointCfg
    if (record.state !== SelectState.CanSelect && record.state !== SelectState.NotDetected) {
      if (!box.prop && distanceSquared(this.entity.sp.position, position) <= NEAR) copy.state = record.state
      return
    }
    if (record.lockArr.length < 2) return
    let least = AT_SOUL
    let first: number | null = null
    for (const claimant of record.lockArr) {
      const role = this.roleOf(claimant)
      const away = role ? distanceSquared(role.sp.position, position) : least
      if (away >= least) continue
      least = away
      first = claimant
    }
    if (first !== null && first !== claimantOf(this.entity)) copy.state = SelectState.SomeOneControl
  }

  private roleOf(claimant: number): RoleEntity | undefined {
    return claimant < 0 ? GameMgr.instance.monsterCampEntitys[-1 - claimant] : this.playerEntitys[claimant]
  }

  private updateTargetMachine(): void {
    const machine = this.read(this.targetMachineId)
    if (machine?.state === MachineState.triggered) {
      setTarget(this.entity, 'TargetMahine', null)
      return
    }
    const copy = machine && this.selfMachineMState[machine._index]
    if (!copy || copy.state === SelectState.NotDetected) return
    const isNear = distanceSquared(this.entity.sp.position, machine.enterPointCfg.position) <= NEAR
    copy.state =
      isNear && isTaken(machine.record, this.entity) ? SelectState.SomeOneControl : SelectState.CanSelect
  }

  /**
   * The bot learns of every unlocked pedestal that it passes, whatever the player sees of it, and gives up one that
   * others light.
   */
  private lookAtMachines(): void {
    for (const record of this.machineMState) {
      const { entity: machine, state, _index } = record
      if (state === SelectState.NotDetected) continue
      if (Util3D.distancePointXZ(machine.checkPos, this.entity.sp.position) >= PEDESTAL_SEEN) continue
      this.selfMachineMState[_index] ??= record.clone()
      if (machine !== this.read(this.targetMachineId) || !isTaken(record, this.entity)) continue
      setTarget(this.entity, 'TargetMahine', null)
      this.entity.bttree.reset()
    }
  }

  /** The player has ordered a door and then run on: others may have it. */
  private giveUpDoor(): void {
    const door = this.read(this.targetDoorId)
    if (!door || this.entity.stateSystem.isControlDoors) return
    if (door.checkPos.distanceTo(this.entity.sp.position) > DOOR_LEFT) {
      setTarget(this.entity, 'TargetcanConDoor', null)
    }
  }

  // ---- Who needs help

  /** A human who knows his ghost cries for help when it hits him. */
  onBeAttacked(attacker: RoleEntity): void {
    if (!this.selfEnemyTargets) {
      this.startledBy = attacker
      return
    }
    this.updateEnemyTargets(attacker)
    this.forgetCall(this.entity)
    this.rescueEntitys.push(this.entity)
  }

  forgetCall(caller: RoleEntity): void {
    const place = this.rescueEntitys.lastIndexOf(caller)
    if (place >= 0) this.rescueEntitys.splice(place, 1)
  }

  // ---- The ghost that the human remembers

  private noticeGhosts(): void {
    if (this.selfEnemyTargets && engine.timer.now >= this.forgetAt) this.clearEnemyInfor()
    const { position } = this.entity.sp
    for (const ghost of GameMgr.instance.monsterCampEntitys) {
      if (!this.isbeOcclusion[ghost._index] || !ghost.isShown) continue
      if (Math.abs(ghost.sp.position.y - position.y) < STOREY_HEIGHT) this.updateEnemyTargets(ghost)
    }
    // Who runs to help somebody knows what he runs into.
    const known = this.read(this.targetTreatId)?.memorySystem.selfEnemyTargets
    if (known) this.updateEnemyTargets(known)
  }

  /** A small ghost gives way to the boss, never the boss to a small ghost. */
  updateEnemyTargets(ghost: RoleEntity): void {
    const { type } = ghost.roleData
    if (type === EntityType.Puppet) return
    if (this.selfEnemyTargets?.roleData.type === EntityType.Boss && type !== EntityType.Boss) return
    this.selfEnemyTargets = ghost
    this.startledBy = null
    this.selfEnemyPos ??= new Vec3()
    this.selfEnemyPos.copy(this.entity.sp.position)
    this.regularClearEnemyInfor()
  }

  /** From now on it takes its time to forget. */
  regularClearEnemyInfor(): void {
    const seconds = CfgMgr.instance.getGlobalCfg().disappearTimeTofinishChase.value / 2
    this.forgetAt = engine.timer.now + seconds * 1000
  }

  clearEnemyInfor(): void {
    this.selfEnemyTargets = null
  }

  // ---- Looking at the other camp

  startCheckTarget(targets: readonly RoleEntity[]): void {
    engine.timer.frameLoop(LOOK_INTERVAL, this, this.onCheckTargetByRayCast, [targets])
  }

  stopCheckTarget(): void {
    engine.timer.clear(this, this.onCheckTargetByRayCast)
  }

  removeTime(): void {
    this.isgameend = true
  }

  onCheckTargetByRayCast(targets: readonly RoleEntity[]): void {
    const { entity } = this
    for (const target of targets) {
      if (!entity.isMainRole) this.isbeOcclusion[target._index] = this.sees(target)
      else if (target.isPhase === GhostStage.Wraith) this.isbeOcclusiononboss = isSightBlocked(entity, target)
      else this.isbeOcclusioninhide[target._index] = isSightBlocked(entity, target)
    }
  }

  private sees(target: RoleEntity): boolean {
    const { sp } = this.entity
    const place = target.sp.position
    // Who flees looks over his shoulder.
    const halfAngle = this.read(this.escapePointId) ? 180 : SIGHT_HALF_ANGLE
    return (
      target.isShown &&
      RangeDetect.sectorRangeDectect(forward(sp, facing), sp.position, place, SIGHT_RADIUS, halfAngle) &&
      !isSightBlocked(this.entity, target)
    )
  }

  // ---- Humans for the player's ghost to drain

  /** False when it has been handed over already. */
  addAbsortTarget(human: RoleEntity): boolean {
    if (this.indexOfAbsortTarget(human) >= 0) return false
    this.selfAbsortTargets.unshift(human)
    this.selfAbsortCheckPos.unshift(human.sp.position.clone())
    return true
  }

  removeAbsortTarget(human: RoleEntity): void {
    const index = this.indexOfAbsortTarget(human)
    if (index < 0) return
    this.selfAbsortTargets.splice(index, 1)
    this.selfAbsortCheckPos.splice(index, 1)
  }

  indexOfAbsortTarget(human: RoleEntity): number {
    return this.selfAbsortTargets.indexOf(human)
  }
}
