import { screen } from '../core/screen/UIBaseView'
import type { AnyClass } from '../engine/ClassRegistry'
import { layout } from '../engine/layout/layout'
import { Rocker } from './hud/Rocker'
import { DebugBtn } from './item/DebugBtn'
import { LevelIcon } from './item/LevelIcon'
import { blackMaskLayout } from './layouts/blackMaskLayout'
import { buttonGlowLayout } from './layouts/buttonGlowLayout'
import { changeRoleBtnLayout } from './layouts/changeRoleBtnLayout'
import {
  checkBtnLayout,
  doorBtnLayout,
  exHideBtnLayout,
  hideBtnLayout,
  installBtnLayout,
  pickBtnLayout,
  transferBtnLayout,
  treatBtnLayout,
} from './layouts/contextBtnLayouts'
import { cutFromBlackLayout } from './layouts/cutFromBlackLayout'
import { cutToBlackLayout } from './layouts/cutToBlackLayout'
import { mainSceneLayout } from './layouts/mainSceneLayout'
import { mapViewLayout } from './layouts/mapViewLayout'
import { pulseMaskLayout } from './layouts/pulseMaskLayout'
import { soakupProgressLayout } from './layouts/soakupProgressLayout'
import { struggleBoxLayout } from './layouts/struggleBoxLayout'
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
  'script/component/Rocker': Rocker,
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
  'ui.ani.DcBtn_efUI': layout(buttonGlowLayout),
  'ui.ani.MainSceneUI': layout(mainSceneLayout),
  'ui.ani.PulseMaskUI': layout(pulseMaskLayout),
  'ui.item.ChangeRoleBtnUI': layout(changeRoleBtnLayout),
  'ui.item.CheckBtnUI': layout(checkBtnLayout),
  'ui.item.ExHideBtnUI': layout(exHideBtnLayout),
  'ui.item.HideBtnUI': layout(hideBtnLayout),
  'ui.item.InstallBtnUI': layout(installBtnLayout),
  'ui.item.openDoorUI': layout(doorBtnLayout),
  'ui.item.PickBtnUI': layout(pickBtnLayout),
  'ui.item.ProBoxProUI': layout(soakupProgressLayout),
  'ui.item.StruggleBoxUI': layout(struggleBoxLayout),
  'ui.item.TransferBtnUI': layout(transferBtnLayout),
  'ui.item.TreatBtnUI': layout(treatBtnLayout),
  'ui.view.MapViewUI': screen(mapViewLayout),
}
