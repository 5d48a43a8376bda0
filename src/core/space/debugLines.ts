/*
 * Turns shapes such as circles, sectors, paths, prisms and whole models into single coloured lines
 * and hands them to a line sprite. Solid shapes are lists of index pairs into an array of points,
 * which one helper draws. Models are walked node by node and their triangles brought into world
 * space first. The simpler shapes share scratch vectors, so their points hold only for the moment
 * of a call.
 */
import { Color, MathUtils, Matrix4, Mesh, type Object3D, Vector3 } from 'three'
import { componentOf } from '../../engine/scene/components'
import type { LineSprite } from '../../engine/scene/LineSprite'
import { Collider } from '../../engine/scene/Physics'
import type { TriangleData } from '../../engine/scene/PrefabTable'
import { trianglesOf } from './nodes'
import { Vec3 } from './Vec3'

/* Lines that show the workings of the game. Without a line sprite nothing is drawn. */

type Lines = LineSprite | null | undefined

const RED = new Color('#ff0000')
const GREEN = new Color('#00ff00')
const YELLOW = new Color('#ffff00')
const BLUE = new Color('#0000ff')

/** Circles and sectors lie this high above the ground. */
const ABOVE_GROUND = 0.1
/**
 * Degrees for each chord of a sector's arc. With at most 18 chords, no more than 180 degrees of
 * arc are drawn.
 */
const ARC_STEP = 10
const MOST_CHORDS = 18

/**
 * Overwritten for each new line, so no reference to them may be kept.
 */
const start = new Vector3()
const end = new Vector3()

/**
 * The circle lies around the origin of the lines' own space. With 32 segments each spans 11.25
 * degrees, and the last ends at 360, which closes the ring.
 */
export function drawCircle(lines: Lines, radius = 0.5, segments = 32, color = GREEN): void {
  for (let i = 0; i < segments; i++) {
    onCircle((i * 360) / segments, radius, start)
    lines?.addLine(start, onCircle(((i + 1) * 360) / segments, radius, end), color)
  }
}

function onCircle(degrees: number, radius: number, out: Vector3): Vector3 {
  const angle = MathUtils.degToRad(degrees)
  return out.set(Math.cos(angle) * radius, ABOVE_GROUND, Math.sin(angle) * radius)
}

export function linearDirection(
  lines: Lines,
  origin: Vector3,
  direction: Vector3,
  color: Color,
  length = 2,
): void {
  // The direction is copied before it is scaled, so the caller's vector stays as it is. From (1,
  // 0, 0) along (0, 0, 4) with length 2, the line ends at (1, 0, 2).
  lines?.addLine(origin, end.copy(direction).normalize().multiplyScalar(length).add(origin), color)
}

/** The sector that a role sees when its node reports `direction` as forward. Turns the given vector round. */
export function drawPie(
  lines: Lines,
  direction: Vector3,
  radius: number,
  halfAngle: number,
  color: Color,
): void {
  // Leaves before the given vector is turned round, so the turn happens only when there is
  // something to draw on.
  if (!lines) return
  direction.negate()
  const middle = MathUtils.radToDeg(Math.acos(direction.dot(Vec3.FORWARD))) - 180
  const centre = new Vector3(0, ABOVE_GROUND, 0)
  linearDirection(lines, centre, direction, GREEN, radius)
  // A level direction of length 1: 0 degrees is +z and 90 is +x. Its height is 0 because the
  // centre brings its own.
  const edge = (degrees: number) => {
    const angle = MathUtils.degToRad(degrees)
    return new Vector3(Math.sin(angle), 0, Math.cos(angle))
  }
  for (const side of [-halfAngle, halfAngle])
    linearDirection(lines, centre, edge(middle + side), color, radius)
  // A chord is drawn only if it fits before this angle. From -27 to 27 there are five, ending at
  // 23, and the last 4 degrees stay open.
  const last = middle + halfAngle
  for (let i = 0, at = middle - halfAngle; i < MOST_CHORDS && at + ARC_STEP <= last; i++, at += ARC_STEP) {
    const from = edge(at).multiplyScalar(radius).add(centre)
    lines.addLine(
      from,
      edge(at + ARC_STEP)
        .multiplyScalar(radius)
        .add(centre),
      color,
    )
  }
}

/**
 * Joins the start to the first point and each point to the next; an empty path draws nothing.
 */
export function drawPath(lines: Lines, from: Vector3, points: readonly Vector3[], color: Color): void {
  let last = from
  for (const point of points) {
    lines?.addLine(last, point, color)
    last = point
  }
}

