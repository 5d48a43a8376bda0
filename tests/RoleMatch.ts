/*
 * Sets up roles for tests inside the game's own shared managers. Creating a match registers fresh
 * overlap and order systems; `human` and `ghost` then each add a record to the lists of GameMgr
 * and let `make` load the model and build the entity. Nothing is updated by these managers on the
 * match's behalf until `start`, and `end` has to follow, since the state outlives the object.
 */
import { EntityType, GhostStage, PatternType } from '../src/core/names/MatchEnums'
import { CfgMgr } from '../src/data/tables/CfgMgr'
import { engine } from '../src/engine/engine'
import { OrderSystem } from '../src/entity/crowd/OrderSystem'
import { OverlapSystem } from '../src/entity/crowd/OverlapSystem'
import { WorldSystemMgr } from '../src/entity/crowd/WorldSystemMgr'
import { EntityMgr } from '../src/entity/role/EntityMgr'
import type { RoleData } from '../src/entity/role/RoleData'
import type { RoleEntity } from '../src/entity/role/RoleEntity'
import { GameMgr } from '../src/match/GameMgr'
import { makeRoles } from '../src/match/setup/makeRoles'
import { bossRecord, humanRecord, puppetRecord, smallGhostRecord } from '../src/match/setup/records'

type Place = readonly [x: number, z: number]

/**
 * A match of roles with all their systems, but without trees and without a map: they stand where they are
 * put and do what the test makes them do. The first human is the player.
 */
export class RoleMatch {
  private readonly gameMgr = GameMgr.instance

  constructor(private readonly pattern = PatternType.HiderIII) {
    const overlapSys = new OverlapSystem()
    const visionSys = new OrderSystem()
    overlapSys.setEntitys(EntityMgr.instance.entitys)
    Object.assign(this.gameMgr, { overlapSys, visionSys })
    WorldSystemMgr.instance.addSystem(overlapSys)
    WorldSystemMgr.instance.addSystem(visionSys)
  }

  async human(place: Place, skinId = 100101): Promise<RoleEntity> {
    const data = humanRecord(skinId)
    // `push` returns the new length, so 1 means the list was empty. A record left from an earlier
    // match would make it 2, and this match would have no player.
    if (this.gameMgr.playerDatas.push(data) === 1) {
      data.isMe = true
      this.gameMgr.roleData = data
    }
    return this.make(data, place)
  }

  /** On stage. Ghosts perceive the humans who are there by now. */
  async ghost(place: Place, skinId = 200201, type = EntityType.Boss): Promise<RoleEntity> {
    const data = ghostRecord(skinId, type)
    this.gameMgr.monsterDatas.push(data)
    const role = await this.make(data, place)
    role.isPhase = GhostStage.Ghosts
    role.canOverlap = role.sp.visible = true
    role.setPause(false)
    return role
  }

  start(): void {
    EntityMgr.instance.startUpdate()
    WorldSystemMgr.instance.startUpdate()
  }

  /**
   * Updates stop before the reset, so that none meets a half-cleared match.
   */
  end(): void {
    EntityMgr.instance.stopUpdate()
    WorldSystemMgr.instance.stopUpdate(true)
    this.gameMgr.resetMatch()
    this.gameMgr.resetRoleMsg()
  }

  /**
   * The model is loaded before `makeRoles` runs. Height is set to 0, whatever the ground.
   */
  private async make(data: RoleData, [x, z]: Place): Promise<RoleEntity> {
    await engine.loader.load([{ url: data.modelUrl, type: 'prefab' }])
    const [role] = makeRoles([{ data }]) as [RoleEntity]
    role.inPattern = this.pattern
    role.bttree.database.setData('KeyBoradInput', this.gameMgr.keyBoardInput)
    role.sp.position.set(x, 0, z)
    role.sp.rotation.set(0, 0, 0)
    return role
  }
}

/**
 * A puppet ignores `skinId` and is made from human 100101. Any type but boss and puppet takes the
 * monster that the skin's table entry names.
 */
function ghostRecord(skinId: number, type: EntityType): RoleData {
  if (type === EntityType.Boss) return bossRecord(skinId)
  if (type === EntityType.Puppet) return puppetRecord(humanRecord(100101))
  return smallGhostRecord(CfgMgr.instance.getSkinMonsterCfgById(skinId).monsterID)
}
