/*
 * Holds what differs between the types of role: the systems they are built with, the match lists
 * they enter and what they receive before their behaviour tree is made. makeRoles picks the recipe
 * by type. It runs systems and join for a whole batch before the first prepare, so prepare can
 * rely on lists that already contain everyone in that batch. The helpers at the end carry the
 * steps that several recipes share.
 */
import { GhostKingClip, RoleClip } from '../../core/names/ClipNames'
import { SkillId } from '../../core/names/Ids'
import { EntityType, GhostStage } from '../../core/names/MatchEnums'
import { Utils } from '../../core/Utils'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { PatrolInfo } from '../../data/tables/maps'
import type { SkinRoleCfg } from '../../data/tables/roles'
import { AttrSystem } from '../../entity/body/AttrSystem'
import { BuffSystem } from '../../entity/body/BuffSystem'
import { PropSystem } from '../../entity/body/PropSystem'
import { SkillData } from '../../entity/body/SkillData'
import { SkillSystem } from '../../entity/body/SkillSystem'
import { SoundSystem } from '../../entity/body/SoundSystem'
import { StateSystem } from '../../entity/body/StateSystem'
import { HatredSystem } from '../../entity/hatred/HatredSystem'
import { GhostMemorySystem } from '../../entity/memory/GhostMemorySystem'
import { MemorySystem } from '../../entity/memory/MemorySystem'
import { MState } from '../../entity/memory/MState'
import type { EntitySystem } from '../../entity/role/EntitySystem'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { GameMgr } from '../GameMgr'

type SystemClass = new (role: RoleEntity) => EntitySystem

/** What is special about a kind of role. */
interface Recipe {
  /** Under the names of the role's members, in the order in which they are updated. */
  systems(role: RoleEntity): Readonly<Record<string, SystemClass>>
  /** Into the lists of the match. */
  join(role: RoleEntity, match: GameMgr): void
  /** Once all roles are there: what it knows of the match, its skills, its place and its first look. */
  prepare(role: RoleEntity, match: GameMgr, way: PatrolInfo | null): void
}

/** Seconds that a summoned ghost stays. */
const SUMMON_SECONDS = 20

/**
 * Spread first in a recipe, these five are added before any extra system. makeRoles calls
 * attrSystem, skillSystem and propSystem right after adding them, so a recipe cannot leave those
 * out.
 */
const GHOST_SYSTEMS = {
  hatredSystem: HatredSystem,
  attrSystem: AttrSystem,
  propSystem: PropSystem,
  skillSystem: SkillSystem,
  stateSystem: StateSystem,
}

const human: Recipe = {
  // Reads isMainRole, which makeBody therefore sets beforehand. The player's role gets no buff
  // system, so code shared by all roles has to allow for its absence.
  systems: ({ isMainRole }) => ({
    attrSystem: AttrSystem,
    propSystem: PropSystem,
    ...(isMainRole ? {} : { buffSystem: BuffSystem }),
    skillSystem: SkillSystem,
    stateSystem: StateSystem,
    memorySystem: MemorySystem,
  }),

  join(role, match) {
    // The third human gets 2. prepare looks up his born point by this number.
    role._index = match.playerCampEntitys.push(role) - 1
    if (!role.isMainRole) match.roleAIEntitys.push(role)
    match.playerInfos.push(role.gameInfo)
    match.roleMStates.push(role.record)
    // A state apart from role.record: this list goes to the boss's memory, the one above to the
    // humans'.
    match.humanMStates.push(new MState(role))
  },

  prepare(role, match) {
    role.memorySystem
      .setPlayerEntitys(match.playerCampEntitys)
      .setRescueEntitys(match.rescueEntitys)
      .initHidePointMState(match.hidePointMStates)
      .initMachineMState(match.machineMStates)
      .initCanConDoorMState(match.canControlDoorMStates)
      .initTreasureMstate(match.treasureMStates)
      .initRoleMState(match.roleMStates)

    const { roleData, skillSystem } = role
    const { normalAttack, skillID_2 } = roleData.skinCfg as SkinRoleCfg
    // Each skill keeps the slot of its place in the suit: when an id yields no skill, the later
    // ones do not move up.
    for (const [slot, id] of roleData.suitSkills.entries()) {
      give(role, id, (skill) => skillSystem.addPropEntityByIndex(skill, slot))
    }
    give(role, normalAttack[0], (skill) => skillSystem.addPropEntity(skill))
    give(role, skillID_2[0], (skill) => skillSystem.addRepelledPropEntity(skill))

    const { pos, rotation } = role.bornPosData
    // Points were drawn in roster order, so humans have to be made in that order too. Without a
    // point, the position from the record stays.
    const place = match.playerBornPos?.[role._index]
    if (place) pos.copy(place)
    // They arrive with the town before them.
    rotation.set(0, 180, 0)
    role.playAni(CfgMgr.instance.getActionCfgById(RoleClip.idlestand_1), false, 0, false, true)
  },
}

