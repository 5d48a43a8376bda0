import { screen } from '../../core/screen/UIBaseView'
import type { ClassTable } from '../../engine/ClassRegistry'
import { layout } from '../../engine/layout/layout'
import { blackMaskLayout } from './blackMaskLayout'
import { buttonGlowLayout } from './buttonGlowLayout'
import { changeRoleBtnLayout } from './changeRoleBtnLayout'
import {
  checkBtnLayout,
  doorBtnLayout,
  exHideBtnLayout,
  hideBtnLayout,
  installBtnLayout,
  pickBtnLayout,
  transferBtnLayout,
  treatBtnLayout,
} from './contextBtnLayouts'
import { cutFromBlackLayout } from './cutFromBlackLayout'
import { cutToBlackLayout } from './cutToBlackLayout'
import { mainSceneLayout } from './mainSceneLayout'
import { mapViewLayout } from './mapViewLayout'
import { pulseMaskLayout } from './pulseMaskLayout'
import { soakupProgressLayout } from './soakupProgressLayout'
import { struggleBoxLayout } from './struggleBoxLayout'
import { tapFingerLayout } from './tapFingerLayout'

/** Widgets and animations that need no code of their own, by the keys under which layouts and screens name them. */
export const layouts: ClassTable = {
  'ui.ani.black_maskUI': layout(blackMaskLayout),
  'ui.ani.CutToBlackUI': layout(cutToBlackLayout),
  'ui.ani.CutToB_aniUI': layout(cutFromBlackLayout),
  'ui.ani.DcBtn_efUI': layout(buttonGlowLayout),
  'ui.ani.MainSceneUI': layout(mainSceneLayout),
  'ui.ani.PulseMaskUI': layout(pulseMaskLayout),
  'ui.ani.ShouZhi_aniUI': layout(tapFingerLayout),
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
