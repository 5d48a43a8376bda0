/*
 * Shows the title, starts loading ahead after a second and wires the buttons. Whether
 * guideWinTimes is 0 decides the start text, the target of the start button and what is loaded
 * first. startGuide and enterGame both log in and then hand over to the next screen, the one
 * through the tutorial's own starter, the other through changeScreen.
 */
import { SceneId, SkinId } from '../../../core/names/Ids'
import { playTap } from '../../../core/playTap'
import { Music, SoundMgr } from '../../../core/SoundMgr'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { platform } from '../../../data/channel/platform'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import type { LoadItem } from '../../../engine/Loader'
import { changeScreen } from '../../changeScreen'
import { enterViewLayout } from '../../layouts/enterViewLayout'
import { picturesOf } from '../../picturesOf'
import { matchEffects, ResLoader } from '../../ResLoader'
import { startGuide } from '../load/GpMatchView'
import { logIn } from './logIn'

/** The title appears without anything else to do. */
const REST_MS = 1000

/** The title. From here a new player goes to the tutorial and everybody else to the choice of a side. */
export class EnterView extends screen(enterViewLayout) {
  static readonly shows = [ViewTable.SetView.class, ViewTable.AgeTipView.class, ViewTable.PrivacyView2.class]

  override onAwake(): void {
    this.fitNarrowStage(this.box_content)
    this.keepClearOfNotch(this.box_content)
    this.addEvent()
    SoundMgr.instance.playBGM(Music.Title)
    if (this.isFirstRun) TrackEvent.onceTrackEvent('xs2')
    engine.timer.once(REST_MS, this, this.loadAhead)
    this.box_notice.visible = platform.isQuire
  }

  /** The town comes while the player looks at the title; for a new one, while he plays the tutorial. */
  private loadAhead(): void {
    const { instance: cfgMgr } = CfgMgr
    const skin: LoadItem = { url: cfgMgr.getSkinModelUrl(PlayerData.instance.curSkin), type: 'prefab' }
    const tutorial = [
      ...picturesOf(ViewTable.GpMatchView),
      ...cfgMgr.getSceneLoadList(SceneId.Guide),
      ...picturesOf(ViewTable.GameView),
    ]
    // A new player's list begins with what the tutorial needs, skin and effects included. These
    // two come again behind the town, so his list holds them twice.
    ResLoader.instance.loadCommonRes([
      ...(this.isFirstRun ? [...tutorial, skin, ...matchEffects()] : []),
      ...picturesOf(ViewTable.PatternSelectView),
      ...cfgMgr.getSceneLoadList(SceneId.Town),
      skin,
      ...matchEffects(),
    ])
  }

  private get isFirstRun(): boolean {
    // Asked anew at each use, but the start button keeps the handler that was chosen when the
    // title opened.
    return PlayerData.instance.guideWinTimes === 0
  }

  private addEvent(): void {
    if (this.isFirstRun) this.start_img.skin = 'EnterUI/start_text_2.png'
    this.regClick(this.start_btn, this.isFirstRun ? this.startGuide : this.enterGame)
    // Registering again must replace the handler of the start button, not add to it, or the
    // tutorial would start as well. For a player who is not new this changes nothing.
    this.regClick(this.guidebox, () => this.regClick(this.start_btn, this.enterGame))
    this.regClick(this.set_btn, () => UIMgr.openUI(ViewTable.SetView))
    this.regClick(this.btn_ageTip, () => UIMgr.openUI(ViewTable.AgeTipView))
    // Type 0 is the privacy policy, type 1 below the user agreement.
    this.regClick(this.privacy_btn, () => UIMgr.openUI(ViewTable.PrivacyView2, { type: 0 }))
    this.regClick(this.user_btn, () => UIMgr.openUI(ViewTable.PrivacyView2, { type: 1 }))
  }

  /** The tutorial is played with a skin of its own. */
  private startGuide(): void {
    logIn()
    TrackEvent.onceTrackEvent('xs21')
    // The bare name is the imported function, not this method, so nothing calls itself. The guide
    // skin ends up as both the current and the tried skin, without becoming the player's own.
    startGuide(this, SkinId.Guide, SkinId.Guide)
  }

  private enterGame(): void {
    logIn()
    playTap('seStart')
    // book sets this flag on either side, so the event belongs to players who have no booked match
    // yet.
    if (!PlayerData.instance.isplayHideFirst) TrackEvent.onceTrackEvent('xs3')
    changeScreen(this, ViewTable.PatternSelectView, {
      data: { isEnter: true },
      cover: [300, 100],
      uncover: [300, 100],
      between: () => SoundMgr.instance.playBGM(Music.Menus),
    })
  }
}
