/*
 * Lays out the home screen in two layers. The first, box_content, holds the background, currency,
 * player info, small buttons and the start button. The second, box_guide, starts hidden and lies
 * over it with a dark veil, a glow, a click area and a finger, all placed around the start button.
 * The root stretches with its parent, while both layers are 750 high and centred, so they stay
 * aligned with each other on a taller screen. The animation ani1 belongs to the second layer and
 * changes only the glow.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { BACKDROP, LIGHT, ON_STRIP, reach } from './menuParts'

/**
 * Place of the start button, measured from the lower right corner. In the 750 high layer it covers
 * y 648 to 730 and ends 20 short of the right edge. The click area of the guide, 300 wide from
 * that edge and from y 567 to 750, encloses it. Glow, click area and finger carry their own
 * numbers, so moving the button means moving them as well.
 */
const START = { width: 266, height: 82, right: 20, bottom: 20 } as const

/**
 * The experience bar is a track of 228 by 13 with expBarBox inset by 2 at the sides and 1 above
 * and below. ExpProgress starts at width 0, in line with the text 0/50, and fills the box at 224,
 * so 25 of 50 would be 112. In the guide layer, ani1 finds the glow by compId 1 and takes its
 * alpha from 0.2 to 1 at frame 40 and back at 80, about 1.3 seconds at 60 frames a second. Equal
 * end values let it repeat without a jump. The finger's zOrder keeps it above its siblings.
 */
export const indexViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0 },
  child: [
    {
      type: 'Box',
      props: { var: 'box_content', left: 0, right: 0, height: 750, centerY: 0 },
      child: [
        { type: 'Image', props: { var: 'bg', ...BACKDROP, skin: 'gameiii/map_selection_bg.jpg' } },
        {
          type: 'CurrencyItem',
          props: { runtime: 'script/item/CurrencyItem', centerX: 100, y: 2 },
        },
        {
          type: 'Box',
          props: { var: 'box_playerInfo', x: 12, y: 10, width: 362, height: 110 },
          child: [
            {
              type: 'Image',
              props: { skin: 'game/panel_ink.png', sizeGrid: '60,60,60,60', width: 362, height: 110 },
            },
            {
              type: 'Image',
              props: { skin: 'gameiii/acquire_avatar_frame.png', x: 10, y: 8, width: 95, height: 95 },
              child: [
                {
                  type: 'Image',
                  props: { var: 'playerHead', width: 89, height: 89, centerX: 0, centerY: 0 },
                },
              ],
            },
            {
              type: 'Label',
              props: {
                var: 'playeName',
                ...LIGHT,
                text: '普通玩家',
                x: 116,
                y: 16,
                width: 157,
                height: 25,
                fontSize: 22,
              },
            },
            {
              type: 'Label',
              props: {
                var: 'playerLevel',
                ...LIGHT,
                text: 'lv.0',
                x: 284,
                y: 16,
                width: 60,
                height: 25,
                fontSize: 22,
                bold: true,
              },
            },
            {
              type: 'Image',
              props: {
                skin: 'gameiii/acquire_progress_2.png',
                sizeGrid: '0,8,0,8',
                x: 116,
                y: 56,
                width: 228,
                height: 13,
              },
            },
            {
              type: 'Box',
              props: { var: 'expBarBox', x: 118, y: 57, width: 224, height: 11 },
              child: [
                {
                  type: 'Image',
                  props: {
                    var: 'ExpProgress',
                    skin: 'gameiii/acquire_progress_1.png',
                    sizeGrid: '0,8,0,8',
                    width: 0,
                    height: 11,
                  },
                },
              ],
            },
            {
              type: 'Label',
              props: {
                var: 'expText',
                ...LIGHT,
                text: '0/50',
                x: 116,
                y: 74,
                width: 228,
                height: 24,
                fontSize: 20,
                align: 'center',
              },
            },
          ],
        },
        {
          type: 'Image',
          props: { var: 'btn_ageTip', skin: 'loading/16+.png', scaleX: 0.4, scaleY: 0.4, left: 18, top: 132 },
          child: [reach(30, 10)],
        },
        {
          type: 'Image',
          props: {
            var: 'privacy_btn',
            skin: 'loading/home_rivacy_agreement_1.png',
            left: 96,
            top: 130,
            visible: false,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'user_btn',
            skin: 'loading/home_rivacy_agreement_2.png',
            left: 200,
            top: 130,
            visible: false,
          },
        },
        {
          type: 'Box',
          props: { var: 'box_enterPattern', ...START },
          child: [
            {
              type: 'Image',
              props: {
                skin: 'gameiii/ty_button_1.png',
                sizeGrid: '20,40,20,40',
                width: 266,
                centerX: 0,
                centerY: 0,
              },
            },
            { type: 'Label', props: { ...ON_STRIP, text: '提灯出发', fontSize: 38 } },
          ],
        },
      ],
    },
    {
      type: 'Box',
      props: {
        var: 'box_guide',
        left: 0,
        right: 0,
        height: 750,
        centerY: 0,
        visible: false,
        mouseEnabled: true,
      },
      child: [
        { type: 'Box', props: { width: 2000, height: 750, centerX: 0, bgColor: '#0b1015', alpha: 0.6 } },
        {
          type: 'Image',
          compId: 1,
          props: { skin: 'game/glow.png', width: 300, height: 183, right: 3, y: 618, alpha: 0.8 },
        },
        { type: 'Box', props: { var: 'box_guideClick', width: 300, height: 183, right: 0, y: 567 } },
        {
          type: 'ShouZhi_ani',
          props: { var: 'guideFinger', runtime: 'ui.ani.ShouZhi_aniUI', right: 53, y: 638, zOrder: 999 },
        },
      ],
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 60,
      action: 2,
      nodes: [
        {
          target: 1,
          keyframes: {
            alpha: [
              { index: 0, value: 0.2, tween: true },
              { index: 40, value: 1, tween: true },
              { index: 80, value: 0.2 },
            ],
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
