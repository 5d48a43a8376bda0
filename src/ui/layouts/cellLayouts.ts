/*
 * Holds two small cells, whose pictures are set through their vars, and a light that fades in over
 * 30 frames and out over 30 more, two seconds in all. The name in the first cell begins at y = 78,
 * below the cell's own height of 76, and is 20 wider than it on either side, so neighbours need
 * room for it.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/** A role's face with its name below. */
export const roleIconNameLayout = {
  type: 'View',
  props: { width: 76, height: 76 },
  child: [
    {
      type: 'Image',
      props: { var: 'iconBg', width: 76, height: 76 },
      child: [
        { type: 'Image', props: { var: 'roleIcon', width: 73, height: 73, x: 1, y: 2 } },
        {
          type: 'Label',
          props: {
            var: 'roleIconName',
            text: '自己',
            width: 116,
            y: 78,
            centerX: 0,
            fontSize: 20,
            color: '#9bc2de',
            align: 'center',
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord

/**
 * The icon lies over a background that has no skin here and no var. At 12 from the left and the
 * top, its 100 leave 13 at the right and the bottom of 125.
 */
export const blankItemLayout = {
  type: 'View',
  props: { width: 125, height: 125 },
  child: [
    { type: 'Image', props: { width: 125, height: 125 } },
    { type: 'Image', props: { var: 'icon_img', width: 100, height: 100, x: 12, y: 12 } },
  ],
} as const satisfies LayoutRecord

/** Light that comes and goes on the floor on which a role stands in a menu. */
export const castFloorAniLayout = {
  type: 'View',
  child: [{ type: 'Image', compId: 3, props: { skin: 'gameiii/cast_floor_3_plus.png', alpha: 0 } }],
  animations: [
    {
      name: 'ani1',
      frameRate: 30,
      action: 2,
      nodes: [
        {
          target: 3,
          keyframes: {
            alpha: [
              { index: 0, value: 0, tween: true },
              { index: 30, value: 1, tween: true },
              { index: 60, value: 0 },
            ],
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
