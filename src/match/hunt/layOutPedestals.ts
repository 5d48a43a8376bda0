import { MathUtils } from 'three'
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

/** Draws a place for the portal and one for each pedestal around it. */
export function layOutPedestals(): void {
  const match = GameMgr.instance
  const key = CfgMgr.instance.getSceneMachinePointKey(match.mapId)
  const points = Object.values(CfgMgr.instance.getSceneInfoCfgByKey<Record<string, Placement>>(key))
  const centres = [...points]
  while (centres.length > 0) {
    const [centre] = centres.splice(Math.floor(engine.chance.next() * centres.length), 1) as [Placement]
    const sectors = sectorsAround(centre, points)
    if (sectors.some((sector) => sector.length === 0)) continue
    const first = Math.floor(engine.chance.next() * ELEMENTS)
    for (let element = 1; element <= ELEMENTS; element++) {
      const sector = sectors[(first + element - 1) % ELEMENTS] as Placement[]
      makePedestal(element, Utils.randomInArray(sector) as Placement)
    }
    match.portalPos = Vec3.create()
    match.portalPos.set(...centre.position)
    return
  }
  throw new Error(`No point of ${key} has pedestals on all sides`)
}

function sectorsAround({ position: [x, y, z] }: Placement, points: readonly Placement[]): Placement[][] {
  const sectors: Placement[][] = Array.from({ length: ELEMENTS }, () => [])
  for (const point of points) {
    const [px, py, pz] = point.position
    const distance = Math.hypot(px - x, py - y, pz - z)
    if (distance < NEAREST || distance > FARTHEST) continue
    const angle = MathUtils.euclideanModulo(MathUtils.radToDeg(Math.atan2(pz - z, px - x)), 360)
    const aside = angle % SECTOR
    if (aside > GAP && aside <= SECTOR - GAP) sectors[Math.floor(angle / SECTOR)]?.push(point)
  }
  return sectors
}
