import { Vector3 } from 'three'
import { PatternType } from '../../../src/core/names/MatchEnums'
import { UIMgr } from '../../../src/core/screen/UIMgr'
import { ViewTable } from '../../../src/core/screen/ViewTable'
import { engine } from '../../../src/engine/engine'
import type { LoadItem } from '../../../src/engine/Loader'
import { setLocalEuler } from '../../../src/engine/scene/transform'
import type { RoleEntity } from '../../../src/entity/role/RoleEntity'
import { GameMgr } from '../../../src/match/GameMgr'
import { makeRoles } from '../../../src/match/setup/makeRoles'
import { bossRecord, humanRecord } from '../../../src/match/setup/records'
import type { GameViewMgr } from '../../../src/ui/hud/GameViewMgr'

const HUMANS = [100101, 100201, 100301, 100401]
const BOSS = 200201
export const NAMES = ['敲钟人清玄', '半碗阳春面', '灯灭别回头', '桥下三更']

/** Where the first match begins, and who stands where around it. */
const START = new Vector3(-105.3, 2, 36)
const PLACES: readonly (readonly [x: number, z: number])[] = [
  [0, 0],
  [2, 3],
  [-3, 4],
  [4, 8],
  [-1, 12],
]

/** The files of all roles that it may show. */
export function stillRoles(): LoadItem[] {
  const records = [...HUMANS.map(humanRecord), bossRecord(BOSS)]
  return records.map(({ modelUrl }) => ({ url: modelUrl, type: 'prefab' }))
}

/** A match in which nobody acts: real roles on the real map, and the real HUD over them. */
export class StillMatch {
  readonly humans: readonly RoleEntity[]
  readonly boss: RoleEntity
  /** The player's. */
  readonly self: RoleEntity

  /** The map stands, and the HUD is open. What was there before is gone. */
  constructor(readonly pattern: PatternType) {
    const { instance: match } = GameMgr
    match.resetMatch()
    UIMgr.closeAllExcept(ViewTable.GameView)
    this.hud.hideAll()
    match.changePattern(pattern)
    // The HUD asks which mode runs; the mode itself hears of nothing.
    match.patternFsm.currentPattern.exit()
    const isHunt = pattern === PatternType.CatcherIII
    const records = [...HUMANS.map(humanRecord), bossRecord(BOSS)]
    const own = records[isHunt ? records.length - 1 : 0]
    for (const [index, record] of records.entries()) {
      Object.assign(record, { index, isMe: record === own, nickName: NAMES[index] ?? null })
    }
    match.roleData = own ?? null
    const roles = makeRoles(records.map((data) => ({ data })))
    this.boss = roles.pop() as RoleEntity
    this.humans = roles
    this.self = isHunt ? this.boss : (roles[0] as RoleEntity)
    match.roleEntity = this.self
    const others = [...this.humans, this.boss].filter((role) => role !== this.self)
    for (const [i, { sp }] of [this.self, ...others].entries()) {
      const [x, z] = PLACES[i] as (typeof PLACES)[number]
      sp.position.set(START.x + x, START.y, START.z + z)
      setLocalEuler(sp, 0, 0, 0)
      sp.visible = true
      match.mapMgr.curMap.scene3d.add(sp)
      engine.poses.cut(sp)
    }
    const { cameraScript } = match.mapMgr
    cameraScript.followRole(this.self.sp)
    cameraScript.setCameraAngles(180, 10)
  }

  get hud(): GameViewMgr {
    return GameMgr.instance.gameViewMgr
  }

  static openHud(): void {
    const view = UIMgr.openUI(ViewTable.GameView)
    if (view) GameMgr.instance.init(view)
  }
}
