import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/** What the first match says and points at, over the HUD. Touches go through to it. */
export const guideViewLayout = {
  type: 'View',
  props: { left: 0, right: 0, height: 750, mouseThrough: true, visible: false },
  child: [
    { type: 'Box', props: { var: 'bg', left: 0, right: 0, height: 750, bgColor: '#000000', alpha: 0.5 } },
    { type: 'Box', props: { var: 'contentView', left: 0, right: 0, height: 750, mouseThrough: true } },
    {
      type: 'Box',
      props: { var: 'skip_box', right: 20, top: 20, width: 222, height: 66, visible: false },
      child: [{ type: 'Image', props: { var: 'skip_btn', skin: 'gameiii/ty_button_2.png' } }],
    },
  ],
} as const satisfies LayoutRecord
