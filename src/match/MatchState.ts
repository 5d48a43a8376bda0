import type { Quaternion } from 'three'
import type { BTDataName } from '../core/names/BTDataName'
import { Vec3 } from '../core/space/Vec3'
import type { BoxSpot } from '../data/tables/maps'
import type { PlayerBehaviorMsg } from '../entity/body/PlayerBehaviorMsg'
import type { OrderSystem } from '../entity/crowd/OrderSystem'
import type { OverlapSystem } from '../entity/crowd/OverlapSystem'
import type { MState } from '../entity/memory/MState'
import type { GameInfo } from '../entity/role/GameInfo'
import type { RoleEntity } from '../entity/role/RoleEntity'
import type { BaseCanConTrolDoorEntity } from '../entity/things/BaseCanConTrolDoorEntity'
import type { JewelProp } from '../entity/things/JewelProp'
import type { MachineEntity } from '../entity/things/MachineEntity'
import type { MapCheckPoint } from '../entity/things/MapCheckPoint'
import type { TreasureBoxView } from '../entity/things/TreasureBoxView'

/** Where a lone soul can be, and the area of the map in which that lies. */
export interface SoulPlace<Spots = BoxSpot> {
  data: Spots
  name: string
}

/** Everything about a match that the next one begins without. */
export class MatchState {
  // ---- Roles

  /** In the order of their creation: a role's `_globalIndex` is its place here. */
  allEntitys: RoleEntity[] = []
  /** Humans: a human's `_index` is its place here. */
  playerCampEntitys: RoleEntity[] = []
  roleAIEntitys: RoleEntity[] = []
  /** The boss first, then small ghosts and puppets. */
  monsterCampEntitys: RoleEntity[] = []
  bossMonsterEntitys: RoleEntity[] = []
  /** Small ghosts and puppets; a small ghost that is off stage (`canOverlap`) waits to be summoned. */
  monsterEntitys: RoleEntity[] = []
  /** The player's. */
  roleEntity: RoleEntity | null = null
  /** The bot boss of the hider mode only; `bossMonsterEntitys[0]` is the boss in every mode. */
  BossEntity: RoleEntity | null = null
  /** Humans who call for help, the latest last. All memories share this very list. */
  rescueEntitys: RoleEntity[] = []

  playerInfos: GameInfo[] = []
  bossInfos: GameInfo[] = []
  monsterInfos: GameInfo[] = []

  roleBornPos: Vec3 | null = null
  roleBornRt: Quaternion | null = null
  playerBornPos: Vec3[] | null = null
  bossBornPos: Vec3[] | null = null
  monsterBornPos: Vec3[] | null = null

  /** Slots of the player's blackboard into which the HUD writes its orders. */
  roleDBkeyIds: Partial<Record<BTDataName, number>> = {}
  overlapSys: OverlapSystem | null = null
  visionSys: OrderSystem | null = null

  // ---- Things on the map, and their states under the same index

  /** Pedestals, by element from 0. */
  machines: MachineEntity[] = []
  machineMStates: MState<MachineEntity>[] = []
  treasureBoxs: TreasureBoxView[] = []
  treasureMStates: MState<TreasureBoxView>[] = []
  /** The same records in a list of its own, for the bot boss. */
  fakerTreasureMStates: MState<TreasureBoxView>[] = []
  /** All places for souls, by groups of which each holds one soul at most... */
  allBoxPointDatas: SoulPlace<readonly BoxSpot[]>[] = []
  /** ...and one of each group in the areas that the bot boss roams. */
  boxGroupDatas: SoulPlace[] = []
  /** Areas that held souls when the match began. */
  selectedAreas: string[] = []
  /** For each spot the ms until it moves. */
  treasureMoveTimes: number[] = []
  /** Jewels and props that lie about. */
  jewels: JewelProp[] = []
  canControlDoor: BaseCanConTrolDoorEntity[] = []
  canControlDoorMStates: MState<BaseCanConTrolDoorEntity>[] = []
  portal: MapCheckPoint | null = null
  portalMStates: MState<MapCheckPoint>[] = []
  portalPos: Vec3 | null = null
  /** No map has hiding places. */
  hidePoints: object[] = []
  hidePointMStates: MState[] = []
  /** One for each human, for rescues... */
  roleMStates: MState<RoleEntity>[] = []
  /** ...and one for the ghosts' memory. */
  humanMStates: MState<RoleEntity>[] = []

  // ---- Progress

  /** For each element 0 to 100. */
  jewelProgress: number[] = []
  /** Jewels still to be found. */
  hasJewNum = 4
  /** Lone souls of the match, and how many that bots have freed are not replaced yet. */
  propBoxTotal = 0
  propBoxOpened = 0
  /** The human who reached the way out: what he does there ends the match. */
  firstOut: RoleEntity | null = null
  /** The opening has handed the match over: everybody may act. */
  bossIsEnter = false
  /** Ms until a wraith that nobody finds any more is hidden again. */
  ghostBossHowTime = 0
  /** All pedestals are lit and the way out is open. */
  isEscapeState = false
  /** The message feed. */
  globalMsg: PlayerBehaviorMsg[] = []
  /** Props carried in or picked up and not yet used, by id. */
  tempProps: Record<string, number> = {}
  /** Rolls for rewards. */
  runRamdomTime = 0

  // ---- Tips that show once in a match

  /** The first lone soul found. */
  firstGhost = true
  firstJewel = true
  /** The player's first gain of karma. */
  firstExorcise = true
  firstAiExorcise = true
  /** When the hunter was last told that humans free a soul. */
  soulToldAt = Number.NEGATIVE_INFINITY
  firstWraithExorcise = true
  /** The boss is seen for the first time. */
  firstModeTip = true

  // ---- Read by nobody yet

  isInit = false
  canShowDio = false
  isShowHideRoleTalk = false
  bossFakerPos = new Vec3()
  tryskinId = 0
  litPedestalCount = 0
  matchAlive = true
  /** Of box pool 2: what else a soul may hold. */
  boxPoolWeights: number[] = []
}
