import type { Keyframe, LayoutRecord } from '../../engine/layout/LayoutRecord'

/** Lifted, pressed, held, lifted again. */
const press = (up: number, down: number): readonly Keyframe[] => [
  { index: 0, value: up, tween: true },
  { index: 6, value: down },
  { index: 9, value: down, tween: true },
  { index: 15, value: up },
]

/** A finger that taps on the layout's origin. */
export const tapFingerLayout = {
  type: 'View',
  props: { width: 100, height: 100, mouseThrough: true },
  child: [
    {
      type: 'Image',
      compId: 2,
      props: { skin: 'game/glow.png', anchorX: 0.5, anchorY: 0.5, alpha: 0, blendMode: 'lighter' },
    },
    {
      type: 'Image',
      compId: 3,
      props: {
        var: 'shouzhi',
        skin: 'game/ShouZhi.png',
        anchorX: 0.1,
        anchorY: 0.1,
        scaleX: 0.8,
        scaleY: 0.8,
      },
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 30,
      nodes: [
        {
          target: 2,
          keyframes: {
            alpha: [
              { index: 0, value: 0 },
              { index: 6, value: 0, tween: true },
              { index: 9, value: 1, tween: true },
              { index: 20, value: 0 },
            ],
            scaleX: [
              { index: 0, value: 0.5 },
              { index: 6, value: 0.5, tween: true },
              { index: 20, value: 1.2 },
            ],
            scaleY: [
              { index: 0, value: 0.5 },
              { index: 6, value: 0.5, tween: true },
              { index: 20, value: 1.2 },
            ],
          },
        },
        {
          target: 3,
          keyframes: {
            x: press(15, 0),
            y: press(15, 0),
            scaleX: press(1, 0.8),
            scaleY: press(1, 0.8),
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
