import { MemorySystem } from './MemorySystem'

/** What a ghost knows: whom it sees, and what the match and its own deeds write into it. */
export class GhostMemorySystem extends MemorySystem {
  /** Whom to drain is the bot's own choice. */
  isAutoSelAborbTarget = true
  readonly abosortTargetId = this.slot('AbsortTarget')

  override _update(): void {}
}
