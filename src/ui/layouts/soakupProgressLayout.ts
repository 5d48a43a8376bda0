import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/** How far something is that takes a while, and what it is. */
export const soakupProgressLayout = {
  type: 'View',
  props: { width: 446, height: 17, visible: false },
  child: [
    {
      type: 'Image',
      props: { skin: 'gameiii/progress_floor.png', y: -44, centerX: 0 },
      child: [
        {
          type: 'Label',
          props: {
            var: 'tip_txt',
            centerX: 0,
            centerY: 0,
            fontSize: 20,
            color: '#ffffff',
            stroke: 1,
            strokeColor: '#12161c',
          },
        },
      ],
    },
    {
      type: 'Image',
      props: { skin: 'gameiii/progress_bar_2.png', width: 446, height: 10, y: 4, centerX: 0 },
    },
    {
      type: 'Image',
      props: { skin: 'gameiii/progress_bar_1.png', width: 407, height: 21, y: -3, centerX: 0 },
      child: [
        // The bar is seen as far as this reaches.
        { type: 'Box', props: { var: 'proImg', width: 407, height: 21, renderType: 'mask' } },
      ],
    },
    {
      type: 'Image',
      props: {
        var: 'proLight',
        skin: 'gameiii/progress_bar_light.png',
        width: 33,
        height: 25,
        x: 55,
        y: 7,
        anchorX: 0.5,
        anchorY: 0.5,
      },
    },
  ],
} as const satisfies LayoutRecord
