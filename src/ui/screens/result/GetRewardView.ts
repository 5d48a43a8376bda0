/*
 * Credits a list of rewards to the player and then reveals them one by one. `onAwake` runs `grant`
 * over the list first and passes what it answers to `reveal`, so the cells show what was really
 * credited, such as a price in place of a skin already owned. `setItems` adds a cell and lays out
 * the whole row anew. The button that leads out appears after the last reward.
 */
import { EventMgr } from '../../../core/EventMgr'
import { EventName } from '../../../core/names/EventName'
import { SoundMgr } from '../../../core/SoundMgr'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { Utils } from '../../../core/Utils'
import { platform } from '../../../data/channel/platform'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { GoodType } from '../../../data/tables/goods'
import { engine } from '../../../engine/engine'
import type { Reward } from '../../../match/rollRewards'
import { RewardItem } from '../../item/RewardItem'
import { getRewardViewLayout } from '../../layouts/getRewardViewLayout'

const NEXT_MS = 600
const RISE = -130

/** From so many cells on: the room for each, and its size. */
const ROWS = [
  { from: 10, room: 100, scale: 0.5 },
  { from: 7, room: 140, scale: 0.7 },
  { from: 0, room: 200, scale: 1 },
]

const COINS = 1
const CRYSTALS = 2
const CHIPS = 4
const CHESTS: readonly number[] = [901001, 901002, 901003]

const REPLACED = '已经没有可以获得的记忆碎片了，改为获取替代奖品~'

interface RewardData {
  arr: readonly Reward[]
  closeCallback?: () => void
  destroyCallback?: () => void
  isTreasure?: boolean
}

/** Gives the player goods, all at once, and shows them one after the other. */
export class GetRewardView extends screen(getRewardViewLayout) {
  static readonly shows = ['script/item/RewardItem', 'headIconiii/rc_1001.png', 'goodsIconiii/coin_1.png']

  declare dataSource: RewardData | undefined
  private readonly cells: RewardItem[] = []

  override onAwake(): void {
    this.regClick(this.sure_btn, this.onExit)
    const { arr = [] } = this.dataSource ?? {}
    if (arr.length === 0) {
      // Nothing to give: `onExit` is not reached this way, so `closeCallback` is not called.
      UIMgr.closeUI(ViewTable.GetRewardView)
      return
    }
    if (platform.isFennet) this.contentView.centerY = RISE
    // Credited before anything is shown, so the goods do not depend on the reveal running to its
    // end. The event follows, so that its listeners read the new amounts.
    const given = arr.map(grant)
    EventMgr.instance.event(EventName.REFRESH_PLAYER_INFO)
    engine.timer.sequence(this, () => this.reveal(given))
  }

  private async reveal(given: readonly Reward[]): Promise<void> {
    for (const { id, num, tip } of given) {
      if (tip) UIMgr.showTips(REPLACED)
      this.setItems(id, num)
      // Three rewards take 1800 ms before the button appears.
      await engine.timer.wait(NEXT_MS, this)
      this.cells.at(-1)?.recover()
    }
    this.sure_btn.visible = true
    this.touchBox.visible = false
  }

  private setItems(id: number, num: number): void {
    if (!this.dataSource?.isTreasure) {
      SoundMgr.instance.playSoundByName('seReward')
      if (isSkin(id)) SoundMgr.instance.playSoundByName('seRewardSkin')
    }
    const cell = this.box_items.addChild(new RewardItem())
    cell.setItem(id, num)
    const count = this.cells.push(cell)
    // The first match counts, so `ROWS` must run from the largest number down, and its 0 makes
    // sure that one is found.
    const { room, scale } = ROWS.find(({ from }) => count >= from) as (typeof ROWS)[number]
    for (const [i, each] of this.cells.entries()) {
      each.scaleX = each.scaleY = scale
      // Centres the row: three cells stand at -200, 0 and 200, seven at -420 to 420 in steps of
      // 140.
      each.centerX = room * (i - (count - 1) / 2)
      each.centerY = 0
    }
  }

  private onExit(): void {
    Utils.banClickSound = false
    const { closeCallback } = this.dataSource ?? {}
    UIMgr.closeUI(ViewTable.GetRewardView)
    if (PlayerData.instance.guideWinTimes === 1) {
      TrackEvent.onceTrackEvent('guideReward')
      // Moves on from 1, so the event is not tracked again on the next reward. The value stays
      // above 0, which `ResLoadView` takes as having played.
      PlayerData.instance.guideWinTimes = 2
    }
    closeCallback?.()
  }

  override onDestroy(): void {
    this.dataSource?.destroyCallback?.()
  }
}

function isSkin(id: number): boolean {
  const { goodType } = CfgMgr.instance.getGoodsCfgById(id)
  return goodType === GoodType.roleSkin || goodType === GoodType.ghostSkin
}

/** Answers what the player has really got: instead of a skin that he owns already, its price. */
function grant(reward: Reward): Reward {
  const { id, num } = reward
  const { instance: player } = PlayerData
  // Rewards are granted in turn, so each is judged by what the ones before it have added.
  if (isSkin(id) && player.hasSkin(id)) {
    const { repeatGainDecomposeToId, coinPrice, diamondPrice } = CfgMgr.instance.getGoodsCfgById(id)
    const isCoins = repeatGainDecomposeToId[0] === COINS
    // An owned skin with `repeatGainDecomposeToId` starting with 1 and a `coinPrice` of 500
    // becomes 500 of good 1. The second call ends the matter as long as goods 1 and 2 are not
    // skins themselves. `tip` is carried over.
    return grant({ ...reward, id: isCoins ? COINS : CRYSTALS, num: isCoins ? coinPrice : diamondPrice })
  }
  if (id === COINS) player.gold += num
  else if (id === CRYSTALS) player.diamond += num
  else if (id === CHIPS) player.jetton += num
  else if (!isSkin(id)) player.addProp(id, num)
  else if (CfgMgr.instance.getSkinRoleCfgById(id)) player.addRoleSkin(id)
  else player.addMonsterSkin(id)
  if (CHESTS.includes(id)) EventMgr.instance.event(EventName.BoxRewardAdded)
  return reward
}
