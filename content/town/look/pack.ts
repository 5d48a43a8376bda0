/*
 * Turns lit triangles into indexed parts of small whole numbers, and lamp glows into a part of
 * bare points. Triangles are first grouped by material and tile, then each group is rounded and
 * its equal corners merged, so an index holds only inside its own part. Near and far triangles of
 * a part share one list of corners.
 */
import { tileAt } from '../../../src/world/looks/townTiles'
import { toWorld } from '../grid'
import type { Lit } from './bakeScene'
import { coarser } from './coarser'
import { type Part, STEP } from './glb'
import type { Look } from './Mesh'
import type { Light } from './Scene'

/** Triangles of a lit scene, by place and material, as the file wants them. */
export function pack(
  lit: Lit,
  origin: readonly [number, number, number],
  keep: (x: number, z: number) => boolean,
): Part[] {
  const groups = new Map<string, number[]>()
  lit.looks.forEach((look, face) => {
    // The mean of the three corners decides, so a triangle across a border goes whole into one
    // tile.
    const at = (axis: number) =>
      [0, 3, 6].reduce((sum, i) => sum + (lit.places[face * 9 + i + axis] as number), 0) / 3
    const [x, z] = [at(0), at(2)]
    const { material = 'town' } = look
    // The water is seen from afar, whatever else is.
    if (material !== 'water' && !keep(x, z)) return
    const key = material === 'water' ? material : `${material}_${tileAt(x - origin[0], z - origin[2])}`
    const list = groups.get(key)
    if (list) list.push(face)
    else groups.set(key, [face])
  })
  return [...groups].sort().map(([name, faces]) => {
    const places: number[] = []
    const colours: number[] = []
    const sheetPlaces: number[] = []
    const near: number[] = []
    const far: number[] = []
    const known = new Map<string, number>()
    for (const face of faces) {
      // Places are counted in steps from the origin and must end up between 0 and 65535, since a
      // Uint16Array wraps around.
      const corners = [0, 1, 2].map((k) => {
        const place = [0, 1, 2].map((i) =>
          Math.round(((lit.places[face * 9 + k * 3 + i] as number) - (origin[i] as number)) / STEP),
        )
        // Roots, as eyes see: so eight bits are enough for the dark.
        const colour = [0, 1, 2, 3].map((i) => {
          // A quarter of full light becomes 128 instead of 64. The fourth number gets only 16
          // levels, 0.5 becoming 136, so more corners come out equal and can be merged.
          const value = Math.min(1, Math.max(0, lit.colours[face * 12 + k * 4 + i] as number))
          return i < 3 ? Math.round(Math.sqrt(value) * 255) : Math.round(value * 15) * 17
        })
        const sheet = [0, 1].map((i) => Math.round((lit.sheetPlaces[face * 6 + k * 2 + i] as number) * 65535))
        const key = `${place.join()}|${colour.join()}|${sheet.join()}`
        let index = known.get(key)
        if (index === undefined) {
          index = known.size
          known.set(key, index)
          places.push(...place)
          colours.push(...colour)
          sheetPlaces.push(...sheet)
        }
        return index
      }) as [number, number, number]
      const [a, b, c] = corners
      // Rounding can pull corners together; such a triangle has no area left.
      if (a === b || b === c || c === a) continue
      const { seen } = lit.looks[face] as Look
      // Without `seen` a triangle goes into both lists.
      if (seen !== 'far') near.push(a, b, c)
      if (seen !== 'near') far.push(a, b, c)
    }
    const material = name.split('_')[0] as string
    return {
      name,
      material,
      places: Uint16Array.from(places),
      colours: Uint8Array.from(colours),
      ...(name.startsWith('panes') && { sheetPlaces: Uint16Array.from(sheetPlaces) }),
      indices: Uint32Array.from(near),
      ...((material === 'town' || material === 'panes') && {
        far: coarser(far, places, colours, sheetPlaces),
      }),
    }
  })
}

/** The glows around lamps: their colour, and their radius in eighths of a unit. */
export function packHaloes(
  lights: readonly Light[],
  origin: readonly [number, number, number],
  keep: (x: number, z: number) => boolean,
): Part {
  const places: number[] = []
  const colours: number[] = []
  for (const { at, colour, halo } of lights) {
    if (!halo) continue
    const { x, z } = toWorld(at[0], at[2])
    if (!keep(x, z)) continue
    // Only x and z go through `toWorld`; the height is used as it is.
    places.push(...[x, at[1], z].map((value, i) => Math.round((value - (origin[i] as number)) / STEP)))
    // A radius of 2 is stored as 64, and 8 is the largest that fits a byte.
    colours.push(...colour.map((value) => Math.round(Math.sqrt(value) * 255)), Math.round((halo / 8) * 255))
  }
  return {
    name: 'haloes',
    material: 'haloes',
    places: Uint16Array.from(places),
    colours: Uint8Array.from(colours),
    indices: new Uint32Array(),
    points: true,
  }
}
