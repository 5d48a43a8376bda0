import { debugLog } from '../core/debugLog'
import { EventMgr } from '../core/EventMgr'
import { EventName } from '../core/names/EventName'
import { SceneId } from '../core/names/Ids'
import { ElementType, GameState, MapId, PatternType } from '../core/names/MatchEnums'
import { SoundMgr } from '../core/SoundMgr'
import { UIMgr } from '../core/screen/UIMgr'
import { ViewTable } from '../core/screen/ViewTable'
import { ValueBox } from '../core/ValueBox'
import { TrackEvent } from '../data/channel/TrackEvent'
import { PlayerData } from '../data/player/PlayerData'
import type { DisplayNode } from '../engine/display/DisplayNode'
import { engine } from '../engine/engine'
import type { MState } from '../entity/memory/MState'
import type { RoleData } from '../entity/role/RoleData'
import type { RoleEntity } from '../entity/role/RoleEntity'
import type { GameViewMgr } from '../ui/hud/GameViewMgr'
import type { MapMgr } from '../world/MapMgr'
import { GameClickStats } from './GameClickStats'
import { MatchBooks } from './MatchBooks'
import { MatchState } from './MatchState'
import { PatternMgr, type Patterns } from './PatternMgr'

/** The started match at which most who try the game stay. */
const TELLING_MATCH = 3
/** Before music plays again when the game comes back. */
const SOUND_MS = 10

/** What start-up hands to the match, and what other rooms keep of it. */
interface MatchKeepers {
  entityMgr: { readonly isUpdating: boolean; removeAllEntity(): void }
  patterns: Patterns
  makeHud(gameMgr: GameMgr, view: DisplayNode): GameViewMgr
}

/** The match: who plays, what lies on the map, how far it is. Every part of the game reads and writes it. */
export class GameMgr extends MatchBooks {
  static instance: GameMgr

  /** Owner of whatever must end with the match: timers, waits, tweens. */
  readonly match = {}

  gameViewMgr!: GameViewMgr
  mapMgr!: MapMgr
  readonly patternFsm: PatternMgr
  readonly keyBoardInput = new GameClickStats()
  readonly curPhase = new ValueBox(GameState.none)

  /** Of the next match: 101 is the main map, 100 the guide map. */
  mapId = 101
  /** Engine time at which the match began. */
  startGameTime = 0

  // The roster is made before the match and looked at after it
  playerDatas: RoleData[] = []
  bossDatas: RoleData[] = []
  monsterDatas: RoleData[] = []
  aiNum = 0
  bossNum = 0
  /** The most small ghosts that may be there. */
  monsterNum = 0

  /** The match has begun to end. */
  gameOverLock = false
  /** -1: the player controls no decoy. */
  controlFakerIndex = -1

  isLoadBeginnerGuide = false
  isLoadMapSound = false

  readonly elementChn = {
    [ElementType.Gold]: '金',
    [ElementType.Wood]: '木',
    [ElementType.Water]: '水',
    [ElementType.Fire]: '火',
    [ElementType.Land]: '土',
  } as const
  /** The model of each element's pedestal. */
  readonly lotusPodNames = {
    [ElementType.Gold]: 'props_lotuspod01',
    [ElementType.Wood]: 'props_lotuspod02',
    [ElementType.Water]: 'props_lotuspod03',
    [ElementType.Fire]: 'props_lotuspod04',
    [ElementType.Land]: 'props_lotuspod05',
  } as const

  constructor(private readonly keepers: MatchKeepers) {
    super()
    this.patternFsm = new PatternMgr(this, keepers.patterns)
  }

  /** With the screen on which all matches are played. */
  init(view: DisplayNode): void {
    this.gameViewMgr = this.keepers.makeHud(this, view)
    this.gameViewMgr.init()
    this.resetCounters()
    EventMgr.instance.on(EventName.FOCUS_BACK_CHECK_SOUND, this, this.checkSound)
  }

  get curKarmicResults(): readonly number[] {
    return this.jewelProgress
  }

  get absorbRoleMStates(): readonly MState<RoleEntity>[] {
    return this.humanMStates
  }

  // ---- The running mode

  changePattern(type = PatternType.HiderIII): void {
    if (type === PatternType.HiderIII) this.patternFsm.changeToHiderPattern_Third()
    else if (type === PatternType.CatcherIII) this.patternFsm.changeToCatcherPattern_Third()
    else if (type === PatternType.Guide) this.patternFsm.changeToGuidePattern()
  }

