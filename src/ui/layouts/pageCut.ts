import type { Keyframe, LayoutRecord } from '../../engine/layout/LayoutRecord'

/** Values at frames, with straight ways between them. */
type Keys = Readonly<Record<number, number>>

interface Stroke {
  skin: string
  /** One value for each frame. */
  x: readonly number[]
  y: readonly number[]
  /** A stroke that flips seems to be painted anew. */
  scaleX: Keys
  scaleY?: Keys
}

interface PageCut {
  /** Middle of the edge from which the black sheet grows, or to which it shrinks, and its direction. */
  sheet: { x: number; y: number; rotation: number }
  /** Length of the sheet, in its own size. */
  from: number
  to: number
  strokes: readonly [Stroke, Stroke]
}

const FRAMES = 15
/** Size of the sheet, as a multiple of its picture, at which it covers the whole design. */
export const WHOLE = 15

/** Half a second in which ink wipes over the stage: a black sheet, and two strokes that ride on its edge. */
export const pageCut = ({ sheet, from, to, strokes: [high, low] }: PageCut) =>
  ({
    type: 'View',
    child: [
      {
        type: 'Image',
        compId: 3,
        props: { ...sheet, skin: 'game/black.png', anchorX: 0, anchorY: 0.5, scaleX: from, scaleY: WHOLE },
      },
      { type: 'Image', compId: 4, props: { skin: high.skin, ...STROKE } },
      { type: 'Image', compId: 5, props: { skin: low.skin, ...STROKE } },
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
              scaleX: [
                { index: 0, value: from, tween: true, tweenMethod: 'sineInOut' },
                { index: FRAMES, value: to },
              ],
            },
          },
          {
            target: 4,
            keyframes: { ...wayOf(high), rotation: keys({ 0: 127, 1: 127, 2: -54, 3: -54, 4: 127 }) },
          },
          { target: 5, keyframes: wayOf(low) },
        ],
      },
    ],
  }) as const satisfies LayoutRecord

const STROKE = { anchorX: 0.5, anchorY: 0.5, rotation: 127 } as const

const wayOf = ({ x, y, scaleX, scaleY = { 0: 1 } }: Stroke) => ({
  x: keys({ ...x }),
  y: keys({ ...y }),
  scaleX: keys(scaleX),
  scaleY: keys(scaleY),
})

const keys = (values: Keys): readonly Keyframe[] =>
  Object.entries(values).map(([index, value]) => ({ index: Number(index), value, tween: true }))
