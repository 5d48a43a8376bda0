/*
 * Lays out two tap pictures and a progress bar on a 1334 by 750 view. Both hands use the same
 * picture, and the left one is mirrored by its box's `scaleX` of -1. The box is anchored at its
 * middle, so it flips in place. Both centres lie at height 320, the right one through 207.5 +
 * 112.5.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/**
 * Box and picture share this size, so a picture anchored at its middle goes at about 112.5.
 */
const HAND = { width: 225, height: 225 } as const
/**
 * Holds no position, since each hand adds its own.
 */
const TAP = { skin: 'gameiii/struggle_tap.png', ...HAND, anchorX: 0.5, anchorY: 0.5 } as const
/**
 * Floor, fill and mask share it, so the untouched mask shows the full width.
 */
const BAR = { width: 544, height: 52 } as const

/** Who is caught taps left and right in turn to get free. */
export const struggleBoxLayout = {
  type: 'View',
  props: { width: 1334, height: 750, mouseThrough: true },
  child: [
    {
      type: 'Box',
      props: { ...HAND, x: 427, y: 320, anchorX: 0.5, anchorY: 0.5, scaleX: -1 },
      child: [{ type: 'Image', props: { var: 'left_btn', ...TAP, x: 112, y: 112 } }],
    },
    {
      type: 'Box',
      props: { ...HAND, right: 395, y: 207.5 },
      child: [{ type: 'Image', props: { var: 'right_btn', ...TAP, x: 112.5, y: 112.5 } }],
    },
    {
      type: 'Box',
      props: { width: 544, height: 17, centerX: 0, bottom: 246 },
      child: [
        { type: 'Image', props: { skin: 'gameiii/struggle_bar_2.png', ...BAR, y: -18, centerX: 0 } },
        {
          type: 'Image',
          props: { skin: 'gameiii/struggle_bar_1.png', ...BAR, y: -18, centerX: 0 },
          child: [
            // The bar is seen as far as this reaches.
            { type: 'Box', props: { var: 'proImg', ...BAR, y: 1, renderType: 'mask' } },
          ],
        },
        {
          type: 'Image',
          props: {
            var: 'proLight',
            skin: 'gameiii/struggle_light.png',
            width: 460,
            height: 196,
            y: 15,
            anchorX: 0.5,
            anchorY: 0.5,
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
