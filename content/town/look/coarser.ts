import { MeshoptSimplifier } from 'meshoptimizer/simplifier'
import { STEP } from './glb'

/** How far a surface may move, in units. A pixel of a phone covers as much some 30 units away. */
const MOVED = 0.05
/** A change of the light from none to all counts as much as moving so far, and from side to side of the pictures. */
const LIGHT = 0.4
const PICTURES = 12

/** Fewer triangles between the same corners, for who is far. `MeshoptSimplifier` must be ready. */
export function coarser(
  indices: readonly number[],
  places: readonly number[],
  colours: readonly number[],
  sheetPlaces: readonly number[],
): Uint32Array {
  const looks = Float32Array.from({ length: (places.length / 3) * 5 }, (_, i) => {
    const [corner, kind] = [Math.floor(i / 5), i % 5]
    return kind < 3
      ? (colours[corner * 4 + kind] as number) / 255
      : (sheetPlaces[corner * 2 + kind - 3] as number) / 65535
  })
  const [fewer] = MeshoptSimplifier.simplifyWithAttributes(
    Uint32Array.from(indices),
    Float32Array.from(places, (value) => value * STEP),
    3,
    looks,
    5,
    [LIGHT, LIGHT, LIGHT, PICTURES, PICTURES],
    null,
    0,
    MOVED,
    ['ErrorAbsolute', 'Permissive'],
  )
  return fewer
}
