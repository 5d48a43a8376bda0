import { Floor, type Point } from './Floor'
import { toWorld } from './grid'
import { buildGround, type Ground, type Obstacle } from './ground'
import { standingThings } from './obstacles'

export interface Level {
  obstacles: Obstacle[]
  /** What can be walked on, in the plan. */
  ground: Ground
  /** The same triangles in the world. */
  floor: Floor
}

export function buildLevel(): Level {
  const obstacles = standingThings()
  const ground = buildGround(obstacles)
  const vertices = ground.vertices.map(({ x, y, z }): Point => ({ ...toWorld(x, z), y }))
  return {
    obstacles,
    ground,
    floor: new Floor(
      vertices,
      ground.faces.map((face) => face.corners),
    ),
  }
}
