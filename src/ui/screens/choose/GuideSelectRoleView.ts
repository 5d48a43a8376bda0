/*
 * Shows one card for each skin of a configured list and starts the tutorial in the skin whose card
 * is turned up. Waking fills the cards and chooses the first; a tap then turns the old card down
 * and the new one up by fades that can be interrupted.
 */
import { screen } from '../../../core/screen/UIBaseView'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import type { Image } from '../../../engine/display/Image'
import type { Label } from '../../../engine/display/Label'
import { engine } from '../../../engine/engine'
import { guideSelectRoleViewLayout } from '../../layouts/guideSelectRoleViewLayout'
import { startGuide } from '../load/GpMatchView'

const FADE_MS = 500
const DROP_MS = 200
/** The panel hangs there, and higher up while its card is not chosen. */
const PANEL_Y = 294
const RAISED_Y = 214

interface Card {
  button: Image
  dark: Image
  shine: Image
  light: Image
  info: Image
  profession: Label
  name: Label
}

/** The tutorial in a skin of the player's choice. No way leads here: it opens through its entry. */
export class GuideSelectRoleView extends screen(guideSelectRoleViewLayout) {
  static readonly shows = ['headIconiii/rs_1001.png']

  /**
   * An index into `skins`, not a skin id; -1 until the first card is chosen.
   */
  private selId = -1
  private skins: readonly number[] = []

  override onAwake(): void {
    this.regClick(this.btn_start, () => startGuide(this, this.skins[this.selId] as number))
    this.fitNarrowStage(this.contentView, this.bg)
    this.skins = CfgMgr.instance.getGlobalCfg().noviceGuide_roleExperience.value
    for (const [i, id] of this.skins.entries()) {
      const { button, dark, shine, profession, name } = this.cardOf(i)
      const { roleID, name: skinName } = CfgMgr.instance.getSkinRoleCfgById(id)
      // Two of them are no role of the town yet.
      profession.text = CfgMgr.instance.getRoleCfgById(roleID)?.profession ?? ''
      name.text = skinName
      dark.skin = CfgMgr.instance.getSkinRolePortraitUrl(id)
      shine.skin = CfgMgr.instance.getSkinRoleSkinIconUrl(id)
      dark.gray = true
      this.regClick(button, this.onSelSkin, false, undefined, [i])
    }
    this.onSelSkin(0)
  }

  private cardOf(index: number): Card {
    // Layout members count from 1, so index 0 reads `rb1`, `dark1` and so on. The cast hides a
    // missing one: a longer skin list needs more members in the layout.
    const member = <T>(name: string) => (this as unknown as Record<string, T>)[`${name}${index + 1}`] as T
    return {
      button: member('rb'),
      dark: member('dark'),
      shine: member('shine'),
      light: member('light'),
      info: member('info'),
      profession: member('profesion_txt'),
      name: member('name_txt'),
    }
  }

  private onSelSkin(index: number): void {
    if (index === this.selId) return
    if (this.selId >= 0) turn(this.cardOf(this.selId), false)
    this.selId = index
    turn(this.cardOf(index), true)
  }
}

function turn({ dark, shine, light, info }: Card, isChosen: boolean): void {
  fade(shine, isChosen)
  fade(light, isChosen)
  fade(dark, !isChosen)
  // Only a hidden panel is put at its starting height, so a chosen one drops from 214 to 294. One
  // that still fades goes on from where it is.
  if (!info.visible) info.y = isChosen ? RAISED_Y : PANEL_Y
  fade(info, isChosen, isChosen ? DROP_MS : FADE_MS)
  // Has to follow the fade of `info`, which clears the tweens of that node first.
  engine.tweens.to(info, { y: isChosen ? PANEL_Y : RAISED_Y }, isChosen ? DROP_MS : FADE_MS)
}

function fade(node: Image, isIn: boolean, ms = FADE_MS): void {
  engine.tweens.clear(node)
  // A node that is still fading keeps its alpha, so quick taps cause no jump.
  if (!node.visible) node.alpha = 0
  node.visible = true
  const complete = () => {
    node.visible = isIn
  }
  engine.tweens.to(node, { alpha: isIn ? 1 : 0 }, ms, { complete })
}
