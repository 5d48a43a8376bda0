/*
 * Shows three choices side by side with exactly one marked after `init`, and tells the rest of the
 * game which one the player taps. A choice's number is its place in `choices` plus 1, and marking,
 * tapping and the event all use that number. `init` has to run once before taps are heard; the
 * panel itself stays hidden until `showBtn`. The picture set by `setModeIcon` is separate: a tap
 * does not change it.
 */
import { EventMgr } from '../../../core/EventMgr'
import { EventName } from '../../../core/names/EventName'
import { playTap } from '../../../core/playTap'
import { Utils } from '../../../core/Utils'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'

const CHOSEN = '#ffe398'
const OTHER = '#b9c7c9'

/** A choice, as wide as its neighbours leave room for a thumb; its text stands `aside` of its middle. */
const choice = <const Box extends string, const Icon extends string, const Label extends string>(
  [box, icon, label]: readonly [Box, Icon, Label],
  text: string,
  [centerX, width, aside]: readonly [number, number, number],
) => {
  // Mark and text share this place, so the mark stays behind its words when `aside` moves them.
  const place = { centerX: aside, centerY: 10 } as const
  return {
    type: 'Box',
    props: { var: box, width, height: 84, centerX, centerY: -10, anchorX: 0.5, anchorY: 0.5 },
    child: [
      { type: 'Image', props: { var: icon, skin: 'gameiii/game_switch_but.png', ...place, visible: false } },
      {
        type: 'Label',
        props: {
          var: label,
          text,
          fontSize: 20,
          color: OTHER,
          stroke: 2,
          strokeColor: '#05080b',
          ...place,
        },
      },
    ],
  } as const
}

/**
 * The tap areas all but touch: the first spans -116 to -32 from the middle, the second -31.5 to
 * 35.5. Widening one makes it cover its neighbour.
 */
const guideModeBoxLayout = {
  type: 'View',
  props: { width: 300, height: 100, visible: false },
  child: [
    { type: 'Image', props: { skin: 'gameiii/game_switch_floor.png', centerX: 0, centerY: 0 } },
    choice(['btn1', 'skillIcon1', 'lab1'], '自 动', [-74, 84, 8]),
    choice(['btn2', 'skillIcon2', 'lab2'], '跟 随', [2, 67, 0]),
    choice(['btn3', 'skillIcon3', 'lab3'], '寻 灵', [77, 84, -9]),
    {
      type: 'Image',
      props: { var: 'state', x: 23, centerY: 0, anchorX: 0.5, anchorY: 0.5, skin: 'gameiii/game_zhiyin.png' },
    },
  ],
} as const satisfies LayoutRecord

/** What the player's key spirit does: of its own accord, stay with him, or look for souls. */
export class GuideModeBox extends layout(guideModeBoxLayout) {
  private readonly choices = [
    { button: this.btn1, mark: this.skillIcon1, label: this.lab1 },
    { button: this.btn2, mark: this.skillIcon2, label: this.lab2 },
    { button: this.btn3, mark: this.skillIcon3, label: this.lab3 },
  ]

  init(): void {
    // Only the look changes here; no event goes out for the choice marked at the start.
    this.setGray(2)
    for (const [place, { button }] of this.choices.entries()) {
      Utils.addClick(button, this.choose, this, false, undefined, [place + 1])
    }
  }

  showBtn(show: boolean): void {
    this.visible = show
  }

  /** Marks a choice, from 1; none without one. */
  setGray(chosen = 0): void {
    for (const [place, { mark, label }] of this.choices.entries()) {
      // Places run from 0, so 0 for `chosen` matches none, while 3 marks the last.
      mark.visible = place + 1 === chosen
      label.color = mark.visible ? CHOSEN : OTHER
    }
  }

  /** 0: it leads. 1: it follows. */
  setModeIcon(state: number): void {
    // Any other state leaves the picture as it was.
    if (state === 0) this.state.skin = 'gameiii/game_zhiyin.png'
    if (state === 1) this.state.skin = 'gameiii/game_gensui.png'
  }

  private choose(mode: number): void {
    this.setGray(mode)
    playTap('seClick')
    // Tapping the choice that is already marked sends its event again.
    EventMgr.instance.event(EventName.SteerModeChange, mode)
  }
}