const boss: Recipe = {
  systems: () => ({ ...GHOST_SYSTEMS, memorySystem: GhostMemorySystem }),

  join(role, match) {
    role.isPhase = GhostStage.Wraith
    role._index = match.monsterCampEntitys.push(role) - 1
    match.bossMonsterEntitys.push(role)
    match.bossInfos.push(role.gameInfo)
  },

  prepare(role, match, way) {
    seekHumans(role, match)
    role.memorySystem
      .setPlayerEntitys(match.playerCampEntitys)
      .initMachineMState(match.machineMStates)
      .initTreasureMstate(match.fakerTreasureMStates)
      .initAbsorbRoleMState(match.humanMStates)

    const { roleData, skillSystem } = role
    const nextForm = CfgMgr.instance.getSkinMonsterCfgById(PlayerData.instance.curGameMonsterSkin)
    // A suit of two skills and a form with one give three rounds. When the table has no row for
    // the form, the suit's skills stand alone.
    for (const id of [...roleData.suitSkills, ...(nextForm?.skillID ?? [])]) {
      give(role, id, (skill) => skillSystem.addOtherSkillByKey(id, skill))
      skillSystem.initOtherSkillByKey(id)
    }
    give(role, SkillId.Escape, (skill) => skillSystem.addSpeedRealease(skill))

    // Without a way or points on it, the boss keeps the position from its record.
    const born = Utils.randomInArray(way?.BornPoint ?? [])
    if (born) role.bornPosData.pos.set(...born.position)
    const mist = match.mapMgr.curMap.getBossBornEffect()
    // The mist goes to the entrance of the very point drawn above; a second draw could part it
    // from the boss.
    if (born?.entrance) {
      mist?.position.set(...born.entrance.position)
      mist?.quaternion.set(...born.entrance.rotation)
    }
    waitOffStage(role)
  },
}

const smallGhost: Recipe = {
  systems: () => GHOST_SYSTEMS,

  join(role, match) {
    joinSmallGhosts(role, match)
    // Read after the push, so the first small ghost gets 1, not 0. Puppets raised earlier count as
    // well, since they share the list.
    role._callIndex = match.monsterEntitys.length
  },

  prepare(role, match) {
    seekHumans(role, match)
    role.lifeTime = SUMMON_SECONDS
    waitOffStage(role)
  },
}

const puppet: Recipe = {
  systems: () => ({ ...GHOST_SYSTEMS, soundSystem: SoundSystem }),

  join: joinSmallGhosts,

  // Unlike a summoned ghost, it gets no lifetime here and is not hidden: Puppets pauses it and
  // plays its rise as soon as it is made.
  prepare(role, match) {
    seekHumans(role, match)
    role.soundSystem.setTagets(match.mapMgr.camera)
  },
}

/**
 * The record type demands an entry for each EntityType, so a new type without a recipe does not
 * compile.
 */
export const RECIPES: Readonly<Record<EntityType, Recipe>> = {
  [EntityType.Player]: human,
  [EntityType.Boss]: boss,
  [EntityType.Monster]: smallGhost,
  [EntityType.Puppet]: puppet,
}

function joinSmallGhosts(role: RoleEntity, match: GameMgr): void {
  // Boss and small ghosts share this numbering: after a boss at 0, the first small ghost gets 1.
  role._index = match.monsterCampEntitys.push(role) - 1
  match.monsterEntitys.push(role)
  match.monsterInfos.push(role.gameInfo)
}

function seekHumans({ hatredSystem, isMainRole, skillSystem }: RoleEntity, match: GameMgr): void {
  hatredSystem.setTagets(match.playerCampEntitys)
  // A bot chooses its blows itself.
  skillSystem.isAutoSelSkill = !isMainRole
}

/** Until somebody lets it in, it is neither seen nor met. */
function waitOffStage(role: RoleEntity): void {
  // Overlap, visibility and pause are switched together here, so whoever brings the role on has to
  // turn back all three.
  role.playAni(CfgMgr.instance.getActionCfgById(GhostKingClip.idlestand_2), false)
  role.canOverlap = false
  role.sp.visible = false
  role.setPause(true)
}

/**
 * A missing id, as from an empty list in the table, or one for which no skill is built, is passed
 * over. take therefore runs only with a real skill and need not check it.
 */
function give(role: RoleEntity, id: number | undefined, take: (skill: SkillData) => void): void {
  const skill = id === undefined ? null : SkillData.build(id, role)
  if (skill) take(skill)
}
