import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/** Turns a human who has fallen into a puppet. */
export const changeRoleBtnLayout = {
  type: 'View',
  props: { width: 130, height: 130 },
  child: [
    {
      type: 'Box',
      props: { var: 'btn', width: 111, height: 111, x: 64, y: 64, anchorX: 0.5, anchorY: 0.5 },
      child: [
        { type: 'Image', props: { width: 111, height: 111 } },
        {
          type: 'Image',
          props: {
            var: 'skillIcon',
            skin: 'gameiii/game_zhuanhuan.png',
            x: 13,
            y: 14,
            width: 86,
            height: 87,
          },
        },
        {
          type: 'Image',
          props: { var: 'skillMask', x: 13, y: 14, width: 86, height: 86, visible: false },
          child: [
            {
              type: 'Sprite',
              props: {
                var: 'maskSp',
                width: 86,
                height: 86,
                x: 43,
                y: 43,
                pivotX: 43,
                pivotY: 43,
                rotation: -90,
                renderType: 'mask',
              },
            },
          ],
        },
        {
          type: 'Label',
          props: {
            var: 'time_txt',
            text: '转化',
            width: 75,
            height: 22,
            x: 18.5,
            y: 45,
            fontSize: 23,
            color: '#efe6d2',
            align: 'center',
            valign: 'middle',
            visible: false,
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
