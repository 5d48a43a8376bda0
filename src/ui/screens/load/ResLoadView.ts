/*
 * Plays a search for other players while the files of the match load. `onAwake` sets up the roles,
 * shows the player in his slot and starts the dots; `load` waits for the files, lets `findOthers`
 * fill the other slots at random moments, and leaves for the choice of a skin. Who has not won the
 * tutorial yet sees neither himself nor others appear. If loading is given up, the way leads back
 * to `EnterView`.
 */
import { GlobalSetting } from '../../../core/GlobalSetting'
import { PatternType } from '../../../core/names/MatchEnums'
import { GameIconDir } from '../../../core/names/ResDir'
import { SoundMgr } from '../../../core/SoundMgr'
import { loadOrAsk } from '../../../core/screen/loadOrAsk'
import { screen } from '../../../core/screen/UIBaseView'
import { type ViewEntry, ViewTable } from '../../../core/screen/ViewTable'
import { Utils } from '../../../core/Utils'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import type { DisplayNode } from '../../../engine/display/DisplayNode'
import type { Image } from '../../../engine/display/Image'
import type { Label } from '../../../engine/display/Label'
import { engine } from '../../../engine/engine'
import type { RoleData } from '../../../entity/role/RoleData'
import { GameMgr } from '../../../match/GameMgr'
import { matchFiles } from '../../../match/setup/matchFiles'
import { changeScreen, TO_TITLE } from '../../changeScreen'
import { OTHERS_NAME, OWN_NAME, resLoadViewLayout } from '../../layouts/resLoadViewLayout'
import { part } from '../../part'
import { picturesOf } from '../../picturesOf'
import { ResLoader } from '../../ResLoader'
import { matchSounds } from './MatchLoadingScreen'

const DOTS_MS = 500
const MOST_DOTS = 3
/** Others are found within this time, and stand there for a moment. */
const FOUND_MS = 500
/**
 * Added to the longest delay: if the last one appears after 430 ms, the screen is left after 530.
 */
const LOOK_MS = 100

const FOUND_FRAME = 'gameiii/mate_cheek_2.png'
const WARM_LANE = 'ty_bg_2.jpg'

/** Looks for others to play with, while the town is loaded: bots all of them. */
export class ResLoadView extends screen(resLoadViewLayout) {
  static readonly shows = [FOUND_FRAME, GameIconDir + WARM_LANE, 'fakeIcons/ua1001.jpg']

  /**
   * Starts at the most, so that the first step of `InMatchAni` wraps round to one dot.
   */
  private dots = MOST_DOTS

  override onAwake(): void {
    this.fitNarrowStage(this.box_content, this.bgImg, this.shade)
    if (!PlayerData.instance.isplayHideFirst) TrackEvent.onceTrackEvent('xs6')
    ResLoader.instance.stopCommonRes()
    GameMgr.instance.initRoleMsg()
    engine.timer.loop(DOTS_MS, this, this.InMatchAni)
    // Has to come after `initRoleMsg`, since it shows the `roleData` of GameMgr.
    if (this.isKnown) this.showPlayer()
    engine.timer.sequence(this, () => this.load())
  }

  private get isMonster(): boolean {
    return GameMgr.instance.isPattern(PatternType.CatcherIII)
  }

  /** Who has never played is not kept here: he sees nobody come. */
  private get isKnown(): boolean {
    return PlayerData.instance.guideWinTimes > 0
  }

  private get slots(): readonly DisplayNode[] {
    return [this.player1, this.player2, this.player3, this.player4]
  }

  private async load(): Promise<void> {
    const choice = this.isMonster ? ViewTable.SelMonsterView : ViewTable.SelRoleView
    // Its pictures too: nobody waits for them in the dark.
    const files = [...matchFiles(), ...picturesOf(choice)]
    if (!(await engine.timer.when(loadOrAsk(files, undefined, TO_TITLE), this))) {
      this.leave(ViewTable.EnterView)
      return
    }
    SoundMgr.instance.playSoundByName('seLoadingDone')
    if (this.isKnown) await engine.timer.wait(this.findOthers() + LOOK_MS, this)
    // The debug settings skip the choice, and `loadRest` with it: `MatchView` loads the same
    // pictures and sounds itself.
    if (GlobalSetting.debug_skipRole || GlobalSetting.debug_instGame) this.leave(ViewTable.MatchView)
    else this.leave(choice, loadRest)
  }

