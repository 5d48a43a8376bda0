import { Vector3 } from 'three'

/*
 * Faces of the navigation mesh, seen from above: whether a point lies on one, what lies nearest to it.
 * Some results are rounded down on purpose. It makes the tests generous, and walkers depend on that.
 */

export type Point = { readonly x: number; readonly y: number; readonly z: number }

const floorHundredths = (value: number) => Math.floor(value * 100) / 100

/** Whether a point lies in a triangle, or less than about one square unit beside it. */
export function isInTriangel(
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  x3: number,
  y3: number,
  px: number,
  py: number,
): boolean {
  const whole = Math.floor(GetArea1(x1, y1, x2, y2, x3, y3))
  const first = Math.floor(GetArea1(x1, y1, x2, y2, px, py))
  // Most faces are far away: one part alone is then larger than the whole.
  if (first > whole) return false
  const second = Math.floor(GetArea1(x1, y1, x3, y3, px, py))
  return first + second + Math.floor(GetArea1(x2, y2, x3, y3, px, py)) <= whole
}

/** The same a hundred times as strict. */
export function isInTriangel1(
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  x3: number,
  y3: number,
  px: number,
  py: number,
): boolean {
  const floor = (area: number) => Math.floor(area * 100) * 0.01
  const whole = floor(GetArea1(x1, y1, x2, y2, x3, y3))
  const first = floor(GetArea1(x1, y1, x2, y2, px, py))
  const second = floor(GetArea1(x1, y1, x3, y3, px, py))
  return first + second + floor(GetArea1(x2, y2, x3, y3, px, py)) <= whole
}

/** Area of a triangle; not a number when rounding makes a flat one less than flat. */
export function GetArea1(x1: number, y1: number, x2: number, y2: number, x3: number, y3: number): number {
  const a = distance2D(x1, y1, x2, y2)
  const b = distance2D(x2, y2, x3, y3)
  const c = distance2D(x3, y3, x1, y1)
  const half = (a + b + c) / 2
  return Math.sqrt((half - a) * (half - b) * (half - c) * half)
}

/** Edge from `x` to `y` beside a point, with the cosines of the angles under which it sees the point. */
interface Edge {
  x: Vector3
  y: Vector3
  atX: number
  atY: number
  distance: number
}

/** The point of a face's border that lies nearest to `p`. */
export function isBestNearToPoint(a: Vector3, b: Vector3, c: Vector3, p: Vector3): Vector3 {
  const ab = edgeBeside(a, b, p)
  const bc = edgeBeside(b, c, p)
  const ac = edgeBeside(a, c, p)
  const nearer = ab.distance < bc.distance ? ab : bc
  const { x, y, atX, atY } = nearer.distance < ac.distance ? nearer : ac
  if (!(atX > 0 && atY > 0)) return (atX > atY ? y : x).clone()
  const isBetween = (from: number, at: number, to: number) => (from < at && at < to) || (to < at && at < from)
  if (!isBetween(x.x, p.x, y.x) && !isBetween(x.z, p.z, y.z)) return middle(x, y)
  // The foot takes the height of the first end that is given.
  return x === b ? point_l_Line(p, y, x) : point_l_Line(p, x, y)
}

function edgeBeside(x: Vector3, y: Vector3, p: Vector3): Edge {
  const atX = floorHundredths(cosineXZ(x, p, y))
  const atY = floorHundredths(cosineXZ(y, p, x))
  const sine = (cosine: number) => floorHundredths(Math.sqrt(1 - cosine * cosine))
  const isBeside = atX > 0 && atY > 0
  const distance = isBeside
    ? atX > atY
      ? x.distanceTo(p) * sine(atX)
      : y.distanceTo(p) * sine(atY)
    : (atX > atY ? y : x).distanceTo(p)
  return { x, y, atX, atY, distance: floorHundredths(distance) }
}

/** Cosine of the angle at `at` between the directions to `a` and to `b`, seen from above. */
function cosineXZ(at: Point, a: Point, b: Point): number {
  const ax = a.x - at.x
  const az = a.z - at.z
  const bx = b.x - at.x
  const bz = b.z - at.z
  return (ax * bx + az * bz) / (Math.sqrt(ax * ax + az * az) * Math.sqrt(bx * bx + bz * bz))
}

function middle(a: Vector3, b: Vector3): Vector3 {
  return a.clone().add(b).divideScalar(2)
}

/** Foot of the perpendicular from `p` to the line, at the height of `a`; the line's middle when it runs along z. */
export function point_l_Line(p: Vector3, a: Vector3, b: Vector3): Vector3 {
  const slope = (a.z - b.z) / (a.x - b.x)
  const start = a.z - slope * a.x
  const x = (p.x + slope * p.z - slope * start) / (slope * slope + 1)
  const z = slope * x + start
  return Number.isFinite(x) && Number.isFinite(z) ? new Vector3(x, a.y, z) : middle(a, b)
}

export function centerInTriangel(a: Point, b: Point, c: Point): Vector3 {
  return new Vector3((a.x + b.x + c.x) / 3, (a.y + b.y + c.y) / 3, (a.z + b.z + c.z) / 3)
}

/** Whether any corner lies in the circle. */
export function isAllPointInCircle(a: Point, b: Point, c: Point, p: Point, radius: number): boolean {
  return isInCircleXZ(a, p, radius) || isInCircleXZ(b, p, radius) || isInCircleXZ(c, p, radius)
}

/** Whether the circle reaches the line between its ends; the ends themselves do not count. */
export function judgeCircleAndLine(a: Vector3, b: Vector3, p: Vector3, radius: number): boolean {
  const atA = cosineXZ(a, p, b)
  const distance = a.distanceTo(p) * Math.sqrt(1 - atA * atA)
  return distance < radius && atA > 0 && cosineXZ(p, a, b) < 0
}

export function judgeCircleAndTriangle(
  a: Vector3,
  b: Vector3,
  c: Vector3,
  p: Vector3,
  radius: number,
): boolean {
  return (
    judgeCircleAndLine(a, b, p, radius) ||
    judgeCircleAndLine(a, c, p, radius) ||
    judgeCircleAndLine(b, c, p, radius)
  )
}

export function isInCircleXZ(a: Point, b: Point, radius: number): boolean {
  return distance2D(a.x, a.z, b.x, b.z) < radius
}

/** Squared. */
export function distancePointXZ(a: Point, b: Point): number {
  return (a.x - b.x) ** 2 + (a.z - b.z) ** 2
}

/** Squared. */
export function distancePointXY(a: Point, b: Point): number {
  return (a.x - b.x) ** 2 + (a.y - b.y) ** 2
}

export function distance2D(x1: number, y1: number, x2: number, y2: number): number {
  return Math.sqrt((x1 - x2) ** 2 + (y1 - y2) ** 2)
}
