import { PatternType } from '../../../core/names/MatchEnums'
import { GameIconDir } from '../../../core/names/ResDir'
import type { DisplayNode } from '../../../engine/display/DisplayNode'
import { engine } from '../../../engine/engine'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { ELEMENT_ICONS } from './elements'

const START_Y = 40
/** A gain rises so far while it fades. */
const WAY = 80
/** A loss sinks from here, and no farther: mostly it pays for something whose progress shows below. */
const LOSS_Y = START_Y - WAY
const SINKS = 55
/** What is won and what is spent at the same time stand side by side. */
const PITCH = 150
/** The element's sign begins over the words. */
const SIGN_Y = START_Y - 50
/** From this panel up to the row of jewels, and to each slot of it. */
const RISE = 374
const SLOT_X = [-100, -51, 0, 50, 100]

const label = <const Name extends string, const Text extends string>(name: Name, text: Text, color: string) =>
  ({
    type: 'Box',
    props: { var: name, width: 186, height: 35, pivotX: 93, pivotY: 18, x: 75, y: START_Y, visible: false },
    child: [
      {
        type: 'Label',
        props: {
          var: text,
          centerX: 0,
          centerY: 0,
          fontSize: 26,
          color,
          stroke: 2,
          strokeColor: '#05080b',
          align: 'center',
        },
      },
    ],
  }) as const

const riseKarmaBoxLayout = {
  type: 'View',
  props: { width: 150, height: 80 },
  child: [
    {
      type: 'Image',
      props: {
        var: 'icon',
        width: 64,
        height: 64,
        anchorX: 0.5,
        anchorY: 0.5,
        x: 75,
        y: START_Y,
        visible: false,
      },
    },
    label('goodkarmaNum', 'goodkarmaLab', '#ffe398'),
    label('cutBox', 'cutKarmaLab', '#ffed55'),
    label('evilKkarmaNum', 'evilKkarmaLab', '#d7a6ff'),
    label('tipBox', 'tipLab', '#ffffff'),
  ],
} as const satisfies LayoutRecord

/** Karma that is won and spent, in short labels that slide and fade. */
export class RiseKarmaBox extends layout(riseKarmaBoxLayout) {
  /** The element's sign flies up to its slot, unless that is -1. */
  playAni(amount: number, ms: number, slot: number): void {
    this.goodkarmaLab.text = `善业 +${amount}`
    this.say(this.goodkarmaNum, { y: START_Y - WAY, alpha: 0 }, ms)
    const element = ELEMENT_ICONS[slot]
    if (!element) return
    this.icon.skin = GameIconDir + element
    this.icon.x = this.width / 2
    slide(this.icon, { x: this.width / 2 + (SLOT_X[slot] ?? 0), y: START_Y - RISE }, ms, SIGN_Y)
  }

  playCutKarmaAni(ms: number, pattern: PatternType, amount: number): void {
    this.cutKarmaLab.text = `${pattern === PatternType.CatcherIII ? '恶业' : '善业'} -${amount}`
    this.say(this.cutBox, { y: LOSS_Y + SINKS, alpha: 0 }, ms, LOSS_Y)
  }

  addEvilKarmaAnis(ms: number, amount: number): void {
    this.evilKkarmaLab.text = `恶业 +${amount}`
    this.say(this.evilKkarmaNum, { y: START_Y - WAY, alpha: 0 }, ms)
  }

  showMachineAddTipLab(text: string, ms = 1000): void {
    this.tipLab.text = text
    this.say(this.tipBox, {}, ms)
  }

  private say(label: DisplayNode, to: Record<string, number>, ms: number, y?: number): void {
    const middle = this.width / 2
    const labels = [this.goodkarmaNum, this.cutBox, this.evilKkarmaNum, this.tipBox]
    const isTaken = labels.some((other) => other !== label && other.visible && other.x === middle)
    label.x = middle + (isTaken ? PITCH : 0)
    slide(label, to, ms, y)
  }
}

/** Shows a node from its start on, and hides it at the end. One that slides already begins again. */
function slide(node: DisplayNode, to: Record<string, number>, ms: number, y = START_Y): void {
  engine.tweens.clear(node)
  Object.assign(node, { y, alpha: 1, visible: true })
  engine.tweens.to(node, to, ms, {
    complete: () => {
      node.visible = false
    },
  })
}
