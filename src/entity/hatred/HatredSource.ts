import type { HatredSystem } from './HatredSystem'

/** One reason why a ghost hates humans. Its lists have one place for each of the system's targets. */
export class HatredSource {
  /** What it adds to the total. */
  hatredValues: number[] = []

  constructor(protected readonly _sys: HatredSystem) {}

  /** Begins without hatred. */
  init(): void {
    this.hatredValues = this.list(0)
  }

  /** One tick. */
  updateItem(_index: number): void {}

  /** Remembers the value of which `damping` leaves a share. */
  markDampingValue(_index: number): void {}

  damping(_factor: number, _index: number): void {}

  clearAllValues(index: number): void {
    this.hatredValues[index] = 0
  }

  protected list<T>(value: T): T[] {
    return new Array(this._sys.targetNum).fill(value)
  }
}
