import type { ClassTable } from '../../engine/ClassRegistry'
import { CurrencyItem, DiamondBox, GoldBox } from './currencies'
import { MonsterHeadIconItem, SelectHeadIconItem } from './headCells'
import { LevelIcon } from './LevelIcon'
import { RewardItem } from './RewardItem'

/** Cells and counters of the menus by the keys under which layouts and screens name them. */
export const items: ClassTable = {
  'script/component/DiamondBox': DiamondBox,
  'script/component/LevelIcon': LevelIcon,
  'script/item/CurrencyItem': CurrencyItem,
  'script/item/GoldBox': GoldBox,
  'script/item/MonsterHeadIconItem': MonsterHeadIconItem,
  'script/item/RewardItem': RewardItem,
  'script/item/SelectHeadIconItem': SelectHeadIconItem,
}
