/*
 * Shows the player's gold and diamonds in counters that follow `PlayerData`. Each box listens for
 * its own event and then reads the whole amount anew, so the event need not carry it.
 * `CurrencyItem` holds one of each.
 */
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { UIBaseView } from '../../core/screen/UIBaseView'
import { PlayerData } from '../../data/player/PlayerData'
import { layout } from '../../engine/layout/layout'
import { currencyItemLayout, diamondBoxLayout, goldBoxLayout } from '../layouts/currencyLayouts'

export class GoldBox extends layout(goldBoxLayout) {
  override onAwake(): void {
    EventMgr.instance.on(EventName.RefreshGold, this, this.onRefreshTxt)
    // The event tells of later changes only; without this call the layout's own text would stand
    // until the first one.
    this.onRefreshTxt()
  }

  override onDestroy(): void {
    // Ends what `onAwake` began, so that the event no longer reaches a destroyed box.
    EventMgr.instance.offAllCaller(this)
  }

  private onRefreshTxt(): void {
    this.gold_txt.text = String(PlayerData.instance.gold)
  }
}

export class DiamondBox extends layout(diamondBoxLayout) {
  override onAwake(): void {
    EventMgr.instance.on(EventName.RefreshDiamond, this, this.onRefreshTxt)
    this.onRefreshTxt()
  }

  override onDestroy(): void {
    EventMgr.instance.offAllCaller(this)
  }

  private onRefreshTxt(): void {
    this.diamond_txt.text = String(PlayerData.instance.diamond)
  }
}

/** Both in a row. Nothing is sold yet: a tap is felt, and leads nowhere. */
export class CurrencyItem extends layout(currencyItemLayout, UIBaseView) {
  override onAwake(): void {
    this.regClick(this.goldBox, () => {})
    this.regClick(this.diamondBox, () => {})
  }
}

declare module '../../engine/layout/LayoutRecord' {
  // The prefixes differ, `script/item` for gold and `script/component` for diamonds, and have to
  // match the keys in `items.ts`.
  interface RuntimeClasses {
    'script/item/GoldBox': GoldBox
    'script/component/DiamondBox': DiamondBox
    'script/item/CurrencyItem': CurrencyItem
  }
}
