import { EventMgr } from '../../../core/EventMgr'
import { EventName } from '../../../core/names/EventName'
import { Utils } from '../../../core/Utils'
import { platform } from '../../../data/channel/platform'
import type { Method } from '../../../engine/callSafely'
import { engine } from '../../../engine/engine'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { GameMgr } from '../../../match/GameMgr'
import { WORDS } from '../../layouts/hints'

const HAND = { width: 225, height: 225 } as const
const TAP = { skin: 'gameiii/struggle_tap.png', ...HAND, anchorX: 0.5, anchorY: 0.5 } as const
/** Where the thumbs are already: the feed ends above them, and he sees what holds him. */
const LOW = { ...HAND, bottom: 40 } as const
const WIDTH = 544
const struggleBoxLayout = {
  type: 'View',
  props: { left: 0, right: 0, height: 750, mouseThrough: true, visible: false },
  child: [
    {
      type: 'Box',
      props: { ...LOW, left: 60, scaleX: -1 },
      child: [{ type: 'Image', props: { var: 'left_btn', ...TAP, x: 112, y: 112 } }],
    },
    {
      type: 'Box',
      props: { ...LOW, right: 60 },
      child: [{ type: 'Image', props: { var: 'right_btn', ...TAP, x: 112, y: 112 } }],
    },
    {
      type: 'Box',
      props: { width: WIDTH, height: 52, centerX: 0, bottom: 130 },
      child: [
        { type: 'Image', props: { skin: 'gameiii/struggle_bar_2.png' } },
        {
          type: 'Image',
          props: {
            var: 'proImg',
            skin: 'gameiii/struggle_bar_1.png',
            sizeGrid: '0,20,0,20',
            width: 1,
            height: 52,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'proLight',
            skin: 'gameiii/struggle_light.png',
            y: 26,
            anchorX: 0.5,
            anchorY: 0.5,
          },
        },
        { type: 'Label', props: { ...WORDS, var: 'way_lab', fontSize: 32, centerX: 0, y: -44 } },
      ],
    },
  ],
} as const satisfies LayoutRecord

const KEYS = ['A', 'D'] as const
const BY_KEYS = '厉鬼在汲你的魂！连按 A 和 D，挣脱它'
const BY_TAPS = '厉鬼在汲你的魂！左右连点，挣脱它'

/** Who is drained taps left and right to get free, or presses the keys for it. */
export class StruggleBox extends layout(struggleBoxLayout) {
  private isStarted = false
  /** Tick of the last tap that counted. */
  private lastTap = -1
  private tapped: Method | null = null
  /** How often the keys had been pressed when they were last looked at. */
  private presses = 0

  /** `tapped` is called after each tap that counts. */
  bindClick(tapped: Method): void {
    this.tapped = tapped
    for (const hand of [this.left_btn, this.right_btn]) {
      Utils.addClick(hand, this.onSideClick, this, false, 0)
    }
  }

  showStruggle(show: boolean): void {
    if (!show) {
      this.resetView()
      return
    }
    this.visible = true
    this.way_lab.text = engine.stage.hasMouse ? BY_KEYS : BY_TAPS
    this.presses = countPresses()
    this.checkCircle()
    engine.timer.frameLoop(1, this, this.checkCircle, [], 'hud')
    engine.timer.frameLoop(1, this, this.hearKeys, [], 'input')
  }

  /** Hidden; taps must be bound anew. */
  resetView(): void {
    engine.timer.clear(this, this.checkCircle)
    engine.timer.clear(this, this.hearKeys)
    this.tapped = null
    this.visible = this.isStarted = false
    this.left_btn.offAll()
    this.right_btn.offAll()
  }

  /** The bar shows how much of his soul is his own again. */
  private checkCircle(): void {
    const free = GameMgr.instance.roleEntity?.stateSystem.getPercentAnti() ?? 0
    this.proImg.width = this.proLight.x = Math.max(1, free * WIDTH)
  }

  private hearKeys(): void {
    const presses = countPresses()
    if (this.tapped && presses !== this.presses) this.onSideClick()
    this.presses = presses
  }

  private onSideClick(): void {
    const { roleEntity, gameViewMgr } = GameMgr.instance
    if (!this.isStarted) {
      this.isStarted = true
      gameViewMgr.showBtnBox(false)
      gameViewMgr.showRocker(false)
      EventMgr.instance.event(EventName.RemoveRockControl)
    }
    // Two thumbs at once are one tap.
    if (this.lastTap === engine.timer.tick) return
    this.lastTap = engine.timer.tick
    platform.vibrateShort()
    roleEntity?.stateSystem.reduceProgressPuppetWithStruggle()
    this.tapped?.()
  }
}

const countPresses = () => KEYS.reduce((sum, key) => sum + engine.keys.countPresses(key), 0)
