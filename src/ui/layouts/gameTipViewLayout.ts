/*
 * Lays out a message box with a title, a wrapped text and one confirm button over a dimmed
 * background. Title and text hold sample words and have a `var`, so code can put in its own. The
 * root takes touches itself, which keeps them from what lies beneath the message.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { BOARD, DIM, reach } from './menuParts'

/**
 * The text field ends at 90 + 209 = 299 of the board's 440. At font size 32 with 10 between lines
 * it holds about five lines, so longer messages need a larger field or smaller type.
 */
export const gameTipViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0, mouseEnabled: true },
  child: [
    DIM,
    {
      type: 'Image',
      props: { var: 'box_bg', ...BOARD, width: 587, height: 440, centerX: 0, centerY: -15 },
      child: [
        {
          type: 'Image',
          props: { skin: 'EnterUI/UserAgreementUI/tips_title_floor.png', centerX: 0, top: 14 },
        },
        {
          type: 'Label',
          props: {
            var: 'title',
            text: '提示',
            width: 587,
            height: 50,
            centerX: 0,
            top: 18,
            font: 'title',
            fontSize: 38,
            color: '#efe6d2',
            align: 'center',
            valign: 'middle',
          },
        },
        {
          type: 'Label',
          props: {
            var: 'tip_lab',
            text: '夜还长，慢慢来',
            width: 441,
            height: 209,
            centerX: 0,
            top: 90,
            fontSize: 32,
            leading: 10,
            color: '#403f36',
            wordWrap: true,
            align: 'center',
            valign: 'middle',
          },
        },
        {
          type: 'Image',
          props: {
            var: 'sure_button',
            skin: 'gameiii/ty_button_1.png',
            scaleX: 0.9,
            scaleY: 0.9,
            centerX: 0,
            bottom: 44,
          },
          child: [
            reach(10, 14),
            { type: 'Image', props: { skin: 'gameiii/acquire_text_1.png', centerX: 0, centerY: -2 } },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
