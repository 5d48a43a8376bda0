import { Vector3 } from 'three'
import { triarea2 } from './Channel'
import type { Zone, ZoneNode } from './Zone'

/** So many edges one step may touch; at a corner many meet. */
const MOST = 24
/** Rounding: shares of a triangle, and squared distances, that mean nothing. */
const HAIR = 1e-10

const target = new Vector3()
const goal = new Vector3()

/** Where the straight way to the goal leaves a triangle: after which share of it, and across from which corner. */
const exit = { share: 1, corner: -1 }

/**
 * Takes a step from a place on the triangle `node`. It leads straight from triangle to triangle, and where the
 * ground ends along its edge, as near to the step's target as one comes that way.
 */
export function stepOver(zone: Zone, node: ZoneNode, position: Vector3, step: Vector3): void {
  target.addVectors(position, step)
  goal.copy(target)
  let on = node
  for (let i = 0; i < MOST; i++) {
    findExit(zone, on, position)
    position.x += (goal.x - position.x) * exit.share
    position.z += (goal.z - position.z) * exit.share
    const next = on.across[exit.corner]
    if (isOpen(next)) on = next
    else if (exit.corner >= 0) {
      if (!turnAlongEdge(zone, on, position)) break
    } else if (goal.equals(target)) break
    // The edge ends here: behind it the way may be free.
    else goal.copy(target)
  }
  position.y = zone.heightAt(on, position.x, position.z)
}

const isOpen = (node: ZoneNode | null | undefined): node is ZoneNode => node != null && node.group >= 0

function findExit({ vertices }: Zone, { across, vertexIds }: ZoneNode, position: Vector3): void {
  exit.share = 1
  exit.corner = -1
  for (let corner = 0; corner < 3; corner++) {
    const a = vertices[vertexIds[(corner + 1) % 3] as number] as Vector3
    const b = vertices[vertexIds[(corner + 2) % 3] as number] as Vector3
    const whole = triarea2(a, b, vertices[vertexIds[corner] as number] as Vector3)
    const there = triarea2(a, b, goal) / whole
    if (there >= -HAIR) continue
    const here = Math.max(0, triarea2(a, b, position) / whole)
    const share = here / (here - there)
    // Who stands on a corner goes around it if he can.
    if (share > exit.share + HAIR || (share > exit.share - HAIR && !isOpen(across[corner]))) continue
    exit.share = share
    exit.corner = corner
  }
}

/** Aims at the place on the ground's edge that is nearest to the target. False when he is there. */
function turnAlongEdge({ vertices }: Zone, { across, vertexIds }: ZoneNode, position: Vector3): boolean {
  let nearest = squared(position.x, position.z) - HAIR
  let isFound = false
  for (let corner = 0; corner < 3; corner++) {
    if (isOpen(across[corner])) continue
    const a = vertices[vertexIds[(corner + 1) % 3] as number] as Vector3
    const b = vertices[vertexIds[(corner + 2) % 3] as number] as Vector3
    const x = b.x - a.x
    const z = b.z - a.z
    const size = x * x + z * z
    // He stands on another edge.
    if (triarea2(a, b, position) ** 2 > HAIR * size) continue
    const share = Math.min(1, Math.max(0, ((target.x - a.x) * x + (target.z - a.z) * z) / size))
    const away = squared(a.x + x * share, a.z + z * share)
    if (away >= nearest) continue
    nearest = away
    isFound = true
    goal.set(a.x + x * share, 0, a.z + z * share)
  }
  return isFound
}

const squared = (x: number, z: number) => (x - target.x) ** 2 + (z - target.z) ** 2