  isPattern(type: PatternType): boolean {
    return this.patternFsm.currentPattern.isPattern(type)
  }

  /** Makes the roster of the next match. The same seed gives the same match. */
  initRoleMsg(seed = engine.freeChance.next() * 2 ** 32): void {
    engine.chance.seed(seed)
    this.patternFsm.currentPattern.initRoleMsg()
  }

  onBackIndexView(): void {
    this.patternFsm.currentPattern.onBackIndexView()
  }

  getGameMgr(): GameMgr {
    return this.patternFsm.currentPattern.getGameMgr()
  }

  // ---- From one match to the next

  /** Starts a match on the map `mapId`, with the roster that `initRoleMsg` made. While one runs, nothing happens. */
  startGame(type = this.patternFsm.currentPattern.type): void {
    const { curPhase } = this
    if (curPhase.isValue(GameState.InGame)) {
      debugLog('A match runs already')
      return
    }
    const before = curPhase.value
    curPhase.value = GameState.InGame
    if (++PlayerData.instance.actGameTimes === TELLING_MATCH) TrackEvent.onceTrackEvent('thirdMatch')
    try {
      this.beginMatch(type)
    } catch (error) {
      curPhase.value = before
      engine.host.reportError(error, this)
      // It silences the match, and the title has music of its own.
      if (this.mapMgr.isInited) this.onBackIndexView()
      UIMgr.closeAllExcept(ViewTable.GameView)
      UIMgr.openUI(ViewTable.EnterView)
      UIMgr.showTips('灯没有点着，请再试一次')
      UIMgr.uncover()
    }
  }

  private beginMatch(type: PatternType): void {
    const { gameViewMgr, mapMgr } = this
    this.resetMatch()
    gameViewMgr.hideAll()
    this.changePattern(type)
    mapMgr.init()
    mapMgr.changeMap(this.mapId === SceneId.Guide ? MapId.MAP_100 : MapId.MAP_101)
    this.startGameTime = engine.timer.now
    gameViewMgr.setheadIconContainerPos(type)
    // The mode may begin with music of its own.
    SoundMgr.instance.stopBGM()
    this.patternFsm.currentPattern.startGame()
    gameViewMgr.setRockerSkinByPattern(type)
    debugLog(this.playerCampEntitys, this.monsterEntitys)
    gameViewMgr.showGameDebugText()
  }

  /** Ends whatever is left of the last match. The roster stays. While roles act, it waits for the tick's end. */
  resetMatch(): void {
    if (this.keepers.entityMgr.isUpdating) {
      engine.timer.callLater(this, this.resetMatch)
      return
    }
    engine.owners.clear(this.match)
    this.keepers.entityMgr.removeAllEntity()
    for (const role of [...this.playerCampEntitys, ...this.monsterCampEntitys]) role.destroy()

    for (const { sp } of this.treasureBoxs) if (sp) this.mapMgr.recoverEffect(sp)
    recoverAll(this.treasureBoxs, this.machines, this.canControlDoor, this.jewels, this.globalMsg)
    recoverAll(this.playerInfos, this.bossInfos, this.monsterInfos)
    recoverAll(this.playerBornPos, this.bossBornPos, this.monsterBornPos)
    this.roleBornPos?.recover()
    this.portal?.recover()

    this.keyBoardInput.reset()
    Object.assign(this, new MatchState())
  }

  resetCounters(): void {
    const { hasJewNum, propBoxTotal, runRamdomTime } = new MatchState()
    Object.assign(this, { hasJewNum, propBoxTotal, runRamdomTime })
  }

  /** The game is seen again: the music that played goes on. */
  private checkSound(): void {
    engine.timer.once(SOUND_MS, this, () => {
      const sounds = SoundMgr.instance
      if (sounds.isBGM) sounds.playBGM(sounds.curType)
    })
  }

  /** Empties the roster. */
  resetRoleMsg(): void {
    recoverAll(this.playerDatas, this.bossDatas, this.monsterDatas)
    this.playerDatas = []
    this.bossDatas = []
    this.monsterDatas = []
  }
}

function recoverAll(...lists: (readonly { recover(): void }[] | null)[]): void {
  for (const list of lists) for (const thing of list ?? []) thing.recover()
}
