import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

export const gameViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
} as const satisfies LayoutRecord
