/*
 * Describes, as one constant tree, a waiting screen with four player cards, a monster card between
 * them, a thin progress bar and a start button. One function builds the player cards, so a change
 * there reaches all four, while the monster card is written out separately and has to be kept in
 * step by hand. Inner parts such as bg, LV and inMatch carry the same name in every card, so a
 * lookup must begin at the right card, which has its own var. The closing satisfies checks the
 * tree against LayoutRecord yet keeps its literal types.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { DESIGN, LIGHT } from './menuParts'

/** Names: the player's own, and all others. */
export const OWN_NAME = '#f2c14e'
/**
 * Colours the names of player2, player3 and player4, and of the monster. Only player1 is built
 * with OWN_NAME, so the player's own data belongs in that card.
 */
export const OTHERS_NAME = '#efe6d2'
/**
 * Shared by the inMatch label of all five cards. That label starts visible while name and LV start
 * without text. In a player card it covers y 78 to 112 and name covers 62 to 96, so the two
 * overlap unless inMatch is hidden once a name is set.
 */
const MATCHING = '正在匹配中'

/**
 * Spread first in a label, so that keys written after it win. The name label of a player card ends
 * with size 26 and align left, but keeps valign middle from here. Moving the spread below those
 * keys would bring back 22 and center.
 */
const TEXT = { ...LIGHT, fontSize: 22, align: 'center', valign: 'middle' } as const

/** A face in its frame, and beside it who it is. */
const human = <const V extends string>(name: V, x: number, y: number, color: string) =>
  ({
    type: 'Box',
    props: { var: name, name, x, y, width: 420, height: 190, scaleX: 0.9, scaleY: 0.9 },
    child: [
      { type: 'Image', props: { name: 'bg', skin: 'gameiii/mate_cheek_floor.png', x: 6, centerY: 0 } },
      { type: 'Image', props: { name: 'name_bg', skin: 'gameiii/mate_name_floor.png', x: 150, centerY: 0 } },
      {
        type: 'Image',
        props: { name: 'headImg', width: 150, height: 150, anchorX: 0.5, anchorY: 0.5, x: 92, y: 95 },
        child: [{ type: 'Circle', props: { radius: 72, x: 3, y: 3, renderType: 'mask' } }],
      },
      {
        type: 'Image',
        props: {
          name: 'floor_null',
          skin: 'gameiii/matching_floor_3.png',
          x: 7,
          y: 5,
          width: 170,
          height: 180,
          visible: false,
        },
      },
      {
        type: 'Image',
        props: { name: 'floor', skin: 'gameiii/mate_cheek_1.png', x: 7, y: 5, width: 170, height: 180 },
      },
      {
        type: 'Label',
        props: {
          name: 'LV',
          ...TEXT,
          color: '#7caed2',
          x: 190,
          y: 106,
          width: 186,
          height: 28,
          align: 'left',
        },
      },
      {
        type: 'Label',
        props: {
          name: 'name',
          ...TEXT,
          fontSize: 26,
          color,
          x: 190,
          y: 62,
          width: 206,
          height: 34,
          align: 'left',
        },
      },
      {
        type: 'Label',
        props: {
          name: 'inMatch',
          ...TEXT,
          text: MATCHING,
          x: 190,
          y: 78,
          width: 200,
          height: 34,
          align: 'left',
        },
      },
    ],
  }) as const

/**
 * The fill of the bar is cut by proImg, a mask of width 0, so nothing of it shows even when
 * img_proFull is made visible; half full needs a width of about 590 out of 1181. Floor and fill
 * share size and bottom and must move together. The right hand cards start at 722 and, scaled by
 * 0.9, take 378, ending at 1100 inside the 1105 of playerHeadBox. Each round face mask is centred
 * by offset plus radius: 35 + 105 is half of the monster's 280, as 3 + 72 is half of a player's
 * 150.
 */
export const resLoadViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
  child: [
    {
      type: 'Box',
      props: { var: 'bg', left: 0, right: 0, height: 750, bgColor: '#0b1015' },
    },
    {
      type: 'Box',
      props: { var: 'box_content', ...DESIGN },
      child: [
        {
          type: 'Image',
          props: {
            var: 'bgImg',
            skin: 'gameiii/mate_bg_1.jpg',
            width: 1800,
            height: 750,
            centerX: 0,
            centerY: 0,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'shade',
            skin: 'gameiii/mate_shading.png',
            width: 1800,
            height: 750,
            centerX: 0,
            centerY: 0,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'img_proFloor',
            skin: 'loading/jindu_2.png',
            width: 1181,
            height: 3,
            centerX: 0,
            bottom: 58,
            visible: false,
          },
        },
        { type: 'Image', props: { var: 'light', skin: 'loading/cg_jindu_3_1.png', y: 630, visible: false } },
        {
          type: 'Image',
          props: {
            var: 'img_proFull',
            skin: 'loading/jindu_1.png',
            width: 1181,
            height: 3,
            centerX: 0,
            bottom: 58,
            visible: false,
          },
          child: [{ type: 'Box', props: { var: 'proImg', width: 0, height: 3, renderType: 'mask' } }],
        },
        {
          type: 'Box',
          props: { var: 'playerHeadBox', width: 1105, height: 236, centerX: 0, y: 220 },
          child: [
            human('player1', 0, -30, OWN_NAME),
            human('player2', 722, -30, OTHERS_NAME),
            human('player3', 0, 190, OTHERS_NAME),
            human('player4', 722, 190, OTHERS_NAME),
          ],
        },
        {
          type: 'Box',
          props: { var: 'monsterBox', left: -16, right: 0, top: 45, bottom: 0, mouseEnabled: false },
          child: [
            { type: 'Image', props: { name: 'bg', skin: 'gameiii/mate_boss_floor.png', centerX: 0, y: 120 } },
            {
              type: 'Image',
              props: { name: 'name_bg', skin: 'gameiii/mate_name_floor.png', centerX: 0, y: 448 },
            },
            {
              type: 'Image',
              props: { name: 'monsterIcon', width: 280, height: 280, centerX: 0, y: 158 },
              child: [{ type: 'Circle', props: { radius: 105, x: 35, y: 35, renderType: 'mask' } }],
            },
            { type: 'Image', props: { name: 'floor_null', visible: false } },
            {
              type: 'Image',
              props: { name: 'floor', skin: 'gameiii/mate_boss_frame.png', centerX: 0, y: 158 },
            },
            {
              type: 'Label',
              props: { name: 'LV', ...TEXT, color: '#7caed2', width: 209, height: 28, centerX: 0, y: 498 },
            },
            {
              type: 'Label',
              props: {
                name: 'name',
                ...TEXT,
                fontSize: 26,
                color: OTHERS_NAME,
                width: 230,
                height: 34,
                centerX: 0,
                y: 462,
              },
            },
            {
              type: 'Label',
              props: { name: 'inMatch', ...TEXT, text: MATCHING, width: 200, height: 34, centerX: 0, y: 470 },
            },
          ],
        },
        {
          type: 'Image',
          props: {
            var: 'startGame',
            skin: 'gameiii/ty_button_1.png',
            centerX: 0,
            centerY: 261,
            visible: false,
          },
          child: [{ type: 'Image', props: { skin: 'gameiii/ty_text.png', centerX: 0, centerY: 0 } }],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
