/*
 * Describes the screen with the results of a match: a sheet with one row for the player, one for
 * the role and one for the goods won, and two buttons below. The small builders above the layout
 * make the parts that occur twice, and take the names by which code outside finds each copy. Both
 * progress bars work alike, as a trough, a fill on top and a mask of width 0 that is widened to
 * show progress. Some nodes are there only to be found and stay invisible.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { LIGHT } from './menuParts'

/**
 * The base for the labels here. What a label sets after the spread wins, as the count in `goods`
 * does with its colour, size and stroke.
 */
const TEXT = { ...LIGHT, fontSize: 20 } as const
/**
 * Two pixels larger than `FILL` on each side, 335 to 331 and 13 to 9. Hence the trough is placed
 * at 148, 46 and the fill at 150, 48; move one and the other must follow, or the rim becomes
 * uneven.
 */
const TROUGH = {
  skin: 'gameiii/acquire_progress_2.png',
  sizeGrid: '0,8,0,8',
  width: 335,
  height: 13,
} as const
/**
 * The width is the end of the scale for the mask in `filled`: 331 shows the whole bar, and a
 * progress of 0.5 needs 165.5. The mask is as high as the fill, so a new height belongs in both
 * places.
 */
const FILL = { skin: 'gameiii/acquire_progress_1.png', sizeGrid: '0,8,0,8', width: 331, height: 9 } as const
/**
 * For what was added in this match. Both labels that use it start without a text, so nothing is
 * seen until one is set.
 */
const GAIN = { ...TEXT, color: '#7fd07a' } as const
/**
 * The offset of 20 puts both buttons a little below the middle of `btnBox`, further away from the
 * sheet. `double` sets a width of 250 after the spread and gives its picture the same, with a grid
 * so that the ends aren't stretched.
 */
const BUTTON = { width: 230, height: 84, centerY: 20 } as const
/** Seen by nobody: the screen has no rows for these. */
const UNSEEN = { ...TEXT, visible: false } as const

/** The bar is seen as far as this reaches. */
const filled = <const Name extends string>(name: Name) =>
  ({
    type: 'Image',
    props: { ...FILL, x: 150, y: 48 },
    child: [{ type: 'Box', props: { var: name, width: 0, height: 9, renderType: 'mask' } }],
  }) as const

/**
 * One prize: a frame, its icon, a count in the lower corner and a caption. `name` and `label`
 * become the `var` of the frame and of the count, so each call needs names that no other node has.
 * Their type parameters keep them as literals in the type of the finished layout, where a plain
 * `string` would lose them. `x` is counted from the middle of the row, so -72 and 72 stand evenly
 * on both sides of the dividing line.
 */
const goods = <const F extends string, const L extends string>(
  name: F,
  label: L,
  icon: string,
  x: number,
  text: string,
) =>
  ({
    type: 'Image',
    props: { var: name, skin: 'gameiii/acquire_prop_floor.png', centerX: x, y: 0 },
    child: [
      { type: 'Image', props: { skin: icon, width: 76, height: 76, centerX: 0, centerY: -4 } },
      {
        type: 'Label',
        props: {
          var: label,
          ...TEXT,
          text: '1',
          color: '#ffffff',
          fontSize: 24,
          stroke: 3,
          right: 8,
          bottom: 4,
        },
      },
      { type: 'Label', props: { ...TEXT, text, centerX: 0, y: 98 } },
    ],
  }) as const

/**
 * A card that starts hidden together with all its children, also those that have no `visible` of
 * their own. Here `label` becomes a `var` and must differ between the calls, while `name` is only
 * the node's name for the caption. The names `save`, `machine` and `contain` occur once in each
 * copy, so a search by name has to start at the right card.
 */
