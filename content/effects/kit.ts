import type { EffectPart, EffectTrail } from '../../src/engine/scene/Effect'
import { pictureOf, type Shape } from './sheet'

/** The colours of light in the town. */
export const SPIRIT = '#9fe8e4'
export const LANTERN = '#f2a65a'
export const CINNABAR = '#c0392b'
export const TALISMAN = '#e9c46a'
export const INK = '#12161c'

export const METAL = '#e8c468'
export const WOOD = '#5fbf77'
const WATER = '#4fa3e0'
const FIRE = '#e8583d'
const EARTH = '#b98b52'
export const ELEMENTS = [METAL, WOOD, WATER, FIRE, EARTH]

type More = Partial<Omit<EffectPart, 'picture' | 'color'>>

export function part(
  shape: Shape,
  color: string,
  ms: number,
  size: EffectPart['size'],
  more: More = {},
): EffectPart {
  return { picture: pictureOf(shape), color, ms, size, ...more }
}

/** A light that stands where the effect is. */
export const glow = (color: string, size: number, ms: number, more?: More): EffectPart =>
  part('glow', color, ms, [size, size], more)

/** A light that breathes for as long as the effect is there. */
export const shine = (color: string, size: number, at: [number, number, number]): EffectPart =>
  part('glow', color, 2000, [size * 0.8, size], { at, loop: true, count: 4, within: 2000, fade: [0.5, 0.5] })

/** A circle on the ground that opens. */
export const ring = (color: string, from: number, to: number, ms: number, more?: More): EffectPart =>
  part('ring', color, ms, [from, to], { face: 'ground', at: [0, 0.06, 0], cover: 0.3, ...more })

/** A circle of signs on the ground that turns. */
export const seal = (color: string, size: number, ms: number, more?: More): EffectPart =>
  part('seal', color, ms, [size * 0.8, size], {
    face: 'ground',
    at: [0, 0.05, 0],
    turn: 0,
    spin: 60,
    ...more,
  })

/** Sparks that rise one after the other. */
export const motes = (
  color: string,
  count: number,
  radius: number,
  rise: number,
  ms: number,
  more?: More,
): EffectPart => part('glow', color, ms, [0.13, 0.05], { count, radius, rise, within: ms, ...more })

/** Sparks that fly apart. */
export const burst = (color: string, count: number, out: number, ms: number, more?: More): EffectPart =>
  part('spark', color, ms, [0.36, 0.1], {
    count,
    out,
    rise: out * 0.4,
    fall: out * 0.5,
    face: 'way',
    stretch: 2,
    fade: [0, 0.6],
    ...more,
  })

/** Dark cloud. */
export const smoke = (
  color: string,
  count: number,
  radius: number,
  size: number,
  ms: number,
  more?: More,
): EffectPart =>
  part('smoke', color, ms, [size * 0.7, size * 1.2], {
    count,
    radius,
    cover: 0.95,
    alpha: 1,
    within: ms,
    spin: 40,
    fade: [0.25, 0.6],
    ...more,
  })

export const trail = (color: string, width: number, ms: number, alpha = 0.8, height = 0): EffectTrail => ({
  picture: pictureOf('glow'),
  color,
  alpha,
  trail: ms,
  width,
  height,
})

/** Strips of paper with signs on them. */
export const charms = (color: string, count: number, size: number, ms: number, more?: More): EffectPart =>
  part('charm', color, ms, [size, size], {
    count,
    face: 'upright',
    cover: 0.8,
    stretch: 1.3,
    turn: 0,
    ...more,
  })

/** A crescent whose back lies toward z. */
export const slash = (color: string, from: number, to: number, ms: number, more?: More): EffectPart =>
  part('slash', color, ms, [from, to], { face: 'ground', turn: 180, cover: 0.4, fade: [0.1, 0.6], ...more })
