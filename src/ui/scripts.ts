import type { AnyClass } from '../engine/ClassRegistry'
import { GuideAgain } from './GuideAgain'
import { DebugBtn } from './item/DebugBtn'
import { LevelIcon } from './item/LevelIcon'
import { service } from './service'

/** Screens, widgets and animations by the keys under which `ViewTable`, layouts and `UIMgr` name them. */
export const scripts: Readonly<Record<string, AnyClass>> = {
  'script/component/DebugBtn': DebugBtn,
  'script/component/LevelIcon': LevelIcon,
  'script/GuideAgain': GuideAgain,
  'script/service': service,
}
