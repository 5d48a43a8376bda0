/** Red, green and blue as amounts of light, 0 to 1 for what does not shine. */
export type Colour = readonly [number, number, number]

/**
 * Undoes the sRGB curve, straight near black and a power above it, since colours are mixed and lit
 * as amounts of light.
 */
const linear = (value: number) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4)

/**
 * Needs `#` and six digits. The red of `#ebe7dc` is 0xeb, 235 of 255, and becomes about 0.83.
 */
export const hex = (code: string): Colour =>
  [1, 3, 5].map((at) => linear(Number.parseInt(code.slice(at, at + 2), 16) / 255)) as unknown as Colour

/**
 * Not clamped: a share of 0 gives `a`, 1 gives `b`, and beyond that it runs past them.
 */
export const mix = (a: Colour, b: Colour, share: number): Colour =>
  a.map((value, i) => value + ((b[i] as number) - value) * share) as unknown as Colour

export const shade = (colour: Colour, by: number): Colour =>
  colour.map((value) => value * by) as unknown as Colour

/** A number from 0 to 1 that always belongs to the same place. */
export function chance(...place: number[]): number {
  let hash = 0x9e3779b9
  for (const value of place) {
    // Places are rounded to 1/64, so a tiny error in a coordinate rarely changes the result.
    hash = Math.imul(hash ^ Math.round(value * 64), 0x85ebca6b)
    hash ^= hash >>> 13
    hash = Math.imul(hash, 0xc2b2ae35)
    hash ^= hash >>> 16
  }
  // Made unsigned first, so the result is at least 0 and stays below 1; `pick` relies on that to
  // keep its index inside the list.
  return (hash >>> 0) / 2 ** 32
}

export const pick = <Item>(list: readonly Item[], ...place: number[]): Item =>
  list[Math.floor(chance(...place) * list.length)] as Item

export const PLASTER = hex('#ebe7dc')
export const STAIN = hex('#a9ada2')
export const MOSS = hex('#5f6d4c')
export const STONE = hex('#8e9692')
export const STONE_DARK = hex('#5d6764')
export const JOINT = hex('#343c3a')
export const BRICK = hex('#6d7472')
export const TILE = hex('#4d575b')
export const TILE_LIGHT = hex('#69757a')
export const TIMBER = hex('#4a3428')
export const TIMBER_RED = hex('#7a4030')
export const TIMBER_PALE = hex('#8a6a4c')
export const CINNABAR = hex('#c0392b')
export const INK = hex('#1c2126')
export const PAPER = hex('#efe6d2')
export const LANTERN = hex('#f2a65a')
export const INDIGO = hex('#31507a')
export const LEAF = hex('#46695a')
export const LEAF_PALE = hex('#7b9a74')
export const STRAW = hex('#b39a62')
export const EARTH = hex('#5b5140')
export const CLAY = hex('#7b5a41')
