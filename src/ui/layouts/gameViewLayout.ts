import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

export const gameViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
  child: [
    {
      type: 'Box',
      props: { var: 'contentView', left: 0, right: 0, height: 750, centerY: 0 },
      child: [
        { type: 'Box', props: { var: 'box_touch', left: 0, right: 0, top: 0, bottom: 0 } },
        {
          type: 'Rocker',
          props: {
            var: 'rocker',
            runtime: 'script/component/Rocker',
            left: 45,
            bottom: 20,
            visible: false,
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
