import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { BoxCreateCfg, BoxSpot } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import { GameMgr } from '../GameMgr'
import { makeSoul } from '../setup/makeSoul'

/** Areas in which the bot boss roams before it evolves. */
const ROAMED_AREAS = ['1', '2', '3', '4', '9', '12', '14', '15', '16', '17', '20']
/** Areas are of four kinds, and each match has some of each. */
const KINDS = [1, 2, 3, 4]

/** Spreads lone souls over the map: over all of it, or over so many of its areas. */
export function layOutSouls({ isFirst, isFixed }: { isFirst: boolean; isFixed: boolean }): void {
  const match = GameMgr.instance
  const areas = CfgMgr.instance.getSceneBoxInfo(match.mapId)
  for (const [name, groups] of Object.entries(areas)) {
    for (const data of groups) match.allBoxPointDatas.push({ data, name })
  }
  match.boxGroupDatas = match.allBoxPointDatas
    .filter(({ name }) => ROAMED_AREAS.includes(name))
    .map(({ data, name }) => ({ data: Utils.randomInArray(data) as BoxSpot, name }))

  const { boxCreate_areaSelectNum, boxCreate_areaSelectNumPreviousInnings } = CfgMgr.instance.getGlobalCfg()
  const [, from = 0, to = 0] = boxCreate_areaSelectNumPreviousInnings.value
  const count = Utils.RandomNum(...(isFirst ? ([from, to] as const) : boxCreate_areaSelectNum.value))
  match.selectedAreas = drawAreas(count)
  const numbers = isFixed ? noviceNumbers(match.selectedAreas) : drawNumbers(count)
  for (const [i, area] of match.selectedAreas.entries()) {
    const groups = Utils.shuffle([...(areas[area] ?? [])])
    for (const spots of groups.slice(0, numbers[i])) {
      makeSoul(Utils.randomInArray(spots) as BoxSpot, area)
    }
  }
  match.fakerTreasureMStates = [...match.treasureMStates]
  match.propBoxTotal = match.treasureBoxs.length
}

/** One area of each kind, then others by their weights. In any order. */
function drawAreas(count: number): string[] {
  const left = Utils.shuffle(Object.values(CfgMgr.instance.getBoxCreateCfg()))
  const take = (index: number) => String(left.splice(index, 1)[0]?.id)
  const areas = KINDS.map((kind) => take(left.findIndex(({ spreadNumber }) => spreadNumber === kind)))
  while (areas.length < count && left.length > 0) {
    let drawn = engine.chance.next() * left.reduce((sum, area) => sum + area.spreadSelectWeight, 0)
    const isDrawn = ({ spreadSelectWeight }: BoxCreateCfg) => {
      drawn -= spreadSelectWeight
      return drawn < 0
    }
    areas.push(take(left.findIndex(isDrawn)))
  }
  return Utils.shuffle(areas)
}

/** How many souls each of so many areas gets. */
function drawNumbers(areaCount: number): number[] {
  const { [areaCount]: rows = [] } = CfgMgr.instance.getBoxCreateConctrolCfg()
  const row = Utils.randomInArray(rows)
  if (!row) throw new Error(`boxCreateConctrol has no row for ${areaCount} areas`)
  const times = [row.areaNum_1, row.areaNum_2, row.areaNum_3]
  return times.flatMap((areas, i) => new Array<number>(areas).fill(i + 1))
}

function noviceNumbers(areas: readonly string[]): number[] {
  return areas.map((area) => CfgMgr.instance.getBoxCreateCfg()[area]?.selectNum_novice ?? 0)
}
