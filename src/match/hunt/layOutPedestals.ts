/*
 * Picks a random point of the map as the portal's place and surrounds it with five pedestals, one
 * per sector. Portal and pedestals draw on the same list of points. A centre that leaves some
 * sector empty is dropped and another is tried, so nothing is made until a centre suits; if none
 * does, it throws.
 */
import { Color, MathUtils, Vector3 } from 'three'
import { debugLog } from '../../core/debugLog'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { Vec3 } from '../../core/space/Vec3'
import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Placement } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import { GameMgr } from '../GameMgr'
import { makePedestal } from '../setup/pedestals'

const ELEMENTS = 5

/** Around the portal, each pedestal stands in a sector of its own. */
const NEAREST = 25
const FARTHEST = 35
const SECTOR = 360 / ELEMENTS
/** At both sides of a sector nothing stands. */
const GAP = 10

/** With the switches that show lines, who makes the game sees from afar where the portal is, and each element. */
const MARKS = ['#efe6d2', '#e8c468', '#5fbf77', '#4fa3e0', '#e8583d', '#b98b52'].map(
  (code) => new Color(code),
)
const MARK_HEIGHT = 20
const UP = new Vector3(0, 10, 0)

/** Draws a place for the portal and one for each pedestal around it. */
export function layOutPedestals(): void {
  const match = GameMgr.instance
  const key = CfgMgr.instance.getSceneMachinePointKey(match.mapId)
  const points = Object.values(CfgMgr.instance.getSceneInfoCfgByKey<Record<string, Placement>>(key))
  const centres = [...points]
  while (centres.length > 0) {
    // Taking the centre out of the copy ends the loop after one try per point. The full list still
    // serves for the sectors, where the centre rules itself out, being at distance 0.
    const [centre] = centres.splice(Math.floor(engine.chance.next() * centres.length), 1) as [Placement]
    const sectors = sectorsAround(centre, points)
    if (sectors.some((sector) => sector.length === 0)) {
      debugLog('随机生成莲台失败，某一方向没有点位')
      continue
    }
    const first = Math.floor(engine.chance.next() * ELEMENTS)
    for (let element = 1; element <= ELEMENTS; element++) {
      // The random start turns the elements around the portal but keeps their order. With first =
      // 3, element 1 gets sector 3, element 2 sector 4, and element 3 wraps to sector 0.
      const sector = sectors[(first + element - 1) % ELEMENTS] as Placement[]
      const point = Utils.randomInArray(sector) as Placement
      makePedestal(element, point)
      mark(point, element)
    }
    match.portalPos = Vec3.create()
    match.portalPos.set(...centre.position)
    mark(centre, 0)
    return
  }
  throw new Error(`No point of ${key} has pedestals on all sides`)
}

function mark({ position: [x, y, z] }: Placement, which: number): void {
  const foot = new Vector3(x, y + 2, z)
  EventMgr.instance.event(EventName.DEBUG_DRAW_LINE, [foot, UP, MARKS[which] as Color, MARK_HEIGHT])
}

function sectorsAround({ position: [x, y, z] }: Placement, points: readonly Placement[]): Placement[][] {
  const sectors: Placement[][] = Array.from({ length: ELEMENTS }, () => [])
  for (const point of points) {
    const [px, py, pz] = point.position
    const distance = Math.hypot(px - x, py - y, pz - z)
    if (distance < NEAREST || distance > FARTHEST) continue
    // Height counts in the distance but not in the angle. The modulo is needed because atan2 also
    // gives negative angles: -90 becomes 270, in sector 3.
    const angle = MathUtils.euclideanModulo(MathUtils.radToDeg(Math.atan2(pz - z, px - x)), 360)
    const aside = angle % SECTOR
    // At 100 degrees, aside is 28 and the point goes to sector 1; at 75 it is 3, too close to the
    // edge. Pedestals in neighbouring sectors are thus more than 20 degrees apart, seen from the
    // portal.
    if (aside > GAP && aside <= SECTOR - GAP) sectors[Math.floor(angle / SECTOR)]?.push(point)
  }
  return sectors
}
