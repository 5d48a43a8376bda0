import { GameState } from '../../core/names/MatchEnums'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SceneCfg } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import type { RoleData } from '../../entity/role/RoleData'
import { GamePattern } from '../GamePattern'
import { drawBornPoints } from '../setup/bornPoints'
import { makeDoors } from '../setup/doors'
import { type Casting, makeRoles } from '../setup/makeRoles'
import { makePortal } from '../setup/portal'
import { makeWorldSystems, startWorld, stopWorld } from '../setup/world'
import type { HuntRules } from './HuntRules'
import { layOutPedestals } from './layOutPedestals'
import { layOutSouls } from './layOutSouls'
import { TREES } from './trees'

/** A match between humans and a ghost, on the town's map. Its player is one of the humans, or the ghost. */
export abstract class MatchPattern extends GamePattern {
  protected abstract readonly rules: HuntRules

  override startGame(): void {
    const { gameMgr } = this
    const player = PlayerData.instance
    gameMgr.gameOverLock = false
    gameMgr.propBoxOpened = 0
    gameMgr.jewelProgress = [0, 0, 0, 0, 0]
    player.gameTimes++
    player.curTryRoleSkin = -1

    makeWorldSystems()
    this.layOutMap()
    this.gatherRoles()
    startWorld()
    this.open()
  }

  /** The way into the match, which hands HUD, controls and checks to the player. */
  protected abstract open(): void

  private layOutMap(): void {
    const { gameMgr, rules } = this
    const isFirst = rules.isFirstMatch(PlayerData.instance)
    layOutPedestals()
    layOutSouls({ isFirst, isFixed: isFirst && rules.hasFixedFirstSouls })
    makePortal()
    makeDoors()
    if (rules.opensDoors) {
      const doors = isFirst ? null : doorsOf(gameMgr.selectedAreas)
      for (const door of gameMgr.canControlDoor) if (doors?.has(door._index) ?? true) moveDoor(door, DoorState.open)
    }
    drawBornPoints()
  }

  private gatherRoles(): void {
    const { gameMgr, rules } = this
    const { playerDatas, bossDatas, monsterDatas, mapMgr } = gameMgr
    const { sceneCfg } = mapMgr.curMap
    const cast = (
      data: RoleData,
      ways: keyof Pick<SceneCfg, 'patrolPointSmallKey' | 'patrolPointBossKey'>,
    ): Casting => ({
      data,
      tree: TREES[data.type][data.isMe ? 'player' : 'bot'],
      patrolKeys: sceneCfg[ways],
    })
    makeRoles([
      ...playerDatas.map((data) => cast(data, rules.botWays)),
      ...bossDatas.map((data) => cast(data, 'patrolPointBossKey')),
      ...monsterDatas.map((data) => cast(data, 'patrolPointSmallKey')),
    ])
    const [boss] = gameMgr.bossMonsterEntitys
    if (boss && !boss.isMainRole) {
      boss.bttree.database.setData('CallEntity', gameMgr.monsterEntitys[0] ?? null)
    }
  }

  /** Wherever the match is: nothing of it goes on. */
  override onBackIndexView(): void {
    const { gameMgr } = this
    if (gameMgr.curPhase.isValue(GameState.InGame)) gameMgr.curPhase.value = GameState.end
    engine.owners.clear(gameMgr.match)
    this.removeAllControl()
    stopWorld()
    gameMgr.resetMatch()
    gameMgr.mapMgr.curMap.removeFromView()
  }
}

/** Numbers of the doors that close these areas off. */
function doorsOf(areas: readonly string[]): Set<number> {
  const gates = CfgMgr.instance.getGatePathCfg()
  const numbers = areas.map((area) => {
    const gate = gates[CfgMgr.instance.getBoxCreateCfg()[area]?.gatePathID ?? 0]
    return Number(gate?.gateModel.slice(-2))
  })
  return new Set(numbers)
}
