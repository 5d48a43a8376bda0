/*
 * Lays out one gained item: a floor, a frame, a caption, and a box with four alternative holders
 * for the picture. The two animations act on that box alone, through target 1, which must match
 * its compId, so floor, frame and caption keep their size. The second begins at 2.8, where the
 * first ends, and is meant to follow it; played alone it would jump.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { LIGHT } from './menuParts'

/**
 * As large as objBox, so the holders lie exactly over one another. All start hidden, and nothing
 * is seen in the box until one is made visible.
 */
const WHOLE = { width: 273, height: 276, centerX: 0, centerY: 0, visible: false } as const
/**
 * Size for three of the four pictures. theObj goes without it and is scaled to 0.6 instead, so a
 * change here does not reach it.
 */
const THING = { width: 128, height: 128, centerX: 0, centerY: 0 } as const

/**
 * Builds the keys for one axis; the same call is given to scaleX and scaleY, which keeps the
 * picture's proportions. Ten frames at 60 a second last a sixth of a second. The last key has no
 * tween because no key follows it.
 */
const zoom = (from: number, to: number) =>
  [
    { index: 0, value: from, tween: true },
    { index: 10, value: to },
  ] as const

/** What the player has got: it comes toward him and goes to its place. */
export const rewardItemLayout = {
  type: 'View',
  props: { x: 82, y: 141, width: 167, height: 276, anchorX: 0.5, anchorY: 0.5 },
  child: [
    {
      type: 'Image',
      props: {
        var: 'bg1',
        skin: 'gameiii/acquire_prop_floor.png',
        width: 150,
        height: 144,
        anchorX: 0.5,
        anchorY: 0.5,
        centerX: 0,
        centerY: 0,
      },
    },
    {
      type: 'Image',
      props: {
        var: 'frame_img',
        skin: 'gameiii/acquire_icon_frame.png',
        width: 158,
        height: 158,
        anchorX: 0.5,
        anchorY: 0.5,
        centerX: 0,
        centerY: 3,
        visible: false,
      },
    },
    {
      type: 'Label',
      props: {
        var: 'text_lab',
        ...LIGHT,
        width: 186,
        height: 60,
        y: 225,
        centerX: 0,
        fontSize: 22,
        leading: 2,
        wordWrap: true,
        align: 'center',
      },
    },
    {
      type: 'Box',
      compId: 1,
      props: { var: 'objBox', width: 273, height: 276, x: 82, y: 141, anchorX: 0.5, anchorY: 0.5 },
      child: [
        {
          type: 'Box',
          props: { var: 'imgIcon1', ...WHOLE },
          child: [{ type: 'Image', props: { var: 'theObj1', ...THING } }],
        },
        {
          type: 'Box',
          props: { var: 'imgIcon2', ...WHOLE },
          child: [{ type: 'Image', props: { var: 'theObj2', ...THING } }],
        },
        {
          type: 'Box',
          props: { var: 'imgIcon3', ...WHOLE, anchorX: 0.5, anchorY: 0.5 },
          child: [
            {
              type: 'Image',
              props: {
                var: 'theObj',
                scaleX: 0.6,
                scaleY: 0.6,
                centerX: 1,
                centerY: 0,
                anchorX: 0.5,
                anchorY: 0.5,
              },
            },
          ],
        },
        {
          type: 'Box',
          props: { var: 'imgIcon4', ...WHOLE },
          child: [{ type: 'Image', props: { var: 'theObj4', ...THING, anchorX: 0.5, anchorY: 0.5 } }],
        },
      ],
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 60,
      nodes: [{ target: 1, keyframes: { scaleX: zoom(0.8, 2.8), scaleY: zoom(0.8, 2.8) } }],
    },
    {
      name: 'ani2',
      frameRate: 60,
      nodes: [{ target: 1, keyframes: { scaleX: zoom(2.8, 1), scaleY: zoom(2.8, 1) } }],
    },
  ],
} as const satisfies LayoutRecord
