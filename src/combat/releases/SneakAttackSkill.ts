/*
 * Chooses a victim at the start, slides forward and lands at most one blow on the way. play()
 * settles isFromBehind once, and hit() picks its numbers by it, even if the victim turns round
 * during the leap. Each tick update() first moves the slide and then looks for somebody in reach
 * until hasHit is set. The slot of the order separates two modes: a stalking ghost takes its
 * victim from the database, while others look for a human whose back is turned.
 */
import { AttrName } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SkillCfg } from '../../data/tables/combat'
import { engine } from '../../engine/engine'
import { DamageKind } from '../../entity/body/AttrSystem'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { isAhead, isBehind, nearestTo } from '../inReach'
import { checkEvolution } from '../priceOfNextForm'
import { showHealth } from '../showHealth'
import { earnEvilKarma } from '../whoEarnsKarma'
import { LungeSkill } from './LungeSkill'

const SHOW_MS = 60
const FADE_MS = 600

/** Who creeps up unseen is seen as it leaps. */
const CLEAR = 0.9
const APPEAR_MS = 150

/** A ghost leaps at one human. From behind it hurts more. */
export class SneakAttackSkill extends LungeSkill {
  private isFromBehind = false
  private hasHit = false

  protected override play(cfg: Readonly<SkillCfg>): void {
    const { entity } = this
    this.hasHit = false
    if (this.isStalking) {
      entity.sp.visible = true
      entity.tweenVisibilityOwn(APPEAR_MS, CLEAR)
      this.write('ArriveSneakAttAckRole', true)
      this.victim = this.read('SneakAttAckRole')
      const [reach] = CfgMgr.instance.getGlobalCfg().skillBackstabExecuteArea_ai.value
      // Without a victim the distance is Infinity, so the leap counts as one from the front. A
      // stalker goes by distance alone and does not look at which way the victim faces.
      const distance = this.victim?.sp.position.distanceTo(entity.sp.position) ?? Infinity
      this.isFromBehind = distance <= reach
    } else {
      const [reach, angle] = CfgMgr.instance.getGlobalCfg().skillBackstabJudgeArea.value
      const careless = this.humans.filter((human) => isBehind(human, entity, reach, angle / 2))
      this.victim = nearestTo(entity, careless)
      this.isFromBehind = this.victim !== null
      if (this.victim) this.turnTo(this.victim)
    }
    // The player's rests since his tap.
    if (!this.isMainRole) this.rest(cfg.cdTime)
    // Who strikes is seen.
    entity.tweenVisibilityOwn(SHOW_MS, 1)
    this.show()
    this.lunge()
    // The slide's times are in seconds and at() takes ms: 0.3 and 0.2 give 500.
    this.at((cfg.slideSpeedResetTime + cfg.resetSlidieKeepTime) * 1000, () => {
      if (this.hasHit && this.isMainRole) checkEvolution(entity)
      entity.stateSystem.isExposed = entity.stateSystem.isplaySneakSkill = true
      this.finish()
    })
  }

  /** The bot boss has crept up to somebody. All others strike who is in front of them. */
  private get isStalking(): boolean {
    return this.slot === 'otherSkill'
  }

  private get humans(): RoleEntity[] {
    return GameMgr.instance.playerCampEntitys.filter(({ stateSystem }) => stateSystem.canBeAttack())
  }

  protected override update(): void {
    super.update()
    if (this.hasHit) return
    const { tiggerAnchorExcursionZ, tiggerAngle, tiggerDistance } = this.skill.skillCfg
    // A victim chosen in play() is the only one who can be struck. If there was none, the first
    // human found ahead is.
    const struck = this.humans.find(
      (human) =>
        (!this.victim || human === this.victim) &&
        isAhead(this.entity, human, tiggerDistance, tiggerAngle, tiggerAnchorExcursionZ),
    )
    if (struck) this.hit(struck)
  }

  private hit(victim: RoleEntity): void {
    const { entity, isFromBehind, skill } = this
    const { attrSystem, gameInfo } = entity
    // Three values for a blow from the front, then three for one from behind.
    const values = skill.effectCfgs.map(({ effectValue1 }) => Number(effectValue1))
    const [force, rest, karma] = values.slice(isFromBehind ? 3 : 0) as [number, number, number]
    const { evilKarmaRedeemAttackPoint } = CfgMgr.instance.getGlobalCfg()
    const attack =
      attrSystem.getData(AttrName.attackPoint) + evilKarmaRedeemAttackPoint.value * gameInfo.soakUpNum
    // With force 1.5, attack 40 and defence 10 the loss is 1.5 * 30 = 45. A defence above the
    // attack gives 0; without the floor the difference would turn negative and the blow would add
    // health.
    const loss = force * Math.max(0, attack - victim.attrSystem.getData(AttrName.defensePoint))
    this.hasHit = true
    // If nobody was chosen at the start, the slide learns here whom it must not run into.
    this.victim = victim
    victim.skillSystem.hurt(entity, -loss, DamageKind.True)
    showHealth(victim)
    this.strike(victim)
    victim.memorySystem.onBeAttacked(entity)
    if (victim.isMainRole) {
      const warning = isFromBehind ? '背后有怨灵！' : '怨灵扑过来了！'
      GameMgr.instance.gameViewMgr.showWarning(warning)
    }
    // Sets the rest anew from the moment of the hit, longer by the share in rest: a cdTime of 8000
    // with 0.5 makes 12000.
    this.rest(skill.skillCfg.cdTime * (1 + rest))
    earnEvilKarma(entity, karma)
    gameInfo.sneakNum++
  }

  private rest(ms: number): void {
    const { skillSystem } = this.entity
    if (this.isStalking) skillSystem.updataOtherSkillCd(ms, this.skillId)
    else skillSystem.setnomorSkillCd(ms)
  }

  protected override end(): void {
    // This clears victim but leaves slot alone, so isStalking still answers correctly below.
    super.end()
    const { stateSystem } = this.entity
    this.entity.tweenVisibility(FADE_MS)
    // The mode looks at it in this very tick.
    engine.timer.callLater(stateSystem, endSneaking, [stateSystem])
    if (!this.isStalking) return
    this.write('SneakAttAckRole', null)
    this.write('ArriveSneakAttAckRole', false)
  }
}

function endSneaking(state: RoleEntity['stateSystem']): void {
  state.isplaySneakSkill = false
}
