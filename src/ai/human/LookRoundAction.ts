import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { BTAction } from '../framework/BTAction'
import type { BTDatabase } from '../framework/BTDatabase'
import { BTStatus } from '../framework/BTEnums'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { MoveClips } from '../moving/MoveClips'

/** Half a turn, and until his eyes have looked once. */
const LOOK_TICKS = 0.6 * TICKS_A_SECOND

/** A ghost that he had not seen has struck him. */
export class StartledCondition extends BTEntityPrecondition {
  override check(): boolean {
    return this.entity.memorySystem.startledBy !== null
  }
}

/** A bot turns to where the blow came from. If he sees the ghost there, he knows it and does not go on. */
export class LookRoundAction extends BTAction {
  private left = 0
  private clips!: MoveClips

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.clips = new MoveClips(this.entity)
  }

  override enter(): void {
    this.left = LOOK_TICKS
    this.entity.stateSystem.moveRotationTime = 0
    this.clips.stand()
  }

  override execute(): BTStatus {
    const { memorySystem, stateSystem } = this.entity
    if (memorySystem.startledBy) stateSystem.AiRotationEuler(memorySystem.startledBy.sp.position)
    if (--this.left <= 0) memorySystem.startledBy = null
    return BTStatus.Running
  }
}
