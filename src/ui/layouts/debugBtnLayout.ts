/*
 * Describes one 100 by 100 image, centred in a view of its own size and reached by code as
 * `debug_btn1`.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

export const debugBtnLayout = {
  type: 'View',
  props: { width: 100, height: 100 },
  child: [
    {
      type: 'Image',
      props: {
        var: 'debug_btn1',
        skin: 'gameiii/game_zhuanhuan.png',
        width: 100,
        height: 100,
        centerX: 0,
        centerY: 0,
      },
    },
  ],
} as const satisfies LayoutRecord
