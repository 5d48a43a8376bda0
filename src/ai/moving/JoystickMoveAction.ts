import { MathUtils, Vector3 } from 'three'
import { GlobalSetting } from '../../core/GlobalSetting'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { EntityType } from '../../core/names/MatchEnums'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { PlayerData } from '../../data/player/PlayerData'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { localEuler, setLocalEuler } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import { RayCastMgr } from '../../ground/RayCastMgr'
import type { GameClickStats } from '../../match/GameClickStats'
import { BTAction } from '../framework/BTAction'
import type { BTDatabase } from '../framework/BTDatabase'
import { BTStatus } from '../framework/BTEnums'
import { goAround } from './goAround'
import { MoveClips } from './MoveClips'
import { showTrail } from './showTrail'

/** Speed of the boss with the cheat on. */
const CHEAT_SPEED = 8
/** Fences are felt at this height above the feet. */
const KNEE = 0.4

/** With less than this share of his step left to go along a wall, a role stands in front of it... */
const LEAST_SLIDE = 0.15
/** ...and with less than this he looks whether he gets past the wall within so much to a side. */
const STEEP_SLIDE = 0.35
const ASIDE = [0.3, 0.6]
const PAST = 0.3
/** Share of his speed with which he goes there. */
const ASIDE_SPEED = 0.7
/** Along a wall or around others he turns to where he really goes, in each tick by this share of what is left. */
const LEAN = 0.2

const angles = new Vector3()
const way = new Vector3()
const before = new Vector3()
const aside = new Vector3()
const place = new Vector3()
const knee = new Vector3()
const nextKnee = new Vector3()

/** The player's thumb steers his role, which runs out when the thumb lets go. */
export class JoystickMoveAction extends BTAction {
  protected keyBoardInput!: GameClickStats
  private allEntitys!: readonly RoleEntity[]
  protected clips!: MoveClips
  /** Where he wants to go, in degrees, and how far from there a wall or others turn him. */
  private heading = 0
  private drift = 0

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.keyBoardInput = database.getDataByName('KeyBoradInput')
    this.allEntitys = database.getDataByName('AllEntitys')
    this.clips = new MoveClips(this.entity)
  }

  override enter(): void {
    const { sp, stateSystem } = this.entity
    // Whoever did something else since his last step has no run to end.
    if (!this.isPushed) stateSystem.moveV0 = 0
    this.heading = localEuler(sp, angles).y
    this.drift = 0
    showTrail(this.entity)
    if (PlayerData.instance.isNovice) TrackEvent.onceTrackEvent('firstSteps')
  }

  override execute(): BTStatus {
    const { stateSystem } = this.entity
    const { click_SneakBtn } = this.keyBoardInput
    stateSystem.isSneak = click_SneakBtn
    stateSystem.isMove = !click_SneakBtn
    stateSystem.isFaker = false
    stateSystem.isEase = !this.isPushed
    if (stateSystem.isEase) this.slowDown()
    else {
      this.speedUp()
      this.turn()
    }
    const speed = stateSystem.moveV0 > 0 ? this.step(stateSystem.moveV0) : 0
    if (speed === 0) stateSystem.moveV0 = 0
    this.clips.walk(speed)
    return BTStatus.Running
  }

  override exit(): void {
    this.entity.stateSystem.isMove = false
    this.entity.stateSystem.isEase = false
  }

  protected get isPushed(): boolean {
    return this.keyBoardInput.rockerPer > 0
  }

  private get isBoss(): boolean {
    return this.entity.roleData.type === EntityType.Boss
  }

  private speedUp(): void {
    const { entity } = this
    const reached = entity.stateSystem.moveV0 + entity.getAcceleration() / TICKS_A_SECOND
    entity.stateSystem.moveV0 =
      this.isBoss && GlobalSetting.gua ? CHEAT_SPEED : Math.min(entity.getSpeed(), reached)
  }

  private slowDown(): void {
    const { roleData, stateSystem } = this.entity
    const { stopAddSpeed, walkAddSpeed } = roleData.cfg
    const loss = this.isBoss ? walkAddSpeed : stopAddSpeed
    stateSystem.moveV0 = Math.max(0, stateSystem.moveV0 - loss / TICKS_A_SECOND)
  }

  /** Toward where the joystick points on the screen. */
  private turn(): void {
    const { cameraRtY, rockerDeg } = this.keyBoardInput
    this.heading = this.turnTo(rockerDeg + cameraRtY, this.heading)
  }

  /** The short way round, as far as a role turns in a tick. */
  private turnTo(direction: number, from: number): number {
    const most = this.entity.roleData.cfg.veerSpeed / TICKS_A_SECOND
    const left = MathUtils.euclideanModulo(direction - from + 180, 360) - 180
    return from + MathUtils.clamp(left, -most, most)
  }

  /** Answers how fast he got on. */
  private step(speed: number): number {
    const { sp } = this.entity
    const length = speed / TICKS_A_SECOND
    const heading = MathUtils.degToRad(this.heading)
    way.set(Math.sin(heading), 0, Math.cos(heading))
    goAround(this.entity, this.allEntitys, way)
    before.copy(sp.position)
    this.advance(aside.copy(way).multiplyScalar(length))
    let share = before.distanceTo(sp.position) / length
    if (share < STEEP_SLIDE && this.findPassage()) {
      this.advance(aside.multiplyScalar(length * ASIDE_SPEED))
      share = before.distanceTo(sp.position) / length
    }
    if (share < LEAST_SLIDE) {
      sp.position.copy(before)
      share = 0
    }
    this.face(before.subVectors(sp.position, before))
    return share * speed
  }

  /** Who goes along a wall looks along it. */
  private face({ x, z }: Vector3): void {
    const { sp } = this.entity
    const heading = MathUtils.degToRad(this.heading)
    const cos = Math.cos(heading)
    const sin = Math.sin(heading)
    const drift = Math.atan2(x * cos - z * sin, x * sin + z * cos)
    this.drift += (MathUtils.radToDeg(drift) - this.drift) * LEAN
    const { x: pitch, y: yaw, z: roll } = localEuler(sp, angles)
    setLocalEuler(sp, pitch, this.turnTo(this.heading + this.drift, yaw), roll)
  }

  /** Straight into the end of a wall, or into the frame of a door: writes into `aside` to which side it ends. */
  private findPassage(): boolean {
    const { position } = this.entity.sp
    for (const reach of ASIDE) {
      for (const side of [1, -1]) {
        aside.set(way.z * side, 0, -way.x * side)
        NavMeshMgr.instance.walk(place.copy(position), nextKnee.copy(aside).multiplyScalar(reach))
        NavMeshMgr.instance.walk(place, nextKnee.copy(way).multiplyScalar(PAST))
        if (place.sub(position).dot(way) > PAST / 2) return true
      }
    }
    return false
  }

  private advance(step: Vector3): void {
    const { sp } = this.entity
    // The ground ends at every wall. What else stands in the way is met by a ray, and walked along too.
    for (let tries = 0; tries < 2; tries++) {
      NavMeshMgr.instance.walk(place.copy(sp.position), step)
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
      step.addScaledVector(wall.normal, -step.dot(wall.normal)).setY(0)
    }
  }
}
