/*
 * Describes a dialog that offers an item on trial: a dark backdrop, a board with the item's
 * picture, name and time, a row of alternative buttons below it, and a hint with a tapping finger.
 * The record holds the look for the video offer, and the nodes for other cases are already in
 * place with `visible: false`. Switching between cases is therefore a matter of showing and hiding
 * named nodes, not of building new ones. Texts such as the item name and the time are starting
 * values on nodes with a `var`, so they can be replaced by name.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { BOARD, HINT, HINT_TEXT, INK, ON_STRIP, reach } from './menuParts'

/**
 * `btn_Ok`, `btn_video` and `btn_goGet` share one centre at heights 585 to 587, and only
 * `btn_video` starts visible, so showing another means hiding it first. `box_time` and `box_use`
 * exclude each other likewise: in their 360-high parent the first spans 284.5 to 319.5 and the
 * second starts at 309. The board's centre is 375 - 99 = 276, so it covers 76 to 476 and `try_get`
 * at 381 lies over its lower part. In the hint, the text's `centerX` of 49 cancels the box's -49
 * and brings it back to the middle.
 */
export const useItemTipViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750, mouseEnabled: true },
  child: [
    {
      type: 'Box',
      props: { left: 0, right: 0, height: 750, bgColor: '#000000', alpha: 0.75, mouseEnabled: true },
    },
    {
      type: 'Image',
      props: { var: 'contentView', width: 1334, height: 750, centerX: 0, y: 1 },
      child: [
        {
          type: 'Image',
          props: { var: 'bg', ...BOARD, width: 587, height: 400, centerX: 0, centerY: -99 },
          child: [
            {
              type: 'Image',
              props: { skin: 'EnterUI/UserAgreementUI/tips_title_floor.png', centerX: 0, top: 14 },
              child: [
                {
                  type: 'Label',
                  props: {
                    text: '试用',
                    font: 'title',
                    fontSize: 38,
                    color: '#efe6d2',
                    centerX: 0,
                    centerY: -2,
                  },
                },
              ],
            },
            {
              type: 'Image',
              props: { var: 'btn_close', skin: 'EnterUI/UserAgreementUI/tips_close.png', top: 22, right: 25 },
              child: [reach(20, 20)],
            },
            {
              type: 'Box',
              props: { width: 587, height: 360, centerX: 0, centerY: 21 },
              child: [
                {
                  type: 'Image',
                  props: {
                    var: 'icon',
                    skin: 'headIconiii/rc_2002.png',
                    width: 160,
                    height: 160,
                    centerX: 0,
                    centerY: -43,
                  },
                  child: [
                    {
                      type: 'Image',
                      props: {
                        var: 'VideoIcon',
                        skin: 'gameiii/shipin11.png',
                        x: 120,
                        y: 127,
                        visible: false,
                      },
                    },
                  ],
                },
                {
                  type: 'Image',
                  props: {
                    skin: 'gameiii/acquire_icon_frame.png',
                    width: 180,
                    height: 180,
                    centerX: 0,
                    centerY: -43,
                  },
                  child: [{ type: 'Image', props: { visible: false } }],
                },
                {
                  type: 'Box',
                  props: { var: 'box_time', width: 238, height: 35, centerX: 0, centerY: 122 },
                  child: [
                    {
                      type: 'Label',
                      props: { ...INK, text: '可用时长', fontSize: 24, x: 16, height: 35, valign: 'middle' },
                    },
                    {
                      type: 'Label',
                      props: {
                        var: 'lab_time',
                        text: '03：00',
                        color: '#a0301f',
                        bold: true,
                        fontSize: 26,
                        x: 128,
                        height: 35,
                        valign: 'middle',
                      },
                    },
                  ],
                },
                {
                  type: 'Box',
                  props: { var: 'box_use', width: 187, height: 35, y: 309, centerX: 0, visible: false },
                  child: [
                    { type: 'Label', props: { ...INK, text: '使用', fontSize: 22, x: 30 } },
                    { type: 'Label', props: { var: 'lab_use', ...INK, text: '1', fontSize: 22, x: 120 } },
                  ],
                },
                {
                  type: 'Label',
                  props: {
                    var: 'lab_itemName',
                    ...INK,
                    text: '鬼王',
                    width: 422,
                    height: 40,
                    fontSize: 30,
                    bold: true,
                    align: 'center',
                    valign: 'middle',
                    centerX: 0,
                    centerY: 72,
                  },
                },
              ],
            },
          ],
        },
        {
          type: 'Image',
          props: {
            var: 'try_get',
            skin: 'gameiii/settle_tips_floor.png',
            sizeGrid: '20,20,20,20',
            width: 263,
            height: 68,
            centerX: 146,
            y: 381,
            visible: false,
          },
          child: [
            {
              type: 'Label',
              props: {
                var: 'lab_tryGet',
                text: '试用后可得皮肤碎片',
                color: '#efe6d2',
                width: 240,
                height: 40,
                fontSize: 20,
                centerX: 0,
                centerY: 0,
                align: 'center',
                valign: 'middle',
                wordWrap: true,
              },
            },
          ],
        },
        {
          type: 'Image',
          props: {
            var: 'btn_Ok',
            skin: 'gameiii/ty_button_2.png',
            width: 235,
            height: 60,
            centerX: 0,
            y: 585,
            visible: false,
          },
          child: [
            { type: 'Label', props: { ...ON_STRIP, text: '使用', fontSize: 27, visible: false } },
            { type: 'Image', props: { visible: false } },
          ],
        },
        {
          type: 'Image',
          props: {
            var: 'btn_video',
            skin: 'gameiii/ty_button_1.png',
            sizeGrid: '20,40,20,40',
            width: 250,
            height: 67,
            centerX: 0,
            y: 586,
          },
          child: [
            reach(10, 10),
            { type: 'Image', props: { skin: 'gameiii/shipin11.png', x: 36, centerY: -2 } },
            { type: 'Label', props: { ...ON_STRIP, text: '视频获取', fontSize: 30, centerX: 22 } },
          ],
        },
        {
          type: 'Image',
          props: {
            var: 'btn_goGet',
            skin: 'gameiii/ty_button_1.png',
            sizeGrid: '20,40,20,40',
            width: 160,
            height: 52,
            centerX: 0,
            y: 587,
            visible: false,
          },
          child: [{ type: 'Label', props: { ...ON_STRIP, text: '去获取', fontSize: 27 } }],
        },
        {
          type: 'Box',
          props: { var: 'Tips1', ...HINT, centerX: -49, bottom: 97 },
          child: [
            {
              type: 'ShouZhi_ani',
              props: { var: 'cAni1', runtime: 'ui.ani.ShouZhi_aniUI', x: 192, y: 262 },
            },
            {
              type: 'Label',
              props: {
                var: 'tipsText1',
                ...HINT_TEXT,
                fontSize: 30,
                text: '点击此处可免费获取三分钟体验时长',
                width: 500,
                align: 'center',
                centerX: 49,
                y: 166,
              },
            },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
