import { Color } from 'three'
import type { EffectPart, EffectParts, EffectTrail } from '../scene/Effect'
import type { SpriteLook } from './SpriteBatch'

/** A part with everything filled in. */
export interface Part extends Required<Omit<EffectPart, 'color' | 'toColor' | 'turn'>> {
  from: Color
  to: Color
  /** Undefined: any angle. */
  turn: number | undefined
  /** In a loop, time from one birth of a sprite to its next. */
  round: number
}

export interface Trail extends Omit<Required<EffectTrail>, 'color' | 'picture'>, SpriteLook {
  from: Color
}

export interface PartSet {
  parts: readonly Part[]
  trails: readonly Trail[]
  /** Where the node was matters. */
  remembers: boolean
  /** Ms from one note of where it is to the next. */
  noteMs: number
}

const REST = {
  alpha: 1,
  fade: [0.15, 0.4],
  cover: 0,
  through: 0,
  count: 1,
  within: 0,
  delay: 0,
  loop: false,
  at: [0, 0, 0],
  radius: 0,
  height: 0,
  rim: false,
  rise: 0,
  out: 0,
  around: 0,
  fall: 0,
  left: false,
  stretch: 1,
  face: 'eye',
  lean: 0,
  spin: 0,
} as const

/** How often the way of a node is noted down at most, and how much of it is kept. */
const SHORTEST_NOTE_MS = 16
export const MOST_NOTES = 40

const sets = new WeakMap<EffectParts, PartSet>()

/** Parts ready to be drawn; copies of one effect share them. */
export function partsOf(data: EffectParts): PartSet {
  let set = sets.get(data)
  if (!set) {
    const parts: Part[] = []
    const trails: Trail[] = []
    for (const part of data) {
      if ('trail' in part) trails.push(fillTrail(part))
      else parts.push(fillPart(part))
    }
    const longest = Math.max(0, ...trails.map(({ trail }) => trail))
    set = {
      parts,
      trails,
      remembers: trails.length > 0 || parts.some(({ left }) => left),
      noteMs: Math.max(SHORTEST_NOTE_MS, longest / MOST_NOTES),
    }
    sets.set(data, set)
  }
  return set
}

function fillPart(part: EffectPart): Part {
  return {
    ...REST,
    ...part,
    turn: part.turn,
    from: new Color(part.color),
    to: new Color(part.toColor ?? part.color),
    round: Math.max(part.ms, part.within ?? 0),
  }
}

/** All along a ribbon, its picture is that of the middle. */
function fillTrail({ color, picture: [x, y, width, height], ...rest }: EffectTrail): Trail {
  return {
    alpha: 1,
    height: 0,
    cover: 0,
    through: 0,
    ...rest,
    picture: [x, y + height / 2, width, 0],
    from: new Color(color),
  }
}
