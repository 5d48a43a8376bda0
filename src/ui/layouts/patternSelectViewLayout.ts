/*
 * Describes the screen on which a player picks a side and a map and then starts. Two large cards
 * and a column of map cards share one centred panel of fixed width, while the way back keeps to
 * the left edge of the window. The start button lies outside that panel, beside it in the tree.
 * Two hints wait hidden above the rest, with their taps turned off, until code outside shows them
 * by their `var`.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { BACKDROP, HINT, HINT_TEXT, LIGHT, ON_STRIP } from './menuParts'

/** Its scroll ends above the button that starts. */
const CARD = { width: 462, height: 539, centerY: -20 } as const
/** Across the card's lower corner. */
const CAPTION = { anchorX: 0.5, anchorY: 0.5, x: 128, y: 432, rotation: -30 } as const
/**
 * Each card adds its own `y`. The first covers 8 to 212 and the second 236 to 440, a gap of 24 in
 * a panel 465 high. A third at the same distance would start at 464, so the panel would have to
 * grow or scroll for it.
 */
const MAP_CARD = { centerX: 0, width: 215, height: 204 } as const
/**
 * Measured from the card's lower edge, so the name stays there if the card's height changes. The
 * locked card sets its colour after the spread and so replaces the one from `LIGHT`.
 */
const MAP_NAME = { ...LIGHT, fontSize: 28, centerX: 0, bottom: 12 } as const

/**
 * The places in `campPanel` depend on each other. The left card's edge is at 667 - 153 - 231 =
 * 283, just right of the map column, which ends at 34 + 237 = 271. The two side cards have middles
 * 434 apart but are 462 wide, so their boxes overlap by 28, and the later one lies on top there.
 * Both end at 81 + 539 = 620, above the start button at 637. `Tips2` shares the 450 of
 * `enter_btn`, so moving the button means moving its hint.
 */
export const patternSelectViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0 },
  child: [
    {
      type: 'Box',
      props: { var: 'contentView', left: 0, right: 0, height: 750, centerY: 0 },
      child: [
        { type: 'Image', props: { var: 'bg', ...BACKDROP, skin: 'gameiii/map_selection_bg.jpg' } },
        {
          type: 'Panel',
          props: { var: 'campPanel', width: 1334, height: 741, centerX: 0, y: 0 },
          child: [
            {
              type: 'Box',
              props: { var: 'humanPattern_btn', ...CARD, centerX: -153 },
              child: [
                { type: 'Image', props: { var: 'humanIcon', skin: 'gameiii/camp_select_1.png' } },
                {
                  type: 'Image',
                  props: { var: 'humantext_bg', ...CAPTION, skin: 'gameiii/camp_select_floor_1.png' },
                },
                { type: 'Image', props: { var: 'humanText', ...CAPTION, skin: 'gameiii/camp_text_1.png' } },
              ],
            },
            {
              type: 'Box',
              props: { var: 'monsterPattern_btn', ...CARD, centerX: 281 },
              child: [
                { type: 'Image', props: { var: 'monsterIcon', skin: 'gameiii/camp_select_4.png' } },
                {
                  type: 'Image',
                  props: { var: 'monstertext_bg', ...CAPTION, skin: 'gameiii/camp_select_floor_2.png' },
                },
                { type: 'Image', props: { var: 'monsterText', ...CAPTION, skin: 'gameiii/camp_text_4.png' } },
              ],
            },
            {
              type: 'Panel',
              props: { var: 'mapPanel', x: 34, y: 116, width: 237, height: 465 },
              child: [
                {
                  type: 'Image',
                  props: { var: 'map_btn101', ...MAP_CARD, y: 8, skin: 'gameiii/camp_map_101.png' },
                  child: [
                    {
                      type: 'Image',
                      props: { skin: 'gameiii/camp_map_floor.png', centerX: 0, bottom: 4 },
                    },
                    { type: 'Label', props: { ...MAP_NAME, text: '江南小镇' } },
                  ],
                },
                {
                  type: 'Image',
                  props: { var: 'map_btnLocked', ...MAP_CARD, y: 236, skin: 'gameiii/camp_map_locked.png' },
                  child: [{ type: 'Label', props: { ...MAP_NAME, color: '#9fc4c9', text: '雾还没散' } }],
                },
              ],
            },
          ],
        },
        {
          type: 'Box',
          props: { var: 'close_btn', width: 84, height: 84, left: 24, top: 18 },
          child: [{ type: 'Image', props: { skin: 'gameiii/ty_return.png', centerX: 0, centerY: 0 } }],
        },
        {
          type: 'Box',
          props: { var: 'enter_btn', width: 260, height: 84, centerX: 450, y: 637 },
          child: [
            {
              type: 'Image',
              props: {
                skin: 'gameiii/ty_button_1.png',
                sizeGrid: '20,40,20,40',
                width: 260,
                centerX: 0,
                centerY: 0,
              },
            },
            { type: 'Label', props: { ...ON_STRIP, text: '提灯出发', fontSize: 38 } },
          ],
        },
        {
          type: 'Box',
          props: { var: 'Tips1', ...HINT, centerX: 300, centerY: -40 },
          child: [
            {
              type: 'ShouZhi_ani',
              props: { var: 'cAni1', runtime: 'ui.ani.ShouZhi_aniUI', x: 110, y: 120 },
            },
            {
              type: 'Label',
              props: { var: 'tipsText1', ...HINT_TEXT, text: '今夜，换你来做鬼', centerX: 0, y: 56 },
            },
          ],
        },
        {
          type: 'Box',
          props: { var: 'Tips2', ...HINT, centerX: 450, y: 500 },
          child: [
            {
              type: 'ShouZhi_ani',
              props: { var: 'cAniTips2', runtime: 'ui.ani.ShouZhi_aniUI', x: 232, y: 160 },
            },
            {
              type: 'Label',
              props: { var: 'Tip_text2', ...HINT_TEXT, text: '从这里出发', centerX: 0, y: 70 },
            },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
