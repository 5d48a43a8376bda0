import { engine } from '../engine'
import { breakLines } from './breakLines'
import { DisplayNode } from './DisplayNode'
import { Changed, type DrawPart, type TextLine } from './Drawing'

/** Text, measured and broken into lines here, so that whatever draws it has nothing left to decide. */
export class Label extends DisplayNode {
  private words = ''
  private face = 'text'
  private points = 12
  private isBold = false
  private ink = '#000000'
  private outline = 0
  private outlineInk = '#000000'
  private isUnderlined = false
  private underlineInk = ''
  private alongX: 'left' | 'center' | 'right' = 'left'
  private alongY: 'top' | 'middle' | 'bottom' = 'top'
  private wraps = false
  private gap = 0
  private surplus = ''
  /** Lines as they were broken for `brokenFor`; null when text or font have changed since. */
  private broken: ReturnType<typeof breakLines> | null = null
  private brokenFor = 0

  constructor(text = '') {
    super()
    this.words = text
  }

  get text(): string {
    return this.words
  }
  set text(value: string) {
    const text = String(value ?? '')
    if (this.words === text) return
    this.words = text
    this.remeasure()
  }

  /** "text" or, for the brush, "title". */
  get font(): string {
    return this.face
  }
  set font(value: string) {
    this.face = value
    this.remeasure()
  }

  get fontSize(): number {
    return this.points
  }
  set fontSize(value: number) {
    this.points = value
    this.remeasure()
  }

  get bold(): boolean {
    return this.isBold
  }
  set bold(value: boolean) {
    this.isBold = value
    this.mark(Changed.content)
  }

  get color(): string {
    return this.ink
  }
  set color(value: string) {
    if (this.ink === value) return
    this.ink = value
    this.mark(Changed.content)
  }

  /** Width of the outline in pixels. */
  get stroke(): number {
    return this.outline
  }
  set stroke(value: number) {
    this.outline = value
    this.mark(Changed.content)
  }

  get strokeColor(): string {
    return this.outlineInk
  }
  set strokeColor(value: string) {
    this.outlineInk = value
    this.mark(Changed.content)
  }

  get underline(): boolean {
    return this.isUnderlined
  }
  set underline(value: boolean) {
    this.isUnderlined = value
    this.mark(Changed.content)
  }

  /** The text's colour when not set. */
  get underlineColor(): string {
    return this.underlineInk
  }
  set underlineColor(value: string) {
    this.underlineInk = value
    this.mark(Changed.content)
  }

  get align(): 'left' | 'center' | 'right' {
    return this.alongX
  }
  set align(value: 'left' | 'center' | 'right') {
    this.alongX = value
    this.mark(Changed.content)
  }

  get valign(): 'top' | 'middle' | 'bottom' {
    return this.alongY
  }
  set valign(value: 'top' | 'middle' | 'bottom') {
    this.alongY = value
    this.mark(Changed.content)
  }

  /** Breaks lines at the label's own width. One narrower than two signs writes from top to bottom. */
  get wordWrap(): boolean {
    return this.wraps
  }
  set wordWrap(value: boolean) {
    this.wraps = value
    this.remeasure()
  }

  /** Pixels between two lines, on top of the height of a line. */
  get leading(): number {
    return this.gap
  }
  set leading(value: number) {
    this.gap = value
    this.remeasure()
  }

  /** "hidden" cuts off what does not fit the label's size. */
  get overflow(): string {
    return this.surplus
  }
  set overflow(value: string) {
    this.surplus = value
    this.mark(Changed.content)
  }

  override get clips(): boolean {
    return this.surplus === 'hidden'
  }

  /** The text in finished lines, placed in the label's own coordinates. */
  get lines(): readonly TextLine[] {
    const { width, height } = this
    const step = this.lineStep()
    const spareY = height - this.textHeight()
    const top = this.alongY === 'top' ? 0 : this.alongY === 'middle' ? spareY / 2 : spareY
    const ascent = engine.fonts.ascent(this.face, this.points)
    return this.breakText().map((line, index) => {
      const spare = width - line.width
      const x = this.alongX === 'left' ? 0 : this.alongX === 'center' ? spare / 2 : spare
      return { text: line.text, width: line.width, x, baseline: top + index * step + ascent }
    })
  }

  override drawParts(): readonly DrawPart[] {
    const parts = super.drawParts()
    if (!this.words) return parts
    return [
      ...parts,
      {
        kind: 'text',
        lines: this.lines,
        font: this.face,
        fontSize: this.points,
        bold: this.isBold,
        color: this.ink,
        stroke: this.outline,
        strokeColor: this.outlineInk,
        underlineColor: this.isUnderlined ? this.underlineInk || this.ink : '',
      },
    ]
  }

  protected override naturalWidth(): number {
    let widest = 0
    for (const line of this.breakText()) widest = Math.max(widest, line.width)
    return widest
  }

  protected override naturalHeight(): number {
    return this.textHeight()
  }

  private textHeight(): number {
    return this.breakText().length * this.lineStep() - this.gap
  }

  private lineStep(): number {
    return engine.fonts.lineHeight(this.face, this.points) + this.gap
  }

  private breakText(): ReturnType<typeof breakLines> {
    const room = this.wraps && this.hasOwnWidth ? this.width : Number.POSITIVE_INFINITY
    if (!this.broken || this.brokenFor !== room) {
      this.broken = breakLines(this.words, room, (sign) => engine.fonts.width(sign, this.face, this.points))
      this.brokenFor = room
    }
    return this.broken
  }

  private remeasure(): void {
    this.broken = null
    if (this.hasOwnWidth && this.hasOwnHeight) this.mark(Changed.content)
    else this.resized()
  }
}
