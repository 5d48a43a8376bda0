/*
 * Builds a retry screen: a full-size black box, an ink panel with two lines of text, and one named
 * button below it.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/**
 * With centre offsets, the panel covers -212.5 to -13.5 vertically, so the labels at -132 and -68
 * lie on it, while the button begins lower, at 34.
 */
export const guideAgainLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
  child: [
    {
      type: 'Box',
      props: { left: 0, right: 0, top: 0, bottom: 0, bgColor: '#000000', mouseEnabled: false },
    },
    {
      type: 'Image',
      props: {
        skin: 'game/panel_ink.png',
        sizeGrid: '60,60,60,60',
        width: 582,
        height: 199,
        centerX: -1,
        centerY: -113,
      },
    },
    {
      type: 'Label',
      props: { text: '灯灭了', font: 'title', fontSize: 64, color: '#efe6d2', centerX: 0, centerY: -132 },
    },
    {
      type: 'Label',
      props: {
        text: '你被抓住了，再试一次！',
        fontSize: 28,
        color: '#e9c46a',
        centerX: 0,
        centerY: -68,
      },
    },
    {
      type: 'Image',
      props: {
        var: 'again_btn',
        skin: 'gameiii/ty_button_1.png',
        width: 222,
        height: 66,
        centerX: -1,
        centerY: 67,
      },
      child: [{ type: 'Label', props: { text: '再试一次', fontSize: 30, centerX: 0, centerY: 0 } }],
    },
  ],
} as const satisfies LayoutRecord
