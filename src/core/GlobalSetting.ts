const DEFAULTS = {
  /** Roles draw their configured ranges. */
  Debug: false,
  /** In front of every key that the game stores on the device. */
  uniStorageHead: 'HM3',
  // Whoever builds the game says where its server and its back office are, ending with a slash, and with which
  // keys the server speaks. Without an address nothing is asked and nothing is sent.
  ServerUrl: '',
  ServerKey: '',
  ServerSignKey: '',
  /** The back office. */
  Host: '',
  /** Where resources lie that are fetched over the network. */
  CDN: 'https://files.invalid/',
  FennetPath: '',

  NetLog: false,
  DebugLog: false,
  netType: '',
  /** Switches of the back office by name. Read them through `getSwitch`. */
  switchArr: {} as Record<string, unknown>,

  /** Straight into a match, without logo and menus. */
  debug_instGame: false,
  /** ... and as the ghost. */
  debug_instGameModeBoss: false,
  debug_instBossShow: false,
  debug_skipRole: false,
  debug_noBoss: false,
  debug_noAI: false,
  /** Only the bot with index 1 acts. */
  debug_oneAI: false,
  debug_oneJewelToOpenDoor: false,
  debug_playerWalkMesh: false,
  debug_wallMesh: false,
  debug_camwallMesh: false,
  debug_aiNavMesh: false,
  debug_aiNavPathLine: false,
  debug_NavWall: false,
  debug_failNavLine: false,
  debug_god: false,
  debug_Monstgod: false,
  debug_allgod: false,
  debug_offline: true,
  debug_onlyGem: false,
  debug_btn_index: false,
  /** The two buttons of the HUD that end a match. */
  debug_btn_game: false,
  debug_panel: false,

  IS_CHEAP_PHONE: false,
  firstClick: false,
  isbooluser: false,
  /** The player's data is not written to the device. */
  banDataSave: false,
  canToPoint: true,
  zhanbuchangeOne: 0,
  zhanbuchangeTwo: 0,
  zhanbuchangeThree: 0,
  zhanbuchangeFour: 0,
  hasone: 0,
  hastwo: 0,
  hasthree: 0,
  hasfour: 0,
  /** Cheat: the boss is fast, and a tap or two free who is drained. */
  gua: false,

  // Which way of building paths the navigation takes.
  yidai: false,
  erdai: false,
  sandai: true,

  canSeeMachine: false,
  debug_aniSpeed: true,

  // Where the sliders of the settings screen were left.
  lastsoundwidth: 321,
  lastmusicwidth: 321,
  lastsoundmousex: 100,
  lastmusicmousex: 100,
}

/** Switches and settings that hold while the game runs. */
export const GlobalSetting = {
  ...DEFAULTS,

  /** The back office's value of a switch; false when it never sent one. */
  getSwitch(name: string): unknown {
    return GlobalSetting.switchArr[name] ?? false
  },
}

/** Start-up begins with the defaults, also when the game starts again in the same process. */
export function resetSettings(): void {
  Object.assign(GlobalSetting, DEFAULTS, { switchArr: {} })
}
