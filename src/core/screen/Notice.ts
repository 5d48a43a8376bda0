import { engine } from '../../engine/engine'
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { layout } from '../../engine/layout/layout'
import { Utils } from '../Utils'
import { StageConfig } from './StageConfig'

/** Above everything, the covers between screens too. */
const NOTICE_ORDER = 100_002

const inset = (all: number) => ({ left: all, right: all, top: all, bottom: all })

/** Without any picture: one that is missing may be what it tells of. */
export const noticeLayout = {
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
    {
      type: 'Box',
      props: { var: 'btn', width: 260, height: 76, centerX: 0, centerY: 110, bgColor: '#e9c46a' },
      child: [
        { type: 'Box', props: { ...inset(6), bgColor: '#a0301f' } },
        { type: 'Box', props: { ...inset(8), bgColor: '#e9c46a' } },
        {
          type: 'Label',
          props: { var: 'lab_btn', centerX: 0, centerY: 0, fontSize: 32, bold: true, color: '#12161c' },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord

/** A message over the whole game, with one button. */
export class Notice extends layout(noticeLayout) {
  static show(text: string, caption: string, onTap: () => void): Notice {
    const notice = new Notice()
    notice.zOrder = NOTICE_ORDER
    notice.lab_text.text = text
    notice.lab_btn.text = caption
    Utils.addClick(notice.btn, onTap, notice)
    return engine.stage.addChild(notice)
  }
}
