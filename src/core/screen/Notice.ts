/*
 * Shows a message with one or two buttons over the whole stage, drawn from boxes and labels alone.
 * `show` builds the notice and puts it on the stage with its first button; `offer` may then be
 * called on what it returns to add the second. Neither takes the notice away after a tap, so that
 * is up to the handlers.
 */
import { engine } from '../../engine/engine'
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { layout } from '../../engine/layout/layout'
import { Utils } from '../Utils'
import { StageConfig } from './StageConfig'

/** Above everything, the covers between screens too. */
const NOTICE_ORDER = 100_002

const inset = (all: number) => ({ left: all, right: all, top: all, bottom: all })

const button = <const V extends string, const L extends string>(
  name: V,
  label: L,
  colour: string,
  visible: boolean,
) =>
  ({
    type: 'Box',
    props: { var: name, width: 260, height: 76, centerX: 0, centerY: 110, bgColor: colour, visible },
    child: [
      { type: 'Box', props: { ...inset(6), bgColor: '#a0301f' } },
      { type: 'Box', props: { ...inset(8), bgColor: colour } },
      {
        type: 'Label',
        props: { var: label, centerX: 0, centerY: 0, fontSize: 32, bold: true, color: '#12161c' },
      },
    ],
  }) as const

/** Without any picture: one that is missing may be what it tells of. */
const noticeLayout = {
  type: 'View',
  props: inset(0),
  child: [
    { type: 'Box', props: { ...inset(0), bgColor: StageConfig.bgColor, alpha: 0.85 } },
    {
      type: 'Label',
      props: {
        var: 'lab_text',
        width: 900,
        height: 320,
        centerX: 0,
        centerY: -125,
        wordWrap: true,
        align: 'center',
        valign: 'bottom',
        fontSize: 32,
        leading: 14,
        color: '#efe6d2',
      },
    },
    button('btn', 'lab_btn', '#e9c46a', true),
    button('btn_other', 'lab_other', '#efe6d2', false),
  ],
} as const satisfies LayoutRecord

/** How far two buttons stand from the middle. */
const ASIDE = 160

/** A message over the whole game, with one button or two. */
export class Notice extends layout(noticeLayout) {
  static show(text: string, caption: string, onTap: () => void): Notice {
    const notice = new Notice()
    notice.zOrder = NOTICE_ORDER
    notice.lab_text.text = text
    notice.lab_btn.text = caption
    Utils.addClick(notice.btn, onTap, notice)
    return engine.stage.addChild(notice)
  }

  /**
   * Each button is 260 wide, so with their middles at 160 and -160 a gap of 60 stays between them.
   */
  offer(caption: string, onTap: () => void): void {
    this.btn.centerX = ASIDE
    this.btn_other.centerX = -ASIDE
    this.btn_other.visible = true
    this.lab_other.text = caption
    Utils.addClick(this.btn_other, onTap, this)
  }
}
