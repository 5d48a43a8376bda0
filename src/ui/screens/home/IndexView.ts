/*
 * Shows the player's name, level and progress and leads on to the guide or to the choice of
 * pattern. Whether the guide has been won yet decides the rest: on a first run the guide box is
 * clickable and a finger points the way, otherwise missing gifts are offered shortly after
 * opening. The card is filled on opening and again on each REFRESH_PLAYER_INFO.
 */
import { EventName } from '../../../core/names/EventName'
import { SkinId } from '../../../core/names/Ids'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import type { Reward } from '../../../match/rollRewards'
import { changeScreen } from '../../changeScreen'
import { indexViewLayout } from '../../layouts/indexViewLayout'
import { showHint } from '../../showHint'

const GIFT_MS = 100

/** The player's card, and gifts for who has played before. No way leads here: it opens through its entry. */
export class IndexView extends screen(indexViewLayout) {
  static readonly shows = [ViewTable.GetRewardView.class, ViewTable.AgeTipView.class]

  declare dataSource: { destroyCallback?: () => void } | undefined

  override onAwake(): void {
    // Only one of the two boxes gets the click, settled when the view opens.
    this.regClick(this.isFirstRun ? this.box_guideClick : this.box_enterPattern, this.onEnter)
    this.regClick(this.btn_ageTip, () => UIMgr.openUI(ViewTable.AgeTipView))
    this.regClick(this.privacy_btn, () => UIMgr.openUI(ViewTable.PrivacyView2, { type: 0 }))
    this.regClick(this.user_btn, () => UIMgr.openUI(ViewTable.PrivacyView2, { type: 1 }))
    this.fitNarrowStage(this.box_content, this.bg)
    this.keepClearOfNotch(this.box_content)

    this.regEvent(EventName.REFRESH_PLAYER_INFO, this.refreshPlayer)
    this.refreshPlayer()
    showHint(this.box_guide, this.guideFinger, this.isFirstRun)
    if (this.isFirstRun) return
    this.ani1.stop()
    engine.timer.once(GIFT_MS, this, this.giveGifts)
  }

  /**
   * Worked out anew on each use, so onEnter goes by the wins at the time of the tap.
   */
  private get isFirstRun(): boolean {
    return PlayerData.instance.guideWinTimes === 0
  }

  private onEnter(): void {
    changeScreen(this, this.isFirstRun ? ViewTable.GuideSelectRoleView : ViewTable.PatternSelectView, {
      cover: [300, 100],
      uncover: [300, 100],
    })
  }

  /**
   * Hands the reward view what the player still lacks and adds nothing to the player itself. When
   * all gifts are owned, no view opens.
   */
  private giveGifts(): void {
    const { instance: player } = PlayerData
    const { noviceGuide_rewardBoss } = CfgMgr.instance.getGlobalCfg()
    const ghosts = noviceGuide_rewardBoss.value.filter((skin) => !player.hasMonsterSkin(skin))
    const humans = player.hasRoleSkin(SkinId.Guide) ? [] : [SkinId.Guide]
    const arr = [...ghosts, ...humans].map((id): Reward => ({ id, num: 1 }))
    if (arr.length > 0) UIMgr.openUI(ViewTable.GetRewardView, { arr })
  }

  private refreshPlayer(): void {
    const { instance: player } = PlayerData
    const [gained, whole] = player.getLevelProgress()
    this.playeName.text = player.nickName
    this.playerLevel.text = `lv.${player.getPlayerLevel()}`
    this.expText.text = `${gained}/${whole}`
    // With 30 of 120 gained and a box 200 wide, the bar becomes 30 / 120 * 200 = 50 wide.
    this.ExpProgress.width = (gained / whole) * this.expBarBox.width
    this.playerHead.skin = player.getHeadIconUrl()
  }

  /**
   * The view may have been opened without data or without a callback, and then nothing is called.
   */
  override onDestroy(): void {
    this.dataSource?.destroyCallback?.()
  }
}
