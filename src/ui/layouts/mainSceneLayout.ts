import type { AnimatedNode, Keyframe, LayoutNode, LayoutRecord } from '../../engine/layout/LayoutRecord'

/** Lanterns of the painting: their middles, and how far they shine. */
const LANTERNS = [
  { x: -646, y: -82, size: 4 },
  { x: -300, y: -15, size: 1.6 },
  { x: 330, y: 108, size: 1.7 },
  { x: 480, y: 132, size: 2.6 },
  { x: 607, y: 158, size: 3 },
  { x: 807, y: 217, size: 4.6 },
] as const

/** Brightness of a flame that the wind hardly reaches, from frame to frame. Each lantern begins elsewhere. */
const FLICKER = [0.18, 0.26, 0.15, 0.32, 0.2, 0.28, 0.14, 0.24, 0.34, 0.18, 0.27, 0.16]
const FLICKER_SHIFT = 5

const MIST = 10
const RIPPLE = 20
const LANTERN = 30

const middle = { anchorX: 0.5, anchorY: 0.5 } as const

/** A value that goes softly from one frame to the next. */
const soft = (index: number, value: number): Keyframe => ({
  index,
  value,
  tween: true,
  tweenMethod: 'sineInOut',
})

const lantern = ({ x, y, size }: (typeof LANTERNS)[number], index: number): LayoutNode => ({
  type: 'Image',
  compId: LANTERN + index,
  props: { ...middle, skin: 'game/glow.png', blendMode: 'lighter', x, y, scaleX: size, scaleY: size },
})

const flicker = (_: unknown, index: number): AnimatedNode => ({
  target: LANTERN + index,
  keyframes: {
    alpha: [...FLICKER, 0].map((_, frame) =>
      soft(frame, FLICKER[(frame + index * FLICKER_SHIFT) % FLICKER.length] as number),
    ),
  },
})

const mist = (index: number, y: number, scaleX: number): LayoutNode => ({
  type: 'Image',
  compId: MIST + index,
  props: { ...middle, skin: 'game/mist.png', y, scaleX, scaleY: 3 },
})

/** Crosses the town once in a loop, and is not seen where it begins anew. */
const drift = (index: number, from: number, to: number, frames: number): AnimatedNode => ({
  target: MIST + index,
  keyframes: {
    x: [
      { index: 0, value: from, tween: true },
      { index: frames, value: to },
    ],
    alpha: [soft(0, 0), soft(frames / 2, 1), soft(frames, 0)],
  },
})

/** The title's painting, around its own place. Mist drifts over it, its lanterns flicker, its water moves. */
export const mainSceneLayout = {
  type: 'View',
  child: [
    { type: 'Image', props: { ...middle, skin: 'loading/ty_bg_1.jpg' } },
    {
      type: 'Image',
      compId: RIPPLE,
      props: { ...middle, skin: 'game/ripple.png', blendMode: 'lighter', x: -120, y: 270, scaleY: 1.6 },
    },
    mist(0, -40, 4),
    mist(1, 120, -3),
    ...LANTERNS.map(lantern),
  ],
  animations: [
    { name: 'lanterns', frameRate: 3, action: 2, nodes: LANTERNS.map(flicker) },
    {
      name: 'water',
      frameRate: 1,
      action: 2,
      nodes: [
        {
          target: RIPPLE,
          keyframes: {
            alpha: [soft(0, 0.25), soft(3, 0.6), soft(5, 0.3), soft(8, 0.25)],
            scaleX: [soft(0, 1.6), soft(4, 2), soft(8, 1.6)],
          },
        },
      ],
    },
    { name: 'nearMist', frameRate: 1, action: 2, nodes: [drift(0, -1100, 1100, 48)] },
    { name: 'farMist', frameRate: 1, action: 2, nodes: [drift(1, 900, -900, 64)] },
  ],
} as const satisfies LayoutRecord
