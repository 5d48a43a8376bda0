/** Which keys of the keyboard are held, by the letter or the browser's name of the key. */
export class Keys {
  private readonly held = new Set<string>()
  private readonly presses = new Map<string, number>()

  isDown(key: string): boolean {
    return this.held.has(key.toUpperCase())
  }

  /** How often it has gone down so far: also a press shorter than a tick is seen. */
  countPresses(key: string): number {
    return this.presses.get(key.toUpperCase()) ?? 0
  }

  /** A key that is held repeats, and that is no new press. */
  press(key: string): void {
    const name = key.toUpperCase()
    if (!this.held.has(name)) this.presses.set(name, this.countPresses(name) + 1)
    this.held.add(name)
  }

  release(key: string): void {
    this.held.delete(key.toUpperCase())
  }

  releaseAll(): void {
    this.held.clear()
  }
}
