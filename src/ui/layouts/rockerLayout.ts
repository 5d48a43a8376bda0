import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/** The joystick. Its hint: the knob goes round, about once a second. */
export const rockerLayout = {
  type: 'View',
  props: { width: 260, height: 260 },
  child: [
    // A thumb that misses the pad by a little steers all the same.
    { type: 'Box', props: { left: -45, right: -45, top: -45, bottom: -20, mouseEnabled: true } },
    {
      type: 'Image',
      props: { var: 'roker_bg', left: 0, right: 0, top: 0, bottom: 0 },
      child: [
        {
          type: 'Image',
          props: {
            skin: 'gameiii/game_rocking_barz_floor.png',
            x: 122,
            y: 127,
            anchorX: 0.5,
            anchorY: 0.5,
          },
        },
        {
          type: 'Image',
          compId: 3,
          props: {
            var: 'roker_p',
            skin: 'gameiii/game_rocking_barz_1.png',
            x: 130,
            y: 130,
            anchorX: 0.5,
            anchorY: 0.5,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'roker',
            skin: 'gameiii/game_rocking_barz_frame.png',
            left: 0,
            right: 0,
            top: 0,
            bottom: 0,
            anchorX: 0.5,
            anchorY: 0.5,
          },
        },
      ],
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
            x: [
              { index: 0, value: 112, tween: true },
              { index: 7, value: 171, tween: true },
              { index: 14, value: 186, tween: true },
              { index: 21, value: 79.5, tween: true },
              { index: 28, value: 59, tween: true },
              { index: 35, value: 112 },
            ],
            y: [
              { index: 0, value: 112, tween: true },
              { index: 7, value: 79.5, tween: true },
              { index: 14, value: 159, tween: true },
              { index: 21, value: 191, tween: true },
              { index: 28, value: 89, tween: true },
              { index: 35, value: 112 },
            ],
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
