/*
 * Shows the gains that a settlement record already carries: coins, caps, and two bars that climb
 * from the old total to the new one. The gains must be booked before the screen opens, since
 * onAwake reads them at once and pays nothing itself. Both buttons end in onNext, which pays the
 * level reward a second time if a video was watched to its end, then closes the screen.
 */
import { EventMgr } from '../../../core/EventMgr'
import { EventName } from '../../../core/names/EventName'
import { Music, SoundMgr } from '../../../core/SoundMgr'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { AdBridge } from '../../../data/channel/AdBridge'
import { platform } from '../../../data/channel/platform'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import type { DisplayNode } from '../../../engine/display/DisplayNode'
import type { Label } from '../../../engine/display/Label'
import type { SettlementRecord } from '../../../match/SettlementRecord'
import { payLevelReward } from '../../../match/saveMatch'
import { rankViewLayout } from '../../layouts/rankViewLayout'
import { watchVideo } from '../watchVideo'
import { climb } from './Climb'

const BAR_WIDTH = 331

/** What the match has brought the player. */
export class RankView extends screen(rankViewLayout) {
  static readonly shows = ['headIconiii/rc_1001.png']

  declare dataSource: SettlementRecord

  override onAwake(): void {
    this.regClick(this.btn_back, () => this.onNext(false))
    // A video that is broken off also leads on, just without the second payment.
    this.regClick(this.double, () => watchVideo(this, (isComplete) => this.onNext(isComplete)))
    this.fitNarrowStage(this.contentView)
    if (platform.isQuire) AdBridge.instance.showOpenAd()

    const { skin, exp, mastery, gold, cap } = this.dataSource.gains
    this.lab_acquire1.text = String(gold)
    this.lab_acquire2.text = String(cap)
    this.img_userHead.skin = PlayerData.instance.getHeadIconUrl()
    this.lab_userName.text = PlayerData.instance.nickName
    this.showExp(exp)
    this.img_role_icon.skin = CfgMgr.instance.getAwardIconUrl(skin)
    this.lab_skinName.text = CfgMgr.instance.getSkinCfgById(skin).name
    this.showProficiency(mastery)
  }

  /** The old level fills up before the new one begins. */
  private showExp([from, to]: readonly [number, number]): void {
    // The index of a row is shown as the level, so the order of the table counts.
    const levels = Object.values(CfgMgr.instance.getPlayerLevelCfg())
    const last = levels.length - 1
    // The end of a section belongs to the next level, unless isFull asks for the level just
    // completed. With a section from 200 to 250, a total of 250 reads 50/50 when full and
    // otherwise 0 of the next level. A total beyond the table stays on the last level.
    const levelAt = (total: number, isFull: boolean) => {
      const level = levels.findIndex(({ scoreSection: [, end] }) => total < end || (isFull && total === end))
      return level === -1 ? last : level
    }
    const final = levelAt(to, false)
    climb(this, [from, to], (total) => {
      // A full bar is shown just on the way. At rest the new level counts: a climb from 240 to 300
      // ends on 0 of the section that begins at 300.
      const level = levelAt(total, total < to && total > from)
      const [start, end] = levels[level]?.scoreSection ?? [0, 0]
      this.lab_userLv.text = String(level)
      this.img_lvUp.visible = level < final
      this.showBar(this.img_userLv_progress, this.lab_user_exp2, this.lab_user_exp1, {
        now: Math.min(total, end) - start,
        of: end - start,
        gain: to - from,
      })
    })
  }

  private showProficiency([from, to]: readonly [number, number]): void {
    // The rank is that of the final score, so title and scale stay the same during the climb. A
    // score of 0 is looked up as 1.
    const rank = CfgMgr.instance.getMasteryCfgByScore(Math.max(1, to))
    const end = rank?.scoreSection[1] ?? 0
    this.proficiency_text.text = rank?.leveTitle ?? ''
    climb(this, [from, to], (points) =>
      this.showBar(this.img_roleLv_progress, this.lab_role_exp2, this.lab_role_expAdd, {
        now: Math.min(points, end),
        of: end,
        gain: to - from,
      }),
    )
  }

  private showBar(
    bar: DisplayNode,
    count: Label,
    added: Label,
    { now, of, gain }: Record<'now' | 'of' | 'gain', number>,
  ) {
    bar.width = (now / of) * BAR_WIDTH
    count.text = `${now}/${of}`
    added.text = `(+${gain})`
    // Placed anew on each step, because the text of the count has just changed.
    added.x = count.x + count.width
  }

  private onNext(isDoubled: boolean): void {
    if (isDoubled) {
      // This equals the amounts on the labels as long as the level is the same: book adds the
      // experience before it reads the reward.
      payLevelReward()
      UIMgr.showTips(`银元 +${this.lab_acquire1.text}  道帽 +${this.lab_acquire2.text}`)
    }
    UIMgr.closeUI(ViewTable.RankView)
    SoundMgr.instance.playBGM(Music.Menus)
    PlayerData.instance.gamePassTimes++
    EventMgr.instance.event(EventName.RefresRankViewUI)
    if (platform.isQuire) AdBridge.instance.showInsertAd(0)
  }
}
