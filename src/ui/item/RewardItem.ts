import { CfgMgr } from '../../data/tables/CfgMgr'
import { GoodType } from '../../data/tables/goods'
import { layout } from '../../engine/layout/layout'
import { rewardItemLayout } from '../layouts/rewardItemLayout'

/** Shown by their name alone: there is only one of each. */
const SKINS: readonly number[] = [GoodType.roleSkin, GoodType.ghostSkin]
/** In the round frame of portraits. */
const FRAMED: readonly number[] = [...SKINS, GoodType.ghost, GoodType.roleChip, GoodType.ghostChip]
/** How large the picture is; those that are not listed are as the layout has them. */
const SCALES: Readonly<Record<number, number>> = {
  [GoodType.seasonal]: 1,
  [GoodType.element]: 1,
  [GoodType.currency]: 0.7,
}

/** One of the goods that the player gets. */
export class RewardItem extends layout(rewardItemLayout) {
  setItem(id: number, count: number): void {
    const { goodType, goodsName } = CfgMgr.instance.getGoodsCfgById(id)
    this.ani1.play()
    this.text_lab.text = SKINS.includes(goodType) ? goodsName : `${goodsName}×${count}`
    this.theObj.skin = pictureOf(id, goodType, count)
    this.theObj.scaleX = this.theObj.scaleY = SCALES[goodType] ?? this.theObj.scaleX
    this.imgIcon3.visible = true
    this.frame_img.visible = FRAMED.includes(goodType)
    this.bg1.visible = !this.frame_img.visible
  }

  /** It goes to its place. */
  recover(): void {
    this.ani1.stop()
    this.ani2.play()
  }
}

function pictureOf(id: number, goodType: number, count: number): string {
  return goodType === GoodType.currency
    ? CfgMgr.instance.getMoneyIconByIdUrl(id, count)
    : CfgMgr.instance.getGoodsImageUrlById(id)
}
