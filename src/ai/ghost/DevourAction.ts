/*
 * Lets a ghost consume a soul through the shared soul ritual, in two variants with different
 * rewards. The common base fixes the clip, the tip and the end sound and supplies the healing,
 * while the variants set the vanish value and extend begin and reward. In both, begin asks the
 * base ritual first and makes its announcements only if that agreed.
 */
import { checkEvolution } from '../../combat/priceOfNextForm'
import { showHealth } from '../../combat/showHealth'
import { earnEvilKarma } from '../../combat/whoEarnsKarma'
import { GhostKingClip } from '../../core/names/ClipNames'
import { GameTip, News, Work } from '../../core/names/HudTexts'
import { GhostStage } from '../../core/names/MatchEnums'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { MonsterCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GameMgr } from '../../match/GameMgr'
import type { BTGuard } from '../framework/BTNode'
import { SoulRitualAction } from '../rituals/SoulRitualAction'

/** A ghost devours a lone soul, and heals. */
abstract class DevourAction extends SoulRitualAction {
  constructor(precondition: BTGuard | null, vanish: number) {
    const clip = GhostKingClip.exorcise_loop_2
    super(precondition, { clip, tip: Work.DevourSoul, vanish, vanishSound: 'seDevourEnd', isAtSoul: true })
  }

  protected heal(): void {
    const { attrSystem, roleData } = this.entity
    // The cast is unchecked: the role's config must be a monster's, with exorciseAddHealth.
    attrSystem.countHp((roleData.cfg as MonsterCfg).exorciseAddHealth)
    showHealth(this.entity)
  }
}

/** The player's ghost grows with each one. */
export class SoakTreasureAction extends DevourAction {
  constructor(precondition: BTGuard | null = null) {
    super(precondition, 1500)
  }

  protected override begin(box: TreasureBoxView): boolean {
    if (!super.begin(box)) return false
    GameMgr.instance.announce(News.SoulTaken)
    TrackEvent.trackEvent('all20')
    return true
  }

  protected override reward(): void {
    const { entity } = this
    const match = GameMgr.instance
    const gain = CfgMgr.instance.getGlobalCfg().evilKarmaGainByExorcise.value
    earnEvilKarma(entity, gain)
    // Comes after the karma is earned, so that the new gain counts towards the next form.
    checkEvolution(entity)
    match.announce(News.KarmaGained, String(gain))
    // At full health both the healing and its news are skipped, but the karma is still earned.
    if (!entity.attrSystem.isHpFull()) {
      this.heal()
      match.announce(News.Healed)
    }
    match.showGameTip(GameTip.SoulDevoured)
  }
}

/** A bot boss grows only now and then. */
export class WraithExorciseTreasureAction extends DevourAction {
  constructor(precondition: BTGuard | null = null) {
    super(precondition, 1000)
  }

  protected override begin(box: TreasureBoxView): boolean {
    if (!super.begin(box)) return false
    const match = GameMgr.instance
    if (this.entity.isPhase === GhostStage.Wraith) match.announce(News.SoulDevoured)
    // The flag belongs to the match, not to this action, so clearing it silences this news for
    // other ghosts too.
    if (match.firstWraithExorcise) match.announce(News.FirstSoulTaken)
    match.firstWraithExorcise = false
    return true
  }

  protected override reward(): void {
    const odds = CfgMgr.instance.getGlobalCfg().chanceForEnlivenerByMonsterExorcise_ai.value
    // A positive amount adds karma, as payments pass a negative one. With odds of 0.3 a draw of
    // 0.2 earns a point and 0.3 does not; the healing happens either way.
    if (engine.chance.next() < odds) GameMgr.instance.reducebadKarma(this.entity, 1)
    this.heal()
  }
}
