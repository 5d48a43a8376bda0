import { GlobalSetting } from '../../../core/GlobalSetting'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { platform } from '../../../data/channel/platform'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import { useItemTipViewLayout } from '../../layouts/useItemTipViewLayout'
import { showHint } from '../../showHint'
import { watchVideo } from '../watchVideo'
import { Granted, skinOfCard } from './SkinTrial'

/** Lets the player hunt as the ghost for one match. */
export const PASS_ID = 50

/** Before a player may refuse, on the channel that asks for it. */
const NO_CLOSE_MS = 2000
const BADGE_Y = 130
const RISE = 86

interface ItemData {
  /** The pass, or a card that lends a skin. */
  targetId: number
  /** With the pass: the ghost's skin, and for how many seconds it is lent. */
  goodsCfg?: number
  proCfg?: number
  suc?: (by: Granted) => void
}

/** Lends a skin, for a video. The first hunt asks for none. */
export class UseItemTipView extends screen(useItemTipViewLayout) {
  declare dataSource: ItemData

  override onAwake(): void {
    this.regClick(this.btn_close, this.onClose)
    this.regClick(this.btn_video, this.onVideo)
    // Who reads that a skin is locked taps to try it: the one would stand on the other.
    UIMgr.hideTips()
    this.initView()
  }

  private get isPass(): boolean {
    return this.dataSource.targetId === PASS_ID
  }

  private initView(): void {
    const { targetId } = this.dataSource
    if (this.isPass) {
      this.lab_itemName.text = '鬼王'
      showHint(this.Tips1, this.cAni1, PlayerData.instance.MonsterHints.SlectMonster)
    } else {
      this.lab_itemName.text = CfgMgr.instance.getSkinCfgById(skinOfCard(targetId)).name
      this.icon.skin = CfgMgr.instance.getGoodsImageUrlById(targetId)
    }
    if (platform.isFennet) this.insist()
  }

  private insist(): void {
    this.contentView.y -= RISE
    if (!GlobalSetting.getSwitch(this.isPass ? 'passTrialSwitch' : 'skinTrialSwitch')) return
    this.btn_close.visible = false
    this.VideoIcon.visible = true
    if (!this.isPass) this.VideoIcon.y = BADGE_Y
    engine.timer.once(NO_CLOSE_MS, this, () => {
      this.btn_close.visible = true
    })
  }

  private onVideo(): void {
    if (this.isPass && PlayerData.instance.IsFinishMonster) {
      this.grant()
      return
    }
    const begun = engine.wall.now
    watchVideo(this, (isComplete) => {
      if (!isComplete) return
      const { targetId } = this.dataSource
      PlayerData.instance.addProp(targetId, 1)
      // The video's time is not taken off the trials that run.
      if (!this.isPass) PlayerData.instance.shiftFreePlay(engine.wall.now - begun, skinOfCard(targetId))
      this.grant()
    })
  }

  private grant(): void {
    const { goodsCfg, proCfg, suc } = this.dataSource
    if (goodsCfg && proCfg) PlayerData.instance.setFreeToPlayRoleLimitTime(goodsCfg, proCfg)
    this.onClose()
    suc?.(Granted.Video)
  }

  private onClose(): void {
    UIMgr.closeUI(ViewTable.UseItemTipView)
  }
}
