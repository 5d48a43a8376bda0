import { debugLog } from '../../core/debugLog'
import { HumanAnimCfg } from '../../core/names/AnimCfg'
import { PropId } from '../../core/names/Ids'
import { AttrName } from '../../core/names/MatchEnums'
import { TimeUtil } from '../../core/TimeUtil'
import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { GameMgr } from '../../match/GameMgr'
import { EntitySystem } from '../role/EntitySystem'
import type { RoleEntity } from '../role/RoleEntity'
import { SkillData } from './SkillData'

/** Health must stay as it is for so many ticks before the bot thinks of helping itself. */
const CALM_TICKS = 10 * TICKS_A_SECOND
/** Share of its health at the start at which it does. */
const WOUNDED = 0.6

const EFFECT_MS = 3000
/** How long the bot stays bound after the clip. */
const AFTER_CLIP_MS = 100

/** Watches a bot human's health for moments in which it could help itself. */
export class BuffSystem extends EntitySystem {
  override interval = 60 * TICKS_A_SECOND
  /** A moment that fits will count. */
  isTrigger = false
  /** Ghosts that hunt the bot keep it from helping itself. */
  isCommon = true
  readonly triggerLimit = Utils.RandomNum(...CfgMgr.instance.getGlobalCfg().aiDrinkMedichineLimit.value)
  triggerCount = 0

  private calmTicks = 0
  private lastHp = 0
  private startHp = 0

  constructor(entity: RoleEntity) {
    super(entity)
    this.resetCheckTimer()
  }

  /** Once the bot has its health. */
  init(isCommon = true): void {
    this.isCommon = isCommon
    this.startHp = this.lastHp = this.health
  }

  override _update(): void {
    if (!this.isCalm()) return
    if (this.isCheckTime()) this.isTrigger = true
    const { health } = this
    if (health > this.startHp * WOUNDED || this.isHunted() || this.entity.stateSystem.canRecoveryHP()) return
    if (this.triggerCount >= this.triggerLimit || !this.isTrigger) return
    this.isTrigger = false
    this.triggerCount++
    debugLog('触发自救')
  }

  /** Drinks a potion that heals it. No trigger starts this yet. */
  async usePotion(): Promise<void> {
    const { attrSystem, mapMgr, skillSystem, sp, stateSystem } = this.entity
    const potion = SkillData.build(CfgMgr.instance.getPropCfgById(PropId.Potion).skillID, this.entity)
    if (!potion) return
    const { id, attackForwardTime, operantTime, performEffectDelayTime, releaseEffect } = potion.skillCfg
    await TimeUtil.timeOnce(performEffectDelayTime, this)
    const url = CfgMgr.instance.getSkillReleaseEffectUrlById(id)
    void mapMgr.showEffectForTimeByName(releaseEffect, url, sp.position, EFFECT_MS)
    await TimeUtil.timeOnce(attackForwardTime, this)
    const clip = stateSystem.isSneak ? HumanAnimCfg.drink_squat : HumanAnimCfg.drink
    this.entity.playAni(clip, true, 0, false, true)
    stateSystem.isBuffHold = true
    TimeUtil.timeOnce(clip.time + AFTER_CLIP_MS, this).then(() => {
      stateSystem.isBuffHold = false
    })

    await TimeUtil.timeOnce(operantTime, this)
    if (attrSystem.getData(AttrName.healthPoint) > 0) skillSystem.beAttack(potion)
    else potion.recover()
  }

  private get health(): number {
    return this.entity.attrSystem.getData(AttrName.healthPoint)
  }

  /** True in the last tick of a span in which health has not changed. */
  private isCalm(): boolean {
    if (++this.calmTicks < CALM_TICKS) return false
    this.calmTicks = 0
    const { health, lastHp } = this
    this.lastHp = health
    return health === lastHp
  }

  private isHunted(): boolean {
    if (!this.isCommon) return false
    return GameMgr.instance.monsterCampEntitys.some((ghost) => ghost.hatredSystem.target === this.entity)
  }
}
