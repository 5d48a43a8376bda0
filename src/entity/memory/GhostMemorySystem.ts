import { MemorySystem } from './MemorySystem'

/** What a ghost knows: only what the match and the ghost's own deeds write into it. */
export class GhostMemorySystem extends MemorySystem {
  /** Whom to drain is the bot's own choice. */
  isAutoSelAborbTarget = true
  readonly abosortTargetId = this.slot('AbsortTarget')

  override _update(): void {}
}
