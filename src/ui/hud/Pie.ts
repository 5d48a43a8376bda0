import { Sprite } from '../../engine/display/Sprite'

/**
 * A sector of a disc about the node's own place. It is drawn, never cut out by a mask: ten masks cost a phone 78
 * draw calls, ten sectors none.
 */
export class Pie extends Sprite {
  radius = 0
  fillColor = '#05080b'
  // What is drawn, in whole degrees: nobody sees finer steps.
  private start = 0
  private end = 0
  private drawnColor = ''

  /** Both ends in shares of a turn, clockwise from the top. */
  show(from: number, to: number): void {
    const { fillColor, radius } = this
    const start = Math.round(from * 360)
    const end = Math.round(to * 360)
    if (start === this.start && end === this.end && fillColor === this.drawnColor) return
    this.start = start
    this.end = end
    this.drawnColor = fillColor
    this.graphics.clear()
    if (end > start) this.graphics.drawPie(0, 0, radius, start - 90, end - 90, fillColor)
  }
}
