/*
 * Plays a countdown on two centred images, one that changes its skin for each digit and one for
 * the start banner. Both begin with alpha 0, so nothing is seen until `ani1` sets it. Each
 * `target` must match the `compId` of its image.
 */
import type { Keyframe, LayoutRecord } from '../../engine/layout/LayoutRecord'

/**
 * Order is time: the picture at position i appears at frame i * 30, so 5 shows at 0 and 1 at 120.
 */
const DIGITS = ['game/5.png', 'game/4.png', 'game/3.png', 'game/2.png', 'game/1.png']
/** Frames of a second. */
const SECOND = 30
/**
 * Frame 150 for five digits; the last digit vanishes here and the banner starts to come in.
 */
const END = DIGITS.length * SECOND

/** Each digit slams in and stays for the rest of its second. */
const slam: readonly Keyframe[] = DIGITS.flatMap((_, i) => [
  { index: i * SECOND, value: 3, tween: true },
  { index: i * SECOND + 4, value: 1 },
])
/**
 * Shrinks in over 5 frames, rests until 180, then grows out until 210 while its alpha fades on the
 * same frames.
 */
const banner: readonly Keyframe[] = [
  { index: 0, value: 3 },
  { index: END, value: 3, tween: true },
  { index: END + 5, value: 1 },
  { index: END + 30, value: 1, tween: true },
  { index: END + 60, value: 3 },
]

/** Five seconds are counted down, then the match is on. */
export const startCountdownLayout = {
  type: 'View',
  props: { mouseEnabled: false },
  child: [
    { type: 'Image', compId: 3, props: { anchorX: 0.5, anchorY: 0.5, alpha: 0 } },
    {
      type: 'Image',
      compId: 4,
      props: { skin: 'game/game_start.png', anchorX: 0.5, anchorY: 0.5, alpha: 0 },
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: SECOND,
      nodes: [
        {
          target: 3,
          keyframes: {
            skin: DIGITS.map((value, i) => ({ index: i * SECOND, value })),
            scaleX: slam,
            scaleY: slam,
            alpha: [
              { index: 0, value: 1 },
              { index: END, value: 0 },
            ],
          },
        },
        {
          target: 4,
          keyframes: {
            scaleX: banner,
            scaleY: banner,
            alpha: [
              { index: 0, value: 0 },
              { index: END, value: 0, tween: true },
              { index: END + 5, value: 1 },
              { index: END + 30, value: 1, tween: true },
              { index: END + 60, value: 0 },
            ],
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
