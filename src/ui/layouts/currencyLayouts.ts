/*
 * Lays out the gold and diamond counters and the strip that carries both. Shared property sets
 * give floor, number and plus sign one look in the two boxes, which add their own places to them.
 * `currencyItemLayout` refers to the boxes by type and runtime and doesn't embed their records.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { LIGHT } from './menuParts'

const COUNT = {
  ...LIGHT,
  width: 140,
  height: 27,
  y: 19,
  anchorX: 0.5,
  anchorY: 0.5,
  text: '0',
  fontSize: 23,
  align: 'center',
  valign: 'middle',
} as const
const PLUS = {
  skin: 'commercializeiii/home_plus.png',
  width: 36,
  height: 36,
  x: 128,
  visible: false,
} as const
const FLOOR = {
  skin: 'commercializeiii/home_coin_floor.png',
  sizeGrid: '0,20,0,20',
  width: 160,
  height: 38,
} as const

export const goldBoxLayout = {
  type: 'View',
  props: { width: 184, height: 41 },
  child: [
    { type: 'Image', props: { ...FLOOR, x: 19, y: 1 } },
    { type: 'Image', props: { skin: 'goodsIconiii/coin.png', width: 52, height: 52, x: -1, y: -5 } },
    { type: 'Label', props: { var: 'gold_txt', ...COUNT, x: 113 } },
    { type: 'Image', props: PLUS },
  ],
} as const satisfies LayoutRecord

/**
 * The later `width: 152` replaces the 140 from `COUNT`. Centred on 110, the number field runs from
 * 34 to 186.
 */
export const diamondBoxLayout = {
  type: 'View',
  props: { width: 184, height: 41 },
  child: [
    { type: 'Image', props: { ...FLOOR, x: 21, y: 1 } },
    { type: 'Image', props: { skin: 'commercializeiii/home_ruby.png', x: 0, centerY: 0 } },
    { type: 'Label', props: { var: 'diamond_txt', ...COUNT, width: 152, x: 110 } },
    { type: 'Image', props: PLUS },
  ],
} as const satisfies LayoutRecord

/**
 * Both boxes are 184 wide, so gold covers 588 to 772 and diamonds start 30 further on, at 802.
 */
export const currencyItemLayout = {
  type: 'UIBaseView',
  props: { x: 0, width: 1334, height: 67, mouseThrough: true },
  child: [
    {
      type: 'Box',
      props: { left: 0, right: 0, y: 0, height: 67 },
      child: [
        { type: 'GoldBox', props: { var: 'goldBox', runtime: 'script/item/GoldBox', x: 588, y: 27 } },
        {
          type: 'DiamondBox',
          props: { var: 'diamondBox', runtime: 'script/component/DiamondBox', x: 802, y: 27 },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
