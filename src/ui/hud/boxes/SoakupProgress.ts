/*
 * Fills a bar over a given time, then hides it and calls back. `playProAni_new` notes the start
 * and the length, and a frame loop works out the share from them until it reaches 1. Starting,
 * stopping and ending all pass through `showAni`, which ends the loop and empties the bar.
 */
import { Work } from '../../../core/names/HudTexts'
import { engine } from '../../../engine/engine'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'

const WIDTH = 407

const soakupProgressLayout = {
  type: 'View',
  props: { width: 446, height: 17, visible: false },
  child: [
    {
      type: 'Image',
      props: { skin: 'gameiii/progress_floor.png', y: -44, centerX: 0 },
      child: [
        {
          type: 'Label',
          props: {
            var: 'tip_txt',
            centerX: 0,
            centerY: 0,
            fontSize: 22,
            color: '#ffffff',
            stroke: 1,
            strokeColor: '#12161c',
          },
        },
      ],
    },
    {
      type: 'Image',
      props: { skin: 'gameiii/progress_bar_2.png', width: WIDTH + 12, height: 10, y: 4, centerX: 0 },
    },
    {
      type: 'Box',
      props: { width: WIDTH, height: 21, y: -3, centerX: 0 },
      child: [
        {
          type: 'Image',
          props: {
            var: 'proImg',
            skin: 'gameiii/progress_bar_1.png',
            sizeGrid: '0,12,0,12',
            width: 0,
            height: 21,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'proLight',
            skin: 'gameiii/progress_bar_light.png',
            y: 10,
            anchorX: 0.5,
            anchorY: 0.5,
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord

const TIPS: Readonly<Record<number, string>> = {
  [Work.FreeSoul]: '正在度化孤魂……',
  [Work.LightPedestal]: '正在点亮莲台……',
  [Work.DrawRitual]: '正在布阵……',
  [Work.TakeJewel]: '正在取下灵珠……',
  [Work.DevourSoul]: '正在吞噬孤魂……',
  [Work.Drain]: '正在汲取对象……',
  [Work.Possess]: '正在附身……',
}

/** How far something is that takes a while, and what it is. */
export class SoakupProgress extends layout(soakupProgressLayout) {
  private begun = 0
  private length = 0
  private done: (() => void) | undefined

  /** Shows it empty, or hides it. */
  showAni(show: boolean): void {
    // Ends the loop even when showing, so a bar that was hidden or restarted cannot reach its old
    // end.
    engine.timer.clear(this, this.update)
    this.visible = show
    this.fill(0)
  }

  setTipType(kind: number): void {
    // A kind without a text of its own keeps the words shown last.
    this.tip_txt.text = TIPS[kind] ?? this.tip_txt.text
  }

  /** Fills it within so many ms. One that runs already begins again, and its end is not told. */
  playProAni_new(ms: number, done?: () => void): void {
    this.begun = engine.timer.now
    this.length = ms
    this.done = done
    // Has to come before `frameLoop`, since it would clear the loop just set up.
    this.showAni(true)
    engine.timer.frameLoop(1, this, this.update, [], 'hud')
  }

  /** Hides it; nobody hears of an end. */
  clearAni(): void {
    this.showAni(false)
  }

  private update(): void {
    // Taken from the clock, not from counted frames, so slow frames do not make it longer: 500 of
    // 2000 ms give 0.25. A length of 0 gives no share below 1 and ends at the first update.
    const share = (engine.timer.now - this.begun) / this.length
    if (share < 1) {
      this.fill(share)
      return
    }
    // Hidden before the callback, so that `done` can start the next bar at once; the other way
    // round, that one would be hidden.
    this.showAni(false)
    this.done?.()
  }

  private fill(share: number): void {
    // The light is anchored at its middle and so sits on the bar's right edge.
    this.proImg.width = this.proLight.x = share * WIDTH
  }
}
