import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/** A coloured edge around the node's parent. It pulses while `ani1` is played in a loop. */
export const pulseMaskLayout = (skin: string) =>
  ({
    type: 'View',
    props: { left: 0, right: 0, top: 0, bottom: 0, mouseEnabled: false },
    child: [
      {
        type: 'Image',
        compId: 3,
        props: { var: 'blood_mask', skin, sizeGrid: '127,125,133,145', left: 0, right: 0, top: 0, bottom: 0 },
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
              alpha: [
                { index: 0, value: 0.3, tween: true },
                { index: 20, value: 1, tween: true, tweenMethod: 'sineInOut' },
                { index: 40, value: 0.3 },
              ],
            },
          },
        ],
      },
    ],
  }) as const satisfies LayoutRecord
