/*
 * Lays out a choice between four roles, each made of a light, a card and an info panel. Three
 * helpers build these parts from the role's number, which picks the x position from a table and
 * ends the part's var names, so light2, rb2 and info2 belong together. The title and start button
 * follow in the same content box.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { BACKDROP, DESIGN, LIGHT, ON_STRIP } from './menuParts'

/**
 * Within this module the type name Number means these four values, not the built-in type. They
 * count from 1, so the tables are read at n - 1.
 */
type Number = 1 | 2 | 3 | 4

/**
 * Left edges, as the lights have no anchor: 134 plus half of 367 gives a middle of 317.5, close to
 * the first card's 319.
 */
const LIGHTS = [134, 402, 625, 877] as const
/**
 * Middles, as the cards are anchored at 0.5: the first one reaches from 194 to 444.
 */
const CARDS = [319, 576, 823, 1071] as const
/**
 * Middles too, set 62 to 87 left of the cards' middles, so each panel overlaps its card's left
 * side.
 */
const PANELS = [232, 514, 751, 990] as const
/**
 * Shared by dark and shine, so that showing shine does not shift the figure.
 */
const PORTRAIT = { width: 210, height: 420, centerX: 0, bottom: 14 } as const

/**
 * The const type parameter keeps the literal number, so the var is typed as light1 and not as any
 * string.
 */
const light = <const N extends Number>(n: N) =>
  ({
    type: 'Image',
    props: {
      var: `light${n}`,
      skin: 'gameiii/sf_light.png',
      width: 367,
      height: 607,
      x: LIGHTS[n - 1] as number,
      y: 74,
      visible: false,
    },
  }) as const

const card = <const N extends Number>(n: N) =>
  ({
    type: 'Box',
    props: {
      var: `rb${n}`,
      width: 250,
      height: 420,
      anchorX: 0.5,
      anchorY: 0.5,
      x: CARDS[n - 1] as number,
      y: 433,
    },
    child: [
      { type: 'Image', props: { skin: 'game/sf_shadow_1.png', centerX: 0, bottom: -4 } },
      { type: 'Image', props: { var: `dark${n}`, ...PORTRAIT } },
      { type: 'Image', props: { var: `shine${n}`, ...PORTRAIT, visible: false } },
    ],
  }) as const

/**
 * The labels are barely wider than one character, 26 for size 22 and 34 for size 30, so wordWrap
 * sets the Chinese text as a column. The panel takes no touches, which matters where it covers the
 * card.
 */
const info = <const N extends Number>(n: N) =>
  ({
    type: 'Image',
    props: {
      var: `info${n}`,
      width: 90,
      height: 330,
      anchorX: 0.5,
      anchorY: 0.5,
      x: PANELS[n - 1] as number,
      y: 294,
      skin: 'gameiii/cast_name_board.png',
      visible: false,
      mouseEnabled: false,
    },
    child: [
      {
        type: 'Label',
        props: {
          var: `profesion_txt${n}`,
          ...LIGHT,
          text: '夜行人',
          width: 26,
          height: 280,
          x: 14,
          y: 50,
          fontSize: 22,
          wordWrap: true,
        },
      },
      {
        type: 'Label',
        props: {
          var: `name_txt${n}`,
          ...LIGHT,
          font: 'title',
          color: '#fffac1',
          width: 34,
          height: 280,
          x: 46,
          y: 36,
          fontSize: 30,
          align: 'center',
          wordWrap: true,
        },
      },
    ],
  }) as const

/**
 * Order matters here: lights come first, cards over them, and panels last.
 */
export const guideSelectRoleViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
  child: [
    {
      type: 'Box',
      props: { var: 'contentView', ...DESIGN },
      child: [
        { type: 'Image', props: { var: 'bg', ...BACKDROP, skin: 'gameiii/cast_bg_1.jpg' } },
        light(1),
        light(2),
        light(3),
        light(4),
        card(1),
        card(2),
        card(3),
        card(4),
        info(1),
        info(2),
        info(3),
        info(4),
        {
          type: 'Image',
          props: { skin: 'gameiii/acquire_title_floor.png', centerX: 0, y: 31 },
          child: [
            {
              type: 'Label',
              props: { ...LIGHT, font: 'title', fontSize: 46, text: '今夜谁提灯', centerX: 0, centerY: -2 },
            },
          ],
        },
        {
          type: 'Box',
          props: { var: 'btn_start', width: 260, height: 84, anchorX: 0.5, anchorY: 0.5, centerX: 0, y: 684 },
          child: [
            {
              type: 'Image',
              props: { skin: 'commercializeiii/home_play.png', centerX: 0, centerY: 0 },
            },
            { type: 'Label', props: { ...ON_STRIP, fontSize: 28, text: '出发', visible: false } },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
