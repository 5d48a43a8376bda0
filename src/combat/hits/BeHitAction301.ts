/*
 * Carries out the hit that throws a ghost back. When the hit begins, react takes its toll on the
 * ghost, works out the push and the turn, and starts the slide; the base class then moves and
 * turns the ghost tick by tick. For the main role it also lets go of the camera and widens the
 * view for a while, and the camera must be tied to the role again however the hit ends.
 */
import { MathUtils, Vector3 } from 'three'
import { AttrName } from '../../core/names/MatchEnums'
import { Vec3 } from '../../core/space/Vec3'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SkillCfg } from '../../data/tables/combat'
import { forward, lookRotation } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { playNear } from '../playNear'
import { BeHitAction } from './BeHitAction'

/** The player sees his ghost fly from a camera that stays behind and opens wide, tick by tick. */
const FOV = 60
const FOV_STEP = 10
const FOV_STEPS = 5
const PUNCH_TICKS = 21

const eye = new Vector3()

/** A ghost is thrown back from a human, the farther the farther away it was. */
export class BeHitAction301 extends BeHitAction {
  private ticks = 0

  protected override react(attacker: RoleEntity, cfg: Readonly<SkillCfg>): void {
    const { entity, facing, way } = this
    const { attrSystem, sp, stateSystem } = entity
    stateSystem.isRepelled = true
    if (this.isMainRole || attacker.isMainRole) playNear(entity, 'seHitG')
    const { effectValue1 } = CfgMgr.instance.getEffectCfgById(cfg.effectID[0] as number)
    attrSystem.countHp(Number(effectValue1) * attrSystem.getData(AttrName.attackPoint))
    attrSystem.reduceBraveIndex()

    // The gap between the two is itself the push, cut off at tiggerDistance: with a limit of 5, a
    // gap of 3 stays 3 and a gap of 8 becomes 5.
    way.subVectors(sp.position, attacker.sp.position).clampLength(0, cfg.tiggerDistance)
    if (way.lengthSq() > 0) {
      eye.copy(attacker.sp.position).setY(sp.position.y)
      // Models look against their forward.
      lookRotation(eye, sp.position, Vec3.UP, facing)
    } else {
      // Both stand on one spot, so the gap gives no direction. The ghost goes where the attacker
      // looks and keeps its own rotation.
      forward(attacker.sp, way).negate()
      facing.copy(sp.quaternion)
    }
    this.slide.start({ speed: cfg.slideSpeed_hit, seconds: cfg.slideSpeedResetTime_hit })
    // A count left above PUNCH_TICKS by an earlier hit would skip the whole punch.
    this.ticks = 0
    if (this.isMainRole) GameMgr.instance.mapMgr.cameraScript.removeTarget()
  }

  override execute() {
    if (this.isMainRole && ++this.ticks <= PUNCH_TICKS) this.punch()
    return super.execute()
  }

  override exit(): void {
    super.exit()
    this.entity.stateSystem.isRepelled = false
    // The hit may end before the last punch tick, with the view still wide and the camera loose.
    if (this.isMainRole) this.followAgain()
  }

  private punch(): void {
    const { ticks } = this
    // Rises, holds and falls: tick 1 gives 70 degrees, ticks 5 to 16 give 110, tick 17 gives 100,
    // and tick 21 is back at 60.
    const steps = MathUtils.clamp(Math.min(ticks, PUNCH_TICKS - ticks), 0, FOV_STEPS)
    setFov(FOV + steps * FOV_STEP)
    if (ticks === PUNCH_TICKS) this.followAgain()
  }

  /** Under the angle that the player has chosen. */
  private followAgain(): void {
    const { cameraScript } = GameMgr.instance.mapMgr
    setFov(FOV)
    cameraScript.restisFixedAni()
    cameraScript.followRole(this.entity.sp, 'boss', false)
  }
}

/**
 * The camera takes up a new fov only when its projection matrix is rebuilt.
 */
function setFov(degrees: number): void {
  const { camera } = GameMgr.instance.mapMgr
  camera.fov = degrees
  camera.updateProjectionMatrix()
}
