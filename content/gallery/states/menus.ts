/*
 * Turns a table of menu screens into gallery states and lists the pictures and models that they
 * need. All rows but the last go through `begin`, which sets the match and the player back, before
 * `hold` or `end` opens their views. A row may then act on the view that is on top, once the first
 * step has come to rest. Match, player and views are shared instances, so states have to be shown
 * one after another, and each relies on `begin` to clear what the one before it left.
 */
import { GameTip } from '../../../src/core/names/HudTexts'
import { PatternType } from '../../../src/core/names/MatchEnums'
import { askToRetry } from '../../../src/core/screen/loadOrAsk'
import { Notice } from '../../../src/core/screen/Notice'
import { UIMgr } from '../../../src/core/screen/UIMgr'
import { type ViewEntry, ViewTable } from '../../../src/core/screen/ViewTable'
import { PlayerData } from '../../../src/data/player/PlayerData'
import { type ProfileValues, profileFields } from '../../../src/data/player/profileFields'
import { CfgMgr } from '../../../src/data/tables/CfgMgr'
import type { DisplayNode } from '../../../src/engine/display/DisplayNode'
import { PointerMessage } from '../../../src/engine/display/Pointers'
import { engine } from '../../../src/engine/engine'
import type { LoadItem } from '../../../src/engine/Loader'
import { GameMgr } from '../../../src/match/GameMgr'
import { makeRecord } from '../../../src/match/hunt/makeRecord'
import { saveMatch } from '../../../src/match/saveMatch'
import { fillPodium } from '../../../src/match/setup/podium'
import { TO_TITLE } from '../../../src/ui/changeScreen'
import { picturesOf } from '../../../src/ui/picturesOf'
import { StillMatch } from './StillMatch'
import type { State } from './states'

const { HiderIII, CatcherIII, Guide } = PatternType
const { EnterView, PatternSelectView, SelRoleView, SelMonsterView, UseItemTipView, GetRewardView } = ViewTable

const GHOSTS = [200201, 200301, 200401]
/**
 * An item id among the gifts; as it is below 100,000, `gifts` hands out 30 of it.
 */
const PASS = 50

/** Who comes, and what he has reached. */
const NEW: Partial<ProfileValues> = {}
/** He has done the tutorial. */
const HUMAN = { guideWinTimes: 3, roleSkins: [100101], nickName: '敲钟人清玄' }
/** He may hunt for the first time. */
const HUNTER = { ...HUMAN, isplayHideFirst: true, playerExp: 60, playerLevel: 1 }
/**
 * Each profile spreads the one before, and later keys win: here playerExp 340 replaces 60 and
 * playerLevel 6 replaces 1, while guideWinTimes stays 3 from HUMAN.
 */
const OLD = { ...HUNTER, IsFinishMonster: false, playerExp: 340, playerLevel: 6 }

/** Nothing is left of what was shown before. */
function begin(pattern: PatternType, player: Partial<ProfileValues>): void {
  const { instance: match } = GameMgr
  match.resetMatch()
  // `filter` makes a list of its own, so destroying a notice cannot upset the loop even if it
  // leaves the stage's children at once.
  for (const node of engine.stage.children.filter((child) => child instanceof Notice)) node.destroy()
  match.gameViewMgr.hideAll()
  UIMgr.closeAllExcept(ViewTable.GameView)
  match.changePattern(pattern)
  // The player is one shared instance, so every profile field gets its initial value before the
  // given ones are laid over it. Without that, a playerLevel of 6 from OLD would still stand when
  // a state for NEW follows.
  const blank = Object.entries(profileFields).map(([name, { initial }]) => [name, initial])
  Object.assign(PlayerData.instance, Object.fromEntries(blank), player)
  // Read back after the assignment, so that fields missing from the given profile count with their
  // initial values. For OLD the first argument below is false, because IsFinishMonster is.
  const { IsFinishMonster, isplayHideFirst } = PlayerData.instance
  PlayerData.instance.initFirstHints(IsFinishMonster && isplayHideFirst, true)
  match.mapId = pattern === Guide ? 100 : 101
  match.initRoleMsg(1)
}

/** It does not lead on by itself. */
function hold(entry: ViewEntry, data?: unknown): void {
  // `openUI` may give back nothing, and then the two functions land on a throwaway object.
  // Otherwise they cover the view's own `leave` and `begin` from here on; what ran while it was
  // opening is not undone.
  const view = UIMgr.openUI(entry, data)
  Object.assign(view ?? {}, { leave() {}, begin: async () => {} })
}

