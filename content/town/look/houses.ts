/*
 * Fills the built-up cells of the plan with houses and writes their walls, floors and roofs into
 * the scene. The cells are first divided into rectangles; then each house looks at the cells
 * beyond its edges, which decide what facade stands there and how far the roof may reach out.
 * Neighbours are looked up by cell, so the division must be complete before the first wall is
 * drawn.
 */
import { CELL, COLUMNS, cellAt, GROUND_Y, ROWS, SIDES, STEP, spaceOf, UPPER_Y } from '../grid'
import { sidePoint } from '../ground'
import { FRONTS, isUpperCell, LANDMARKS } from '../plan'
import { chance, hex } from './colour'
import { BAY, groundBay, plaster, streetBay, upperBay, waterBay, whiteWall } from './facades'
import { Front } from './Mesh'
import { tiledRoof } from './roof'
import type { Scene } from './Scene'

/**
 * `column` and `row` are the corner cell with the lowest numbers, `columns` and `rows` count
 * cells, and `eave` is a height above GROUND_Y.
 */
interface House {
  column: number
  row: number
  columns: number
  rows: number
  eave: number
  storeys: 1 | 2
}

const isLandmark = (column: number, row: number) =>
  LANDMARKS.some(([, c0, r0, c1, r1]) => column >= c0 && column <= c1 && row >= r0 && row <= r1)

/** Divides the built-up cells into houses of two to four cells a side. */
function houses(): House[] {
  const taken = new Set<string>()
  const isFree = (column: number, row: number) =>
    column >= 0 &&
    row >= 0 &&
    column < COLUMNS &&
    row < ROWS &&
    cellAt(column, row) === '#' &&
    !isUpperCell(column, row) &&
    !isLandmark(column, row) &&
    !taken.has(`${column},${row}`)
  const found: House[] = []
  for (let row = 0; row < ROWS; row++) {
    for (let column = 0; column < COLUMNS; column++) {
      if (!isFree(column, row)) continue
      const most = 2 + Math.floor(chance(column, row, 1) * 3)
      let columns = 1
      while (columns < most && isFree(column + columns, row)) columns++
      let rows = 1
      // Reads `rows` anew at each call: it tests the row just below the block at full width, so a
      // house stays a rectangle.
      const fits = () =>
        Array.from({ length: columns }, (_, i) => isFree(column + i, row + rows)).every(Boolean)
      // Wide houses stop at two rows, narrow ones at three: four free cells abreast give at most 4
      // by 2, two give 2 by 3.
      while (rows < (columns > 2 ? 2 : 3) && fits()) rows++
      for (let i = 0; i < columns; i++) for (let k = 0; k < rows; k++) taken.add(`${column + i},${row + k}`)
      // A house of a single cell stays low. With chances from 0 to 1 the eaves lie at 3.25 to
      // 3.75, or at 5.5 to 6 with two storeys.
      const storeys = columns * rows > 1 && chance(column, row, 2) < 0.42 ? 2 : 1
      const eave = (storeys === 2 ? 5.5 : 3.25) + 0.5 * chance(column, row, 3)
      found.push({ column, row, columns, rows, eave, storeys })
    }
  }
  return found
}

/** Boards in the faint light that falls through paper windows. */
const INDOORS = hex('#262c2b')
const FLOOR = 3.15

export function buildHouses(scene: Scene): void {
  const all = houses()
  const at = new Map<string, House>()
  for (const house of all) {
    for (let i = 0; i < house.columns; i++) {
      for (let k = 0; k < house.rows; k++) at.set(`${house.column + i},${house.row + k}`, house)
    }
  }
  const isOpen = (column: number, row: number) => {
    const cell = cellAt(column, row)
    return cell === '~' || spaceOf(cell) !== '' || isUpperCell(column, row) || isLandmark(column, row)
  }
  for (const house of all) {
    const { column, row, columns, rows, eave, storeys } = house
    const open = { N: false, E: false, S: false, W: false }
    for (let i = 0; i < columns; i++) {
      for (let k = 0; k < rows; k++) {
        for (const side of SIDES) {
          const [c, r] = [column + i + STEP[side][0], row + k + STEP[side][1]]
          const neighbour = at.get(`${c},${r}`)
          if (neighbour === house) continue
          const { x, z } = sidePoint(column + i, row + k, side)
          const front = new Front(scene.mesh, side, x, GROUND_Y, z)
          const seed = (column + i) * 7.3 + (row + k) * 3.1 + SIDES.indexOf(side) * 1.7
          if (neighbour) {
            // Against another house only what rises above its eave is drawn, from 0.2 below it:
            // 5.6 beside 3.4 gets a wall from 3.2 to 5.6, while the lower house gets none there.
            const from = neighbour.eave - 0.2
            if (from < eave) front.panel([-BAY, BAY], [from, eave], 0, plaster(seed, 3, eave), {}, 2.5)
            continue
          }
          if (!isOpen(c, r)) continue
          // One open cell is enough for the whole side to count as open to the roof.
          open[side] = true
          const cell = cellAt(c, r)
          const high = storeys === 2 ? FLOOR : eave
          // The order matters: built-up cells on the upper level are taken out early, so the `#`
          // further down no longer means those.
          if (cell === '~') waterBay(scene, front, high, seed)
          else if (isUpperCell(c, r) && cell === '#')
            front.panel([-BAY, BAY], [UPPER_Y - GROUND_Y - 0.3, eave], 0, plaster(seed, 3, eave))
          else if (spaceOf(cell) === 'street')
            groundBay(scene, front, FRONTS[`${column + i},${row + k},${side}`] ?? streetBay(seed), high, seed)
          else if (spaceOf(cell) === 'stairs' || cell === '#') whiteWall(front, [-BAY, BAY], [0, high], seed)
          else groundBay(scene, front, chance(seed) < 0.6 ? 'plain' : 'window', high, seed)
          if (storeys === 2) upperBay(scene, front, [high, eave], seed)
        }
      }
    }
    // The ridge runs along the longer side; a square house lets chance decide.
    const east = columns > rows || (columns === rows && chance(column, row, 4) < 0.5)
    const [x0, z0] = [column * CELL, row * CELL]
    const [x1, z1] = [x0 + columns * CELL, z0 + rows * CELL]
    // Seen when the camera is pushed through a wall for a moment. Without a light of its own it would be a black hole.
    const floor = GROUND_Y - 0.05
    scene.mesh.quad([x0, floor, z1], [x1, floor, z1], [x1, floor, z0], [x0, floor, z0], INDOORS, {
      shines: true,
    })
    // Over a closed side the roof barely passes the wall, or it would stick into the house next
    // door.
    const reach = (side: keyof typeof open, far: number) => (open[side] ? far : 0.02)
    // Both pairs go from low to high coordinates, the order in which the roof takes `over` and
    // `steps`.
    const ends = (east ? ['W', 'E'] : ['N', 'S']) as ['W', 'E']
    const eaves = (east ? ['N', 'S'] : ['W', 'E']) as ['N', 'S']
    const stepped = chance(column, row, 5) < 0.55
    tiledRoof(scene, {
      east,
      from: east ? x0 : z0,
      to: east ? x1 : z1,
      low: east ? z0 : x0,
      high: east ? z1 : x1,
      eave: GROUND_Y + eave,
      over: [reach(ends[0], 0.3), reach(ends[1], 0.3), reach(eaves[0], 0.5), reach(eaves[1], 0.5)],
      steps: [stepped && open[ends[0]], stepped && open[ends[1]]],
      seed: column * 3.7 + row * 5.9,
    })
  }
}
