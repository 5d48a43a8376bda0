import { engine } from '../../engine/engine'
import type { RoleEntity } from './RoleEntity'

/** One side of a role: its numbers, its skills, what it knows... It is updated every tick, before the tree. */
export abstract class EntitySystem {
  /** Ticks between two periodic checks; 0 for one every tick. */
  interval = 0
  /** Pauses the periodic checks only. */
  isPause = false
  lastCheckFrame = -1

  constructor(readonly entity: RoleEntity) {}

  _update(): void {}

  /** The match is over: gives back what the system took from pools. Timers end by themselves. */
  destroy(): void {}

  pause(): void {
    this.isPause = true
  }

  resume(): void {
    this.isPause = false
  }

  resetCheckTimer(): void {
    this.lastCheckFrame = engine.timer.tick
  }

  /** True once every `interval` ticks. */
  isCheckTime(): boolean {
    if (this.isPause || engine.timer.tick - this.lastCheckFrame < this.interval) return false
    this.resetCheckTimer()
    return true
  }
}
