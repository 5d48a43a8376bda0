import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/** A coloured edge around the whole stage that warns of a hunter. It pulses while `ani1` is played in a loop. */
export const pulseMaskLayout = {
  type: 'View',
  child: [
    {
      type: 'Image',
      compId: 3,
      props: {
        var: 'blood_mask',
        name: 'blood_mask',
        skin: 'gameiii/game_zhe_hong.png',
        sizeGrid: '127,125,133,145',
        width: 1334,
        height: 750,
        anchorX: 0.5,
        anchorY: 0.5,
      },
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 30,
      action: 0,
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
} as const satisfies LayoutRecord
