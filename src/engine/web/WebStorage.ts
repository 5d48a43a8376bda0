import type { TextStorage } from '../Host'

/** The browser's storage. Where a player has switched it off, texts last as long as the page. */
export class WebStorage implements TextStorage {
  private readonly texts = new Map<string, string>()

  get(key: string): string | null {
    return this.texts.get(key) ?? read(() => localStorage.getItem(key))
  }

  set(key: string, text: string): void {
    const isStored = read(() => {
      localStorage.setItem(key, text)
      return true
    })
    if (isStored) this.texts.delete(key)
    else this.texts.set(key, text)
  }

  remove(key: string): void {
    this.texts.delete(key)
    read(() => localStorage.removeItem(key))
  }
}

function read<T>(access: () => T): T | null {
  try {
    return access()
  } catch {
    return null
  }
}
