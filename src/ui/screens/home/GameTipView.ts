/*
 * Shows the line that belongs to a tipId, and may have an ad follow it. The text is set first;
 * then, if the switch is on and the match allows an ad, the view uses up that permission, starts
 * the cooldown and sets a timer for the ad.
 */
import { GlobalSetting } from '../../../core/GlobalSetting'
import { GameTip } from '../../../core/names/HudTexts'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { AdBridge } from '../../../data/channel/AdBridge'
import { engine } from '../../../engine/engine'
import { GameMgr } from '../../../match/GameMgr'
import { gameTipViewLayout } from '../../layouts/gameTipViewLayout'

const AD_MS = 1000
const AD_KIND = 1

const TIPS: Readonly<Record<number, string>> = {
  [GameTip.Possessed]: '被附身的人成了你的傀儡，会替你去追其余的人。',
  [GameTip.Struck]: '人就在眼前。趁他背对着你，一击最重。',
  [GameTip.Grown]: '你化形了，更强，也不必再躲了。',
  [GameTip.SoulDevoured]: '吞下的孤魂化作恶业，攒够了就能再变强。',
  [GameTip.JewelTaken]: '灵珠离了莲台，阵眼就灭了。守在这里，他们会回来。',
  [GameTip.PedestalLit]: '点亮了一座。五座都亮，出口的法阵才会开。',
  [GameTip.SoulFreed]: '孤魂散了，留下的善业能点亮莲台。',
}

/** Says something about what has just happened in the match. */
export class GameTipView extends screen(gameTipViewLayout) {
  declare dataSource: { tipId: number }

  override onAwake(): void {
    this.regClick(this.sure_button, () => UIMgr.closeUI(ViewTable.GameTipView))
    // An id without a line keeps the text that the layout brought.
    this.tip_lab.text = TIPS[this.dataSource.tipId] ?? this.tip_lab.text
    const { instance: match } = GameMgr
    if (!GlobalSetting.getSwitch('yxcp') || !match.canShowInsert) return
    // Withdrawn now and not when the ad appears, or a second tip within that delay could ask for
    // another.
    match.canShowInsert = false
    match.startInsertCooldown()
    // Also when the tip is closed by then.
    engine.wall.once(AD_MS, AdBridge.instance, () => AdBridge.instance.showInsertAd(AD_KIND))
  }
}
