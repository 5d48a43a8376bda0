import { CELL } from './grid'
import type { Obstacle } from './ground'
import { THINGS, type ThingKind } from './plan'

/** Half the size on the ground, along x and z before it is turned, or a radius; and how high it blocks. */
const SIZES: Record<ThingKind, { half: readonly [number, number] | number; height: number }> = {
  camphor: { half: 1.35, height: 0.6 },
  plum: { half: 0.55, height: 0.5 },
  bamboo: { half: 0.75, height: 2.6 },
  screen: { half: [1.7, 0.22], height: 2.4 },
  cloths: { half: [2, 0.25], height: 2.2 },
  well: { half: 0.62, height: 0.8 },
  stall: { half: [1.25, 0.62], height: 1 },
  jars: { half: [0.85, 0.6], height: 1.1 },
  vat: { half: 0.55, height: 0.9 },
  lion: { half: [0.38, 0.55], height: 1.3 },
  cart: { half: [0.6, 1.15], height: 1.1 },
  stones: { half: [0.85, 0.6], height: 1.5 },
  /** One post of it; its roof spans the street. */
  arch: { half: [0.2, 0.3], height: 3 },
}

/** What stands in streets and courts and is walked around. */
export function standingThings(): Obstacle[] {
  return THINGS.map(([kind, column, row, turn = 0]) => {
    const { half, height } = SIZES[kind]
    const [x, z] = [column * CELL, row * CELL]
    if (typeof half === 'number') {
      const corners = half > 1 ? 8 : 6
      return {
        height,
        outline: Array.from({ length: corners }, (_, i) => {
          const angle = ((i + 0.5) / corners) * 2 * Math.PI
          return [x + half * Math.cos(angle), z + half * Math.sin(angle)]
        }),
      }
    }
    const [hx, hz] = turn % 2 ? [half[1], half[0]] : half
    return {
      height,
      outline: [
        [x - hx, z - hz],
        [x + hx, z - hz],
        [x + hx, z + hz],
        [x - hx, z + hz],
      ],
    }
  })
}
