// What the layouts of several menus are made of.
import { DESIGN_WIDTH, STAGE_HEIGHT } from '../../engine/display/Stage'

/** Widens what a finger reaches beyond a small picture, by so many pixels on each side. */
export const reach = <const X extends number, const Y extends number>(x: X, y: Y) =>
  ({ type: 'Box', props: { left: -x, right: -x, top: -y, bottom: -y, mouseEnabled: true } }) as const

/** What was laid out for a screen of the design's shape, in the middle of every window. */
export const DESIGN = { width: DESIGN_WIDTH, height: STAGE_HEIGHT, centerX: 0, centerY: 0 } as const
/** Covers the stage in every window. */
export const OVER_ALL = { width: 1800, height: 750, centerX: 0, centerY: 0 } as const
/** Below everything, the model on its stage too. */
export const BACKDROP = { ...OVER_ALL, zOrder: -1 } as const

/** Letters that can be read on any painting. */
export const LIGHT = { color: '#efe6d2', stroke: 2, strokeColor: '#12161c' } as const
/** Ink on paper. */
export const INK = { color: '#403f36' } as const
/** On strips of talisman paper. */
export const ON_STRIP = { font: 'title', color: '#4a1710', centerX: 0, centerY: -2 } as const

/** A hint beside the finger; hidden until a new player needs it. */
export const HINT = { width: 291, height: 277, visible: false, mouseEnabled: false, zOrder: 20 } as const
export const HINT_TEXT = { ...LIGHT, fontSize: 35, stroke: 4 } as const

/** Sheets that are stretched over what they hold. */
export const INK_SHEET = { skin: 'game/panel_ink.png', sizeGrid: '60,60,60,60' } as const
export const BOARD = {
  skin: 'EnterUI/UserAgreementUI/tips_baseboard.png',
  sizeGrid: '66,53,34,53',
} as const

/** Darkens what lies below a dialog, and takes its taps. */
export const DIM = {
  type: 'Box',
  props: {
    var: 'box_mask',
    left: 0,
    right: 0,
    top: 0,
    bottom: 0,
    bgColor: '#0b1015',
    alpha: 0.8,
    mouseEnabled: true,
  },
} as const

/** Of roles and ghosts alike. */
const SMALL = { ...LIGHT, fontSize: 20 } as const

const RING = { skin: 'gameiii/cast_loading.png', width: 62, height: 62, centerX: 0, y: 0 } as const

/** How much of a model has come, and that it does; see `ModelStage`. */
export const loadingPie = (text: string, place: { readonly centerX: number; readonly y: number }) =>
  ({
    type: 'Box',
    props: {
      var: 'proBox',
      width: 150,
      height: 100,
      anchorX: 0.5,
      anchorY: 0.5,
      ...place,
      zOrder: 1,
      mouseEnabled: false,
    },
    child: [
      // A model is one file: until it is there, nothing of the ring above is seen.
      { type: 'Image', props: { ...RING, alpha: 0.35 } },
      {
        type: 'Image',
        props: RING,
        child: [
          {
            type: 'Sprite',
            props: {
              var: 'sp_progressPie',
              width: 64,
              height: 64,
              pivotX: 32,
              pivotY: 32,
              x: 31,
              y: 31,
              rotation: 90,
              renderType: 'mask',
            },
          },
        ],
      },
      {
        type: 'Label',
        props: { var: 'lab_progress', ...SMALL, text: '0%', centerX: 0, y: 20 },
      },
      { type: 'Label', props: { ...SMALL, text, centerX: 0, y: 70 } },
    ],
  }) as const

const axis = <const V extends string>(name: V, text: string, x: number, y: number) =>
  ({ type: 'Label', props: { var: name, ...SMALL, text, x, y } }) as const

/** What somebody is good at, around a middle. */
export const ABILITIES = [
  { type: 'Label', props: { ...SMALL, fontSize: 24, text: '能力', centerX: 0, y: 14 } },
  {
    type: 'Image',
    props: {
      var: 'img_radar',
      skin: 'gameiii/role_attribute_floor_1.png',
      width: 150,
      height: 172,
      pivotX: 74,
      pivotY: 84,
      x: 137,
      y: 151,
      rotation: -30,
    },
  },
  axis('AttributeName1', '救助', 72.9, 55),
  axis('AttributeName2', '移速', 160, 55),
  axis('AttributeName3', '血量', 225, 142),
  axis('AttributeName4', '抗性', 161, 228),
  axis('AttributeName5', '技巧', 72, 229),
  axis('AttributeName6', '隐匿', 11, 141),
] as const
