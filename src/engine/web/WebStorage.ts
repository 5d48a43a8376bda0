import type { TextStorage } from '../Host'

type Device = Pick<Storage, 'getItem' | 'setItem'>

/** The browser's storage. It may be full, or switched off by the player. */
export class WebStorage implements TextStorage {
  changed: TextStorage['changed'] = () => {}
  /** What the device has refused so far. Whatever is asked of it next, it is asked for that again. */
  private readonly refused = new Map<string, string>()

  /** Already the question for the storage may throw. */
  constructor(private readonly device: () => Device = () => localStorage) {}

  /** Told by the page's window. */
  readonly onStorage = ({ key }: Pick<StorageEvent, 'key'>): void => this.changed(key)

  get(key: string): string | null {
    this.storeRefused()
    return this.refused.get(key) ?? attempt(() => this.device().getItem(key)) ?? null
  }

  set(key: string, text: string): boolean {
    this.refused.set(key, text)
    this.storeRefused()
    return this.refused.size === 0
  }

  private storeRefused(): void {
    for (const [name, waiting] of this.refused) {
      const isStored = attempt(() => {
        this.device().setItem(name, waiting)
        return true
      })
      if (isStored) this.refused.delete(name)
    }
  }
}

function attempt<T>(access: () => T): T | undefined {
  try {
    return access()
  } catch {
    return undefined
  }
}
