import { Vector3 } from 'three'

/** Corners of a face, as places among the vertices. */
export type FaceIds = readonly [a: number, b: number, c: number]

/** An edge that a path crosses, as seen by the one who walks through it. */
export interface Portal {
  readonly left: Vector3
  readonly right: Vector3
  /** The face from which it is crossed; the start and the target have none. */
  faceIds: FaceIds | undefined
}

/** Points nearer than this are one. */
const SAME_SQUARED = 0.00001

/** Twice the area of a triangle seen from above; its sign tells on which side of `ab` `c` lies. */
export function triarea2(a: Vector3, b: Vector3, c: Vector3): number {
  return (c.x - a.x) * (b.z - a.z) - (b.x - a.x) * (c.z - a.z)
}

export function vequal(a: Vector3, b: Vector3): boolean {
  return a.distanceToSquared(b) < SAME_SQUARED
}

/** Edges to be crossed in turn, and the shortest way through all of them. */
export class Channel {
  readonly portals: Portal[] = []
  /** The shortest way; its points are the portals' own. */
  path: Vector3[] = []

  /** Portals are kept for the next path. */
  private readonly made: Portal[] = []

  clear(): void {
    this.portals.length = 0
  }

  push(p1: Vector3, p2 = p1): Portal {
    return this.push1(p1, p2)
  }

  push1(p1: Vector3, p2: Vector3, faceIds?: FaceIds): Portal {
    const place = this.portals.length
    this.made[place] ??= { left: new Vector3(), right: new Vector3(), faceIds }
    const portal = this.made[place]
    portal.left.copy(p1)
    portal.right.copy(p2)
    portal.faceIds = faceIds
    this.portals.push(portal)
    return portal
  }

  /** Pulls a string through the portals. */
  stringPull(): Vector3[] {
    const { portals, path } = this
    path.length = 0
    const first = portals[0]
    const last = portals.at(-1)
    if (!first || !last) return path
    let apex = first.left
    let left = first.left
    let right = first.right
    let leftAt = 0
    let rightAt = 0
    path.push(apex)
    for (let i = 1; i < portals.length; i++) {
      const portal = portals[i] as Portal
      if (triarea2(apex, right, portal.right) <= 0) {
        if (vequal(apex, right) || triarea2(apex, left, portal.right) > 0) {
          right = portal.right
          rightAt = i
        } else {
          // The right side has come over the left: the way bends around the left side's end.
          path.push(left)
          apex = right = left
          i = rightAt = leftAt
          continue
        }
      }
      if (triarea2(apex, left, portal.left) >= 0) {
        if (vequal(apex, left) || triarea2(apex, right, portal.left) < 0) {
          left = portal.left
          leftAt = i
        } else {
          path.push(right)
          apex = left = right
          i = leftAt = rightAt
        }
      }
    }
    if (!vequal(path.at(-1) as Vector3, last.left)) path.push(last.left)
    return path
  }
}
