/*
 * Raises or lowers a ghost's hatred of each human by the noise he makes. `init` takes range and
 * rates from the tables; after that `updateItem` works from the distance and height difference
 * that `HatredSystem` has just written for the same human. The exact amount is kept apart from
 * `hatredValues`, the rounded figure that enters the total, and `setValue` writes both.
 */
import { SourceMat } from '../../core/MatCache'
import { BuffId } from '../../core/names/Ids'
import { GameMgr } from '../../match/GameMgr'
import { difficultyOf } from '../role/difficultyOf'
import type { RoleEntity } from '../role/RoleEntity'
import { perTick, SenseHatred } from './SenseHatred'

/** Sounds do not go through floors. */
const STOREY_HEIGHT = 2.5

/** Hatred of humans whom the ghost hears walk. */
export class AudioHatred extends SenseHatred {
  private _radius = 0
  private _paramA = 0
  private _paramB = 0
  private _exitReduceValue = 0
  private _maxAudiHatred = 0
  private _curDisHatredValue: number[] = []
  private _tempCurDisHatredValue: number[] = []

  override init(): void {
    super.init()
    this._curDisHatredValue = this.list(0)
    this._tempCurDisHatredValue = this.list(0)
    const { cfg } = this
    // A 0 in the ghost's own row counts as no entry and falls back to the `enmity` value.
    const radius =
      cfg.enmityTriggerDistance_normal_auditory || this.enmity('enmityTriggerDistance_normal_auditory')
    this._radius = radius * (1 + (difficultyOf(this._sys.entity)?.hatredDistanceChange_hear ?? 0))
    this._paramA = perTick(this.enmity('enmityTriggerDistanceIncrement_normal_auditory_A'))
    this._paramB = perTick(this.enmity('enmityTriggerDistanceIncrement_normal_auditory_B'))
    this._maxAudiHatred = this.enmity('enmityTriggerDistanceMax_normal_auditory')
    this._exitReduceValue = perTick(
      this._sys.entity.roleData.isMe
        ? cfg.enmityTriggerDistanceDecrement_normal_auditory_bossPattern
        : cfg.enmityTriggerDistanceDecrement_normal_auditory,
    )
    this._sys.entity.setHearCircleSp(this._radius)
  }

  override updateItem(i: number): void {
    const { entity, targets, disToTargets, heightDiffAbs } = this._sys
    const target = targets[i] as RoleEntity
    const distance = disToTargets[i] as number
    this.measure(target, this._radius, this._paramA, this._paramB)
    const inRange = distance <= this.reach && (heightDiffAbs[i] as number) < STOREY_HEIGHT
    const { isSneak, isMove, beAttackMove } = target.stateSystem
    const isLoud = !isSneak && (isMove || beAttackMove)
    // Noise within reach can still lower hatred: at 10 a second less 2 for each unit, as in the
    // tests, a walker adds 4 at 3 units and takes 4 at 7.
    const change =
      isLoud && (inRange || this.isToldByPuppet(i))
        ? this.gain - distance * this.fall
        : -this._exitReduceValue
    this.setValue(i, (this._curDisHatredValue[i] as number) + change)
    if (!entity.isMainRole) return
    if (!target.attrSystem.hasBuff(BuffId.Revealed)) target.changeMat(SourceMat)
    GameMgr.instance.gameViewMgr?.showTargetIndication(i, entity, target, inRange)
  }

  /** Something else has drawn the ghost's ear to a human. Under cover it listens to nothing. */
  addAudiHatred(i: number, amount: number): void {
    // Unlimited here; the next `setValue` caps it and brings it into the total.
    if (!this._sys.entity.stateSystem.isConcealed) (this._curDisHatredValue[i] as number) += amount
  }

  override markDampingValue(i: number): void {
    this._tempCurDisHatredValue[i] = this._curDisHatredValue[i] as number
  }

  /**
   * Starts from the marked value, not the current one, so that factors do not compound: 40 marked
   * and 0.5 give 20 however often it is called.
   */
  override damping(factor: number, i: number): void {
    this.setValue(i, (this._tempCurDisHatredValue[i] as number) * factor)
  }

  override clearAllValues(i: number): void {
    this.setValue(i, 0)
  }

  protected override perceives(ghost: RoleEntity, i: number): boolean {
    return ghost.hatredSystem.getAudiHatredValue(i) > 0
  }

  private setValue(i: number, value: number): void {
    const kept = Math.min(Math.max(value, 0), this._maxAudiHatred)
    this._curDisHatredValue[i] = kept
    // Only the copy is cut to two decimals. A gain of 4 a second is 0.0667 a tick, and cutting the
    // running amount itself would lose part of that each time.
    this.hatredValues[i] = Math.floor(kept * 100) / 100
  }
}
