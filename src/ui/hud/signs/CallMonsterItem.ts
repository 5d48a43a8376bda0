/*
 * Shows a summoned ghost's head with a ring that empties and a label that counts down. initView
 * notes the start and the lifetime, draws once and then has update run each frame on the 'hud'
 * timer group. Ring and label both go by the time passed since the start, but the ring has a fixed
 * pace and the label follows the lifetime, so they need not end together.
 */
import { engine } from '../../../engine/engine'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { inSeconds } from '../Countdown'

const MIDDLE = { x: 40, y: 38, anchorX: 0.5, anchorY: 0.5 } as const

const callMonsterItemLayout = {
  type: 'View',
  props: { width: 80, height: 80 },
  child: [
    {
      type: 'Sprite',
      props: { var: 'floor', runtime: 'script/component/Pie', radius: 31, x: 40, y: 38, alpha: 0.75 },
    },
    {
      type: 'Sprite',
      props: { var: 'timeRing', runtime: 'script/component/Pie', radius: 31, x: 40, y: 38 },
    },
    {
      type: 'Image',
      props: { var: 'monsterIcon', ...MIDDLE, width: 49, height: 49, skin: 'headIconiii/rc_5001.png' },
    },
    {
      type: 'Label',
      props: {
        var: 'time_text',
        width: 80,
        y: 58,
        fontSize: 20,
        color: '#ffffff',
        stroke: 2,
        strokeColor: '#05080b',
        align: 'center',
        visible: false,
      },
    },
  ],
} as const satisfies LayoutRecord

/** The ring empties by a degree in so many ms, however long the ghost stays. */
const DEGREE_MS = 58
/** From so many degrees on, its colour. */
const COLOURS = [
  [252, '#6ccb86'],
  [108, '#f2a65a'],
  [0, '#e0483a'],
] as const

/** A small ghost that the boss has summoned, and how long it stays. */
export class CallMonsterItem extends layout(callMonsterItemLayout) {
  /**
   * Start on the engine's timer; time passed is worked out from it afresh, so skipped frames add
   * no error.
   */
  private begun = 0
  private lifeMs = 0

  initView(seconds: number): void {
    this.begun = engine.timer.now
    this.lifeMs = seconds * 1000
    this.floor.show(0, 1)
    // Draws at once, so that the first picture need not wait for the loop.
    this.update()
    engine.timer.frameLoop(1, this, this.update, [], 'hud')
  }

  private update(): void {
    const { timeRing, time_text, lifeMs } = this
    const passed = engine.timer.now - this.begun
    // At exactly the lifetime the label is already hidden, so it does not show zero or less.
    time_text.visible = passed < lifeMs
    if (time_text.visible) time_text.text = inSeconds(lifeMs - passed)
    // A full ring lasts 360 * 58 = 20880 ms and then stays at 0. After 5800 ms, 100 degrees are
    // gone and 260 are left, still the first colour.
    const angle = Math.max(0, 360 - Math.floor(passed / DEGREE_MS))
    // The first match wins, so the rows must run from high to low. The row for 0 catches what is
    // left.
    timeRing.fillColor = COLOURS.find(([from]) => angle >= from)?.[1] ?? ''
    timeRing.show(0, angle / 360)
  }
}
