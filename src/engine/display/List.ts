import type { DisplayNode } from './DisplayNode'
import { Panel } from './Panel'

/** Cells made from one template, one for each entry of `array`, in rows of `repeatX`. */
export class List extends Panel {
  /** Makes a new cell. A layout sets it from the child with `renderType` "render". */
  makeCell: (() => DisplayNode) | null = null
  /** Fills a cell whenever the entries are set: its entry is its `dataSource`. */
  renderCell: ((cell: DisplayNode, index: number) => void) | null = null
  /** Cells in a row, and rows that the list was designed for; more rows scroll. */
  repeatX = 1
  repeatY = 1
  spaceX = 0
  spaceY = 0

  private entries: readonly unknown[] = []
  private readonly made: DisplayNode[] = []

  constructor() {
    super()
    this.direction = 'vertical'
  }

  get array(): readonly unknown[] {
    return this.entries
  }
  set array(entries: readonly unknown[]) {
    this.entries = entries
    this.refresh()
  }

  /** Cells shown now, in the order of the entries. */
  get cells(): readonly DisplayNode[] {
    return this.made
  }

  /** Renders all cells again. */
  refresh(): void {
    while (this.made.length > this.entries.length) this.made.pop()?.destroy()
    for (let i = 0; i < this.entries.length; i++) {
      const cell = this.made[i] ?? this.addCell()
      if (!cell) return
      const column = i % this.repeatX
      cell.x = column * (cell.width + this.spaceX) + cell.pivotPointX
      cell.y = ((i - column) / this.repeatX) * (cell.height + this.spaceY) + cell.pivotPointY
      cell.dataSource = this.entries[i]
      this.renderCell?.(cell, i)
    }
  }

  private addCell(): DisplayNode | undefined {
    const cell = this.makeCell?.()
    if (cell) this.made.push(this.addChild(cell))
    return cell
  }
}
