import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/** Black over everything, around its own place: it stands for half a second and then fades away. */
export const blackMaskLayout = {
  type: 'View',
  child: [
    {
      type: 'Image',
      compId: 3,
      props: { skin: 'game/black.png', anchorX: 0.5, anchorY: 0.5, scaleX: 35, scaleY: 20 },
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 30,
      action: 1,
      nodes: [
        {
          target: 3,
          keyframes: {
            alpha: [
              { index: 0, value: 1 },
              { index: 15, value: 1, tween: true },
              { index: 75, value: 0 },
            ],
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
