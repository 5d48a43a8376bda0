import { Vector3 } from 'three'
import { triarea2 } from './Channel'
import type { Zone, ZoneNode } from './Zone'

/** Rounding keeps nobody from crossing an edge. */
const HAIR = 0.001

const target = new Vector3()
const middle = new Vector3()
const place = new Vector3()
const best = new Vector3()
const reached: ZoneNode[] = []

/**
 * Takes a step from a place on the triangle `start`: `position` ends where `step` leads, or as near to it as
 * the ground allows, so that who walks into the ground's edge goes along it. He stays on ground that hangs
 * together, and at its height.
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
    for (let i = 0; i < node.neighbours.length; i++) {
      const next = node.neighbours[i] as ZoneNode
      const [left, right] = node.portals[i] as readonly [number, number]
      const away = toEdge(vertices[left] as Vector3, vertices[right] as Vector3, middle, place)
      if (away <= reach && next.group >= 0 && !reached.includes(next)) reached.push(next)
    }
  }
  position.set(best.x, zone.heightAt(on, best.x, best.z), best.z)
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
