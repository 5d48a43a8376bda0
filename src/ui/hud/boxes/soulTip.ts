/*
 * Shows karma as a bar with an icon, and on a tap writes for a while what that karma is worth.
 * `setLook` picks the pictures for the player's side, while `fill` and `empty` move the bar; the
 * caller supplies the share. The numbers come from the role and the global config at the moment of
 * the tap, not from the bar. `init` must run first, as it binds the tap and hands over the way to
 * the role.
 */
import { FirstHint } from '../../../core/names/HudTexts'
import { PatternType } from '../../../core/names/MatchEnums'
import { GameIconDir } from '../../../core/names/ResDir'
import { Utils } from '../../../core/Utils'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import type { MapMgr } from '../../../world/MapMgr'

/** The bar grows from the middle, where the icon hides as much of it. */
const EMPTY = 45
const FULL = 504
const FILL_MS = 2000
const NUMBER_MS = 3000
const HINTS = [FirstHint.Karma, FirstHint.EvilKarma]
const MIDDLE = { x: 277, y: 15, anchorX: 0.5, anchorY: 0.5 } as const

const soulTipLayout = {
  type: 'View',
  props: { width: 555, height: 30, visible: false },
  child: [
    { type: 'Image', props: { var: 'back', ...MIDDLE, skin: 'gameiii/game_boss_energy_floor.png' } },
    {
      type: 'Image',
      props: {
        var: 'energy',
        ...MIDDLE,
        skin: 'gameiii/game_boss_energy_2 .png',
        sizeGrid: '0,18,0,18',
        width: EMPTY,
        height: 19,
      },
    },
    // A thumb finds it below the choices of the key spirit.
    {
      type: 'Box',
      props: { var: 'centre', ...MIDDLE, width: 84, height: 84, y: 35 },
      child: [
        {
          type: 'Image',
          props: { var: 'icon', centerX: 0, centerY: -20, skin: 'gameiii/game_boss_energy_icon.png' },
        },
      ],
    },
    {
      type: 'Label',
      props: {
        var: 'numLab',
        width: 308,
        height: 32,
        x: 392,
        y: -36,
        fontSize: 25,
        color: '#ffe398',
        stroke: 2,
        strokeColor: '#05080b',
        valign: 'middle',
        visible: false,
      },
    },
  ],
} as const satisfies LayoutRecord

/** The karma that the player's role has. A tap tells what it does for him. */
export class soulTip extends layout(soulTipLayout) {
  /**
   * The role is looked up through this at each tap, so it may be absent or change in between.
   */
  private mapMgr: MapMgr | null = null

  init(mapMgr: MapMgr): void {
    this.mapMgr = mapMgr
    this.numLab.visible = false
    Utils.addClick3(this.centre, this.onCentreClick, this)
  }

  setLook(pattern: PatternType): void {
    // Both sets of pictures differ only in this prefix. The blank before `.png` below is also in
    // the layout's skin.
    const side =
      GameIconDir + (pattern === PatternType.CatcherIII ? 'game_boss_energy_' : 'game_role_energy_')
    this.back.skin = `${side}floor.png`
    this.energy.skin = `${side}2 .png`
    this.icon.skin = `${side}icon.png`
  }

  empty(): void {
    // A fill still under way would otherwise widen the bar again.
    engine.tweens.clear(this.energy)
    this.energy.width = EMPTY
  }

  fill(share: number): void {
    engine.tweens.clear(this.energy)
    // Shares outside 0 to 1 are held at the ends; 0.5 gives 45 + 459 * 0.5 = 274.5. The time is
    // the same however far the bar has to go.
    engine.tweens.to(this.energy, { width: EMPTY + (FULL - EMPTY) * Utils.Clamp01(share) }, FILL_MS)
  }

  private onCentreClick(): void {
    const role = this.mapMgr?.gameMgr.roleEntity
    // Taps while the number shows are ignored, so they neither refresh it nor keep it longer.
    if (!role || this.numLab.visible) return
    // He has done what their finger asks for, and the number shows where their words are.
    for (const hint of HINTS) this.mapMgr?.gameMgr.gameViewMgr.SetFirstHintsVisible(hint, false)
    const { goodKarmaNum, soakUpNum } = role.gameInfo
    const cfg = CfgMgr.instance.getGlobalCfg()
    // Rounds to one decimal, and `Number` drops a trailing zero: 4 * 0.5 reads 2, not 2.0.
    const worth = (karma: number, each: { value: number }) => Number((karma * each.value).toFixed(1))
    // A catcher's worth rests on `soakUpNum` and is one figure; for the others `goodKarmaNum`
    // yields two, each with its own rate.
    this.numLab.text =
      role.inPattern === PatternType.CatcherIII
        ? `煞气 +${worth(soakUpNum, cfg.evilKarmaRedeemAttackPoint)}`
        : `法力 +${worth(goodKarmaNum, cfg.goodKarmaRedeemAttackPoint)}  照影 +${worth(goodKarmaNum, cfg.goodKarmaRedeemBetrayRippleRadius)}`
    this.numLab.visible = true
    engine.timer.once(NUMBER_MS, this, () => {
      this.numLab.visible = false
    })
  }
}
