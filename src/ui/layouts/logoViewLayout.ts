/*
 * Shows a logo at 0.6 of its size in the middle of a plain screen.
 */
import { StageConfig } from '../../core/screen/StageConfig'
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/**
 * The backing takes its colour from StageConfig, so it follows a change made there.
 */
export const logoViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
  child: [
    { type: 'Box', props: { left: 0, right: 0, height: 750, bgColor: StageConfig.bgColor } },
    {
      type: 'Image',
      props: {
        var: 'logo',
        skin: 'loading/logo_view.webp',
        scaleX: 0.6,
        scaleY: 0.6,
        centerX: 0,
        centerY: 0,
      },
    },
  ],
} as const satisfies LayoutRecord
