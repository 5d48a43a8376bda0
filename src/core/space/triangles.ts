import { Vector2, Vector3 } from 'three'
import { isInTriangel, type Point } from './faces'

/* Triangles in space and in the plane, for tools around the navigation mesh. */

type Pair = readonly [x: number, y: number]

const one = new Vector3()
const two = new Vector3()
const across = new Vector3()
const other = new Vector3()

/** The triangle that held the last point, by its corners themselves. */
let lastHit: readonly (Point | null)[] = [null, null, null]

export function inTriangle(
  x: number,
  y: number,
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  x3: number,
  y3: number,
): boolean {
  const whole = (y2 - y3) * (x1 - x3) + (x3 - x2) * (y1 - y3)
  const u = ((y2 - y3) * (x - x3) + (x3 - x2) * (y - y3)) / whole
  const v = ((y3 - y1) * (x - x3) + (x1 - x3) * (y - y3)) / whole
  const w = 1 - u - v
  return [u, v, w].every((share) => share >= 0 && share <= 1)
}

/** Whether `p` lies in the triangle seen from above. The triangle that held the last point is not asked again. */
export function isPointInTriangleModel(a: Point, b: Point, c: Point, p: Point, _mode?: unknown): boolean {
  const corners: readonly (Point | null)[] = [a, b, c]
  if (lastHit.every((corner) => corners.includes(corner))) return true
  if (!isInTriangel(a.x, a.z, b.x, b.z, c.x, c.z, p.x, p.z)) return false
  lastHit = corners
  return true
}

/** Whether `p` lies within `radius` of a line through two of the corners. */
export function isNearTriangleEdge(a: Point, b: Point, c: Point, p: Point, radius: number): boolean {
  return [lineDistance(a, b, p), lineDistance(a, c, p), lineDistance(b, c, p)].some((each) => each < radius)
}

function lineDistance(u: Point, w: Point, p: Point): number {
  if (u.x === w.x) return Math.abs(p.x - u.x)
  const slope = Math.abs(u.z - w.z) / Math.abs(u.x - w.x)
  const start = Math.abs(u.z) - Math.abs(slope * u.x)
  return Math.abs((slope * p.x + start - p.z) / Math.sqrt(slope * slope + 1))
}

export function vectorLength({ x, y, z }: Point): number {
  return Math.sqrt(x * x + y * y + z * z)
}

export function pointToPlaneDistance(a: Vector3, b: Vector3, c: Vector3, p: Vector3): number {
  planeNormal(a, b, c, across)
  return Math.abs(across.dot(p) - across.dot(a)) / across.length()
}

/** Not of length 1. */
export function planeNormal(a: Vector3, b: Vector3, c: Vector3, out: Vector3): void {
  out.crossVectors(one.subVectors(b, a), two.subVectors(c, a))
}

/** Whether `p` lies on the same side of the line `ab` as `c`, or on it. */
export function isSameSide(a: Vector3, b: Vector3, c: Vector3, p: Vector3): boolean {
  one.subVectors(a, b)
  across.crossVectors(one, two.subVectors(a, c))
  other.crossVectors(one, two.subVectors(a, p))
  return across.dot(other) >= 0
}

export function pointInTriangle3D(a: Vector3, b: Vector3, c: Vector3, p: Vector3): boolean {
  return isSameSide(a, b, c, p) && isSameSide(b, c, a, p) && isSameSide(c, a, b, p)
}

/** 1 or 0. */
export function isCoplanar(a: Vector3, b: Vector3, c: Vector3, p: Vector3): number {
  across.crossVectors(one.subVectors(a, b), two.subVectors(a, c))
  return other.subVectors(a, p).dot(across) === 0 ? 1 : 0
}

export function isParallel(u: Point, v: Point): boolean {
  return v.x * u.y === u.x * v.y && v.x * u.z === u.x * v.z
}

export function isTriangle(a: Vector3, b: Vector3, c: Vector3): boolean {
  return !isParallel(one.subVectors(a, b), two.subVectors(b, c))
}

/** Below 0 when the corners go clockwise. */
export function triangleArea2D([x1, y1]: Pair, [x2, y2]: Pair, [x3, y3]: Pair): number {
  return (x1 * y2 + x2 * y3 + x3 * y1 - x2 * y1 - x3 * y2 - x1 * y3) / 2
}

export function getPolygonCentroid(points: readonly Pair[]): Vector2 {
  const [first = [0, 0]] = points
  let x = 0
  let y = 0
  let weights = 0
  points.slice(2).forEach((to, i) => {
    const from = points[i + 1] as Pair
    const weight = triangleArea2D(first, from, to)
    x += weight * (first[0] + from[0] + to[0])
    y += weight * (first[1] + from[1] + to[1])
    weights += weight
  })
  return new Vector2(x / weights / 3, y / weights / 3)
}

export function getTriangleBarycentre([a, b, c]: readonly [Vector2, Vector2, Vector2]): Vector2 {
  return new Vector2((a.x + b.x + c.x) / 3, (a.y + b.y + c.y) / 3)
}
