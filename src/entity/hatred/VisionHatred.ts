import { Vector3 } from 'three'
import { RangeDetect } from '../../core/space/RangeDetect'
import { forward, worldPosition } from '../../engine/scene/transform'
import { difficultyOf } from '../role/difficultyOf'
import type { RoleEntity } from '../role/RoleEntity'
import { isSightBlocked } from './isSightBlocked'
import { perTick, SenseHatred } from './SenseHatred'

/** How much higher or lower a human may stand and still be seen. */
const SEEN_HEIGHT = 3.5

/** How near, within how many degrees, and at which difference of height a human can be struck. */
const ATTACK_DISTANCE = 0.9
const ATTACK_ANGLE = 12
const ATTACK_HEIGHT = 1

/** Only near the player's role is it worth a ray whether something stands between two others. */
const RAY_DISTANCE_SQUARED = 400
const RAY_HEIGHT = 3

const facing = new Vector3()
const eye = new Vector3()

/** Hatred of humans whom the ghost sees. Those who sneak are hated less, and apart from the rest. */
export class VisionHatred extends SenseHatred {
  private _visionRadius = 0
  /** Half the opening of the view. */
  private _visionAngle = 0

  private _paramA = 0
  private _paramB = 0
  private _exitReduceValue = 0
  private _maxVisionHatredValue = 0
  private _sneakParamA = 0
  private _sneakParamB = 0
  private _exitSneakReduceValue = 0
  private _maxSneakVisionHatredValue = 0
  /** What a wall between the two takes. */
  private _selterReduceValue = 0

  private _disHatredValues: number[] = []
  private _sneakHatredValues: number[] = []
  private _tempDisHatredValues: number[] = []
  private _tempSneakHatredValues: number[] = []

  /** Degrees from where the ghost faces to the human. */
  intersectionAngles: number[] = []
  /** In the view, by this tick, and by the last ray where one is worth it. */
  targetInSectorView: boolean[] = []
  targetInRaySector: boolean[] = []
  /** In the view, and nothing stands between. */
  targetInSight: boolean[] = []
  targetInAttkCheckRange: boolean[] = []

  override init(): void {
    super.init()
    this._disHatredValues = this.list(0)
    this._sneakHatredValues = this.list(0)
    this._tempDisHatredValues = this.list(0)
    this._tempSneakHatredValues = this.list(0)
    this.intersectionAngles = this.list(0)
    this.targetInSectorView = this.list(false)
    this.targetInRaySector = this.list(false)
    this.targetInSight = this.list(false)
    this.targetInAttkCheckRange = this.list(false)

    const { cfg } = this
    const difficulty = difficultyOf(this._sys.entity)
    this._visionRadius =
      cfg.enmityTriggerDistance_normal_vision * (1 + (difficulty?.hatredDistanceChange_visual ?? 0))
    this._visionAngle = (cfg.visionRange_angle * (1 + (difficulty?.hatredAngleChange_visual ?? 0))) / 2
    this._paramA = perTick(cfg.enmityTriggerHighstAdd_normal_vision)
    this._paramB = this._paramA / this._visionRadius
    this._exitReduceValue = perTick(
      this._sys.entity.roleData.isMe
        ? cfg.enmityTriggerDistanceDecrement_normal_vision_bossPattern
        : cfg.enmityTriggerDistanceDecrement_normal_vision,
    )
    this._maxVisionHatredValue = this.enmity('enmityTriggerDistanceMax_normal_vision')
    this._sneakParamA = perTick(this.enmity('enmityTriggerDistanceIncrement_stealth_vision_A'))
    this._sneakParamB = perTick(this.enmity('enmityTriggerDistanceIncrement_stealth_vision_B'))
    this._exitSneakReduceValue = perTick(this.enmity('enmityTriggerDistanceDecrement_stealth_vision'))
    this._maxSneakVisionHatredValue = this.enmity('enmityTriggerDistanceMax_stealth_vision')
    this._selterReduceValue = perTick(this.enmity('enmityTriggerShelterDecrement_vision'))
    this._sys.entity.setEyePixelLineSp(this._visionRadius)
  }

