/** Objects that are made often, kept by sign and handed out again. */
export class Pool {
  private readonly idle = new Map<string, object[]>()
  private readonly resting = new WeakSet<object>()

  /** An object of that sign, made when none rests. It comes as it was given back. */
  take<T extends object>(sign: string, make: () => T): T {
    return this.tryTake<T>(sign) ?? make()
  }

  tryTake<T extends object>(sign: string): T | undefined {
    const object = this.idle.get(sign)?.pop()
    if (object) this.resting.delete(object)
    return object as T | undefined
  }

  /** Gives an object back. A second time does nothing. */
  give(sign: string, object: object): void {
    if (this.resting.has(object)) return
    this.resting.add(object)
    const objects = this.idle.get(sign)
    if (objects) objects.push(object)
    else this.idle.set(sign, [object])
  }

  count(sign: string): number {
    return this.idle.get(sign)?.length ?? 0
  }
}
