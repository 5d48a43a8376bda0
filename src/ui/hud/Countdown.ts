import type { Label } from '../../engine/display/Label'
import { engine } from '../../engine/engine'
import type { Pie } from './Pie'

/** Ms as "2.3s". */
export const inSeconds = (ms: number): string => `${(ms / 1000).toFixed(1)}s`

/** The cover and the seconds, on a square picture. */
export const countdownParts = (size: number, fontSize: number, radius = 0) =>
  [
    {
      type: 'Sprite',
      props: {
        var: 'skillMask',
        runtime: 'script/component/Pie',
        x: size / 2,
        y: size / 2,
        radius,
        alpha: 0.72,
        visible: false,
      },
    },
    {
      type: 'Label',
      props: {
        var: 'time_txt',
        width: size,
        height: size,
        fontSize,
        bold: true,
        color: '#ffffff',
        stroke: 2,
        strokeColor: '#05080b',
        align: 'center',
        valign: 'middle',
        visible: false,
      },
    },
  ] as const

/** Something takes its time: a dark cover unwinds over its picture, and the seconds left are told. */
export class Countdown {
  /** Ms that it takes in all. A change holds at once. */
  length = 0
  private begun = Number.NEGATIVE_INFINITY
  private done: (() => void) | undefined

  constructor(
    private readonly cover: Pie,
    private readonly seconds: Label,
  ) {}

  get isRunning(): boolean {
    return this.left > 0
  }

  /** One that runs already begins again, and its end is not told. */
  start(length = this.length, done?: () => void): void {
    this.length = length
    this.begun = engine.timer.now
    this.done = done
    this.cover.visible = this.seconds.visible = true
    this.update()
    engine.timer.frameLoop(1, this.cover, this.update, [], 'hud')
  }

  stop(): void {
    this.begun = Number.NEGATIVE_INFINITY
    this.done = undefined
    this.hide()
  }

  private get left(): number {
    return this.begun + this.length - engine.timer.now
  }

  private readonly update = (): void => {
    if (this.isRunning) {
      this.cover.show(1 - this.left / this.length, 1)
      this.seconds.text = inSeconds(this.left)
      return
    }
    this.hide()
    this.done?.()
  }

  private hide(): void {
    engine.timer.clear(this.cover, this.update)
    this.cover.visible = this.seconds.visible = false
  }
}
