/*
 * Describes a dialog for reading a long text, with a way to close it and two answers. The dark
 * layer is a sibling of the sheet, so its alpha of 0.8 doesn't make the sheet translucent. The
 * text label has a width but no height: it grows with its wrapped lines inside a panel of fixed
 * size. The title has a text of its own, while `lab_text` starts empty and must be filled.
 */
import { StageConfig } from '../../core/screen/StageConfig'
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { reach } from './menuParts'

/**
 * With middles at -100 and 100, the two buttons are 30 apart. `reach(15, 10)` adds 15 on each
 * side, so their touch areas meet exactly in the middle; a larger reach would make them overlap.
 */
const BUTTON = { width: 170, height: 50, bottom: 110 } as const

/**
 * The sheet is centred, but the buttons are its siblings and hang on the window's lower edge. In a
 * window 750 high the text panel ends at 45 + 76 + 459 = 580 and the buttons start at 590.
 */
export const privacyDetailViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0, mouseEnabled: true },
  child: [
    {
      type: 'Box',
      props: { left: 0, right: 0, top: 0, bottom: 0, bgColor: StageConfig.bgColor, alpha: 0.8 },
    },
    {
      type: 'Image',
      props: {
        skin: 'EnterUI/UserAgreementUI/tips_baseboard.png',
        sizeGrid: '66,53,34,53',
        width: 587,
        height: 630,
        centerX: 0,
        centerY: -15,
      },
      child: [
        { type: 'Image', props: { skin: 'EnterUI/UserAgreementUI/tips_title_floor.png', top: 14 } },
        {
          type: 'Label',
          props: {
            var: 'title',
            text: '用户协议与隐私政策',
            width: 587,
            height: 50,
            top: 18,
            font: 'title',
            fontSize: 28,
            color: '#efe6d2',
            align: 'center',
            valign: 'middle',
          },
        },
        {
          type: 'Image',
          props: {
            var: 'btn_close',
            skin: 'EnterUI/UserAgreementUI/tips_close.png',
            anchorX: 0.5,
            anchorY: 0.5,
            right: 8,
            top: 8,
          },
          child: [reach(20, 20)],
        },
        {
          type: 'Panel',
          props: { var: 'panel_text', direction: 'vertical', width: 488, height: 459, centerX: 0, top: 76 },
          child: [
            {
              type: 'Label',
              props: {
                var: 'lab_text',
                width: 447,
                x: 20,
                wordWrap: true,
                fontSize: 20,
                leading: 5,
                color: '#403f36',
              },
            },
          ],
        },
      ],
    },
    {
      type: 'Image',
      props: { var: 'ty_button_2', skin: 'gameiii/ty_button_2.png', ...BUTTON, centerX: -100 },
      child: [
        reach(15, 10),
        {
          type: 'Image',
          props: { skin: 'EnterUI/UserAgreementUI/tips_text_refuse.png', centerX: 0, centerY: 0 },
        },
      ],
    },
    {
      type: 'Image',
      props: { var: 'ty_button_1', skin: 'gameiii/ty_button_1.png', ...BUTTON, centerX: 100 },
      child: [
        reach(15, 10),
        {
          type: 'Image',
          props: { skin: 'EnterUI/UserAgreementUI/tips_text_agree.png', centerX: 0, centerY: 0 },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
