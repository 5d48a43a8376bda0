/*
 * Lays out a dialog with a panel in the middle, a wrapped text on it and a button to close it. The
 * label has no text here, so the screen that uses this layout has to fill it.
 */
import { StageConfig } from '../../core/screen/StageConfig'
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { reach } from './menuParts'

/**
 * The dimming is a sibling of the panel, since an alpha of 0.6 on their parent would fade the
 * panel too. The label is placed by its middle: 335 wide at x = 210, it goes from 42.5 to 377.5.
 */
export const ageTipViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0, mouseEnabled: true },
  child: [
    {
      type: 'Box',
      props: { var: 'bg', left: 0, right: 0, top: 0, bottom: 0, bgColor: StageConfig.bgColor, alpha: 0.6 },
    },
    {
      type: 'Image',
      props: { skin: 'EnterUI/age_panel.png', centerX: 0, centerY: 0 },
      child: [
        {
          type: 'Label',
          props: {
            var: 'c',
            width: 335,
            height: 411,
            anchorX: 0.5,
            anchorY: 0.5,
            x: 210,
            y: 250,
            wordWrap: true,
            fontSize: 17,
            leading: 5,
            color: '#403f36',
          },
        },
        {
          type: 'Image',
          props: { var: 'close_btn', skin: 'gameiii/ty_button_1.png', centerX: 0, bottom: 34 },
          child: [
            reach(0, 9),
            { type: 'Image', props: { skin: 'gameiii/ty_text.png', centerX: 0, centerY: 0 } },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
