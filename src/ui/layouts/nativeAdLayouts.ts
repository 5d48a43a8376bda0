/*
 * Describes three shapes for an ad: a large box, a wide banner and a small icon. Each has a paper
 * background, a picture to close it and nodes whose skin or text is left empty for the ad's own
 * content. The box and the icon are drawn at 0.8 of the sizes written here, the banner at full
 * size. Only the icon moves, through an animation that finds its node by `compId`.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'

/**
 * The grid keeps 60 pixels at each edge unstretched. In the banner, 130 high, that leaves 130 -
 * 120 = 10 for the part that stretches, so a sheet lower than 120 would have no room for its
 * edges.
 */
const PANEL = { skin: 'game/panel_paper.png', sizeGrid: '60,60,60,60' } as const
/**
 * Holds no position: the box and the icon add one, and the banner leaves it out, which puts the
 * picture at the upper left corner.
 */
const CLOSE = { skin: 'EnterUI/UserAgreementUI/tips_close.png', width: 35, height: 35 } as const
/**
 * Has no font size, so each label that spreads it brings its own.
 */
const TEXT = { color: '#403f36', bold: true } as const

// Ads that a channel delivers as texts and pictures. No channel does yet.

export const nativeAdBoxLayout = {
  type: 'UIBaseView',
  props: { width: 500, height: 250, scaleX: 0.8, scaleY: 0.8 },
  child: [
    {
      type: 'Box',
      props: { var: 'opBox', name: 'adBox', width: 500, height: 250 },
      child: [
        { type: 'Image', props: { var: 'bg', ...PANEL, width: 500, height: 250 } },
        { type: 'Image', props: { var: 'nativeIcon', x: 10, y: 4, width: 477, height: 195 } },
        { type: 'Image', props: { var: 'close_img', ...CLOSE, x: 3, y: 2 } },
        { type: 'Image', props: { x: 443, y: 210, width: 49, height: 26 } },
        {
          type: 'Label',
          props: {
            var: 'adText',
            ...TEXT,
            x: 20.5,
            y: 198,
            width: 409,
            height: 38,
            fontSize: 24,
            wordWrap: true,
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord

/**
 * The columns only just fit: the title runs from 165 to 575 and the button starts at 577. A title
 * that is too long is therefore cut off, while the description below wraps.
 */
export const nativeBannerLayout = {
  type: 'UIBaseView',
  props: { width: 803, height: 130 },
  child: [
    {
      type: 'Box',
      props: { var: 'adBox', width: 803, height: 130 },
      child: [
        { type: 'Image', props: { var: 'bg', ...PANEL, width: 803, height: 130 } },
        { type: 'Image', props: { var: 'adIcon', x: 39, y: 8, width: 112, height: 112 } },
        { type: 'Image', props: { var: 'close_img', ...CLOSE } },
        {
          type: 'Image',
          props: { var: 'adBtn', skin: 'gameiii/ty_button_1.png', x: 577, y: 32, width: 185, height: 61 },
        },
        { type: 'Image', props: { x: 750, y: 99, width: 49, height: 26 } },
        {
          type: 'Label',
          props: {
            var: 'lab_title',
            ...TEXT,
            x: 165,
            y: 22,
            width: 410,
            height: 44,
            fontSize: 34,
            overflow: 'hidden',
          },
        },
        {
          type: 'Label',
          props: {
            var: 'lab_desc',
            ...TEXT,
            x: 167,
            y: 78,
            width: 409,
            height: 38,
            fontSize: 24,
            wordWrap: true,
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord

/**
 * A key with `tween` glides to the next one, and a key without it holds its value. The size rests
 * at 1 until frame 40, swells to 1.1 and then to 1.05, and is back at 1 on frame 55. At 24 frames
 * a second the beat lasts 15 / 24, about 0.6 seconds, in a round of 140 / 24, about 5.8. First and
 * last value are equal, so a repeat doesn't jump.
 */
const BEAT = [
  { index: 0, value: 1 },
  { index: 40, value: 1, tween: true },
  { index: 44, value: 1.1, tween: true },
  { index: 48, value: 1, tween: true },
  { index: 52, value: 1.05, tween: true },
  { index: 55, value: 1 },
  { index: 140, value: 1 },
] as const

/**
 * The animation's target 1 is the `compId` of `adBox`, so the two must stay the same. The box is
 * anchored in its middle and placed at 76, 85.5, half of 152 x 171, which makes it swell around
 * its centre. `close_img` is its sibling and not its child, so it keeps still under the finger.
 */
export const nativeIconLayout = {
  type: 'UIBaseView',
  props: {
    width: 152,
    height: 171,
    anchorX: 0.5,
    anchorY: 0.5,
    scaleX: 0.8,
    scaleY: 0.8,
    mouseEnabled: true,
    mouseThrough: true,
  },
  child: [
    {
      type: 'Box',
      compId: 1,
      props: { var: 'adBox', x: 76, y: 85.5, width: 152, height: 171, anchorX: 0.5, anchorY: 0.5 },
      child: [
        {
          type: 'Image',
          props: { var: 'bg', ...PANEL, left: 0, right: 0, top: 0, bottom: 0 },
          child: [{ type: 'Image', props: { x: 125, y: 156, width: 26, height: 14 } }],
        },
        {
          type: 'Label',
          props: {
            var: 'adTitle',
            ...TEXT,
            y: 150,
            width: 101,
            height: 17,
            centerX: 0,
            fontSize: 15,
            align: 'center',
            valign: 'middle',
            overflow: 'hidden',
          },
        },
        { type: 'Image', props: { var: 'adIcon', width: 138, height: 138, centerX: 0, centerY: -10 } },
      ],
    },
    { type: 'Image', props: { var: 'close_img', ...CLOSE, top: 1, right: 1 } },
    { type: 'Image', props: { var: 'adTipImg', width: 300, height: 400, right: 0, y: -47, visible: false } },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 24,
      action: 2,
      nodes: [{ target: 1, keyframes: { scaleX: BEAT, scaleY: BEAT } }],
    },
  ],
} as const satisfies LayoutRecord
