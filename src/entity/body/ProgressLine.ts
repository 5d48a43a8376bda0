import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { GameMgr } from '../../match/GameMgr'
import type { PlayerBehaviorMsg } from './PlayerBehaviorMsg'

/** A line of the message feed that tells how far something is, and goes when that is over. */
export class ProgressLine {
  private message: PlayerBehaviorMsg | null = null

  show(text: string): void {
    if (!this.message) {
      this.message = GameMgr.instance.tell(text)
      return
    }
    this.message.desc = text
    EventMgr.instance.event(EventName.UpdatePlayerBehaviorMsg, this.message)
  }

  remove(): void {
    if (this.message) EventMgr.instance.event(EventName.RemovePlayerBehaviorMsg, this.message)
    this.message = null
  }
}
