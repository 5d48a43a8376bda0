import { TICK_MS } from '../../engine/GameTimer'

/** A whole ring runs down, or opens, in so many ms. */
const WHOLE_MS = 3000
const STEP = TICK_MS / WHOLE_MS

/** Health as it is shown, from 0 to 1: what a blow has taken runs down behind it as a white trail. */
export class Health {
  now = 0
  trail = 0
  private opened = 1

  /** It fills from nothing. */
  open(): void {
    this.opened = 0
  }

  /** To be told in each tick what it really is. */
  follow(share: number): void {
    this.opened = Math.min(1, this.opened + STEP)
    this.now = Math.min(Math.max(0, share), this.opened)
    this.trail = Math.max(this.now, this.trail - STEP)
  }
}
