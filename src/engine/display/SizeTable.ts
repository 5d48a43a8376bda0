import type { FontTable } from './Fonts'

/** `sizes.json`: what the display tree must know of pictures and fonts to place and measure. */
export interface SizeTable {
  /** By path; the atlas is empty for a file of its own. */
  pictures: Record<string, readonly [width: number, height: number, atlas: string]>
  fonts: Record<string, FontTable>
}
