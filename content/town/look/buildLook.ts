/*
 * Builds the whole town and writes it as two models, `town` with everything and `guide` with what
 * can be seen from one quarter. The builders fill one scene, the bake turns it into lit triangles,
 * and these are mirrored once and then packed by each call of `write`. Both files come from the
 * same bake and measure from the same `ORIGIN`.
 */
import { readFileSync, writeFileSync } from 'node:fs'
import { MeshoptSimplifier } from 'meshoptimizer/simplifier'
import { projectPath } from '../../../scripts/content/files'
import { tileAt } from '../../../src/world/looks/townTiles'
import type { Floor } from '../Floor'
import { CELL, type Flat, forEachCell, spaceOf, toWorld } from '../grid'
import { isInGuideQuarter } from '../plan'
import { bakeScene } from './bakeScene'
import { buildCourtWalls, buildHalls, buildUpper } from './courts'
import { lightDarkWalls } from './facades'
import { writeGlb } from './glb'
import { buildHouses } from './houses'
import { mirrored, together } from './mirror'
import { pack, packHaloes } from './pack'
import { Scene } from './Scene'
import { buildBridges, buildStreets, buildWater } from './streets'
import { buildThings } from './things'
import { seenTiles, tilesSeenFrom } from './visibility'

const ORIGIN = [-216, -14, -62] as const

interface LookOptions {
  /** For a first look: fewer rays, rougher shadows. */
  quick?: boolean
}

export async function buildLook(floor: Floor, { quick = false }: LookOptions = {}): Promise<void> {
  // `coarser` calls the simplifier without waiting for it, so it must be ready first.
  await MeshoptSimplifier.ready
  const scene = new Scene()
  buildStreets(scene)
  buildWater(scene)
  buildBridges(scene)
  buildHouses(scene)
  buildCourtWalls(scene)
  buildHalls(scene)
  buildUpper(scene)
  buildThings(scene)
  // Lamps must all hang before the bake: one added later would throw no light.
  lightDarkWalls(scene)
  const town = await bakeScene(scene, quick ? 10 : 48)
  // Only what was built is baked; its mirror image is made from triangles already lit, which saves
  // the rays for it.
  const all = together(town, mirrored(town))
  const seen = seenTiles(town, floor, ORIGIN)
  const picture = readFileSync(projectPath('content/town/look/panes.webp'))
  const write = async (name: string, keep: (x: number, z: number) => boolean) => {
    const parts = [...pack(all, ORIGIN, keep), packHaloes(scene.lights, ORIGIN, keep), seen]
    const file = await writeGlb(name, ORIGIN, parts, picture)
    writeFileSync(projectPath(`public/res/3d/${name}.glb`), file)
    const triangles = parts.reduce((sum, part) => sum + part.indices.length / 3, 0)
    console.log(
      `${name}.glb: ${triangles} triangles in ${parts.length} meshes, ${(file.length / 1e6).toFixed(2)} MB`,
    )
  }
  await write('town', () => true)
  // The first match is played in one quarter: only what can be seen from there has to be loaded.
  const places: Flat[] = []
  forEachCell((cell, column, row) => {
    if (spaceOf(cell) && isInGuideQuarter(column, row))
      places.push(toWorld((column + 0.5) * CELL, (row + 0.5) * CELL))
  })
  const tiles = tilesSeenFrom(places, seen, ORIGIN)
  // Tiles are counted from `ORIGIN`, so places are shifted before they are looked up.
  await write('guide', (x, z) => tiles.has(tileAt(x - ORIGIN[0], z - ORIGIN[2])))
}