/**
 * A node that is not there is passed over without an error, so a wrong name or index shows only in
 * the picture.
 */
const tap = (node: DisplayNode | undefined) =>
  node?.event('click', new PointerMessage('click', 1, 0, 0, node))
/**
 * Gives back a function, so the top view is looked up when the row acts and not while the table is
 * built. The name is that of a property of the view; the cast hides it from the compiler, so
 * whoever renames a button must rename it here too.
 */
const press = (name: string) => () => {
  tap((UIMgr.topUI() as unknown as Record<string, DisplayNode>)[name])
}
const lend = (skin: number) => () => PlayerData.instance.setFreeToPlayRoleLimitTime(skin, 180)
/**
 * Counts from 0: `pick(2)` taps the third item.
 */
const pick = (nth: number) => () => {
  const { _items } = UIMgr.topUI() as unknown as { _items: DisplayNode[] }
  tap(_items[nth])
}

/** The end of a match in which everybody has done something. */
function end(pattern: PatternType, humansWin: boolean, player: Partial<ProfileValues>): void {
  // `begin` gets HiderIII for each match; the row's own pattern reaches only StillMatch.
  begin(HiderIII, player)
  const { humans, boss, self } = new StillMatch(pattern)
  GameMgr.instance.gameViewMgr.hideAll()
  for (const [i, { gameInfo }] of humans.entries()) {
    // The figures differ from human to human: the first gets 0 jewels and 3 helps, the fourth 3
    // and 0. A fifth would get -1 helps.
    Object.assign(gameInfo, { inlayJewelNum: i, helpOtherNum: 3 - i, killBossinghostNum: humansWin ? 1 : 0 })
  }
  Object.assign(boss.gameInfo, { sneakNum: 2, killPlayerNum: 3, changePlayerNum: 1, callNum: 12 })
  Object.assign(boss.gameInfo, { removeinstallnum: 4 })
  // This and the match's own role are set before `makeRecord`, which is told nothing but who won.
  if (humansWin) boss.roleData.HP = 0
  GameMgr.instance.roleData = self.roleData
  const record = saveMatch(makeRecord(humansWin))
  fillPodium(record.isBossMode)
  // Both views get the same saved record. The rows that press btn_back act on whichever view is on
  // top by then.
  UIMgr.openUI(ViewTable.FinishView, record)
  UIMgr.openUI(ViewTable.RankView, record)
}

/**
 * Only prepares the first step of a row. Nothing is reset or opened until the state is shown, and
 * then it happens anew each time.
 */
const open =
  (pattern: PatternType, player: Partial<ProfileValues>, entry: ViewEntry, data?: unknown) => () => {
    begin(pattern, player)
    hold(entry, data)
  }

/**
 * Ids above 100,000 come singly, the others by 30: `gifts(1, 100301)` is 30 of id 1 and one of
 * 100301.
 */
const gifts = (...ids: number[]) => ({ arr: ids.map((id) => ({ id, num: id > 100_000 ? 1 : 30 })) })

/**
 * The same three parts as in State. A row that needs a time but no action puts undefined in
 * between, as 'one gift' does.
 */
type Row = readonly [show: () => void, act?: () => void, ms?: number]

