/*
 * Holds the hints of the guide as boxes that start hidden, each under its own var, so that they
 * can be shown one by one. Simple lines come from order, tapping fingers with words from finger,
 * and the boxes with arrows or a dragging hand are written out. The animations at the end reach
 * the hand and arrows through compId, so those numbers must match the targets.
 */
import { GuideTalk } from '../../core/names/GuideTalk'
import type { Keyframe, LayoutRecord } from '../../engine/layout/LayoutRecord'
import { finger, HIDDEN, order, WORDS } from './hints'

/**
 * Anchored in the middle, so x and y give its centre and rotation turns it on the spot. Unrotated
 * it serves the right side of the joystick; -90, 90 and 180 serve the top, bottom and left.
 */
const ARROW = { skin: 'game/guide_arrow_2.png', width: 132, height: 72, anchorX: 0.5, anchorY: 0.5 } as const
/** On the rim of the joystick, which lies close to the screen's edges. */
const SHORT = { ...ARROW, scaleX: 0.5, scaleY: 0.5 } as const

/**
 * Measured from finger's box, which is only 1 by 1. The words end 70 left of that point and grow
 * leftwards, so a longer text stays on the screen even with the box at x 1215.
 */
const BESIDE = { right: 70, centerY: -39 } as const
/**
 * The words end 80 above the lower edge of the box: with the box at y 640, that is at 561.
 */
const ABOVE = { centerX: 0, bottom: 80 } as const
/**
 * For a target near the top edge: with the box at y 54 the words begin at 144.
 */
const BELOW = { centerX: 0, top: 90 } as const

/**
 * The keyframes of one node, for x, y or both; other properties are not accepted.
 */
type Move = { readonly [Key in 'x' | 'y']?: readonly Keyframe[] }

/** There and back, and on from there. */
const swing = (...values: number[]): readonly Keyframe[] =>
  values.map((value, i) => ({ index: i * 10, value, tween: true }))

/**
 * Keys of nodes are compIds. Object.entries returns them as strings, so Number turns them back
 * into targets. With swing's step of 10 frames at 30 a second, ani1 takes x from 222 to 45 at
 * frame 10, back at 20, to 416 at 30 and home at 40. Each swing starts and ends at the place its
 * node has in the layout, so move a node and its swing together, or it jumps when the animation
 * starts.
 */
const moving = <const Name extends string>(name: Name, nodes: Readonly<Record<number, Move>>) =>
  ({
    name,
    frameRate: 30,
    nodes: Object.entries(nodes).map(([target, keyframes]) => ({ target: Number(target), keyframes })),
  }) as const

/** What the first match says and points at, over the HUD. Touches go through to it. */
export const guideViewLayout = {
  type: 'View',
  props: { left: 0, right: 0, height: 750, mouseThrough: true, visible: false },
  child: [
    { type: 'Box', props: { var: 'bg', width: 1800, height: 750, centerX: 0, bgColor: '#000000' } },
    {
      type: 'Box',
      props: { var: 'contentView', left: 0, right: 0, height: 750, centerY: 0, mouseThrough: true },
      child: [
        {
          type: 'Box',
          props: { var: 'guide_txt1', width: 475, height: 105, centerX: 0, top: 323, ...HIDDEN },
          child: [
            { type: 'Image', props: { skin: 'game/guide_arrow.png', width: 475, height: 71 } },
            { type: 'Image', compId: 1, props: { skin: 'game/ShouZhi.png', x: 222, y: 26 } },
            {
              type: 'Label',
              props: { text: '拖动屏幕查看周围环境', fontSize: 35, ...WORDS, centerX: 0, top: -48 },
            },
          ],
        },
        {
          type: 'Box',
          props: { var: 'guide_txt2', width: 260, height: 260, left: 45, bottom: 20, ...HIDDEN },
          child: [
            { type: 'Image', compId: 21, props: { ...SHORT, x: 130, y: 20, rotation: -90 } },
            { type: 'Image', compId: 22, props: { ...SHORT, x: 130, y: 240, rotation: 90 } },
            { type: 'Image', compId: 23, props: { ...SHORT, x: 240, y: 130 } },
            { type: 'Image', compId: 24, props: { ...SHORT, x: 20, y: 130, rotation: 180 } },
            {
              type: 'Label',
              props: {
                var: 'walk_hint',
                text: '推动摇杆走一走',
                fontSize: 35,
                ...WORDS,
                centerX: 0,
                top: -70,
              },
            },
          ],
        },
        finger('guide_txt4', 'cAni2', { x: 1215, y: 640 }, { var: 'btn_hint', text: '', ...BESIDE }),
        finger('guide_txt6', 'cAni4', { x: 1213, y: 643 }, { text: '安放宝石', ...BESIDE }),
        order('guide_txt8', '沿着脚印走，点亮最后一座莲台'),
        {
          type: 'Box',
          props: { var: 'guide_txt9', width: 1, height: 1, x: 1200, y: 600, ...HIDDEN },
          child: [{ type: 'Image', compId: 9, props: { ...ARROW, x: -70, y: -70, rotation: 45 } }],
        },
        order('guide_txt10', GuideTalk.RoleTalkTxt2, { color: '#eeeed9' }),
        order('guide_txt11', '捡起它，也许用得上'),
        order('guide_txt12', GuideTalk.RoleTalkTxt4, { fontSize: 20 }),
        order('guide_txt13', '躲好别动，它正在找你'),
        order('guide_txt14', GuideTalk.RoleTalkTxt5),
        order('guide_txt15', GuideTalk.RoleTalkTxt8),
        finger('guide_txt16', 'cAni5', { x: 692, y: 640 }, { text: GuideTalk.RoleTalkTxt1, ...ABOVE }),
        finger('guide_txt17', 'cAni6', { x: 567, y: 54 }, { text: GuideTalk.RoleTalkTxt6, ...BELOW }),
        finger('guide_txt18', 'cAni7', { x: 642, y: 640 }, { text: GuideTalk.PlayerStr, ...ABOVE }),
        finger('guide_txt19', 'cAni8', { x: 1240, y: 510 }, { var: 'repel_hint', text: '', ...BESIDE }),
      ],
    },
    {
      type: 'Box',
      props: { var: 'skip_box', width: 260, height: 100, right: 150, bottom: 71, ...HIDDEN },
      child: [
        {
          type: 'Image',
          props: { var: 'skip_btn', skin: 'gameiii/ty_button_2.png', width: 240, height: 76 },
        },
      ],
    },
  ],
  animations: [
    moving('ani1', { 1: { x: swing(222, 45, 222, 416, 222) } }),
    moving('ani7', {
      21: { y: swing(20, 6, 20) },
      22: { y: swing(240, 254, 240) },
      23: { x: swing(240, 254, 240) },
      24: { x: swing(20, 6, 20) },
    }),
    moving('ani8', { 9: { x: swing(-70, -40, -70), y: swing(-70, -40, -70) } }),
  ],
} as const satisfies LayoutRecord
