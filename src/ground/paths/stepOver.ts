import { Vector3 } from 'three'
import { triarea2 } from './Channel'
import type { Zone, ZoneNode } from './Zone'

/** Rounding: points so near to each other are one. Walls stand farther than this behind the ground's edge. */
const HAIR = 0.001

const target = new Vector3()
const middle = new Vector3()
const place = new Vector3()
const best = new Vector3()
const reached: ZoneNode[] = []

/**
 * Takes a step from a place on the triangle `start`: `position` ends where `step` leads, or as near to it as
 * the ground allows, so that who walks into the ground's edge goes along it. His height is the ground's.
 */
export function stepOver(zone: Zone, start: ZoneNode, position: Vector3, step: Vector3): void {
  const { vertices } = zone
  target.addVectors(position, step)
  middle.lerpVectors(position, target, 0.5)
  const reach = (Math.hypot(step.x, step.z) / 2 + HAIR) ** 2
  let nearest = Number.POSITIVE_INFINITY
  let on = start
  reached.length = 0
  reached.push(start)
  for (const node of reached) {
    const away = toTriangle(vertices, node, target, place)
    if (away < nearest) {
      nearest = away
      on = node
      best.copy(place)
    }
    if (away === 0) break
    for (let corner = 0; corner < 3; corner++) {
      const next = node.across[corner]
      if (!next || next.group < 0 || reached.includes(next)) continue
      if (
        toEdge(edgeStart(vertices, node, corner), edgeEnd(vertices, node, corner), middle, place) <= reach
      ) {
        reached.push(next)
      }
    }
  }
  // A thin end of a wall may lie between him and the place: then he goes up to that end first.
  for (const node of reached) {
    for (let corner = 0; corner < 3; corner++) {
      const next = node.across[corner]
      if (next && next.group >= 0) continue
      const from = edgeStart(vertices, node, corner)
      const to = edgeEnd(vertices, node, corner)
      if (!isBetween(from, to, vertices[node.vertexIds[corner] as number] as Vector3, position, best))
        continue
      toEdge(from, to, target, best)
      on = node
    }
  }
  position.set(best.x, zone.heightAt(on, best.x, best.z), best.z)
}

/** Ends of the edge across from a corner. */
const edgeStart = (vertices: readonly Vector3[], { vertexIds }: ZoneNode, corner: number) =>
  vertices[vertexIds[(corner + 1) % 3] as number] as Vector3
const edgeEnd = (vertices: readonly Vector3[], { vertexIds }: ZoneNode, corner: number) =>
  vertices[vertexIds[(corner + 2) % 3] as number] as Vector3

/** Whether the straight way from one point to another leads out over an edge, as seen from a point inside. */
function isBetween(from: Vector3, to: Vector3, inside: Vector3, start: Vector3, end: Vector3): boolean {
  const length = Math.hypot(to.x - from.x, to.z - from.z)
  const side = Math.sign(triarea2(from, to, inside)) / length
  const before = Math.max(0, triarea2(from, to, start) * side)
  const behind = -triarea2(from, to, end) * side
  if (behind <= HAIR || triarea2(from, to, start) * side < -HAIR) return false
  const share = before / (before + behind)
  place.lerpVectors(start, end, share)
  const along = ((place.x - from.x) * (to.x - from.x) + (place.z - from.z) * (to.z - from.z)) / length
  return along > HAIR && along < length - HAIR
}

/** The triangle's nearest place to a point, seen from above, and its distance squared. */
function toTriangle(
  vertices: readonly Vector3[],
  { vertexIds: [one, two, three] }: ZoneNode,
  point: Vector3,
  out: Vector3,
): number {
  const a = vertices[one] as Vector3
  const b = vertices[two] as Vector3
  const c = vertices[three] as Vector3
  const atA = triarea2(b, c, point)
  const atB = triarea2(c, a, point)
  const atC = triarea2(a, b, point)
  if (Math.min(atA, atB, atC) >= 0 || Math.max(atA, atB, atC) <= 0) {
    out.copy(point)
    return 0
  }
  return toEdge(a, b, point, out, toEdge(b, c, point, out, toEdge(c, a, point, out)))
}

/** The same for an edge, if it is nearer than `least`, squared. */
function toEdge(
  from: Vector3,
  to: Vector3,
  point: Vector3,
  out: Vector3,
  least = Number.POSITIVE_INFINITY,
): number {
  const x = to.x - from.x
  const z = to.z - from.z
  const along = ((point.x - from.x) * x + (point.z - from.z) * z) / (x * x + z * z)
  const share = Math.min(1, Math.max(0, along))
  const away = (from.x + x * share - point.x) ** 2 + (from.z + z * share - point.z) ** 2
  if (away >= least) return least
  out.set(from.x + x * share, 0, from.z + z * share)
  return away
}