  /** Looks whether a human is in the view, and orders a ray to find out what stands between. */
  updateRange(i: number): void {
    const { entity, targets, disToTargets, heightDiffAbs } = this._sys
    const target = targets[i] as RoleEntity
    const distance = disToTargets[i] as number
    const height = heightDiffAbs[i] as number
    const angle = RangeDetect.getVectorAngle(
      forward(entity.sp, facing),
      entity.sp.position,
      worldPosition(target.visionNode, eye),
    )
    this.intersectionAngles[i] = angle
    const isInView = this.isInView(i)
    const isRayWorth = entity.mainRoledisquart < RAY_DISTANCE_SQUARED && entity.mainRoleDisY < RAY_HEIGHT
    if (isInView && isRayWorth) entity.visionSystem.addOrders(entity, target, this.onCheckTargetByRayCast)
    else this.targetInRaySector[i] = this.targetInSight[i] = isInView
    this.targetInSectorView[i] = isInView
    this.targetInAttkCheckRange[i] =
      distance <= ATTACK_DISTANCE && angle <= ATTACK_ANGLE && height < ATTACK_HEIGHT
  }

  /** The ray is due: some ticks after it was ordered. */
  readonly onCheckTargetByRayCast = (target: RoleEntity): void => {
    const i = target._index
    this.targetInRaySector[i] = this.isInView(i)
    this.targetInSight[i] = this.isInView(i) && !isSightBlocked(this._sys.entity, target)
  }

  override updateItem(i: number): void {
    this.updateRange(i)
    const { targets, disToTargets } = this._sys
    const target = targets[i] as RoleEntity
    const distance = disToTargets[i] as number
    let plain = this._disHatredValues[i] as number
    let sneak = this._sneakHatredValues[i] as number
    if (!this.targetInRaySector[i] && !this.isToldByPuppet(i)) {
      plain -= this._exitReduceValue
      sneak -= this._exitSneakReduceValue
    } else {
      this.measure(target, this._visionRadius, this._paramA, this._paramB)
      if (target.stateSystem.isSneak) sneak += this._sneakParamA - distance * this._sneakParamB
      else plain += this.gain - distance * this.fall
      if (!this.targetInSight[i]) {
        plain -= this._selterReduceValue
        sneak -= this._selterReduceValue
      }
    }
    this.setValues(i, plain, sneak)
  }

  override markDampingValue(i: number): void {
    this._tempDisHatredValues[i] = this._disHatredValues[i] as number
    this._tempSneakHatredValues[i] = this._sneakHatredValues[i] as number
  }

  override damping(factor: number, i: number): void {
    const plain = this._tempDisHatredValues[i] as number
    const sneak = this._tempSneakHatredValues[i] as number
    this.setValues(i, plain * factor, sneak * factor)
  }

  override clearAllValues(i: number): void {
    this.setValues(i, 0, 0)
  }

  protected override perceives(ghost: RoleEntity, i: number): boolean {
    return ghost.hatredSystem.isTargetInVisionSector(i)
  }

  private isInView(i: number): boolean {
    const { disToTargets, heightDiffAbs } = this._sys
    return (
      (disToTargets[i] as number) <= this._visionRadius &&
      (this.intersectionAngles[i] as number) <= this._visionAngle &&
      (heightDiffAbs[i] as number) < SEEN_HEIGHT
    )
  }

  private setValues(i: number, plain: number, sneak: number): void {
    this._disHatredValues[i] = Math.min(Math.max(plain, 0), this._maxVisionHatredValue)
    this._sneakHatredValues[i] = Math.min(Math.max(sneak, 0), this._maxSneakVisionHatredValue)
    this.hatredValues[i] = Math.floor(
      (this._disHatredValues[i] as number) + (this._sneakHatredValues[i] as number),
    )
  }
}
