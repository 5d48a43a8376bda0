/**
 * A source of chance. The rules of a match and the looks of the game each have their own, so that
 * what is only seen or heard never changes how a match goes.
 */
export class Chance {
  private state = 0

  constructor(seed: number) {
    this.seed(seed)
  }

  seed(seed: number): void {
    this.state = seed >>> 0
  }

  /** At least 0, below 1. */
  next(): number {
    this.state = (this.state + 0x6d2b79f5) >>> 0
    let mixed = this.state
    mixed = Math.imul(mixed ^ (mixed >>> 15), mixed | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
}
