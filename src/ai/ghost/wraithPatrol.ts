/*
 * Keeps a visible wraith strolling between soul places that stand empty. The slot RunpointRole
 * drives the cycle: PickPatrolPointAction fills it, and MoveToFakerPosAction walks to the place
 * and empties the slot on arrival, on loss or on exit, which opens the way for the next pick.
 * ArriveAtTargetFakerPos is lowered by the pick and raised when the walk is done with its point.
 */
import type { Vector3 } from 'three'
import { SkillId } from '../../core/names/Ids'
import { GhostStage } from '../../core/names/MatchEnums'
import { Utils } from '../../core/Utils'
import type { Placement } from '../../data/tables/maps'
import { GameMgr } from '../../match/GameMgr'
import { BTAction } from '../framework/BTAction'
import { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { slotsCondition } from '../framework/SlotsCondition'
import { WalkAction } from '../moving/WalkAction'
import { isNearlyBeaten } from './WhichSoulToDevour'

/** A place where a soul may wait. */
export interface BoxPoint {
  readonly data: Placement
}

/** Humans see the wraith: it wanders about, unless it has just leapt at somebody. */
export class EarlyPhaseCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { isPhase, sp } = this.entity
    if (isPhase !== GhostStage.Wraith || !sp.visible) return false
    // An empty slot gives undefined, which also differs from SneakAttack, so a wraith without a
    // chosen skill passes.
    return this.read('otherSkill')?.skillCfg.id !== SkillId.SneakAttack
  }
}

export const NoPatrolTargetCondition = slotsCondition({ RunpointRole: false })
export const HasPatrolTargetCondition = slotsCondition({ RunpointRole: true })

/** Chooses a point at which no soul waits. Without one, or nearly beaten, the wraith does something else. */
export class PickPatrolPointAction extends BTAction {
  constructor(
    precondition: BTGuard,
    private readonly allBoxPointDatas: readonly BoxPoint[],
  ) {
    super(precondition)
  }

  protected override doEvaluate(): boolean {
    return !isNearlyBeaten(this.entity) && this.allBoxPointDatas.some(isFree)
  }

  override execute(): BTStatus {
    const point = Utils.randomInArray(this.allBoxPointDatas.filter(isFree))
    this.write('RunpointRole', point?.data ?? null)
    this.write('ArriveAtTargetFakerPos', false)
    return BTStatus.Running
  }
}

/**
 * Compares exactly, with no tolerance: a soul at [4, 0, 2] occupies the place [4, 0, 2] but not
 * [4, 0, 2.01]. The state of the soul plays no part.
 */
function isFree({ data: { position } }: BoxPoint): boolean {
  const [x, y, z] = position
  return !GameMgr.instance.treasureBoxs.some(
    ({ checkPos }) => checkPos.x === x && checkPos.y === y && checkPos.z === z,
  )
}

export class MoveToFakerPosAction extends WalkAction {
  constructor(precondition: BTGuard) {
    super(precondition, { passesDoors: true })
  }

  override exit(): void {
    super.exit()
    this.write('RunpointRole', null)
  }

  protected override findTarget(out: Vector3): boolean {
    const point = this.read('RunpointRole')
    if (point) out.set(...point.position)
    return point !== null
  }

  protected override onArrive(): void {
    this.write('ArriveAtTargetFakerPos', true)
    this.write('RunpointRole', null)
  }

  /** Another point will do as well. */
  protected override onLost(): void {
    // ArriveAtTargetFakerPos goes up here too, so it means that the point is finished with, not
    // that the wraith stands on it.
    this.onArrive()
  }
}
