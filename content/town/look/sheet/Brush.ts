/*
 * Wraps a canvas context in the few strokes that the painters share: flat colour, wood, lit paper
 * and letters. A painter works inside a region, in coordinates that begin at its corner. The
 * chance behind the grain is one running state, so the order of calls decides what comes out.
 */
import type { Region } from '../panes'

/** Paints on the sheet. It draws its chance itself, so that the sheet is always the same. */
export class Brush {
  private state = 7

  constructor(readonly c: CanvasRenderingContext2D) {}

  random(): number {
    // The product stays below 2 ** 53 and so is exact, and the state never becomes 0, which it
    // could not leave again. From 7 comes 117649, a share of about 0.00005. One more draw changes
    // all the chance that follows.
    this.state = (this.state * 16807) % 2147483647
    return this.state / 2147483647
  }

  /** Nothing gets over the region's edge. */
  inside([x, y, w, h]: Region, paint: (w: number, h: number) => void): void {
    const { c } = this
    c.save()
    c.beginPath()
    // One pixel more on each side: a region of 50 by 40 at 100, 100 is clipped to 52 by 42 at 99,
    // 99.
    c.rect(x - 1, y - 1, w + 2, h + 2)
    c.clip()
    c.translate(x, y)
    paint(w, h)
    c.restore()
  }

  fill(colour: string, x: number, y: number, w: number, h: number): void {
    this.c.fillStyle = colour
    this.c.fillRect(x, y, w, h)
  }

  wood(colour: string, x: number, y: number, w: number, h: number, upright = h > w): void {
    const { c } = this
    c.save()
    c.beginPath()
    c.rect(x, y, w, h)
    c.clip()
    this.fill(colour, x, y, w, h)
    this.grain(x, y, w, h, upright)
    c.restore()
    c.strokeStyle = 'rgba(0,0,0,.45)'
    c.lineWidth = 1
    // Half a pixel in, so that a line of width 1 fills whole pixels inside the wood.
    c.strokeRect(x + 0.5, y + 0.5, w - 1, h - 1)
  }

  private grain(x: number, y: number, w: number, h: number, upright: boolean): void {
    const { c } = this
    // One strand for 260 square pixels: 200 by 13 gets ten. Strands can reach 36 pixels over the
    // edge, so the caller must clip.
    for (let i = 0; i < (w * h) / 260; i++) {
      c.fillStyle =
        this.random() < 0.5
          ? `rgba(0,0,0,${0.16 * this.random()})`
          : `rgba(255,220,190,${0.16 * 0.6 * this.random()})`
      const long = 12 + this.random() * 60
      if (upright)
        c.fillRect(x + this.random() * w, y + this.random() * h - long / 2, 1 + this.random(), long)
      else c.fillRect(x + this.random() * w - long / 2, y + this.random() * h, long, 1 + this.random())
    }
  }

  /** With a lamp behind it. */
  paper(x: number, y: number, w: number, h: number): void {
    const { c } = this
    const [cx, cy] = [x + w / 2, y + h * 0.6]
    const light = c.createRadialGradient(cx, cy, 4, cx, cy, Math.max(w, h) * 0.75)
    light.addColorStop(0, '#fff6e2')
    light.addColorStop(1, '#d9c9a6')
    c.fillStyle = light
    c.fillRect(x, y, w, h)
  }

  frame(colour: string, w: number, h: number, wide: number): void {
    this.wood(colour, 0, 0, w, wide, false)
    this.wood(colour, 0, h - wide, w, wide, false)
    // The uprights come last and cover the corners.
    this.wood(colour, 0, 0, wide, h, true)
    this.wood(colour, w - wide, 0, wide, h, true)
  }

  letters(text: string, colour: string, size: number, x: number, y: number): void {
    const { c } = this
    c.font = `${size}px brush`
    c.textAlign = 'center'
    c.textBaseline = 'middle'
    c.fillStyle = colour
    c.fillText(text, x, y)
  }

  /** One letter below the other. */
  upright(text: string, colour: string, size: number, x: number, y: number, step: number): void {
    for (const [i, letter] of [...text].entries()) this.letters(letter, colour, size, x, y + i * step)
  }
}
