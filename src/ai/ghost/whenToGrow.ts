import { priceOfNextForm } from '../../combat/deeds'
import { FirstHint } from '../../core/names/HudTexts'
import { GhostStage } from '../../core/names/MatchEnums'
import { SoundMgr } from '../../core/SoundMgr'
import { PlayerData } from '../../data/player/PlayerData'
import { GameMgr } from '../../match/GameMgr'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { isAlive, nextSkinOf } from './EvolveAction'

/** The boss takes its next form, or has begun to. A bot does so as soon as it can pay, the player's on order. */
export class CanEvolveCondition extends BTEntityPrecondition {
  private hasHeard = false

  override check(): boolean {
    const { entity } = this
    if (entity.isEvolve) return true
    if (!isAlive(entity) || !nextSkinOf(entity)) return false
    if (!entity.isMainRole && entity.gameInfo.soakUpNum >= priceOfNextForm(entity)) {
      if (entity.isPhase === GhostStage.Wraith) this.warn()
      this.write('IsStartUpGrade', true)
    }
    return this.read('IsStartUpGrade')
  }

  /** A new player hears and reads what comes. */
  private warn(): void {
    const { isFirstHints, isTaught } = PlayerData.instance
    if (!this.hasHeard && !isTaught) SoundMgr.instance.playSoundByName('seKarmaFull')
    this.hasHeard = true
    if (!isFirstHints.Update) return
    isFirstHints.Update = false
    GameMgr.instance.gameViewMgr.showHintFor(FirstHint.BossGrows)
  }
}
