import type { Label } from '../../engine/display/Label'
import { engine } from '../../engine/engine'
import { CoolDown } from '../../entity/body/CoolDown'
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

/** Something rests: a dark cover unwinds over its picture, and the seconds left are told. */
export class Countdown {
  /** The match hands in its own, and starts and stops it. */
  rest = new CoolDown()
  private done: (() => void) | undefined

  constructor(
    private readonly cover: Pie,
    private readonly seconds: Label,
  ) {
    engine.timer.frameLoop(1, cover, this.update, [], 'hud')
  }

  get isRunning(): boolean {
    return !this.rest.isReady
  }

  /** One that runs already begins again, and its end is not told. */
  start(length = this.rest.length, done?: () => void): void {
    this.rest.start(length)
    this.done = done
    this.update()
  }

  stop(): void {
    this.rest.stop()
    this.done = undefined
    this.update()
  }

  private readonly update = (): void => {
    const { isRunning, cover, seconds, done } = this
    if (!isRunning && !cover.visible && !done) return
    cover.visible = seconds.visible = isRunning
    if (isRunning) {
      const { left, length } = this.rest
      cover.show(1 - left / length, 1)
      seconds.text = inSeconds(left)
    } else if (done) {
      this.done = undefined
      done()
    }
  }
}
