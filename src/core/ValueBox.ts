/** Holds one value that several parts of the game look at. */
export class ValueBox<Value> {
  constructor(public value: Value) {}

  sameValue(other: ValueBox<Value>): boolean {
    return this.isValue(other.value)
  }

  isValue(value: Value): boolean {
    return this.value === value
  }
}
