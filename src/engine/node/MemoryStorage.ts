import type { TextStorage } from '../Host'

/** What a player's device keeps. Hand it to the next start to play on. */
export class MemoryStorage implements TextStorage {
  readonly texts = new Map<string, string>()
  changed: TextStorage['changed'] = () => {}

  get(key: string): string | null {
    return this.texts.get(key) ?? null
  }

  set(key: string, text: string): boolean {
    this.texts.set(key, text)
    return true
  }

  /** Another page stores something. */
  setElsewhere(key: string, text: string): void {
    this.texts.set(key, text)
    this.changed(key)
  }
}