const template = <const L extends string>(name: string, label: L, text: string, x: number) =>
  ({
    type: 'Image',
    props: { skin: 'gameiii/acquire_floor_2.png', width: 178, height: 373, centerX: x, visible: false },
    child: [
      { type: 'Label', props: { ...TEXT, text: 'x5', color: '#783800', centerX: 0, y: 120 } },
      { type: 'Label', props: { name: 'save', ...UNSEEN } },
      { type: 'Label', props: { name: 'machine', ...UNSEEN } },
      { type: 'Label', props: { name: 'contain', ...UNSEEN, text: '+60' } },
      { type: 'Label', props: { var: label, ...UNSEEN, text: '双倍领取结算奖励' } },
      { type: 'Label', props: { name, ...TEXT, text, centerX: 0, bottom: 20 } },
    ],
  }) as const

/**
 * The box is 2000 wide and centred, and its shade reaches 200 beyond it above and below, 1150 in
 * all, so that larger windows are darkened too. The sheet's rows start at 58, 170 and 282. The
 * first two are 104 high, which leaves 8 between rows, and the last ends at 412 of 440. The sheet
 * itself ends at 593 and `btnBox` starts at 595, so a higher sheet would run under the buttons'
 * box. Some nodes share a name, such as `name`, but the `var` names differ; use those to reach a
 * node.
 */
