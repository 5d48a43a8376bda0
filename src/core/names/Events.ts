import type { Color, Vector3 } from 'three'
import type { PlayerBehaviorMsg } from '../../entity/body/PlayerBehaviorMsg'
import type { RoleFallRecord } from '../../entity/body/RoleFallRecord'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { JewelProp } from '../../entity/things/JewelProp'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'

/** What is told over `EventMgr`, and what the handlers of each event are given. */
export interface Events {
  // ---- A role's fate
  RoleFallDown: [role: RoleEntity]
  RoleTreat: [role: RoleEntity]
  RoleBecomePuppet: [role: RoleEntity]
  RoleDead: [role: RoleEntity]
  RoleStruggleSuc: [role: RoleEntity]
  MainRoleBeAbsorb: [role: RoleEntity, record: RoleFallRecord]
  RoleExitSuccess: []
  EndClipOver: []
  BossAttackHit: [struck: RoleEntity]
  BossVanish: [boss: RoleEntity]
  MonsterSoulSuckingChange: [human: RoleEntity | null]
  CHECK_PLAYER_CAMP_STATE: []

  // ---- Lone souls, jewels, pedestals
  SubmitJewel: [point: Vector3, role: RoleEntity, machine: MachineEntity]
  ArrayEyesActiveAni: [machineIndex: number]
  LoneSoulReappear: [treasureIndex: number]
  OpenTreasureSuc: []
  ExorciseTreasureSuc: [box: TreasureBoxView]
  PickPropSuc: []
  autoPickProp: [prop: JewelProp]
  CallSuc: []
  HideSuc: []
  RoleExHideSuc: []
  SupernaturalPower: []
  LOOKFOR: []
  PORTAL_ABOVE_PLAYER: []

  // ---- The player's controls
  AddRockControl: []
  RemoveRockControl: []
  /** 0 to 4. */
  SteerToMachine: [slot: number]
  /** 1, 2 or 3. */
  SteerModeChange: [mode: number]
  FOCUS_BACK_CHECK_CONTROL: []

  // ---- The HUD
  UpdateHeadIcon: [role: RoleEntity]
  UpdatePlayerBehaviorMsg: [message: PlayerBehaviorMsg]
  RemovePlayerBehaviorMsg: [message: PlayerBehaviorMsg]

  // ---- The guide match
  GuideGhostNotice: []
  GUIDE_INSTALL_MAHINE: []
  GUIDE_CHECK_WRAITHS: []
  GUIDE_AGAIN: []

  // ---- The match as a whole
  GAME_END: [won: boolean]
  GAME_SOUND_STOP: []
  MOVESOUND_END: []
  CHANGE_FINDPATH: []
  DEBUG_DRAW_LINE: [origin: Vector3, direction: Vector3, colour: Color, length?: number]

  // ---- Screens and sound
  RefreshGold: []
  RefreshDiamond: []
  RefreshJetton: []
  RefreshJettonGoods: []
  VideoWatched: []
  BoxRewardAdded: []
  REFRESH_PLAYER_INFO: []
  /** Data of the chosen cell. */
  ROLE_SKIN_PANEL_ON_SELECT: [data: unknown]
  RefresRankViewUI: []
  SOUND_MGR_PLAY_BTN_CLICK: []
  FOCUS_BACK_CHECK_SOUND: []

  // ---- Saved data and the server: these have no constant in `EventName`, but in who raises them
  REFRESH_PANEL_ITEMS: []
  SERVEDATASTORAGEAREA: [module: string]
  SERVERSETCACHEDEFEAT: [modules: readonly string[]]
  SERVERSETALLDATACACHE: []
  SERVERLOGINAGAIN: []
  LOGINROLESECCESS: []

  // ---- Kept for what comes: nobody sends or hears these yet
  RefreshCap: []
  RefreshProps: []
  RefreshSkins: []
  RefreshLevel: []
  RefreshHeadIconChoice: []
  RefreshNickName: []
  MatchLoaded: []
  MatchStarted: []
  MachineLit: []
  JewelDropped: []
  JewelRemoved: []
  PortalOpened: []
  DoorChanged: []
  TreasureMoved: []
  PropUsed: []
  BuffChanged: []
  BossEvolved: []
  BossExposed: []
  PossessStarted: []
  PossessEnded: []
}
