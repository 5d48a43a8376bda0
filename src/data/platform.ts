/** What a channel says of the device. */
export interface SystemInfo {
  /** "PC" on a desktop computer. */
  brand: string
  model: string
  /** Name and version of the operating system. */
  system: string
}

/** The channel's services. */
export interface Platform {
  getSystemInfoSync(): SystemInfo | null
}

/** The channel that the game runs on; nothing until start-up has set it. */
export let platform: Platform | undefined

export function setPlatform(adapter: Platform): void {
  platform = adapter
}
