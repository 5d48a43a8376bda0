import type { PatrolInfo, Placement } from '../../data/tables/maps'
import type { RoleFallRecord } from '../../entity/body/RoleFallRecord'
import type { SkillData } from '../../entity/body/SkillData'
import type { MState } from '../../entity/memory/MState'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import type { HidePoint } from '../../entity/things/HidePoint'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import type { MapCheckPoint } from '../../entity/things/MapCheckPoint'
import type { PropEntity } from '../../entity/things/PropEntity'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import type { GameClickStats } from '../../match/GameClickStats'
import type { GameViewMgr } from '../../ui/hud/GameViewMgr'
import type { MapMgr } from '../../world/MapMgr'
import type { Vec3 } from '../space/Vec3'

/**
 * What each slot of a role's blackboard holds. An order or a target is null while there is none. Those from
 * `SelfEntity` to `GameViewMgr` are filled before the tree is activated.
 */
export interface Slots {
  /** The tree ends what it does before its next tick. */
  ResetTree: boolean

  // ---- The role and its match
  SelfEntity: RoleEntity
  MainRoleEntity: RoleEntity
  PlayerRoleEntity: RoleEntity
  /** By `_globalIndex`. */
  AllEntitys: readonly RoleEntity[]
  /** The boss first. */
  MonsterCampEntitys: readonly RoleEntity[]
  MonsterEntitys: readonly RoleEntity[]
  BossEntitys: readonly RoleEntity[]
  PlayerCampEntitys: readonly RoleEntity[]
  MachineEntitys: readonly MachineEntity[]
  HidePoints: readonly object[]
  TreasureBox: readonly TreasureBoxView[]
  TreasureMemoryState: readonly MState<TreasureBoxView>[]
  MachineMemoryState: readonly MState<MachineEntity>[]
  /** Door n at n - 1. */
  CanConDoorMemoryState: readonly MState<BaseCanConTrolDoorEntity>[]
  PortalMemoryState: readonly MState<MapCheckPoint>[]
  HidePointMemoryState: readonly MState[]
  RoleMemoryState: readonly MState<RoleEntity>[]
  Jewels: readonly PropEntity[]
  PropEntitys: readonly PropEntity[]
  AttrSystem: RoleEntity['attrSystem']
  SkillSystem: RoleEntity['skillSystem']
  StateSystem: RoleEntity['stateSystem']
  PropSystem: RoleEntity['propSystem']
  HatredSystem: RoleEntity['hatredSystem']
  MapMgr: MapMgr
  MainCamera: MapMgr['camera']
  GameViewMgr: GameViewMgr
  /** Of the player's role only. */
  KeyBoradInput: GameClickStats

  // ---- Ways across the map
  PatrolPathCfg: PatrolInfo | null
  EscapePathCfg: PatrolInfo | null
  TargetEscapePoint: Vec3 | null
  ArriveAtTargetEscapePoint: boolean
  ArriveAtTargetPatrol: boolean
  ArriveAtTargetPortal: boolean
  /** The boss's next point, and whether it stands there. */
  RunpointRole: Pick<Placement, 'position'> | null
  ArriveAtRunpoint: boolean
  BossFakerPos: Vec3 | null
  ArriveAtTargetFakerPos: boolean
  nearFarPoint: Vec3 | null
  ArriveAtFarPoint: boolean
  FollowRole: RoleEntity | null
  ArriveAtFollowRole: boolean
  ToMainRole: boolean

  // ---- Things on the map
  TargetTreasure: TreasureBoxView | null
  TargetTreasurePosCfg: Placement | null
  ArriveAtTargetTreasure: boolean
  TargetMahine: MachineEntity | null
  ArriveAtTargetMachine: boolean
  /** A lit pedestal whose jewel the ghost takes out. */
  RemoveJewel: MState<MachineEntity> | null
  TargetcanConDoor: BaseCanConTrolDoorEntity | null
  ArriveAtTargetCanConDoor: boolean
  /** The door to which a bot walks. */
  tonearDoor: BaseCanConTrolDoorEntity | null
  ArriveAtNearDoor: boolean
  canConDoor: BaseCanConTrolDoorEntity | null
  PickProp: PropEntity | null
  TargetPropBox: PropEntity | null
  ArriveAtTargetProp: boolean
  IsAITargetPickProp: boolean
  ThroughTheWall: Vec3 | null

  // ---- Skills to be released
  SelSkill: SkillData | null
  /** A human's good-karma skill. */
  nomordisperse: SkillData | null
  nomordisperseTarget: RoleEntity | null
  /** A human's repel. */
  RepelledSkill: SkillData | null
  /** 8001, 8002 or 8003 of a bot boss. */
  otherSkill: SkillData | null
  /** The soul drain. */
  SoulkSkill: SkillData | null
  /** What a bot human has chosen, at whom, and whether he stands where it reaches. */
  PreReleaseSkill: SkillData | null
  PreReleaseTarget: RoleEntity | null
  ArriveAtReleasePoint: boolean

  // ---- Between humans and ghosts
  /** For the player the ally to be treated, for a bot the caller to whose help he runs. */
  TreatTarget: RoleEntity | null
  iscometoHelpMe: boolean
  /** Whom the ghost drains. */
  MonsterSoulSucking: RoleEntity | null
  ArriveAtTargetSoulSuck: boolean
  /** On the drained human: the ghost... */
  RoleSoulSucked: RoleEntity | null
  /** ...and the mark that he carries meanwhile. */
  AbsorbOrder: RoleFallRecord | null
  RoleAbsorbState: boolean
  BeBreakSoulSuck: boolean
  AbsortTarget: RoleEntity | null
  /** Whom the ghost possesses. */
  ChangeRole: RoleEntity | null
  ArriveAtChangeRole: boolean
  PossessEntity: RoleEntity | null
  IsStopPossessToFakerId: boolean
  substituteTarget: RoleEntity | null
  /** The small ghost to be summoned. */
  CallEntity: RoleEntity | null
  /** Whom the bot boss stalks. */
  SneakAttAckRole: RoleEntity | null
  ArriveSneakAttAckRole: boolean
  IsStartUpGrade: boolean
  /** Who drives this role against its will. */
  OtherController: RoleEntity | null
  lockTarget: RoleEntity | null
  lockAttkTarget: RoleEntity | null
  /** The tutorial's ghost waits. */
  MonsterStandBy: boolean

  // ---- Decoys, hiding places, held breath, spirit search: nothing comes of these today
  IsStartFaker: boolean
  TargetFaker: RoleEntity | null
  TransferTarget: RoleEntity | null
  ArriveAtTargetTransfer: boolean
  TargetHidePoint: HidePoint | null
  ExTargetHidePoint: object | null
  ArriveAtTargetHidePoint: boolean
  IsExHidePoint: boolean
  RoleKarmicFire: PropEntity | null
  IsEnterBreathHolding: boolean
  IsExitBreathHolding: boolean
  IsOpenDetective: boolean
  IsExitDetective: boolean
  redScreenFlag: boolean
}