type Pairs = readonly (readonly [number, number])[]

/**
 * Points 0 to 2 are one triangle and 3 to 5 the other, in matching order: 0 is joined to 3, 1 to 4
 * and 2 to 5.
 */
const PRISM: Pairs = [
  [0, 1],
  [0, 2],
  [0, 3],
  [1, 2],
  [1, 4],
  [2, 5],
  [3, 4],
  [3, 5],
  [4, 5],
]

/**
 * Every index in the pairs must exist in the points, for nothing checks it here. Without a second
 * colour, both ends get the same one.
 */
function drawPairs(
  lines: Lines,
  points: readonly Vector3[],
  pairs: Pairs,
  color: Color,
  toColor = color,
): void {
  for (const [from, to] of pairs)
    lines?.addLine(points[from] as Vector3, points[to] as Vector3, color, toColor)
}

/** The edges of a prism between two triangles. */
export function DrawModel(lines: Lines, points: readonly Vector3[], color: Color): void {
  drawPairs(lines, points, PRISM, color)
}

/**
 * Adds both diagonals of each of the three side faces to the nine edges, so 15 lines in all.
 */
export function DrawModelDiagonals(lines: Lines, points: readonly Vector3[], color: Color): void {
  drawPairs(lines, points, PRISM, color)
  drawPairs(
    lines,
    points,
    [
      [0, 5],
      [1, 5],
      [2, 4],
    ],
    GREEN,
    YELLOW,
  )
  drawPairs(
    lines,
    points,
    [
      [2, 3],
      [0, 4],
      [1, 3],
    ],
    YELLOW,
  )
}

/** A face of the ground, a little above it. */
export function Drawsanjiao(lines: Lines, points: readonly Vector3[], color: Color): void {
  // The corners are cloned before they are raised, or the ground itself would move.
  const raised = points.map((point) => point.clone().setY(point.y + 0.2))
  drawPairs(
    lines,
    raised,
    [
      [0, 1],
      [1, 2],
      [2, 0],
    ],
    color,
  )
}

/**
 * The arms cross 1 above the point. The upright runs from 3 above it to 3 below, and the level
 * arms reach 3 to each side; only the one along z takes the given colour.
 */
export function drawAxisCross(lines: Lines, point: Vector3, color: Color): void {
  const at = (x: number, y: number, z: number) => new Vector3(x, y, z).add(point)
  lines?.addLine(at(0, 1, 0), at(0, 3, 0), RED, BLUE)
  lines?.addLine(at(0, 1, 0), at(0, -3, 0), BLUE, RED)
  lines?.addLine(at(-3, 1, 0), at(3, 1, 0), YELLOW)
  lines?.addLine(at(0, 1, -3), at(0, 1, 3), color)
}

export function drawPillar(lines: Lines, point: Vector3, color: Color): void {
  lines?.addLine(point, end.copy(point).setY(point.y + 6), color)
}

export function removeLiness(lines: Lines): void {
  lines?.removeLines()
}

/** The triangles of all meshes and colliders at and below a node. */
export function linearModel(node: Object3D, lines: Lines, color: Color): void {
  if (!lines) return
  // Brings the parents and this node up to date, so that a model moved since the last frame is
  // drawn where it stands now. Children do the same in their own call.
  node.updateWorldMatrix(true, false)
  // A mesh is drawn by its geometry, so its collider is not looked at; other nodes show their
  // collider if that has triangles. Nodes with neither are passed over, but their children are
  // still visited.
  const mesh = node instanceof Mesh ? trianglesOf(node.geometry) : componentOf(node, Collider)?.data.mesh
  if (mesh) linearModelByMesh(mesh, lines, color, node.matrixWorld)
  for (const child of node.children) linearModel(child, lines, color)
}

/**
 * Without a matrix, the positions are taken as they are.
 */
export function linearModelByMesh(
  mesh: TriangleData,
  lines: Lines,
  color: Color,
  world = new Matrix4(),
): void {
  const { positions, indices } = mesh
  const corners = [new Vector3(), new Vector3(), new Vector3()]
  for (let i = 0; i < indices.length; i += 3) {
    // Each vertex takes three numbers in the positions, so index 4 begins at 12. The three corners
    // are reused for every triangle.
    corners.forEach((corner, side) => {
      corner.fromArray(positions as number[], (indices[i + side] as number) * 3).applyMatrix4(world)
    })
    drawPairs(
      lines,
      corners,
      [
        [0, 1],
        [1, 2],
        [2, 0],
      ],
      color,
    )
  }
}