const menus: Record<string, Row> = {
  'title of a new player': [open(HiderIII, NEW, EnterView)],
  title: [open(HiderIII, OLD, EnterView)],
  settings: [open(HiderIII, OLD, EnterView), press('set_btn')],
  'ages that it is for': [open(HiderIII, OLD, EnterView), press('btn_ageTip')],
  'what the player agrees to': [open(HiderIII, OLD, EnterView), press('user_btn')],
  'consent is asked for': [open(HiderIII, NEW, ViewTable.PrivacyView)],
  'whom to ask': [open(HiderIII, OLD, ViewTable.service)],
  'what is missing': [open(HiderIII, OLD, EnterView), () => void askToRetry(TO_TITLE)],

  'home of a new player': [open(HiderIII, NEW, ViewTable.IndexView)],
  home: [open(HiderIII, { ...OLD, monsterSkins: GHOSTS }, ViewTable.IndexView)],
  'first role': [open(HiderIII, NEW, ViewTable.GuideSelectRoleView)],
  'tutorial loads': [open(Guide, NEW, ViewTable.GpMatchView)],
  'tutorial is over': [open(HiderIII, HUMAN, ViewTable.GpFinishView)],

  'sides, first night': [open(HiderIII, HUMAN, PatternSelectView)],
  'sides, first hunt': [open(HiderIII, HUNTER, PatternSelectView)],
  'sides, first hunt is chosen': [open(HiderIII, HUNTER, PatternSelectView), press('monsterPattern_btn')],
  'sides, as human': [open(HiderIII, OLD, PatternSelectView)],
  'sides, as ghost': [open(HiderIII, { ...OLD, selPatternIndex: CatcherIII }, PatternSelectView)],

  'others are looked for': [open(HiderIII, OLD, ViewTable.ResLoadView)],
  'others are looked for, as ghost': [open(CatcherIII, OLD, ViewTable.ResLoadView)],

  'own role': [open(HiderIII, OLD, SelRoleView)],
  'locked role': [open(HiderIII, OLD, SelRoleView), pick(2), 2000],
  'role on trial': [
    open(HiderIII, OLD, SelRoleView),
    () => {
      // The same pick as for the locked role, but with the role lent first. Both helpers give back
      // functions, hence the second brackets.
      lend(100301)()
      pick(2)()
    },
    2000,
  ],
  'trial of a role': [
    open(HiderIII, OLD, SelRoleView),
    () => UIMgr.openUI(UseItemTipView, { targetId: 100301001 }),
  ],

  'first ghost': [open(CatcherIII, HUNTER, SelMonsterView)],
  ghost: [open(CatcherIII, OLD, SelMonsterView)],
  'ghost on trial': [
    () => {
      // Written out because the loan belongs between the two steps that `open` joins: after the
      // player is set back and before the view opens.
      begin(CatcherIII, OLD)
      lend(200201)()
      hold(SelMonsterView)
    },
  ],
  'trial of the first ghost': [open(CatcherIII, HUNTER, SelMonsterView), press('start_btn')],
  'trial of a ghost': [open(CatcherIII, OLD, SelMonsterView), press('start_btn')],
  'match loads': [open(HiderIII, OLD, ViewTable.MatchView)],

  'one gift': [open(HiderIII, HUMAN, GetRewardView, gifts(100201)), undefined, 1000],
  'seven gifts': [
    open(HiderIII, HUMAN, GetRewardView, gifts(1, 2, 4, 200201, 100301, PASS, 100101001)),
    undefined,
    5000,
  ],
  'what a won match brings': [() => end(HiderIII, true, HUMAN), undefined, 5000],
  'what a lost match brings': [() => end(HiderIII, false, OLD), undefined, 5000],
  'what a hunt brings': [() => end(CatcherIII, false, HUNTER), undefined, 5000],
  'humans have won': [() => end(HiderIII, true, OLD), press('btn_back')],
  'humans have lost': [() => end(HiderIII, false, OLD), press('btn_back')],
  'ghost has won': [() => end(CatcherIII, false, OLD), press('btn_back')],
  'ghost has lost': [() => end(CatcherIII, true, OLD), press('btn_back')],
  'news of a match': [
    () => new StillMatch(HiderIII),
    () => UIMgr.openUI(ViewTable.GameTipView, { tipId: GameTip.JewelTaken }),
  ],
}

/** What all of them show. */
export function menuFiles(): LoadItem[] {
  // Needs the tables, so it may be called only after `CfgMgr.init`. Skins without a model are left
  // out, as there is no prefab to load for them.
  const { instance: cfgMgr } = CfgMgr
  const skins = [...cfgMgr.getSkinRoleCfgArr(), ...cfgMgr.getSkinMonsterCfgArr()].filter(({ model }) => model)
  const models = skins.map(({ id }): LoadItem => ({ url: cfgMgr.getSkinModelUrl(id), type: 'prefab' }))
  return [...Object.values(ViewTable).flatMap(picturesOf), ...models]
}

/**
 * The key with its prefix is the name by which a state is found, such as 'menus: title'. A missing
 * `ms` stays undefined, and `reach` then takes its default of 700.
 */
export const menuStates: readonly State[] = Object.entries(menus).map(([name, [show, act, ms]]) => ({
  name: `menus: ${name}`,
  show,
  act,
  ms,
}))