export const rankViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750, mouseEnabled: true },
  child: [
    {
      type: 'Box',
      props: { var: 'contentView', width: 2000, height: 750, centerX: 0, centerY: 0 },
      child: [
        {
          type: 'Image',
          props: {
            var: 'bg',
            skin: 'gameiii/cast_role_shade.png',
            left: 0,
            right: 0,
            top: -200,
            bottom: -200,
            alpha: 0.7,
          },
        },
        {
          type: 'Box',
          props: { width: 1003, height: 401, centerX: 0, y: 182, mouseEnabled: false },
          child: [
            template('name_1', 'lab_Video', '银元', -115),
            template('acquire_floor_2', 'lab_Video2', '道帽', 343),
          ],
        },
        {
          type: 'Image',
          props: {
            name: 'bg',
            skin: 'gameiii/acquire_floor.png',
            sizeGrid: '60,60,60,60',
            width: 680,
            height: 440,
            centerX: 0,
            centerY: -2,
          },
          child: [
            {
              type: 'Box',
              props: { width: 600, height: 104, centerX: 0, y: 58 },
              child: [
                {
                  type: 'Image',
                  props: { skin: 'gameiii/acquire_avatar_frame.png', x: 32, y: 4, width: 92, height: 92 },
                  child: [
                    {
                      type: 'Image',
                      props: { var: 'img_userHead', width: 82, height: 82, centerX: 0, centerY: 0 },
                    },
                  ],
                },
                {
                  type: 'Label',
                  props: { var: 'lab_userLvCaption', ...TEXT, fontSize: 24, text: '等级', x: 150, y: 8 },
                },
                {
                  type: 'Label',
                  props: {
                    var: 'lab_userLv',
                    ...TEXT,
                    fontSize: 28,
                    bold: true,
                    color: '#e9c46a',
                    text: '12',
                    x: 206,
                    y: 5,
                  },
                },
                {
                  type: 'Image',
                  props: { var: 'img_lvUp', skin: 'gameiii/acquire_lv_up.png', x: 262, y: 2 },
                },
                { type: 'Image', props: { var: 'img_userLv_bg', ...TROUGH, x: 148, y: 46 } },
                filled('img_userLv_progress'),
                {
                  type: 'Box',
                  props: { x: 148, y: 66, width: 331, height: 28 },
                  child: [
                    { type: 'Label', props: { var: 'lab_user_exp2', ...TEXT, text: ')/123', x: 115.5 } },
                    { type: 'Label', props: { var: 'lab_user_exp1', ...GAIN, x: 200 } },
                  ],
                },
              ],
            },
            {
              type: 'Box',
              props: { name: 'rolebox', width: 600, height: 104, centerX: 0, y: 170 },
              child: [
                {
                  type: 'Image',
                  props: {
                    name: 'floor',
                    skin: 'gameiii/acquire_avatar_frame.png',
                    x: 32,
                    y: 4,
                    width: 92,
                    height: 92,
                  },
                  child: [
                    {
                      type: 'Image',
                      props: { var: 'img_role_icon', width: 77, height: 77, centerX: 0, centerY: 0 },
                    },
                  ],
                },
                { type: 'Label', props: { ...TEXT, fontSize: 24, text: '熟练', x: 150, y: 8 } },
                {
                  type: 'Label',
                  props: {
                    var: 'proficiency_text',
                    ...TEXT,
                    fontSize: 28,
                    font: 'title',
                    color: '#e9c46a',
                    text: '精英',
                    x: 206,
                    y: 4,
                  },
                },
                { type: 'Image', props: { ...TROUGH, x: 148, y: 46 } },
                filled('img_roleLv_progress'),
                {
                  type: 'Box',
                  props: { x: 148, y: 66, width: 331, height: 28 },
                  child: [
                    { type: 'Label', props: { var: 'lab_role_exp2', ...TEXT, text: '123', x: 115.85 } },
                    { type: 'Label', props: { var: 'lab_role_expAdd', ...GAIN, x: 200 } },
                  ],
                },
                { type: 'Label', props: { name: 'weekexp', ...UNSEEN, text: '(40/500)' } },
                {
                  type: 'Image',
                  props: {
                    name: 'name',
                    skin: 'gameiii/cast_skin_name_floor.png',
                    width: 200,
                    height: 35,
                    centerX: -150,
                    visible: false,
                  },
                  child: [{ type: 'Label', props: { var: 'lab_skinName', ...TEXT, centerX: 0, centerY: 0 } }],
                },
              ],
            },
            {
              type: 'Image',
              props: {
                name: 'name',
                skin: 'gameiii/cast_skin_name_floor.png',
                width: 200,
                height: 35,
                visible: false,
              },
              child: [{ type: 'Label', props: { var: 'lab_userName', ...TEXT, centerX: 0, centerY: 0 } }],
            },
            {
              type: 'Box',
              props: { name: 'acquisition', width: 600, height: 130, centerX: 0, y: 282 },
              child: [
                goods('coins', 'lab_acquire1', 'goodsIconiii/coin.png', -72, '银元'),
                { type: 'Image', props: { skin: 'gameiii/acquire_cut_apart.png', centerX: 0, y: 8 } },
                goods('caps', 'lab_acquire2', 'gameiii/acquire_prop_icon_1.png', 72, '道帽'),
              ],
            },
          ],
        },
        {
          type: 'Image',
          props: { var: 'winImg', skin: 'gameiii/acquire_title_floor.png', centerX: 0, top: 84 },
          child: [{ type: 'Image', props: { skin: 'gameiii/acquire_title.png', centerX: 0, centerY: 0 } }],
        },
        {
          type: 'Box',
          props: { var: 'btnBox', width: 543, height: 84, centerX: 0, centerY: 262 },
          child: [
            {
              type: 'Box',
              props: { var: 'btn_back', ...BUTTON, centerX: -150 },
              child: [
                { type: 'Image', props: { skin: 'gameiii/ty_button_2.png', centerX: 0, centerY: 0 } },
                {
                  type: 'Image',
                  props: { name: 'back_text', skin: 'gameiii/acquire_text_3.png', centerX: 0, centerY: -2 },
                },
              ],
            },
            {
              type: 'Box',
              props: { var: 'double', ...BUTTON, width: 250, centerX: 150 },
              child: [
                {
                  type: 'Image',
                  props: {
                    skin: 'gameiii/ty_button_1.png',
                    sizeGrid: '20,40,20,40',
                    width: 250,
                    centerX: 0,
                    centerY: 0,
                  },
                },
                { type: 'Image', props: { skin: 'gameiii/shipin11.png', x: 34, centerY: -2 } },
                { type: 'Image', props: { skin: 'gameiii/acquire_text_2.png', centerX: 20, centerY: -2 } },
              ],
            },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
