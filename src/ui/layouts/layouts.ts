/*
 * Turns layout records into classes and lists them under string keys, so that a layout can name
 * one as its runtime. Widgets and animations go through layout, the side and map views through
 * screen. The declaration at the end gives some of the same keys a type, and nothing ties the two
 * lists together, so a renamed key must be changed in both.
 */
import { screen } from '../../core/screen/UIBaseView'
import type { ClassTable } from '../../engine/ClassRegistry'
import type { View } from '../../engine/display/View'
import type { Members } from '../../engine/layout/LayoutRecord'
import { type LayoutObject, layout } from '../../engine/layout/layout'
import { blackMaskLayout } from './blackMaskLayout'
import { buttonGlowLayout } from './buttonGlowLayout'
import { blankItemLayout, castFloorAniLayout, roleIconNameLayout } from './cellLayouts'
import { cutFromBlackLayout } from './cutFromBlackLayout'
import { cutToBlackLayout } from './cutToBlackLayout'
import { mainSceneLayout } from './mainSceneLayout'
import { mapViewLayout } from './mapViewLayout'
import { nativeAdBoxLayout, nativeBannerLayout, nativeIconLayout } from './nativeAdLayouts'
import { pulseMaskLayout } from './pulseMaskLayout'
import { startCountdownLayout } from './startCountdownLayout'
import { tapFingerLayout } from './tapFingerLayout'

/** Widgets and animations that need no code of their own, by the keys under which layouts and screens name them. */
export const layouts: ClassTable = {
  'ui.ani.black_maskUI': layout(blackMaskLayout),
  'ui.ani.CastFloorAniUI': layout(castFloorAniLayout),
  'ui.ani.CutToBlackUI': layout(cutToBlackLayout),
  'ui.ani.CutToB_aniUI': layout(cutFromBlackLayout),
  'ui.ani.DcBtn_efUI': layout(buttonGlowLayout),
  'ui.ani.MainSceneUI': layout(mainSceneLayout),
  'ui.ani.PromptMaskUI': layout(pulseMaskLayout('gameiii/game_zhe_qing.png')),
  'ui.ani.PulseMaskUI': layout(pulseMaskLayout('gameiii/game_zhe_hong.png')),
  'ui.ani.ShouZhi_aniUI': layout(tapFingerLayout),
  'ui.ani.StartCountdownUI': layout(startCountdownLayout),
  'ui.item.BlankItemUI': layout(blankItemLayout),
  'ui.item.PromptMaskUI': layout(pulseMaskLayout('gameiii/game_zhe_qing.png')),
  'ui.item.RoleIconNameUI': layout(roleIconNameLayout),
  'ui.side.NativeAdBoxUI': screen(nativeAdBoxLayout),
  'ui.side.NativeBannerUI': screen(nativeBannerLayout),
  'ui.side.NativeIconUI': screen(nativeIconLayout),
  'ui.view.MapViewUI': screen(mapViewLayout),
}

/**
 * The parameter Record hides the built-in type of that name here. Members adds what the given
 * layout declares to the common View and LayoutObject.
 */
type Made<Record> = View & LayoutObject & Members<Record>

/**
 * Merges into the interface of that module for type checking only; it adds nothing at run time.
 */
declare module '../../engine/layout/LayoutRecord' {
  // pulseMaskLayout is a function, so its entries use ReturnType, where the others take the type
  // of the record itself.
  interface RuntimeClasses {
    'ui.ani.black_maskUI': Made<typeof blackMaskLayout>
    'ui.ani.DcBtn_efUI': Made<typeof buttonGlowLayout>
    'ui.ani.PromptMaskUI': Made<ReturnType<typeof pulseMaskLayout>>
    'ui.ani.PulseMaskUI': Made<ReturnType<typeof pulseMaskLayout>>
    'ui.ani.ShouZhi_aniUI': Made<typeof tapFingerLayout>
    'ui.ani.StartCountdownUI': Made<typeof startCountdownLayout>
  }
}
