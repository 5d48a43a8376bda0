import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { DESIGN, OVER_ALL } from './menuParts'

/** One picture closes the first match. */
export const gpFinishViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
  child: [
    {
      type: 'Box',
      props: { var: 'contentView', ...DESIGN },
      child: [
        { type: 'Image', props: { var: 'bg', ...OVER_ALL, skin: 'gameiii/gp_finish_bg.jpg' } },
        {
          type: 'Box',
          props: { width: 460, height: 88, right: 0, bottom: 40, visible: false },
          child: [
            { type: 'Image', props: { skin: 'gameiii/ty_button_1.png', visible: false } },
            {
              type: 'Image',
              props: { skin: 'gameiii/acquire_text_3.png', scaleX: 1.5, scaleY: 1.5, visible: false },
            },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
