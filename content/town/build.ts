import { readText, writeText } from '../../scripts/content/files'
import { buildLevel } from './level'
import { buildLook } from './look/buildLook'
import { GATES, navMeshFile, navMeshName } from './navMesh'
import { ARRIVAL_VIEWS, boxInfo, gates, guideBoxInfo, scenesInfo } from './points'
import { townPrefabs } from './prefabs'

// `npm run town` makes both maps; with `rules` only what a match without a screen needs, with `quick` a first look.
const level = buildLevel()
for (let gate = 0; gate <= GATES; gate++) {
  writeText(`public/res/cfg/navMesh/${navMeshName(gate)}.json`, JSON.stringify(navMeshFile(level, gate)))
}
const table = (name: string, value: object) =>
  writeText(`content/tables/${name}.json`, `${JSON.stringify(value)}\n`)
const boxes = boxInfo(level.floor)
table('scenesInfo', scenesInfo(level, boxes))
table('boxInfo_100', guideBoxInfo())
table('boxInfo_101', boxes)
writeText('content/tables/scene.json', withArrivalViews(readText('content/tables/scene.json')))
writeText('content/prefabs/town.json', `${JSON.stringify(townPrefabs(level, gates()))}\n`)
console.log(`town: ${level.floor.vertices.length} corners, ${level.floor.faces.length} triangles to walk on`)
if (!process.argv.includes('rules')) await buildLook(level.floor, { quick: process.argv.includes('quick') })

/** Writes the views into the table of maps. The rest of it is written by hand and keeps its form. */
function withArrivalViews(maps: string): string {
  let text = maps
  for (const [id, views] of Object.entries(ARRIVAL_VIEWS)) {
    for (const [who, { position, rotation }] of Object.entries(views)) {
      for (const [what, value] of Object.entries({ Position: position, Rotation: rotation })) {
        const place = new RegExp(`(?<="${id}": {[^}]*"${who}InitCamera${what}": )\\[[^\\]]*]`)
        if (!place.test(text)) throw new Error(`scene ${id} has no ${who}InitCamera${what} to write to`)
        text = text.replace(place, `[${value.join(', ')}]`)
      }
    }
  }
  return text
}
