import { Quaternion, Vector3 } from 'three'
import { GhostAnimCfg } from '../../core/names/AnimCfg'
import { EntityType, PatternType } from '../../core/names/MatchEnums'
import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { forward } from '../../engine/scene/transform'
import { GameMgr } from '../../match/GameMgr'
import { SoulMeter } from './SoulMeter'

/** The last part of a turn closes this share of the rest each tick. */
const TURN_END_SHARE = 1 / 3

const facing = new Vector3()
const direction = new Vector3()

/** What becomes of a role by itself: it turns, is hated, or its time runs out. */
export class StateSystem extends SoulMeter {
  /** A ghost hates this human, or has not long ago. */
  haveRedFlags = false
  /** How long that lasts after the last hatred, in ms, and for how long it has. */
  redFlagsTime = 10_000
  delayRedFlagsTime = 0

  /** Ids of the ghosts who see and who hear the player's human. */
  readonly beseen = new Set<number>()
  readonly behear = new Set<number>()

  /** Ms between two draws whether a bot is brave. */
  cautionTime = 7000
  private cautionTimer = 0

  /** When the life of a summoned ghost began, 0 before, and how long it has lasted, in ms. */
  startRunTimer = 0
  runTime = 0

  /** Ticks left of the current turn; 0 begins a new one. */
  moveRotationTime = 0
  /** The last rotation that was one: see `checkRotation`. */
  readonly lastQuater = new Quaternion()

  override _update(): void {
    this.checkRotation()
    const { inPattern, isMainRole, lifeTime, roleData } = this.entity
    if (inPattern === PatternType.Guide) return
    if (lifeTime > 0) this.updateLifeTime()
    if (roleData.type !== EntityType.Player) return
    this.hasFallen &&= this.isFall
    if (isMainRole) {
      this.updateSoulMeter()
      GameMgr.instance.gameViewMgr?.showRoleHintTip(this.beseen.size > 0, this.behear.size > 0)
    } else this.rollDeed()
    if (this.detectiveTime > 0) this.detectiveTime -= engine.timer.delta
    this.updateRedFlags()
  }

  // ---- Turning

  /** Turns a little toward a point; call it every tick, with `moveRotationTime` at 0 for a new point. */
  AiRotationEuler(point: Vector3): void {
    const angle = this.angleTo(point)
    const size = Math.abs(angle)
    const { veerSpeed } = this.entity.roleData.cfg
    if (this.moveRotationTime === 0) this.moveRotationTime = (size * TICKS_A_SECOND) / veerSpeed
    if (size < 1) return
    if (this.moveRotationTime <= 2) this.turn(angle * TURN_END_SHARE)
    else this.turn(angle / this.moveRotationTime--)
  }

  /** Turns to face a point at once. */
  AiPickPropRotationEuler(point: Vector3): void {
    this.turn(this.angleTo(point))
  }

  /** Degrees from where the model faces to a point, to the left above 0; 0 for the role's own place. */
  private angleTo(point: Vector3): number {
    const { sp } = this.entity
    forward(sp, facing).negate()
    direction.subVectors(point, sp.position)
    const across = facing.z * direction.x - facing.x * direction.z
    const ahead = facing.x * direction.x + facing.z * direction.z
    return Utils.RadToDeg(Math.atan2(across, ahead))
  }

  private turn(degrees: number): void {
    this.entity.sp.rotateY(Utils.DegToRad(degrees))
  }

  /** A pose that went wrong lasts no longer than a tick. */
  checkRotation(): void {
    const { sp, bttree } = this.entity
    const { x, y, z, w } = sp.quaternion
    if (Number.isNaN(x + y + z + w)) {
      sp.quaternion.copy(this.lastQuater)
      bttree.reset()
      return
    }
    this.lastQuater.copy(sp.quaternion)
    if (x < 0) sp.quaternion.x = 0
  }

  // ---- Summoned ghosts

  private updateLifeTime(): void {
    const { now } = engine.timer
    if (this.startRunTimer === 0) this.startRunTimer = now
    this.runTime = now - this.startRunTimer
    if (this.runTime / 1000 <= this.entity.lifeTime) return
    this.runTime = this.startRunTimer = 0
    this.onLifeTimeOver()
  }

  /** The ghost leaves until it is summoned again. */
  onLifeTimeOver(): void {
    const { entity } = this
    entity.hatredSystem.resetAllHatredValue()
    entity.hatredSystem.target = null
    entity.canOverlap = false
    entity.sp.visible = false
    entity.bttree.reset()
    // The next summon begins with none of it.
    entity.bttree.database.setData('SelSkill', null)
    entity.skillSystem.forgetHits()
    entity.attrSystem.removeAllBuff()
    entity.playAni(GhostAnimCfg.stand, false, 0, false, true)
    entity.setPause(true)
    if (entity._callIndex > 0) GameMgr.instance.gameViewMgr?.removeCallMonsterItem(entity._callIndex)
  }

  // ---- Courage and fear

  private rollDeed(): void {
    this.cautionTimer += engine.timer.delta
    if (this.cautionTimer < this.cautionTime) return
    this.cautionTimer = 0
    const drawn = Utils.RandomNum(...CfgMgr.instance.getDeedDecisionCfg().deedDecisionRollSection.value)
    this.deedRollPassed = drawn <= this.entity.attrSystem.braveIndex
  }

  updateRedFlags(): void {
    if (this.hasLeft || this.isAbsorb || this.isFall) return
    if (this.isHated()) {
      this.haveRedFlags = true
      this.delayRedFlagsTime = 0
    } else if (this.haveRedFlags) {
      this.delayRedFlagsTime += engine.timer.delta
      this.haveRedFlags = this.delayRedFlagsTime < this.redFlagsTime
    }
  }

  /** Hidden ghosts count only for who looks for spirits. */
  private isHated(): boolean {
    for (const { hatredSystem, isShown } of GameMgr.instance.monsterCampEntitys) {
      if (!isShown && !this.isExploring) continue
      if (hatredSystem.getTotalHatredByIndex(this.entity._index) > 0) return true
    }
    return false
  }
}
