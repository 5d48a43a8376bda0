/*
 * Describes a settings board with a row of two picture-quality options, a music slider, a sound
 * slider, a hidden code-entry row and a confirm button. The constants hold the measures the rows
 * share, and `option` and `slider` build the repeated nodes from them once, while the module
 * loads. What comes out is a fixed record: it gives starting positions and names, and holds no
 * setting and no handler.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { BOARD, DIM, INK, ON_STRIP, reach } from './menuParts'

/**
 * Spread into every row, which then adds only its own `y`. On the 640-wide board a row spans 158
 * to 558, and children are placed from that left edge.
 */
const ROW = { x: 158, width: 400, height: 44 } as const
/**
 * The negative `x` hangs the name to the left of its row: 158 - 92 = 66 on the board, ending 18
 * into the row, clear of the trough at 40. The keys after `...INK` win over any it shares with
 * them.
 */
const ROW_NAME = {
  ...INK,

  fontSize: 26,
  x: -92,
  width: 110,
  height: 44,
  valign: 'middle',
} as const
/**
 * A `y` of 7 centres the 30-high option in the 44-high row: (44 - 30) / 2.
 */
const OPTION = { width: 105, height: 30, y: 7 } as const
/**
 * Starting at 42 leaves the tick box its room on the left and 63 of the option's 105 for the text.
 */
const OPTION_NAME = { ...INK, fontSize: 24, x: 42, centerY: 0 } as const
/** The trough begins where an empty slider's knob lies. */
const TROUGH = { x: 40, width: 321, height: 11, centerY: 0, sizeGrid: '0,12,0,12' } as const
/**
 * Starts at the full end of the trough, 40 + 321 = 361, and half way down the 44-high row. The
 * middle anchor puts the knob's centre on that point, so its `x` runs from 40 for empty to 361 for
 * full, with half at 200.5. Change it together with TROUGH and ROW.
 */
const KNOB = { skin: 'gameiii/set_slider.png', anchorX: 0.5, anchorY: 0.5, x: 361, y: 22 } as const

/**
 * Builds one choice as a box with its unticked and ticked pictures at the same spot. Neither is
 * hidden here, so the record does not say which choice is set; that takes showing one and hiding
 * the other by the names passed in. The type parameters carry those names into the result as
 * literals, where plain `string` parameters would lose them.
 */
const option = <const V extends string, const F extends string, const T extends string>(
  name: V,
  off: F,
  on: T,
  x: number,
  text: string,
) =>
  ({
    type: 'Box',
    props: { var: name, ...OPTION, x },
    child: [
      reach(20, 12),
      { type: 'Image', props: { var: off, skin: 'gameiii/set_select_floor_1.png', x: 4, centerY: 0 } },
      {
        type: 'Image',
        props: { var: on, skin: 'gameiii/set_select_floor_2.png', x: 4, centerY: 0 },
        child: [{ type: 'Image', props: { skin: 'gameiii/set_cancel.png', centerX: 2, centerY: -3 } }],
      },
      { type: 'Label', props: { ...OPTION_NAME, text } },
    ],
  }) as const

/**
 * Returns three siblings rather than a box, so callers must spread them into a row, whose left
 * edge and height the measures count on. Trough and fill share one place and size, which makes the
 * fill start out full, in step with the knob at 361.
 */
const slider = <const B extends string, const F extends string, const K extends string>(
  trough: B,
  fill: F,
  knob: K,
) =>
  [
    { type: 'Image', props: { var: trough, ...TROUGH, skin: 'gameiii/set_progress_bar_1.png' } },
    { type: 'Image', props: { var: fill, ...TROUGH, skin: 'gameiii/set_progress_bar_2.png' } },
    { type: 'Image', props: { var: knob, ...KNOB }, child: [reach(22, 22)] },
  ] as const

/**
 * The rows in use sit 74 apart, at 104, 178 and 252. The hidden code row at 304 starts 8 below the
 * end of the sound row, and its field and button fill the 400 width as 280 + 20 + 100.
 */
export const setViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0, mouseEnabled: true },
  child: [
    DIM,
    {
      type: 'Image',
      props: { var: 'box_bg', ...BOARD, width: 640, height: 440, centerX: 0, centerY: -15 },
      child: [
        {
          type: 'Image',
          props: {
            var: 'titlebg',
            skin: 'EnterUI/UserAgreementUI/tips_title_floor.png',
            centerX: 0,
            top: 14,
          },
        },
        {
          type: 'Label',
          props: { text: '设置', font: 'title', fontSize: 40, color: '#efe6d2', centerX: 0, top: 22 },
        },
        {
          type: 'Box',
          props: { name: 'ViewFrames', ...ROW, y: 104 },
          child: [
            { type: 'Label', props: { ...ROW_NAME, text: '画面' } },
            option('low_btn', 'low_false', 'low_true', 46, '流畅'),
            option('height_btn', 'height_false', 'height_true', 210, '清晰'),
          ],
        },
        {
          type: 'Box',
          props: { name: 'Music', ...ROW, y: 178 },
          child: [
            { type: 'Label', props: { ...ROW_NAME, text: '音乐' } },
            ...slider('music_barbg', 'music_bar', 'music_button'),
          ],
        },
        {
          type: 'Box',
          props: { name: 'Sound', ...ROW, y: 252 },
          child: [
            { type: 'Label', props: { ...ROW_NAME, text: '音效' } },
            ...slider('sound_barbg', 'sound_bar', 'sound_button'),
          ],
        },
        // Nobody takes codes yet.
        {
          type: 'Box',
          props: { var: 'RedeemCode', ...ROW, y: 304, visible: false },
          child: [
            {
              type: 'Image',
              props: { name: 'bg', skin: 'gameiii/set_progress_bar_1.png', x: 0, width: 280, height: 40 },
            },
            {
              type: 'TextInput',
              props: { x: 12, width: 256, height: 40, fontSize: 20, prompt: '输入兑换码', color: '#b4a595' },
            },
            {
              type: 'Image',
              props: {
                var: 'redeem_btn',
                skin: 'gameiii/ty_button_2.png',
                x: 300,
                centerY: 0,
                width: 100,
                height: 44,
              },
              child: [{ type: 'Label', props: { ...ON_STRIP, text: '兑换', fontSize: 24 } }],
            },
          ],
        },
        {
          type: 'Image',
          props: {
            var: 'sure_button',
            skin: 'gameiii/ty_button_1.png',
            scaleX: 0.9,
            scaleY: 0.9,
            centerX: 0,
            bottom: 34,
          },
          child: [
            reach(10, 14),
            { type: 'Image', props: { skin: 'gameiii/acquire_text_1.png', centerX: 0, centerY: -2 } },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
