/*
 * Describes a glow that grows while it fades in and out, all in `ani1`: 12 frames at 30 a second,
 * or 0.4 seconds. Its alpha is 0 at both ends.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/**
 * Used for both axes, so that the light keeps its proportions. The size holds at 2 up to frame 3,
 * where the alpha also begins to rise, and reaches 4.5 at frame 12.
 */
const SCALE = [
  { index: 0, value: 2 },
  { index: 3, value: 2, tween: true, tweenMethod: 'sineInOut' },
  { index: 12, value: 4.5 },
] as const

/** A button has appeared: light flares up behind it and is gone. At rest nothing is seen. */
export const buttonGlowLayout = {
  type: 'View',
  props: { width: 256, height: 256 },
  child: [
    {
      type: 'Image',
      compId: 3,
      props: { skin: 'game/glow.png', blendMode: 'lighter', anchorX: 0.5, anchorY: 0.5, alpha: 0 },
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 30,
      nodes: [
        {
          target: 3,
          keyframes: {
            scaleX: SCALE,
            scaleY: SCALE,
            alpha: [
              { index: 0, value: 0 },
              { index: 3, value: 0, tween: true, tweenMethod: 'sineInOut' },
              { index: 7, value: 1, tween: true, tweenMethod: 'sineInOut' },
              { index: 12, value: 0 },
            ],
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
