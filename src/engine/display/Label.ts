/*
 * Turns a text and its style into finished lines, each with its x and baseline, and hands them out
 * as one text part. The broken lines are kept in `#broken` and serve both the natural size and
 * `lines`. Setters that touch the measures drop them through `#remeasure()`; those for colours,
 * outline and alignment only mark the content, because the lines are placed anew whenever `lines`
 * is read.
 */
import { engine } from '../engine'
import { breakLines } from './breakLines'
import { DisplayNode } from './DisplayNode'
import { Changed, type DrawPart, type TextLine } from './Drawing'

/** Text, measured and broken into lines here, so that whatever draws it has nothing left to decide. */
export class Label extends DisplayNode {
  #text = ''
  #font = 'text'
  #fontSize = 12
  #bold = false
  #color = '#000000'
  #stroke = 0
  #strokeColor = '#000000'
  #underline = false
  #align: 'left' | 'center' | 'right' = 'left'
  #valign: 'top' | 'middle' | 'bottom' = 'top'
  #wordWrap = false
  #leading = 0
  #overflow = ''
  /** Lines as they were broken for `brokenFor`; null when text or font have changed since. */
  #broken: ReturnType<typeof breakLines> | null = null
  /**
   * The room for which `#broken` was made; infinite when nothing limited the lines.
   */
  #brokenFor = 0

  constructor(text = '') {
    super()
    this.#text = text
  }

  get text(): string {
    return this.#text
  }
  set text(value: string) {
    // `null` and `undefined` become an empty text, and a number becomes its digits.
    const text = String(value ?? '')
    if (this.#text === text) return
    this.#text = text
    this.#remeasure()
  }

  /** "text" or, for the brush, "title". */
  get font(): string {
    return this.#font
  }
  set font(value: string) {
    this.#font = value
    this.#remeasure()
  }

  get fontSize(): number {
    return this.#fontSize
  }
  set fontSize(value: number) {
    this.#fontSize = value
    this.#remeasure()
  }

  get bold(): boolean {
    return this.#bold
  }
  set bold(value: boolean) {
    this.#bold = value
    // Widths are measured from font and size alone, so bold leaves the line breaks as they are.
    this.mark(Changed.content)
  }

  get color(): string {
    return this.#color
  }
  set color(value: string) {
    if (this.#color === value) return
    this.#color = value
    this.mark(Changed.content)
  }

  /** Width of the outline in pixels. */
  get stroke(): number {
    return this.#stroke
  }
  set stroke(value: number) {
    this.#stroke = value
    this.mark(Changed.content)
  }

  get strokeColor(): string {
    return this.#strokeColor
  }
  set strokeColor(value: string) {
    this.#strokeColor = value
    this.mark(Changed.content)
  }

  get underline(): boolean {
    return this.#underline
  }
  set underline(value: boolean) {
    this.#underline = value
    this.mark(Changed.content)
  }

  get align(): 'left' | 'center' | 'right' {
    return this.#align
  }
  set align(value: 'left' | 'center' | 'right') {
    this.#align = value
    this.mark(Changed.content)
  }

  get valign(): 'top' | 'middle' | 'bottom' {
    return this.#valign
  }
  set valign(value: 'top' | 'middle' | 'bottom') {
    this.#valign = value
    this.mark(Changed.content)
  }

  /** Breaks lines at the label's own width. One narrower than two signs writes from top to bottom. */
  get wordWrap(): boolean {
    return this.#wordWrap
  }
  set wordWrap(value: boolean) {
    this.#wordWrap = value
    this.#remeasure()
  }

  /** Pixels between two lines, on top of the height of a line. */
  get leading(): number {
    return this.#leading
  }
  set leading(value: number) {
    this.#leading = value
    this.#remeasure()
  }

  /** "hidden" cuts off what does not fit the label's size. */
  get overflow(): string {
    return this.#overflow
  }
  set overflow(value: string) {
    this.#overflow = value
    this.mark(Changed.content)
  }

  override get clips(): boolean {
    return this.#overflow === 'hidden'
  }

  /** The text in finished lines, placed in the label's own coordinates. */
  get lines(): readonly TextLine[] {
    const { width, height } = this
    const step = this.#lineStep()
    // Height left over beside the text. With a height of 100 and a text of 60 it is 40, so the
    // text starts at 0, 20 or 40 for top, middle or bottom. It is negative when the text is taller
    // than the label, which then starts above 0 unless aligned to the top.
    const spareY = height - this.#textHeight()
    const top = this.#valign === 'top' ? 0 : this.#valign === 'middle' ? spareY / 2 : spareY
    const ascent = engine.fonts.ascent(this.#font, this.#fontSize)
    return this.#breakText().map((line, index) => {
      const spare = width - line.width
      const x = this.#align === 'left' ? 0 : this.#align === 'center' ? spare / 2 : spare
      // With a top of 20, a step of 25 and an ascent of 17, the second line has its baseline at 20
      // + 25 + 17 = 62.
      return { text: line.text, width: line.width, x, baseline: top + index * step + ascent }
    })
  }

  override drawParts(): readonly DrawPart[] {
    const parts = super.drawParts()
    // Without text the parts of the base class, such as the background colour, still show.
    if (!this.#text) return parts
    return [
      ...parts,
      {
        kind: 'text',
        lines: this.lines,
        font: this.#font,
        fontSize: this.#fontSize,
        bold: this.#bold,
        color: this.#color,
        stroke: this.#stroke,
        strokeColor: this.#strokeColor,
        underline: this.#underline,
      },
    ]
  }

  protected override naturalWidth(): number {
    let widest = 0
    for (const line of this.#breakText()) widest = Math.max(widest, line.width)
    return widest
  }

  protected override naturalHeight(): number {
    return this.#textHeight()
  }

  #textHeight(): number {
    // Leading lies only between lines, so the one after the last is taken off: three lines of 20
    // with a leading of 5 give 3 * 25 - 5 = 70.
    return this.#breakText().length * this.#lineStep() - this.#leading
  }

  #lineStep(): number {
    return engine.fonts.lineHeight(this.#font, this.#fontSize) + this.#leading
  }

  #breakText(): ReturnType<typeof breakLines> {
    // `naturalWidth()` is itself measured from these lines, so only a width of the label's own may
    // limit them.
    const room = this.#wordWrap && this.hasOwnWidth ? this.width : Number.POSITIVE_INFINITY
    // Comparing the room catches a change of width, which does not pass through `#remeasure()`.
    if (!this.#broken || this.#brokenFor !== room) {
      this.#broken = breakLines(this.#text, room, (sign) =>
        engine.fonts.width(sign, this.#font, this.#fontSize),
      )
      this.#brokenFor = room
    }
    return this.#broken
  }

  #remeasure(): void {
    this.#broken = null
    // With both sizes given, new measures cannot change the label's size, so marking the content
    // is enough.
    if (this.hasOwnWidth && this.hasOwnHeight) this.mark(Changed.content)
    else this.resized()
  }
}
