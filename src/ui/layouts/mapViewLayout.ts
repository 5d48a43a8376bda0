/*
 * Describes a view of one map, built from four pictures that stand in a square inside a vertical
 * panel. The box around them is drawn at half size, and the marker that comes last doubles its own
 * scale, so 0.5 x 2 shows it at its natural size.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/**
 * Two tiles side by side make up the 4096 of the box, so this size, the offsets of 2048 and the
 * box have to change together.
 */
const TILE = { width: 2048, height: 2048 } as const

/** The whole map to look at, and where the player is. */
export const mapViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0 },
  child: [
    {
      type: 'Panel',
      props: { left: 0, right: 0, top: 0, bottom: 0, direction: 'vertical' },
      child: [
        {
          type: 'Box',
          props: { width: 4096, height: 4096, scaleX: 0.5, scaleY: 0.5 },
          child: [
            // Whoever opens it gives the tiles the pictures of his map.
            { type: 'Image', props: { var: 'tile1', ...TILE } },
            { type: 'Image', props: { var: 'tile2', ...TILE, x: 2048 } },
            { type: 'Image', props: { var: 'tile3', ...TILE, y: 2048 } },
            { type: 'Image', props: { var: 'tile4', ...TILE, x: 2048, y: 2048 } },
            { type: 'Image', props: { skin: 'gameiii/wodeweizhi_icon2.png', scaleX: 2, scaleY: 2 } },
          ],
        },
      ],
    },
    {
      type: 'Button',
      props: { skin: 'gameiii/ty_button_1.png', label: '关闭', labelSize: 30, right: 30, top: 30 },
    },
  ],
} as const satisfies LayoutRecord
