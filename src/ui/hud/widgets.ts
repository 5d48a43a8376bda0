/*
 * Ties the keys by which layouts name a runtime class to the classes, once as types for the
 * compiler and once as a table for the running program. The table takes three keys as they are
 * written, then those that `buttons` brings, then the names of the long list with
 * `script/component/` put before them, so `Pie` is found as `script/component/Pie`. Those names
 * are the imported identifiers themselves: renaming one here changes its key, and layouts that use
 * the old key no longer match. Where two parts have the same key, the later one wins.
 */
import type { ClassTable } from '../../engine/ClassRegistry'
import { BuffIconBox } from './boxes/BuffIconBox'
import { GuideModeBox } from './boxes/GuideModeBox'
import { ItemSlot } from './boxes/ItemSlot'
import { JewelBox } from './boxes/JewelBox'
import { PropBox } from './boxes/PropBox'
import { RiseKarmaBox } from './boxes/RiseKarmaBox'
import { SkillBoxs } from './boxes/SkillBoxs'
import { SoakupProgress } from './boxes/SoakupProgress'
import { StruggleBox } from './boxes/StruggleBox'
import { soulTip } from './boxes/soulTip'
import { buttons } from './buttons/buttons'
import { DoorBtn } from './buttons/DoorBtn'
import { DebugBtn } from './debug/DebugBtn'
import { DebugCheatBox } from './debug/DebugCheatBox'
import { TotalDeBugBtn } from './debug/TotalDeBugBtn'
import { FailGameView } from './FailGameView'
import { GameMsgBox } from './feed/GameMsgBox'
import { GameView } from './GameView'
import { GuideView } from './GuideView'
import { Pie } from './Pie'
import { Rocker } from './Rocker'
import { CallMonsterItem } from './signs/CallMonsterItem'
import { CircleHeadIconContainer, CircleHeadIconContainer1 } from './signs/CircleHeadIconContainer'
import { HeadSign } from './signs/HeadSign'
import { BarHeadSlot, HeadSlot } from './signs/HeadSlot'
import { LifeBar } from './signs/LifeBar'
import { LifeRing } from './signs/LifeRing'
import { MonstLife } from './signs/MonstLife'
import { RoleindicationView } from './signs/RoleindicationView'
import { TargetIndicator } from './signs/TargetIndicator'
import { TipIconindicationView } from './signs/TipIconindicationView'

/**
 * Exists for the compiler alone and registers nothing: a class also needs its entry in `widgets`
 * to be found at run time. The two lists are kept in step by hand, and the table may hold more, as
 * it does with `LifeBar` and `MonstLife`. These types let a node with a `runtime` be used as its
 * class, as when the `boss` sign of `TipIconindicationView` is passed on as a `HeadSign`.
 */
declare module '../../engine/layout/LayoutRecord' {
  // Merges with the declarations of the same interface elsewhere, such as the one in
  // `currencies.ts`, so each adds its own keys. A key that is declared twice must have the same
  // type both times.
  interface RuntimeClasses {
    'script/GuideView': GuideView
    'script/component/BarHeadSlot': BarHeadSlot
    'script/component/BuffIconBox': BuffIconBox
    'script/component/CircleHeadIconContainer': CircleHeadIconContainer
    'script/component/DebugBtn': DebugBtn
    'script/component/DebugCheatBox': DebugCheatBox
    'script/component/DoorBtn': DoorBtn
    'script/component/FailGameView': FailGameView
    'script/component/GameMsgBox': GameMsgBox
    'script/component/GuideModeBox': GuideModeBox
    'script/component/HeadSign': HeadSign
    'script/component/HeadSlot': HeadSlot
    'script/component/ItemSlot': ItemSlot
    'script/component/JewelBox': JewelBox
    'script/component/LifeRing': LifeRing
    'script/component/Pie': Pie
    'script/component/PropBox': PropBox
    'script/component/RiseKarmaBox': RiseKarmaBox
    'script/component/Rocker': Rocker
    'script/component/SkillBoxs': SkillBoxs
    'script/component/SoakupProgress': SoakupProgress
    'script/component/StruggleBox': StruggleBox
    'script/component/TargetIndicator': TargetIndicator
    'script/component/TipIconindicationView': TipIconindicationView
    'script/component/TotalDeBugBtn': TotalDeBugBtn
    'script/component/soulTip': soulTip
    'script/item/RoleindicationView': RoleindicationView
  }
}

/** The HUD and its widgets by the keys under which layouts and `ViewTable` name them. */
export const widgets: ClassTable = {
  'script/GameView': GameView,
  'script/GuideView': GuideView,
  'script/item/RoleindicationView': RoleindicationView,
  ...buttons,
  ...Object.fromEntries(
    Object.entries({
      BarHeadSlot,
      BuffIconBox,
      CallMonsterItem,
      CircleHeadIconContainer,
      CircleHeadIconContainer1,
      DebugBtn,
      DebugCheatBox,
      DoorBtn,
      FailGameView,
      GameMsgBox,
      GuideModeBox,
      HeadSign,
      HeadSlot,
      ItemSlot,
      JewelBox,
      LifeBar,
      LifeRing,
      MonstLife,
      Pie,
      PropBox,
      RiseKarmaBox,
      Rocker,
      SkillBoxs,
      SoakupProgress,
      soulTip,
      StruggleBox,
      TargetIndicator,
      TipIconindicationView,
      TotalDeBugBtn,
    }).map(([name, made]) => [`script/component/${name}`, made]),
  ),
}
