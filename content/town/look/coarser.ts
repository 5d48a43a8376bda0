import { MeshoptSimplifier } from 'meshoptimizer/simplifier'
import { STEP } from './glb'

/** How far a surface may move, in units. A pixel of a phone covers as much some 30 units away. */
const MOVED = 0.05
/** A change of the light from none to all counts as much as moving so far. */
const LIGHT = 0.4

/** Fewer triangles between the same corners, for who is far. `MeshoptSimplifier` must be ready. */
export function coarser(
  indices: readonly number[],
  places: readonly number[],
  colours: readonly number[],
): Uint32Array {
  const light = colours.filter((_, i) => i % 4 < 3).map((value) => value / 255)
  const [fewer] = MeshoptSimplifier.simplifyWithAttributes(
    Uint32Array.from(indices),
    Float32Array.from(places, (value) => value * STEP),
    3,
    Float32Array.from(light),
    3,
    [LIGHT, LIGHT, LIGHT],
    null,
    0,
    MOVED,
    ['ErrorAbsolute', 'Permissive'],
  )
  return fewer
}
