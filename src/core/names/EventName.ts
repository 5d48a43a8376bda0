import { selfNamed } from './selfNamed'

/** Events on `EventMgr`. In brackets: what the handlers are given. */
export const EventName = selfNamed([
  // A role's fate
  'RoleFallDown', // [role]
  'RoleTreat', // [role]
  'RoleBecomePuppet', // [role]
  'RoleDead', // [role]
  'RoleStruggleSuc', // [role]
  'MainRoleBeAbsorb', // [role, fall record]
  'RoleExitSuccess',
  'EndClipOver',
  'BossAttackHit', // [role that was hit]
  'BossVanish', // [boss]
  'MonsterSoulSuckingChange', // [human or nothing]
  'CHECK_PLAYER_CAMP_STATE',

  // Treasure spots, jewels, machines
  'SubmitJewel', // [point, role, machine]
  'ArrayEyesActiveAni', // [machine index]
  'LoneSoulReappear', // [treasure index]
  'OpenTreasureSuc',
  'ExorciseTreasureSuc', // [treasure box]
  'PickPropSuc',
  'autoPickProp', // [prop]
  'CallSuc',
  'HideSuc',
  'RoleExHideSuc',
  'SupernaturalPower',
  'LOOKFOR',
  'PORTAL_ABOVE_PLAYER',

  // The player's controls
  'AddRockControl',
  'RemoveRockControl',
  'SteerToMachine', // [slot, 0 to 4]
  'SteerModeChange', // [1, 2 or 3]
  'FOCUS_BACK_CHECK_CONTROL',

  // The HUD
  'UpdateHeadIcon', // [role]
  'UpdatePlayerBehaviorMsg', // [message]
  'RemovePlayerBehaviorMsg', // [message]

  // The guide match
  'GuideGhostNotice',
  'GUIDE_INSTALL_MAHINE',
  'GUIDE_CHECK_WRAITHS',
  'GUIDE_AGAIN',

  // The match as a whole
  'GAME_END', // [won]
  'GAME_SOUND_STOP',
  'MOVESOUND_END',
  'CHANGE_FINDPATH',
  'DEBUG_DRAW_LINE', // [origin, direction, colour, length = 2]

  // Screens and sound
  'RefreshGold',
  'RefreshDiamond',
  'RefreshJetton',
  'RefreshJettonGoods',
  'VideoWatched',
  'BoxRewardAdded',
  'REFRESH_PLAYER_INFO',
  'ROLE_SKIN_PANEL_ON_SELECT', // [data of the chosen cell]
  'RefresRankViewUI',
  'SOUND_MGR_PLAY_BTN_CLICK',
  'FOCUS_BACK_CHECK_SOUND',

  // Kept for what comes: nobody sends or hears these yet
  'RefreshCap',
  'RefreshProps',
  'RefreshSkins',
  'RefreshLevel',
  'RefreshHeadIconChoice',
  'RefreshNickName',
  'MatchLoaded',
  'MatchStarted',
  'MachineLit',
  'JewelDropped',
  'JewelRemoved',
  'PortalOpened',
  'DoorChanged',
  'TreasureMoved',
  'PropUsed',
  'BuffChanged',
  'BossEvolved',
  'BossExposed',
  'PossessStarted',
  'PossessEnded',
])

export type EventName = keyof typeof EventName
