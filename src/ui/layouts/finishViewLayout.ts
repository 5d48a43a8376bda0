/*
 * Lays out the result screen of a match: a title, five player slots side by side and a button to
 * go on. `slot` builds the column for one player and calls `badge` for each of its five badges.
 * Inner nodes carry plain names that repeat from slot to slot, so they have to be looked up within
 * their slot, which itself has a `var`. The whole content starts hidden.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { DESIGN, LIGHT, reach } from './menuParts'

/**
 * With the anchor in the middle, `centerX` and `centerY` place the middle of a slot, and scaling
 * one keeps it there.
 */
const SLOT = { width: 200, height: 400, anchorX: 0.5, anchorY: 0.5 } as const
/** Columns and rows of the badges, in the order in which they are filled. */
const COLUMNS = [78, 30, 126, 78, 30] as const
/**
 * Read by the same index as `COLUMNS` and `FILLED`, so the three lists must stay equally long:
 * `slot` casts the looked-up values to number, and the compiler wouldn't report a missing one.
 */
const ROWS = [310, 310, 310, 362, 362] as const
/**
 * The order isn't numeric. `achievem_3` comes second and gets x 30, on the left, while
 * `achievem_2` comes third and gets x 126, on the right. The first badge, at 78 and 44 wide, has
 * its middle at 100, the middle of the slot.
 */
const FILLED = ['achievem_1', 'achievem_3', 'achievem_2', 'achievem_4', 'achievem_5'] as const

/**
 * `zOrder` 2 keeps badges above the seal, which has 1 and reaches down to 330, past the first row
 * at 310. The text bubble is centred on the badge (-53 + 75 = 22, half of 44) and ends 4 pixels
 * above it. It takes no touches, so it can't block a badge it covers.
 */
const badge = (name: string, x: number, y: number) =>
  ({
    type: 'Box',
    props: { name, x, y, width: 44, height: 44, visible: false, zOrder: 2 },
    child: [
      {
        type: 'Image',
        props: { name: 'icon', skin: 'gameiii/settle_achievement_icon_2.png', centerX: 0, centerY: 0 },
        child: [reach(4, 2)],
      },
      {
        type: 'Label',
        props: { name: 'num', ...LIGHT, text: 'X1', fontSize: 20, right: 0, y: 26, mouseEnabled: false },
      },
      {
        type: 'Image',
        props: {
          name: 'bg',
          skin: 'gameiii/settle_tips_floor.png',
          sizeGrid: '20,20,20,20',
          width: 150,
          height: 60,
          x: -53,
          y: -64,
          visible: false,
          mouseEnabled: false,
        },
        child: [
          {
            type: 'Label',
            props: {
              name: 'achieve_text',
              ...LIGHT,
              text: '救死扶伤×3',
              width: 150,
              height: 56,
              fontSize: 24,
              wordWrap: true,
              align: 'center',
              valign: 'middle',
            },
          },
        ],
      },
    ],
  }) as const

/** What is told of one who has played: he stands below it. */
const slot = <const V extends string>(name: V, x: number, y: number, sealed: boolean) =>
  ({
    type: 'Box',
    props: { var: name, name, ...SLOT, centerX: x, centerY: y },
    child: [
      {
        type: 'Image',
        props: {
          name: 'rating',
          skin: 'gameiii/settle_title_3.png',
          x: 146,
          scaleX: 0.8,
          scaleY: 0.8,
          y: 90,
          mouseEnabled: false,
        },
      },
      {
        type: 'Box',
        props: { name: 'name', width: 200, height: 40, x: 0, y: 0 },
        child: [
          {
            type: 'Label',
            props: {
              name: 'name',
              ...LIGHT,
              text: '玩家的名字有七个',
              width: 200,
              height: 28,
              y: 10,
              fontSize: 22,
              align: 'center',
              valign: 'middle',
            },
          },
        ],
      },
      {
        type: 'Box',
        props: { name: 'out', width: 100, height: 40, x: 50, y: -32 },
        child: [
          { type: 'Image', props: { name: 'bg', skin: 'gameiii/settle_stand.png', centerX: 0, centerY: 0 } },
          { type: 'Label', props: { ...LIGHT, text: '封印', fontSize: 20, visible: false } },
        ],
      },
      ...(sealed
        ? [
            {
              type: 'Box',
              props: { name: 'seal', width: 200, height: 200, x: 0, y: 130, zOrder: 1, mouseEnabled: false },
              child: [
                {
                  type: 'Image',
                  props: {
                    name: 'bg',
                    skin: 'gameiii/settle_seal.png',
                    scaleX: 0.75,
                    scaleY: 0.75,
                    centerX: 0,
                    centerY: 0,
                  },
                },
              ],
            } as const,
          ]
        : []),
      ...FILLED.map((badgeName, i) => badge(badgeName, COLUMNS[i] as number, ROWS[i] as number)),
    ],
  }) as const

/**
 * From left to right the slots are player2, player3, player1, player4 and player5, so the number
 * in a name doesn't tell its place. Only player2 and player1 are built with a `seal` node; a
 * lookup in the others finds none. `resume_btn` hangs on the outer box and so follows the right
 * screen edge, with a `zOrder` above that of the slots.
 */
export const finishViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0 },
  child: [
    {
      type: 'Box',
      props: { var: 'contentView', left: 0, right: 0, height: 750, centerY: 0, visible: false },
      child: [
        {
          type: 'Box',
          props: {
            var: 'box_content',
            ...DESIGN,
            zOrder: 2,
            mouseThrough: true,
          },
          child: [
            { type: 'Image', props: { skin: 'gameiii/ty_title_floor.png', centerX: 0, top: 30 } },
            {
              type: 'Image',
              props: { var: 'winImg', skin: 'gameiii/settle_title_2.png', centerX: 0, top: 40 },
            },
            slot('player2', -441, 90, true),
            slot('player3', -240, 90, false),
            slot('player1', -38, 91, true),
            slot('player4', 137, 90, false),
            slot('player5', 317, 90, false),
          ],
        },
        {
          type: 'Image',
          props: {
            var: 'resume_btn',
            skin: 'gameiii/ty_button_1.png',
            right: 50,
            bottom: 30,
            zOrder: 3,
          },
          child: [
            reach(0, 9),
            { type: 'Image', props: { skin: 'gameiii/settle_text.png', centerX: 0, centerY: -2 } },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
