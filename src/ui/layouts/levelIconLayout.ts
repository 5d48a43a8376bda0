/*
 * Describes a small level cell: a picture with a centred number and a reward mark that starts
 * hidden.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/**
 * The mark's centre lies 83 right of the picture's, at x 123, so it reaches outside the 80 wide
 * cell.
 */
export const levelIconLayout = {
  type: 'UIBaseView',
  props: { width: 80, height: 80 },
  child: [
    {
      type: 'Image',
      props: { var: 'bg', width: 82, height: 87, x: 40, y: 40, anchorX: 0.5, anchorY: 0.5 },
      child: [
        {
          type: 'Label',
          props: {
            var: 'level_txt',
            width: 86,
            height: 86,
            pivotX: 43,
            pivotY: 43,
            centerX: 0,
            centerY: 0,
            bold: true,
            fontSize: 35,
            align: 'center',
            valign: 'middle',
          },
        },
        {
          type: 'Image',
          props: { var: 'hasReward', width: 60, height: 50, centerX: 83, centerY: 19, visible: false },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
