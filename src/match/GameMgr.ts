import { ElementType, GameState } from '../core/MatchEnums'
import { ValueBox } from '../core/ValueBox'
import { engine } from '../engine/engine'
import type { MState } from '../entity/MState'
import type { RoleData } from '../entity/RoleData'
import type { RoleEntity } from '../entity/RoleEntity'
import type { MapMgr } from '../world/MapMgr'
import { GameClickStats } from './GameClickStats'
import type { GameViewMgr, PatternMgr } from './MatchParts'
import { MatchState } from './MatchState'

/** What other rooms keep of a match. */
export interface MatchKeepers {
  entityMgr: { readonly isUpdating: boolean; removeAllEntity(): void }
  /** Bullets, traps and other objects of skills. */
  resetCombatObjects(): void
}

/** The match: who plays, what lies on the map, how far it is. Every part of the game reads and writes it. */
export class GameMgr extends MatchState {
  static instance: GameMgr

  /** Owner of whatever must end with the match: timers, waits, tweens. */
  readonly match = {}

  gameViewMgr!: GameViewMgr
  mapMgr!: MapMgr
  patternFsm!: PatternMgr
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
  /** The player's. */
  roleData: RoleData | null = null
  aiNum = 0
  bossNum = 0
  monsterNum = 0

  /** Treasure spots that bots have emptied; the one who sets `propBoxTotal` sets it to 0. */
  propBoxOpened = 0
  /** The match has begun to end. */
  gameOverLock = false
  /** -1: the player controls no decoy. */
  controlFakerIndex = -1

  /** A tip or an advertisement may open; who opens one clears it. */
  canShowInsert = true
  insertIntervalSec = 0

  // A skin on trial after a video, or by a card, and what the match pays for it
  isVideoTry = false
  videoTryRewardId = 0
  videoTryRewardNum = 0
  isJuanTry = false
  juanTryRewardId = 0
  juanTryRewardNum = 0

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
  }

  get curKarmicResults(): readonly number[] {
    return this.jewelProgress
  }

  get absorbRoleMStates(): readonly MState<RoleEntity>[] {
    return this.humanMStates
  }

  get trynum(): number {
    return this.videoTryRewardNum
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
    this.keepers.resetCombatObjects()

    for (const { sp } of this.treasureBoxs) if (sp) this.mapMgr.recoverEffect(sp)
    recoverAll(this.treasureBoxs, this.machines, this.canControlDoor, this.jewels, this.globalMsg)
    recoverAll(this.playerInfos, this.bossInfos, this.monsterInfos)
    recoverAll(this.playerBornPos, this.bossBornPos, this.monsterBornPos)
    this.roleBornPos?.recover()
    this.portal?.recover()

    this.keyBoardInput.reset()
    Object.assign(this, new MatchState())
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
