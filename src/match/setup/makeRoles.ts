import { BehaviorTree } from '../../ai/framework/BehaviorTree'
import type { BTPrioritySelector } from '../../ai/framework/BTPrioritySelector'
import { SourceMat } from '../../core/MatCache'
import type { Slots } from '../../core/names/Slots'
import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { PatrolInfo } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import { setLocalEuler } from '../../engine/scene/transform'
import { EntityMgr } from '../../entity/role/EntityMgr'
import { GameInfo } from '../../entity/role/GameInfo'
import type { RoleData } from '../../entity/role/RoleData'
import { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'
import { RECIPES } from './recipes'

/** Nodes compare these flags with false: null would not do. */
const NOWHERE_YET: Partial<Slots> = {
  ArriveAtTargetTreasure: false,
  ArriveAtTargetMachine: false,
  ArriveAtTargetCanConDoor: false,
  ArriveAtTargetPortal: false,
  ArriveAtTargetFakerPos: false,
  ArriveSneakAttAckRole: false,
  ArriveAtTargetSoulSuck: false,
  ArriveAtChangeRole: false,
  IsStartUpGrade: false,
  MonsterStandBy: false,
  // Who flees looks for a place first.
  ArriveAtTargetEscapePoint: true,
}

/** A role that a mode wants. */
export interface Casting {
  /** From the roster. */
  data: RoleData
  /** What it does; without a tree it stands. */
  tree?: (role: RoleEntity) => BTPrioritySelector
  /** Groups of points of the map, one of which becomes its way. */
  patrolKeys?: readonly string[]
}

/**
 * Makes roles that know each other from the start: those of a match all at once, humans and boss before small
 * ghosts; a puppet when it rises. Things of the map come before them.
 */
export function makeRoles(castings: readonly Casting[]): RoleEntity[] {
  const match = GameMgr.instance
  const roles = castings.map(({ data }) => makeBody(data, match))
  for (const [i, role] of roles.entries()) makeMind(role, match, castings[i] as Casting)
  return roles
}

function makeBody(data: RoleData, match: GameMgr): RoleEntity {
  const role = EntityMgr.instance.createEntity(RoleEntity)
  const info = GameInfo.create()
  info.playerData = data
  role.setRoleData(data).setGameInfo(info).setBTTree(new BehaviorTree())
  role.setSpriteModel(match.mapMgr.createRole(data))
  role.inPattern = match.patternFsm.currentPattern.type
  role.isMainRole = data.isMe
  if (match.overlapSys) role.overlabSys = match.overlapSys
  if (match.visionSys) role.visionSystem = match.visionSys
  if (data === match.roleData) match.roleEntity = role

  const { systems, join } = RECIPES[data.type]
  for (const [member, System] of Object.entries(systems(role))) {
    Object.assign(role, { [member]: role.sysMgr.addSystem(System) })
  }
  role.attrSystem.initByCfg(data.cfg)
  role.skillSystem.initByCfg(data.skinCfg)
  role.propSystem.initSlots()
  role._globalIndex = match.allEntitys.push(role) - 1
  join(role, match)
  return role
}

function makeMind(role: RoleEntity, match: GameMgr, { tree, patrolKeys = [] }: Casting): void {
  const { bttree, bornPosData, sp } = role
  const key = Utils.randomInArray(patrolKeys)
  const way = key ? CfgMgr.instance.getSceneInfoCfgByKey<PatrolInfo>(key) : null
  bindDataBase(role, match, way)
  // Before a ghost draws how far it senses in this match.
  role.drawDebugRanges()
  RECIPES[role.roleData.type].prepare(role, match, way)
  role.buffSystem?.init()
  if (tree) bttree._root = tree(role)
  bttree.activate()
  // The HUD gives its orders by these numbers.
  if (role.isMainRole) {
    match.roleDBkeyIds = Object.fromEntries(bttree.database._dataNames.map((name, id) => [name, id]))
  }

  role.changeMat(SourceMat)
  sp.position.copy(bornPosData.pos)
  const { x, y, z } = bornPosData.rotation
  setLocalEuler(sp, x, y, z)
  engine.poses.cut(sp)
}

/** What all nodes find in a role's blackboard. The lists are the match's own: who comes later is in them too. */
function bindDataBase(role: RoleEntity, match: GameMgr, way: PatrolInfo | null): void {
  role.bttree.database.fill({
    SelfEntity: role,
    MainRoleEntity: match.roleEntity ?? role,
    AllEntitys: match.allEntitys,
    PlayerCampEntitys: match.playerCampEntitys,
    MonsterCampEntitys: match.monsterCampEntitys,
    MonsterEntitys: match.monsterEntitys,
    BossEntitys: match.bossMonsterEntitys,
    TreasureMemoryState: match.treasureMStates,
    MachineMemoryState: match.machineMStates,
    CanConDoorMemoryState: match.canControlDoorMStates,
    HidePointMemoryState: match.hidePointMStates,
    PortalMemoryState: match.portalMStates,
    RoleMemoryState: match.roleMStates,
    Jewels: match.jewels,
    MapMgr: match.mapMgr,
    MainCamera: match.mapMgr.camera,
    GameViewMgr: match.gameViewMgr,
    PatrolPathCfg: way,
    EscapePathCfg: way,
    ...NOWHERE_YET,
  })
  if (role.isMainRole) role.bttree.database.setData('KeyBoradInput', match.keyBoardInput)
}
