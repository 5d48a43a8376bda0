/*
 * Lets the player choose between the human and the ghost side, and goes on to loading or back to
 * the title. The choice stays in the view while `choose` repaints both sides; only `onStart` hands
 * it to the match and the profile. The ghost side stays locked until `isplayHideFirst` is set.
 */
import { SceneId, SkinId } from '../../../core/names/Ids'
import { PatternType } from '../../../core/names/MatchEnums'
import { playTap } from '../../../core/playTap'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { engine } from '../../../engine/engine'
import { GameMgr } from '../../../match/GameMgr'
import { changeScreen } from '../../changeScreen'
import { patternSelectViewLayout } from '../../layouts/patternSelectViewLayout'
import { showHint } from '../../showHint'

const GIFT_MS = 100

/** Each side when it is chosen, and when it is not. */
const LOOKS = {
  human: {
    icon: ['gameiii/camp_select_1.png', 'gameiii/camp_select_2.png'],
    text: ['gameiii/camp_text_1.png', 'gameiii/camp_text_3.png'],
  },
  ghost: {
    icon: ['gameiii/camp_select_3.png', 'gameiii/camp_select_4.png'],
    text: ['gameiii/camp_text_2.png', 'gameiii/camp_text_4.png'],
  },
  floor: ['gameiii/camp_select_floor_1.png', 'gameiii/camp_select_floor_2.png'],
} as const

/** The choice of a side. Every night begins here. */
export class PatternSelectView extends screen(patternSelectViewLayout) {
  /**
   * `picturesOf` reads this list. It follows the dialog's key into that dialog's own layout, so
   * the pictures of the gift are loaded with this screen.
   */
  static readonly shows = [...LOOKS.human.icon, ViewTable.GetRewardView.class]

  selPatternIndex = PatternType.HiderIII

  override onAwake(): void {
    const { instance: player } = PlayerData
    this.regClick(this.close_btn, this.onBack)
    this.regClick(this.enter_btn, this.onStart)
    this.regClick(this.humanPattern_btn, this.chooseByTap, false, undefined, [PatternType.HiderIII])
    this.regClick(this.monsterPattern_btn, this.chooseByTap, false, undefined, [PatternType.CatcherIII])
    this.regClick(this.map_btn101, () => {
      GameMgr.instance.mapId = SceneId.Town
    })
    this.regClick(this.map_btnLocked, () => UIMgr.showTips('雾还没散，那座镇子还去不了'))
    // The town is set without a tap, so the player can start at once.
    GameMgr.instance.mapId = SceneId.Town
    this.fitNarrowStage(this.contentView, this.bg)

    player.initFirstHints(player.IsFinishMonster && player.isplayHideFirst, true)
    // Gray is only a look here: the button still takes taps, and `chooseByTap` answers them with a
    // tip.
    this.monsterPattern_btn.gray = !player.isplayHideFirst
    // While the ghost side is locked, a saved ghost choice is passed over for the human side.
    this.choose(player.isplayHideFirst ? player.selPatternIndex : PatternType.HiderIII)
    if (player.IsFinishMonster) TrackEvent.onceTrackEvent('xs4')
    TrackEvent.trackEvent('xs5')
    engine.timer.once(GIFT_MS, this, () => {
      if (player.hasRoleSkin(SkinId.Guide)) return
      UIMgr.openUI(ViewTable.GetRewardView, { arr: [{ id: SkinId.Guide, num: 1 }] })
    })
  }

  /**
   * The lock is checked here and not in `choose`, so whoever calls `choose` directly must see to
   * it himself, as `onAwake` does.
   */
  private chooseByTap(pattern: PatternType): void {
    if (pattern === PatternType.CatcherIII && !PlayerData.instance.isplayHideFirst) {
      UIMgr.showTips('先提灯走过一夜，才能化身为鬼')
      return
    }
    playTap('seChooseCamp')
    this.choose(pattern)
  }

  private choose(pattern: PatternType): void {
    this.selPatternIndex = pattern
    const isGhost = pattern === PatternType.CatcherIII
    // Places in the pairs of `LOOKS`: 0 is chosen, 1 is not. For the ghost side `human` is 1 and
    // `ghost` is 0, which gives `camp_select_2.png` and `camp_select_3.png`.
    const [human, ghost] = isGhost ? [1, 0] : [0, 1]
    this.humanIcon.skin = LOOKS.human.icon[human] as string
    this.humanText.skin = LOOKS.human.text[human] as string
    this.humantext_bg.skin = LOOKS.floor[human] as string
    this.monsterIcon.skin = LOOKS.ghost.icon[ghost] as string
    this.monsterText.skin = LOOKS.ghost.text[ghost] as string
    this.monstertext_bg.skin = LOOKS.floor[ghost] as string

    // Who has never hunted is led there.
    const isNew = PlayerData.instance.MonsterHints.PatternSelectView
    // The hint moves with the choice: the first one shows while the human side is chosen, the
    // second once the ghost side is.
    showHint(this.Tips1, this.cAni1, isNew && !isGhost)
    showHint(this.Tips2, this.cAniTips2, isNew && isGhost)
  }

  private onBack(): void {
    playTap('seBack')
    changeScreen(this, ViewTable.EnterView, { cover: [300, 100], uncover: [300, 100] })
  }

  private onStart(): void {
    GameMgr.instance.changePattern(this.selPatternIndex)
    // The next visit opens on this side.
    PlayerData.instance.selPatternIndex = this.selPatternIndex
    changeScreen(this, ViewTable.ResLoadView, { cover: [100, 0], uncover: [100, 100] })
  }
}
