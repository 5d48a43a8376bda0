import type { UIBaseView } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { Utils } from '../../../core/Utils'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import type { DisplayNode } from '../../../engine/display/DisplayNode'
import type { Label } from '../../../engine/display/Label'
import { engine } from '../../../engine/engine'

const CHECK_MS = 500
/** More time than this beyond a trial's length is left when the device's clock was set back. */
const CLOCK_GRACE_MS = 30_000

/** What the next match is told of the trial that it is played on. */
export type TrialData = { readonly istry?: true; readonly istry_juan?: true; readonly pricesId: number }

/** What `UseItemTipView` calls back with: a video was watched, or a card used. */
export enum Granted {
  Video = 1,
  Card = 2,
}

interface TrialView extends UIBaseView {
  readonly btn_try: DisplayNode
  readonly lab_freeTimeLeft: Label
  readonly curSkinCfg: { readonly id: number }
}

/** The card that lends a skin. */
const trialCardOf = (skin: number) => CfgMgr.instance.getGoodsCfgById(skin).probationCardId[0] as number
/** Its first six digits say which skin it lends. */
export const skinOfCard = (card: number) => Number(String(card).slice(0, 6))
/** Seconds. */
export const trialLength = (skin: number) => CfgMgr.instance.getProbationCfgById(trialCardOf(skin)).timingTry

/** Lets the player try the skin that his screen shows, for a few minutes. */
export class SkinTrial {
  private granted: { skin: number; by: Granted } | null = null

  constructor(
    private readonly view: TrialView,
    /** Whose skins are open may have changed. */
    private readonly refreshLocks: () => void,
  ) {
    view.regClick(view.btn_try, () => this.ask(view.curSkinCfg.id))
    engine.wall.loop(CHECK_MS, view, () => this.refresh())
    engine.owners.adopt(view, this)
  }

  static isRunning(skin: number): boolean {
    return PlayerData.instance.getFreeToPlayRoleLimitTime(skin) > 0
  }

  /** Skins that are lent to the player now. */
  get openSkins(): number[] {
    return Object.keys(PlayerData.instance.freeToPlayRoleLimitTimes).map(Number).filter(SkinTrial.isRunning)
  }

  /** For the next match. */
  dataFor(skin: number): TrialData | undefined {
    if (this.granted?.skin !== skin) return undefined
    return { [this.granted.by === Granted.Video ? 'istry' : 'istry_juan']: true, pricesId: skin }
  }

  /** Offers the trial, or says how long it still lasts. */
  refresh(): void {
    const { btn_try, lab_freeTimeLeft, curSkinCfg } = this.view
    const { instance: player } = PlayerData
    const left = player.getFreeToPlayRoleLimitTime(curSkinCfg.id)
    const isOwned = player.hasSkin(curSkinCfg.id)
    btn_try.visible = !isOwned && left === -1
    lab_freeTimeLeft.visible = !isOwned && left !== -1
    if (lab_freeTimeLeft.visible) {
      if (left > trialLength(curSkinCfg.id) * 1000 + CLOCK_GRACE_MS) {
        player.setFreeToPlayRoleLimitTime(curSkinCfg.id, 0)
        lab_freeTimeLeft.visible = false
      } else lab_freeTimeLeft.text = `试用剩余 ${Utils.formatHms(left / 1000)}`
    }
    this.refreshLocks()
  }

  ask(skin: number): void {
    const card = trialCardOf(skin)
    UIMgr.openUI(ViewTable.UseItemTipView, {
      targetId: card,
      suc: (by: Granted) => {
        this.granted = { skin, by }
        PlayerData.instance.setFreeToPlayRoleLimitTime(skin, trialLength(skin))
        this.refresh()
      },
    })
  }
}
