import { MathUtils, Vector3 } from 'three'
import { BTDataName } from '../../core/BTDataName'
import { CollisionGroup } from '../../core/CollisionGroup'
import { GlobalSetting } from '../../core/GlobalSetting'
import { EntityType } from '../../core/MatchEnums'
import { PlayerData } from '../../data/PlayerData'
import { TrackEvent } from '../../data/TrackEvent'
import type { MonsterCfg, RoleCfg } from '../../data/tables'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { forward, localEuler, setLocalEuler } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/RoleEntity'
import type { GameClickStats } from '../../match/GameClickStats'
import { NavMeshMgr } from '../../world/NavMeshMgr'
import { RayCastMgr } from '../../world/RayCastMgr'
import { BTAction } from '../framework/BTAction'
import type { BTDatabase } from '../framework/BTDatabase'
import { BTStatus } from '../framework/BTEnums'
import { Gait } from './Gait'
import { goAround } from './goAround'

/** Speed of the boss with the cheat on. */
const CHEAT_SPEED = 8
/** Fences are felt at this height above the feet. */
const KNEE = 0.4
const TRAIL = 'er_2002_trail_01'

const angles = new Vector3()
const way = new Vector3()
const place = new Vector3()
const knee = new Vector3()
const nextKnee = new Vector3()

/** The player's thumb steers his role. It walks where it faces, and runs out when the thumb lets go. */
export class JoystickMoveAction extends BTAction {
  private entity!: RoleEntity
  private keyBoardInput!: GameClickStats
  private allEntitys!: readonly RoleEntity[]
  private gait!: Gait

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.entity = database.getDataByName(BTDataName.SelfEntity)
    this.keyBoardInput = database.getDataByName(BTDataName.KeyBoradInput)
    this.allEntitys = database.getDataByName(BTDataName.AllEntitys)
    this.gait = new Gait(this.entity)
  }

  override enter(): void {
    const { bossSelfSp, sp, stateSystem } = this.entity
    // Whoever did something else since his last step has no run to end.
    if (stateSystem.isEase) stateSystem.moveV0 = 0
    if (bossSelfSp) bossSelfSp.visible = true
    const trail = this.isBoss && sp.getObjectByName(TRAIL)
    if (trail) trail.visible = true
    const { guideWinTimes, isplayHideFirst } = PlayerData.instance
    if (guideWinTimes >= 3 && !isplayHideFirst) TrackEvent.onceTrackEvent('firstSteps')
  }

  override execute(): BTStatus {
    const { stateSystem } = this.entity
    const { click_SneakBtn } = this.keyBoardInput
    stateSystem.isSneak = click_SneakBtn
    stateSystem.isMove = !click_SneakBtn
    stateSystem.isFaker = false
    if (stateSystem.isEase) this.slowDown()
    else {
      this.speedUp()
      this.turn()
    }
    if (stateSystem.moveV0 <= 0) {
      stateSystem.isEase = false
      return BTStatus.Running
    }
    this.gait.walk(stateSystem.moveV0)
    this.step(stateSystem.moveV0 / TICKS_A_SECOND)
    return BTStatus.Running
  }

  override exit(): void {
    this.entity.stateSystem.isMove = false
    this.entity.stateSystem.isEase = false
  }

  private get isBoss(): boolean {
    return this.entity.roleData.type === EntityType.Boss
  }

  private speedUp(): void {
    const { attrSystem, roleData, stateSystem } = this.entity
    const { runSpeed, sneakAddSpeed, walkAddSpeed, walkSpeed } = roleData.cfg as MonsterCfg & RoleCfg
    const most = (this.isBoss ? runSpeed : walkSpeed) * attrSystem.speedPer
    const gain = stateSystem.isSneak ? sneakAddSpeed : walkAddSpeed
    stateSystem.moveV0 = Math.min(most, stateSystem.moveV0 + gain / TICKS_A_SECOND)
    if (this.isBoss && GlobalSetting.gua) stateSystem.moveV0 = CHEAT_SPEED
  }

  private slowDown(): void {
    const { roleData, stateSystem } = this.entity
    const { stopAddSpeed, walkAddSpeed } = roleData.cfg
    const loss = this.isBoss ? walkAddSpeed : stopAddSpeed
    stateSystem.moveV0 = Math.max(0, stateSystem.moveV0 - loss / TICKS_A_SECOND)
  }

  /** Toward where the joystick points on the screen, the short way round. */
  private turn(): void {
    const { roleData, sp } = this.entity
    const { cameraRtY, rockerDeg } = this.keyBoardInput
    const { x, y, z } = localEuler(sp, angles)
    const most = roleData.cfg.veerSpeed / TICKS_A_SECOND
    const left = MathUtils.euclideanModulo(rockerDeg + cameraRtY - y + 180, 360) - 180
    setLocalEuler(sp, x, y + MathUtils.clamp(left, -most, most), z)
  }

  private step(length: number): void {
    const { sp } = this.entity
    forward(sp, way).negate().setY(0).normalize()
    goAround(this.entity, this.allEntitys, way)
    way.multiplyScalar(length)
    // The ground ends at every wall. What else stands in the way is met by a ray, and walked along too.
    for (let tries = 0; tries < 2; tries++) {
      NavMeshMgr.instance.walk(place.copy(sp.position), way)
      const wall = RayCastMgr.instance.rayCastFromTo(
        knee.copy(sp.position).setY(sp.position.y + KNEE),
        nextKnee.copy(place).setY(place.y + KNEE),
        CollisionGroup.AllWall,
        RayCastMgr.wallMask(sp.position.y),
      )
      if (!wall.succeeded) {
        sp.position.copy(place)
        return
      }
      way.addScaledVector(wall.normal, -way.dot(wall.normal)).setY(0)
    }
  }
}
