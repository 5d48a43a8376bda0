/*
 * Describes the dialog that asks for consent before play. A paper sheet carries the lines of text,
 * two of them underlined names that open the full documents, and two buttons give the answer.
 * Sheet and buttons sit in a box of the design's size, so they keep their places to each other in
 * every window, while the dark layer behind stretches with it.
 */
import { StageConfig } from '../../core/screen/StageConfig'
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { DESIGN, reach } from './menuParts'

/**
 * Unlike the `INK` of `menuParts`, this one brings a font size. The heading and the last line set
 * theirs after the spread.
 */
const INK = { color: '#403f36', fontSize: 30 } as const
/**
 * The colour comes after the spread and replaces that of `INK`; the size of 30 stays, so the links
 * stand level with the word between them.
 */
const LINK = { ...INK, bold: true, underline: true, color: '#a0301f' } as const
/**
 * Middles at -256 and 256 leave a gap of 512 - 477 = 35. The buttons lie on the lower part of the
 * sheet, so `reach` widens them only upwards and downwards, from 56 to 84.
 */
const BUTTON = { width: 477, height: 56, centerY: 142, sizeGrid: '20,40,20,40' } as const

/**
 * The rows of text have fixed places. The line at 256 has 975 pixels, about 32 characters of size
 * 30; a longer one would wrap into the line at 304.
 */
export const privacyViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0, mouseEnabled: true },
  child: [
    {
      type: 'Box',
      props: { left: 0, right: 0, top: 0, bottom: 0, bgColor: StageConfig.bgColor, alpha: 0.6 },
    },
    {
      type: 'Box',
      props: { var: 'contentView', ...DESIGN },
      child: [
        {
          type: 'Image',
          props: {
            skin: 'game/panel_paper.png',
            sizeGrid: '60,60,60,60',
            width: 1124,
            height: 463,
            centerX: 0,
            centerY: -28,
          },
          child: [
            {
              type: 'Label',
              props: { ...INK, text: '隐私协议', font: 'title', fontSize: 46, centerX: 0, top: 32 },
            },
            {
              type: 'Label',
              props: { ...INK, text: '欢迎来到灯河镇。进镇之前，请先读两份说明：', centerX: 0, top: 116 },
            },
            {
              type: 'Label',
              props: {
                ...INK,
                text: '它们写着游戏在您的设备上留下什么，以及我们的约定。',
                centerX: 0,
                top: 160,
              },
            },
            {
              type: 'Label',
              props: { var: 'lab_detail', ...LINK, text: '《隐私政策》', centerX: -120, top: 208 },
              child: [reach(12, 24)],
            },
            { type: 'Label', props: { ...INK, text: '和', centerX: 0, top: 208 } },
            {
              type: 'Label',
              props: { var: 'lab_detail1', ...LINK, text: '《用户协议》', centerX: 120, top: 208 },
              child: [reach(12, 24)],
            },
            {
              type: 'Label',
              props: {
                ...INK,
                text: '您同意并接受全部条款后方可使用灯河镇。',
                width: 975,
                wordWrap: true,
                align: 'center',
                centerX: 0,
                top: 256,
              },
            },
            {
              type: 'Label',
              props: {
                ...INK,
                text: '点按划线的名字即可阅读全文',
                fontSize: 26,
                color: '#8a7f68',
                centerX: 0,
                top: 304,
              },
            },
          ],
        },
        {
          type: 'Image',
          props: { var: 'btn_refuse', skin: 'gameiii/ty_button_2.png', ...BUTTON, centerX: -256 },
          child: [
            reach(0, 14),
            { type: 'Label', props: { ...INK, text: '不同意并退出', centerX: 0, centerY: 0 } },
          ],
        },
        {
          type: 'Image',
          props: { var: 'btn_makeSure', skin: 'gameiii/ty_button_1.png', ...BUTTON, centerX: 256 },
          child: [reach(0, 14), { type: 'Label', props: { ...INK, text: '同意', centerX: 0, centerY: 0 } }],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
