export interface FontTable {
  /** Font size for which all numbers below hold. */
  size: number
  ascent: number
  descent: number
  widths: Record<string, number>
  /** Width of a Chinese character or full-width sign without a number of its own. */
  wide: number
  /** Width of any other character without one. */
  other: number
}

/** The measures used while no table is loaded, near those of most fonts. */
const PLAIN: FontTable = { size: 100, ascent: 88, descent: 24, widths: {}, wide: 100, other: 55 }

/** Measures text from the table of advance widths, alike in the browser and in Node. */
export class Fonts {
  private tables: Record<string, FontTable> = {}

  setTables(tables: Record<string, FontTable>): void {
    this.tables = tables
  }

  width(text: string, font: string, size: number): number {
    const table = this.table(font)
    let sum = 0
    for (const sign of text) sum += table.widths[sign] ?? (isWide(sign) ? table.wide : table.other)
    return (sum * size) / table.size
  }

  /** From the top of a line to its baseline. */
  ascent(font: string, size: number): number {
    const table = this.table(font)
    return (table.ascent * size) / table.size
  }

  lineHeight(font: string, size: number): number {
    const table = this.table(font)
    return ((table.ascent + table.descent) * size) / table.size
  }

  private table(font: string): FontTable {
    return this.tables[font] ?? this.tables.text ?? PLAIN
  }
}

/** Chinese and Japanese signs and everything else as wide as they are. */
export function isWide(sign: string): boolean {
  const code = sign.codePointAt(0) as number
  return (
    (code >= 0x2e80 && code <= 0xa4cf) ||
    (code >= 0xac00 && code <= 0xd7a3) ||
    (code >= 0xf900 && code <= 0xfaff) ||
    (code >= 0xfe30 && code <= 0xfe6f) ||
    (code >= 0xff00 && code <= 0xff60) ||
    (code >= 0xffe0 && code <= 0xffe6) ||
    code >= 0x1f000
  )
}
