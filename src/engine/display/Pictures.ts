import type { LoadItem } from '../Loader'

interface PictureSize {
  width: number
  height: number
  /** Name of the atlas that holds the picture; empty for a file of its own. */
  atlas: string
}

/** Sizes of all pictures by path, known before any picture is loaded. */
export class Pictures {
  /**
   * Puts loaded files onto the graphics card, where they stay, so that no later frame waits for one. Null where nothing
   * is drawn.
   */
  prepare: ((files: readonly LoadItem[]) => void) | null = null

  private readonly sizes = new Map<string, PictureSize>()

  setTable(table: Record<string, readonly [number, number, string]>): void {
    this.sizes.clear()
    for (const [path, [width, height, atlas]] of Object.entries(table)) {
      this.sizes.set(path, { width, height, atlas })
    }
  }

  /** Nothing for a picture that does not exist. */
  size(path: string): PictureSize | undefined {
    return this.sizes.get(path)
  }

  /** What holds a picture: its atlas, or a file of its own. Nothing for a picture that does not exist. */
  file(path: string): LoadItem | undefined {
    const known = this.sizes.get(path)
    if (!known) return undefined
    return known.atlas ? { url: `atlas/${known.atlas}.atlas`, type: 'atlas' } : { url: path, type: 'image' }
  }
}
