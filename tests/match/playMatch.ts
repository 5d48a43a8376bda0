import { EventMgr } from '../../src/core/EventMgr'
import { CfgPath } from '../../src/core/names/CfgPath'
import { SceneId } from '../../src/core/names/Ids'
import { GameState, PatternType } from '../../src/core/names/MatchEnums'
import { AtlasRes } from '../../src/core/names/PreloadRes'
import { UIMgr } from '../../src/core/screen/UIMgr'
import { ViewTable } from '../../src/core/screen/ViewTable'
import { PlayerData } from '../../src/data/player/PlayerData'
import { type ProfileValues, profileFields } from '../../src/data/player/profileFields'
import { CfgMgr } from '../../src/data/tables/CfgMgr'
import { engine } from '../../src/engine/engine'
import { startNode } from '../../src/engine/node/startNode'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import type { BaseCanConTrolDoorEntity } from '../../src/entity/things/BaseCanConTrolDoorEntity'
import type { MachineEntity } from '../../src/entity/things/MachineEntity'
import { MachineState } from '../../src/entity/things/MapObjectState'
import { GameMgr } from '../../src/match/GameMgr'
import type { MatchPattern } from '../../src/match/hunt/MatchPattern'
import type { SettlementRecord } from '../../src/match/SettlementRecord'
import { matchFiles } from '../../src/match/setup/matchFiles'
import { makeGame, type Settings } from '../../src/start/startGame'
import { Game } from '../play'

export const MODES = {
  hider: PatternType.HiderIII,
  catcher: PatternType.CatcherIII,
  guide: PatternType.Guide,
} as const
export type Mode = keyof typeof MODES

interface MatchOptions {
  mode?: Mode
  /** The same seed gives the same match. */
  seed?: number
  /** False: a bot plays the player's role too. */
  isPlayed?: boolean
  /** Up to the hand-over of the controls, or to where the opening begins. */
  until?: 'control' | 'start'
  profile?: Partial<ProfileValues>
  /** With the profile as the last match has left it. */
  goesOn?: boolean
  settings?: Settings
  /** Takes errors that the match survives. Without it they fail the test. */
  onError?: (error: unknown) => void
}

/** Who has done the tutorial and one match as either side. */
const VETERAN: Partial<ProfileValues> = {
  guideWinTimes: 3,
  isplayHideFirst: true,
  IsFinishMonster: false,
  firstGhostMatchBoost: false,
  gamePassTimes: 2,
}

const NOVICE: Partial<ProfileValues> = { guideWinTimes: 0 }

/** Who has just done the tutorial. The ghost's side opens to him after a match as a human. */
export const newcomer = (mode: Mode): Partial<ProfileValues> => ({
  ...VETERAN,
  isplayHideFirst: mode === 'catcher',
  IsFinishMonster: true,
  firstGhostMatchBoost: true,
  gamePassTimes: mode === 'catcher' ? 1 : 0,
})

/** Bots are wittier against who has won a few times: no match may know of the last one. */
const freshProfile = (): Partial<ProfileValues> =>
  Object.fromEntries(
    Object.entries(profileFields).map(([name, { initial }]) => [name, structuredClone(initial)]),
  )

/**
 * Plays the real game without a screen, from where a match is chosen on:
 *
 *     const match = await playMatch({ seed: 7 })
 *     match.steer(180)
 *     await match.until(() => ...)
 */
export async function playMatch({ settings, onError, ...options }: MatchOptions = {}): Promise<Match> {
  const runtime = startNode(onError ? { onError } : {})
  makeGame(settings)
  const tables = Object.values(CfgPath).map((url) => ({ url, type: 'json' as const }))
  const atlases = Object.values(AtlasRes).map((url) => ({ url, type: 'atlas' as const }))
  await runtime.loader.load([...tables, ...atlases])
  CfgMgr.instance.init()
  PlayerData.instance.init()
  UIMgr.initPageAni()
  UIMgr.initPageCut()
  const hud = UIMgr.openUI(ViewTable.GameView, undefined, false)
  if (!hud) throw new Error('There is no HUD')
  GameMgr.instance.init(hud)
  const match = new Match(runtime)
  await match.begin(options)
  return match
}

/** A match in the hands of a player, or of bots alone. */
export class Match extends Game {
  private get state(): GameMgr {
    return GameMgr.instance
  }

  /** Starts a match in the running game; the last one must be over or left. */
  async begin({
    mode = 'hider',
    seed = 1,
    isPlayed = true,
    until = 'control',
    profile,
    goesOn = false,
  }: Omit<MatchOptions, 'settings' | 'onError'> = {}) {
    const { state } = this
    const before = mode === 'guide' ? NOVICE : VETERAN
    if (!goesOn) Object.assign(PlayerData.instance, freshProfile(), before, profile)
    engine.freeChance.seed(seed)
    state.changePattern(MODES[mode])
    state.mapId = mode === 'guide' ? SceneId.Guide : SceneId.Town
    state.initRoleMsg(seed)
    if (!isPlayed && state.roleData) state.roleData.isMe = false
    await engine.loader.load(matchFiles())
    engine.timer.callLater(this, () => state.startGame())
    await this.until(() => state.roleEntity)
    if (until === 'control') await this.until(() => state.bossIsEnter)
  }

  /** Back to the menus, wherever the match is. */
  leave(): void {
    UIMgr.closeAllExcept(ViewTable.GameView)
    this.state.onBackIndexView()
  }

  get isOver(): boolean {
    return this.state.curPhase.isValue(GameState.end)
  }

  /** Who has won a match that is over, and how. */
  async result(): Promise<{ winner: 'humans' | 'ghosts'; ending: 'sealed' | 'bossBeaten' | 'nobodyLeft' }> {
    const mode = this.state.patternFsm.currentPattern as MatchPattern
    // The tutorial has no other end.
    if (mode.isPattern(PatternType.Guide)) return { winner: 'humans', ending: 'sealed' }
    await this.until(() => mode.record)
    const { bossInfo, isbossdie } = mode.record as SettlementRecord
    if (bossInfo.iswin) return { winner: 'ghosts', ending: 'nobodyLeft' }
    return { winner: 'humans', ending: isbossdie ? 'bossBeaten' : 'sealed' }
  }

  /** As the screen after a match does. */
  goOn(): void {
    PlayerData.instance.gamePassTimes++
  }

  get player(): RoleEntity {
    const { roleEntity } = this.state
    if (!roleEntity) throw new Error('Nobody plays')
    return roleEntity
  }

  get humans(): readonly RoleEntity[] {
    return this.state.playerCampEntitys
  }

  get bots(): readonly RoleEntity[] {
    return this.state.roleAIEntitys
  }

  get boss(): RoleEntity | undefined {
    return this.state.bossMonsterEntitys[0]
  }

  /** As if somebody had unlocked a pedestal, by its element from 0... */
  unlock(element: number): void {
    EventMgr.instance.event('ArrayEyesActiveAni', element)
  }

  /** ...and had put a jewel in. */
  light(element: number, human = this.humans[0] as RoleEntity): void {
    const machine = this.state.machines[element] as MachineEntity
    machine.state = MachineState.triggered
    EventMgr.instance.event('SubmitJewel', [human.sp.position, human, machine])
  }

  /** Doors count from 1. */
  door(number: number): BaseCanConTrolDoorEntity {
    const door = this.state.canControlDoor[number - 1]
    if (!door) throw new Error(`There is no door ${number}`)
    return door
  }
}
