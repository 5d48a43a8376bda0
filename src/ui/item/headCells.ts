import { PlayerData } from '../../data/player/PlayerData'
import type { MonsterCfg, RoleCfg } from '../../data/tables/roles'
import { layout } from '../../engine/layout/layout'
import { monsterHeadIconItemLayout, selectHeadIconItemLayout } from '../layouts/headCellLayouts'

/** Who can be chosen, and his picture. */
interface HeadEntry<Cfg extends RoleCfg | MonsterCfg> {
  cfg: Readonly<Cfg>
  icon: string
}

/** The player owns what a tap on it shows, the first skin, or has it on trial. */
function isOpen({ skinID }: RoleCfg | MonsterCfg, trialIds: readonly number[]): boolean {
  const [first] = skinID as [number]
  return PlayerData.instance.hasSkin(first) || trialIds.includes(first)
}

/** A ghost in the list of the ghost select. */
export class MonsterHeadIconItem extends layout(monsterHeadIconItemLayout) {
  declare dataSource: HeadEntry<MonsterCfg>

  refreshLock(trialIds: readonly number[]): void {
    const { cfg, icon } = this.dataSource
    this.icon_img.skin = icon
    this.lock_img.visible = !isOpen(cfg, trialIds)
  }

  choose(isChosen: boolean): void {
    this.select_img.visible = isChosen
    this.floor_img.visible = !isChosen
  }
}

const LOCKED_ALPHA = 0.5

/** A human role in the list of the role select. */
export class SelectHeadIconItem extends layout(selectHeadIconItemLayout) {
  declare dataSource: HeadEntry<RoleCfg>
  /** Its place in the list. */
  index = 0

  refreshLock(trialIds: readonly number[]): void {
    const { cfg, icon } = this.dataSource
    const isLocked = !isOpen(cfg, trialIds)
    this.icon_img.skin = icon
    this.icon_img.alpha = isLocked ? LOCKED_ALPHA : 1
    this.lock_tag.visible = isLocked
  }

  switch_select(index: number): void {
    this.bg_box.visible = index === this.index
    this.floor_img.visible = index !== this.index
  }
}
