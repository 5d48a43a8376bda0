import { EventMgr } from '../../../core/EventMgr'
import { EventName } from '../../../core/names/EventName'
import { PatternType } from '../../../core/names/MatchEnums'
import { GameIconDir } from '../../../core/names/ResDir'
import { playTap } from '../../../core/playTap'
import { Utils } from '../../../core/Utils'
import { engine } from '../../../engine/engine'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { FILLED_MS } from '../../../match/MatchBooks'
import { writeWithin } from '../writeWithin'
import { ELEMENT_ICONS } from './elements'

/** As wide as the next slot leaves room. */
const WIDTH = 50
const HEIGHT = 84
const TEXT_SIZE = 20
const MIDDLE = { centerX: 0, centerY: 0 } as const

const jewelBoxLayout = {
  type: 'View',
  props: { width: WIDTH, height: HEIGHT },
  child: [
    {
      type: 'Image',
      props: { var: 'check', ...MIDDLE, skin: 'gameiii/game_jewel_ready.png', visible: false },
    },
    { type: 'Image', props: { var: 'jewelicon', ...MIDDLE, width: 44, height: 44 } },
    {
      type: 'Sprite',
      props: {
        var: 'skillMask',
        runtime: 'script/component/Pie',
        radius: 21,
        x: WIDTH / 2,
        y: HEIGHT / 2,
        alpha: 0.66,
      },
    },
    {
      type: 'Label',
      compId: 3,
      props: {
        var: 'proLab',
        width: WIDTH,
        y: 63,
        bold: true,
        color: '#ffffff',
        stroke: 2,
        strokeColor: '#05080b',
        align: 'center',
      },
    },
  ],
  animations: [
    {
      name: 'blink',
      frameRate: 10,
      nodes: [
        {
          target: 3,
          keyframes: {
            visible: [true, false, true, false, true].map((value, index) => ({ index, value })),
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord

const FULL = 100
const FILL_MS = 200

/** How much karma an element has, and whether its jewel lies in its pedestal. */
export class JewelBox extends layout(jewelBoxLayout) {
  private index = 0
  private pattern = PatternType.HiderIII
  /** Full: its pedestal is unlocked, and a tap leads there. */
  private isLit = false
  /** Share of the cover that is gone; it never comes back. */
  private cleared = 0
  private percent = 0

  /** Sets the slot up for a match. */
  initData(index: number, pattern: PatternType): void {
    engine.timer.clear(this, this.settle)
    engine.tweens.clear(this)
    this.index = index
    this.pattern = pattern
    this.cleared = this.percent = 0
    // In the tutorial only the first pedestal is left to be lit.
    this.isLit = pattern === PatternType.Guide && index > 0
    const isFilling = pattern !== PatternType.CatcherIII && !this.isLit
    this.jewelicon.skin = GameIconDir + ELEMENT_ICONS[index]
    this.jewelicon.gray = !this.isLit
    this.check.visible = false
    this.skillMask.visible = this.proLab.visible = isFilling
    this.drawProgress()
    this.offAll()
    if (isFilling) Utils.addClick(this, this.onClick, this)
  }

  /** Of 100. */
  playProAni(value: number): void {
    const percent = Math.min(value, FULL)
    const cleared = Math.max(this.cleared, percent / FULL)
    engine.tweens.clear(this)
    engine.tweens.to(this, { cleared, percent }, FILL_MS, { update: () => this.drawProgress() })
    engine.timer.once(FILLED_MS, this, this.settle)
  }

  /** Grey: the jewel was taken away. */
  setIconGray(gray: boolean): void {
    this.jewelicon.gray = gray
    this.setJewelActive(!gray)
  }

  private settle(): void {
    if (this.isLit) return
    if (this.percent < FULL) {
      if (this.proLab.visible) this.blink.play()
      return
    }
    this.isLit = true
    this.skillMask.visible = false
    this.setJewelActive(false)
  }

  /** Whether the jewel lies in its pedestal, or the pedestal waits for it. */
  private setJewelActive(isInstalled: boolean): void {
    const isWaiting = !isInstalled && this.pattern !== PatternType.CatcherIII
    this.check.visible = this.proLab.visible = isWaiting
    if (isWaiting) this.write('待激活')
  }

  private drawProgress(): void {
    this.skillMask.show(this.cleared, 1)
    if (!this.isLit) this.write(`${Math.floor(this.percent)}%`)
  }

  private write(text: string): void {
    writeWithin(this.proLab, text, TEXT_SIZE)
  }

  private onClick(): void {
    playTap('seJewelSlot')
    if (this.isLit) EventMgr.instance.event(EventName.SteerToMachine, this.index)
  }
}
