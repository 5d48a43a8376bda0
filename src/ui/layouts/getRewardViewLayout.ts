/*
 * Lays out the screen that shows what a player has received: a darkened background, a wide band
 * with a title, and the empty box `box_items`, which has no children here and is there for code to
 * fill. The background is a sibling of `contentView`, not its parent, so moving, scaling or fading
 * the content leaves the darkness as it is. `contentView` is anchored in its middle and so scales
 * around it.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { DESIGN, OVER_ALL, reach } from './menuParts'

/**
 * `touchBox` comes last and covers the rest of the content, so a touch lands on it before it can
 * reach `sure_btn`, which starts hidden. Moving `touchBox` up in the list would change who gets
 * the touch. In the band, `sizeGrid` keeps 300 pixels at each end undistorted, and the 1200
 * between them are stretched.
 */
export const getRewardViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750, mouseEnabled: true },
  child: [
    {
      type: 'Box',
      props: {
        var: 'bg',
        left: 0,
        right: 0,
        height: 750,
        bgColor: '#05080b',
        alpha: 0.6,
        mouseEnabled: true,
      },
    },
    {
      type: 'Box',
      props: {
        var: 'contentView',
        ...DESIGN,
        anchorX: 0.5,
        anchorY: 0.5,
      },
      child: [
        {
          type: 'Box',
          props: { ...OVER_ALL },
          child: [
            {
              type: 'Image',
              props: {
                skin: 'gameiii/acquire_band.png',
                sizeGrid: '40,300,40,300',
                width: 1800,
                height: 334,
                centerX: 0,
                y: 217,
              },
            },
            {
              type: 'Image',
              props: {
                skin: 'commercializeiii/home_head_floor_1.png',
                width: 164,
                height: 164,
                centerX: 0,
                y: 376,
                visible: false,
              },
            },
            {
              type: 'Box',
              props: {
                var: 'box_items',
                width: 429,
                height: 236,
                anchorX: 0.5,
                anchorY: 0.5,
                centerX: 0,
                y: 377,
              },
            },
            {
              type: 'Image',
              props: { var: 'img_title', skin: 'gameiii/acquire_title_floor.png', centerX: 0, centerY: -170 },
              child: [
                { type: 'Image', props: { skin: 'gameiii/acquire_title.png', centerX: 0, centerY: 0 } },
              ],
            },
            {
              type: 'Image',
              props: {
                var: 'sure_btn',
                skin: 'gameiii/ty_button_1.png',
                centerX: 0,
                centerY: 265,
                visible: false,
              },
              child: [
                reach(20, 9),
                { type: 'Image', props: { skin: 'gameiii/acquire_text_3.png', centerX: 0, centerY: -2 } },
              ],
            },
            { type: 'Box', props: { var: 'touchBox', ...OVER_ALL, mouseEnabled: true } },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
