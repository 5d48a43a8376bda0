import { SoundMgr } from '../../../core/SoundMgr'
import { Utils } from '../../../core/Utils'
import type { CoolDown } from '../../../entity/body/CoolDown'
import { Countdown } from '../Countdown'
import { SealBtn } from './SealBtn'

export interface CoolDownRules {
  /** What makes it cool: an order that was accepted, any tap, or only `startCoolTime`. */
  readonly cools: 'accepted' | 'tapped' | 'told'
  readonly clicks?: boolean
  /** A tap meanwhile goes to who bound the button, to say why nothing happens. */
  readonly tells?: boolean
}

/** Gives an order; true when it was accepted. */
export type Order = () => unknown

/** A button whose order cannot be given again at once. */
export class CoolDownBtn extends SealBtn {
  rules: CoolDownRules = { cools: 'accepted' }
  private readonly cool = new Countdown(this.skillMask, this.time_txt)
  /** The match starts and stops its cool-down. */
  private isMatchs = false
  private clickEvent: Order | null = null
  private coolTimeClickEvent: (() => void) | null = null

  /** After its order it rests for so many ms, or as the match says. */
  bindClick(clickEvent: Order, rest: number | CoolDown): void {
    this.clickEvent = clickEvent
    this.isMatchs = typeof rest !== 'number'
    if (typeof rest === 'number') this.cool.rest.length = rest
    else this.cool.rest = rest
    Utils.addClick3(this.btn, this.onClick, this)
  }

  bindInCoolTimeClick(coolTimeClickEvent: () => void): void {
    this.coolTimeClickEvent = coolTimeClickEvent
  }

  startCoolTime(): void {
    this.cool.start()
  }

  clearCoolTime(): void {
    this.cool.stop()
  }

  /** For this cool-down and all later ones. */
  setHitCoolTime(ms: number, start = false): void {
    this.cool.rest.length = ms
    if (start) this.cool.start()
  }

  /** Idle and hidden; it still knows what it orders. */
  resetBtnView(): void {
    this.cool.stop()
    this.showBtn(false)
  }

  override resetBtnState(): void {
    this.clickEvent = this.coolTimeClickEvent = null
    this.resetBtnView()
  }

  protected onClick(): void {
    const { rules, cool, clickEvent } = this
    if (cool.isRunning) {
      if (rules.tells) this.coolTimeClickEvent?.()
      return
    }
    if (!clickEvent) return
    if (rules.clicks) SoundMgr.instance.playBtnClick()
    const isAccepted = clickEvent() === true
    // This tap has no click to leave out, and the next button has one.
    Utils.banClickSound = false
    if (this.isMatchs) return
    if (rules.cools === 'tapped' || (rules.cools === 'accepted' && isAccepted)) cool.start()
  }
}
