import type { Object3D } from 'three'
import { BehaviorTree } from '../src/ai/framework/BehaviorTree'
import { CfgPath } from '../src/core/names/CfgPath'
import { EntityType, GhostStage, PatternType } from '../src/core/names/MatchEnums'
import { CfgMgr } from '../src/data/tables/CfgMgr'
import type { MonsterCfg, RoleCfg, SkinMonsterCfg, SkinRoleCfg } from '../src/data/tables/roles'
import { engine } from '../src/engine/engine'
import type { NodeOptions } from '../src/engine/node/NodeHost'
import { type NodeRuntime, startNode } from '../src/engine/node/startNode'
import { AttrSystem } from '../src/entity/body/AttrSystem'
import { BuffSystem } from '../src/entity/body/BuffSystem'
import { PropSystem } from '../src/entity/body/PropSystem'
import { SkillSystem } from '../src/entity/body/SkillSystem'
import { StateSystem } from '../src/entity/body/StateSystem'
import { OrderSystem } from '../src/entity/crowd/OrderSystem'
import { OverlapSystem } from '../src/entity/crowd/OverlapSystem'
import { WorldSystemMgr } from '../src/entity/crowd/WorldSystemMgr'
import { HatredSystem } from '../src/entity/hatred/HatredSystem'
import { GhostMemorySystem } from '../src/entity/memory/GhostMemorySystem'
import { MemorySystem } from '../src/entity/memory/MemorySystem'
import { EntityMgr } from '../src/entity/role/EntityMgr'
import { GameInfo } from '../src/entity/role/GameInfo'
import { RoleData } from '../src/entity/role/RoleData'
import { RoleEntity } from '../src/entity/role/RoleEntity'
import { GameMgr } from '../src/match/GameMgr'
import { makeGame } from '../src/start/startGame'
import type { GameViewMgr } from '../src/ui/hud/GameViewMgr'

/** Takes every call and shows nothing. */
const noHud: GameViewMgr = new Proxy((() => {}) as never, { get: () => noHud, apply: () => noHud })

type Place = readonly [x: number, z: number]

/** Starts the rules of the game with the real tables, up to where a match begins. */
export async function startRules(options?: NodeOptions): Promise<NodeRuntime> {
  const runtime = startNode(options)
  makeGame()
  await runtime.loader.load(Object.values(CfgPath).map((url) => ({ url, type: 'json' })))
  CfgMgr.instance.init()
  GameMgr.instance.gameViewMgr = noHud
  return runtime
}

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
    const { playerCampEntitys: camp, playerInfos } = this.gameMgr
    const skinCfg = CfgMgr.instance.getSkinRoleCfgById(skinId)
    const cfg = CfgMgr.instance.getRoleCfgById(skinCfg.roleID)
    const role = await this.make(EntityType.Player, cfg, skinCfg, place)
    role.isMainRole = camp.length === 0
    if (role.isMainRole) this.gameMgr.roleEntity = role
    role.attrSystem = role.sysMgr.addSystem(AttrSystem)
    role.propSystem = role.sysMgr.addSystem(PropSystem)
    if (!role.isMainRole) role.buffSystem = role.sysMgr.addSystem(BuffSystem)
    role.skillSystem = role.sysMgr.addSystem(SkillSystem)
    role.stateSystem = role.sysMgr.addSystem(StateSystem)
    role.memorySystem = role.sysMgr.addSystem1(MemorySystem, this.gameMgr.mapMgr)
    this.join(role, camp, playerInfos)
    role.attrSystem.initByCfg(cfg)
    role.skillSystem.initByCfg(skinCfg)
    role.propSystem.initSlots()
    role.buffSystem?.init()
    return role
  }

  /** Ghosts perceive the humans who are there by now. */
  async ghost(place: Place, skinId = 200201, type = EntityType.Boss): Promise<RoleEntity> {
    const { monsterCampEntitys: camp, monsterInfos, playerCampEntitys } = this.gameMgr
    const skinCfg = CfgMgr.instance.getSkinMonsterCfgById(skinId)
    const cfg = CfgMgr.instance.getMonsterCfgById(skinCfg.monsterID)
    const role = await this.make(type, cfg, skinCfg, place)
    role.isPhase = GhostStage.Ghosts
    role.hatredSystem = role.sysMgr.addSystem(HatredSystem)
    role.attrSystem = role.sysMgr.addSystem(AttrSystem)
    role.propSystem = role.sysMgr.addSystem(PropSystem)
    role.skillSystem = role.sysMgr.addSystem(SkillSystem)
    role.stateSystem = role.sysMgr.addSystem(StateSystem)
    role.memorySystem = role.sysMgr.addSystem(GhostMemorySystem)
    this.join(role, camp, monsterInfos)
    role.attrSystem.initByCfg(cfg)
    role.skillSystem.initByCfg(skinCfg)
    role.hatredSystem.setTagets(playerCampEntitys)
    return role
  }

  start(): void {
    EntityMgr.instance.startUpdate()
    WorldSystemMgr.instance.startUpdate()
  }

  end(): void {
    EntityMgr.instance.stopUpdate()
    WorldSystemMgr.instance.stopUpdate(true)
    this.gameMgr.resetMatch()
    this.gameMgr.resetRoleMsg()
  }

  private async make(
    type: EntityType,
    cfg: Readonly<RoleCfg | MonsterCfg>,
    skinCfg: Readonly<SkinRoleCfg | SkinMonsterCfg>,
    [x, z]: Place,
  ): Promise<RoleEntity> {
    const data = RoleData.create()
    const modelUrl = CfgMgr.instance.getSkinModelUrl(skinCfg.id)
    Object.assign(data, {
      type,
      skinCfg,
      modelUrl,
      cfg: { ...cfg },
      HP: cfg.healthPoint,
      MaxHP: cfg.healthPoint,
    })
    const roster = type === EntityType.Player ? this.gameMgr.playerDatas : this.gameMgr.monsterDatas
    roster.push(data)

    await engine.loader.load([{ url: modelUrl, type: 'prefab' }])
    const model = engine.pool.tryTake<Object3D>(skinCfg.model) ?? engine.prefabs.make(modelUrl)
    if (!model) throw new Error(`There is no model ${modelUrl}`)
    model.name = skinCfg.model
    model.visible = true
    model.position.set(x, 0, z)

    const role = EntityMgr.instance.createEntity(RoleEntity)
    role.inPattern = this.pattern
    const info = GameInfo.create()
    info.playerData = data
    return role.setRoleData(data).setGameInfo(info).setBTTree(new BehaviorTree()).setSpriteModel(model)
  }

  private join(role: RoleEntity, camp: RoleEntity[], infos: GameInfo[]): void {
    const { allEntitys, mapMgr, gameViewMgr, monsterCampEntitys, overlapSys, playerCampEntitys, visionSys } =
      this.gameMgr
    Object.assign(role, { overlabSys: overlapSys, visionSystem: visionSys })
    role._globalIndex = allEntitys.push(role) - 1
    role._index = camp.push(role) - 1
    infos.push(role.gameInfo)
    role.bttree.database.fill({
      SelfEntity: role,
      MainRoleEntity: this.gameMgr.roleEntity ?? role,
      AllEntitys: allEntitys,
      PlayerCampEntitys: playerCampEntitys,
      MonsterCampEntitys: monsterCampEntitys,
      MapMgr: mapMgr,
      GameViewMgr: gameViewMgr,
      KeyBoradInput: this.gameMgr.keyBoardInput,
    })
    role.bttree.activate()
  }
}
