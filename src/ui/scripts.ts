import { screen } from '../core/UIBaseView'
import type { AnyClass } from '../engine/ClassRegistry'
import { layout } from '../engine/layout/layout'
import { DebugBtn } from './item/DebugBtn'
import { LevelIcon } from './item/LevelIcon'
import { blackMaskLayout } from './layouts/blackMaskLayout'
import { cutFromBlackLayout } from './layouts/cutFromBlackLayout'
import { cutToBlackLayout } from './layouts/cutToBlackLayout'
import { mainSceneLayout } from './layouts/mainSceneLayout'
import { mapViewLayout } from './layouts/mapViewLayout'
import { pulseMaskLayout } from './layouts/pulseMaskLayout'
import { AgeTipView } from './screens/AgeTipView'
import { EnterView } from './screens/EnterView'
import { GameView } from './screens/GameView'
import { GuideAgain } from './screens/GuideAgain'
import { LoadingView } from './screens/LoadingView'
import { LoadingView1 } from './screens/LoadingView1'
import { LogoView } from './screens/LogoView'
import { PrivacyDetailView } from './screens/PrivacyDetailView'
import { PrivacyView } from './screens/PrivacyView'
import { service } from './screens/service'

/** Screens, widgets and animations by the keys under which `ViewTable`, layouts and `UIMgr` name them. */
export const scripts: Readonly<Record<string, AnyClass>> = {
  'script/component/DebugBtn': DebugBtn,
  'script/component/LevelIcon': LevelIcon,
  'script/AgeTipView': AgeTipView,
  'script/EnterView': EnterView,
  'script/GameView': GameView,
  'script/GuideAgain': GuideAgain,
  'script/LoadingView': LoadingView,
  'script/LoadingView1': LoadingView1,
  'script/LogoView': LogoView,
  'script/PrivacyView': PrivacyView,
  'script/PrivacyView2': PrivacyDetailView,
  'script/service': service,

  'ui.ani.black_maskUI': layout(blackMaskLayout),
  'ui.ani.CutToBlackUI': layout(cutToBlackLayout),
  'ui.ani.CutToB_aniUI': layout(cutFromBlackLayout),
  'ui.ani.MainSceneUI': layout(mainSceneLayout),
  'ui.ani.PulseMaskUI': layout(pulseMaskLayout),
  'ui.view.MapViewUI': screen(mapViewLayout),
}
