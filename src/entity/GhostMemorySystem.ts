import { MemorySystem } from './MemorySystem'

/** What a ghost knows: only what the match and the ghost's own deeds write into it. */
export class GhostMemorySystem extends MemorySystem {
  isAutoSelAborbTarget = true

  override _update(): void {}
}