  private InMatchAni(): void {
    // Runs 1, 2, 3, 1: from 3 dots, 3 % 3 + 1 gives 1 again.
    this.dots = (this.dots % MOST_DOTS) + 1
    for (const slot of [...this.slots, this.monsterBox]) {
      part<Label>(slot, 'inMatch').text = `正在匹配中${'.'.repeat(this.dots)}`
    }
  }

  private showPlayer(): void {
    const { roleData } = GameMgr.instance
    if (!this.isMonster) this.bgImg.skin = GameIconDir + WARM_LANE
    const slot = this.isMonster ? this.monsterBox : this.player1
    // The order matters: for a hider `slot` is `player1` too, and his own colour must be the one
    // that stays. For a monster `player1` is somebody else and keeps the colour of the others.
    part<Label>(this.player1, 'name').color = OTHERS_NAME
    part<Label>(slot, 'name').color = OWN_NAME
    if (roleData) show(slot, roleData, PlayerData.instance.nickName, PlayerData.instance.getPlayerLevel())
  }

  /** One after the other, in any order. Answers the ms until all are there. */
  private findOthers(): number {
    const { bossDatas, playerDatas } = GameMgr.instance
    const found = [
      ...this.slots.map((slot, i) => ({ slot, data: playerDatas[i], level: fakeLevel() })),
      // Nobody is hunted by a weakling.
      {
        slot: this.monsterBox,
        data: bossDatas[0],
        level: Math.max(fakeLevel(), PlayerData.instance.getPlayerLevel()),
      },
    ]
    const delays = found.map(({ slot, data, level }) => {
      // The player's own slot was filled by `showPlayer`, and a slot without data goes on
      // searching. Neither makes the screen wait.
      if (!data || data.isMe) return 0
      const delay = Utils.RandomNum(0, FOUND_MS, engine.freeChance)
      engine.timer.once(delay, slot, () => show(slot, data, data.getName(), level))
      return delay
    })
    // The list has five entries, four slots and the monster's box, so the maximum is always taken
    // of real numbers.
    return Math.max(...delays)
  }

  /**
   * `between` is handed on to `changeScreen`; `loadRest` comes in this way, so the screen does not
   * wait for those files.
   */
  private leave(to: ViewEntry, between?: () => void): void {
    changeScreen(this, to, { cover: [300, 100], uncover: [200, 350], between })
  }
}

/** What the match still lacks comes while the player chooses. */
function loadRest(): void {
  const { GameView, FinishView, RankView } = ViewTable
  void engine.loader.load([...[GameView, FinishView, RankView].flatMap(picturesOf), ...matchSounds()])
}

function show(slot: DisplayNode, { fakeIconUrl }: RoleData, name: string, level: number): void {
  // A slot has its face under one of two names, and the one with `headImg` also has a `floor` that
  // takes the found frame. The cast relies on one of the two being there.
  const face = slot.getChildByName('headImg') ?? slot.getChildByName('monsterIcon')
  ;(face as Image).skin = fakeIconUrl
  part<Label>(slot, 'name').text = name
  part<Label>(slot, 'LV').text = `等级 ${level}`
  part(slot, 'inMatch').visible = false
  if (slot.getChildByName('headImg')) part<Image>(slot, 'floor').skin = FOUND_FRAME
}

/** About as high as the player's own. */
function fakeLevel(): number {
  const own = PlayerData.instance.getPlayerLevel()
  const { matchingTeammate } = CfgMgr.instance.getGlobalCfg()
  const [low, high] = matchingTeammate.value.map((factor) => own * factor) as [number, number]
  // The table of levels is counted from 0: with 31 rows the highest is 30.
  const highest = Object.keys(CfgMgr.instance.getPlayerLevelCfg()).length - 1
  // With an own level of 10 and factors of 0.8 and 1.2, the draw lies between 8 and 12 and is
  // rounded down.
  return Math.min(highest, Math.floor(Utils.RandomDecimalNum(low, high, engine.freeChance)))
}
