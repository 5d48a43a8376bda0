/** Which keys of the keyboard are held, by the letter or the browser's name of the key. */
export class Keys {
  private readonly held = new Set<string>()

  isDown(key: string): boolean {
    return this.held.has(key.toUpperCase())
  }

  press(key: string): void {
    this.held.add(key.toUpperCase())
  }

  release(key: string): void {
    this.held.delete(key.toUpperCase())
  }

  releaseAll(): void {
    this.held.clear()
  }
}
