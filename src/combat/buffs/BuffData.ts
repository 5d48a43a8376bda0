/*
 * Gives buffs their common life: a pattern is cloned for its target, enter() notes the tick and
 * shows the effect, update() counts on, and exit() takes back what was laid on the role.
 * Subclasses add their own work around these calls and read their numbers through effectOf() and
 * valueOf().
 */
import type { Object3D } from 'three'
import { GlobalSetting } from '../../core/GlobalSetting'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { BuffCfg, EffectCfg } from '../../data/tables/combat'
import { engine } from '../../engine/engine'
import type { Buff } from '../../entity/body/Buff'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { playNear } from '../playNear'

/** A buff that lasts as long as its row says. Patterns are cloned, and never begin themselves. */
export class BuffData implements Buff {
  cfg!: Readonly<BuffCfg>
  originEntity!: RoleEntity
  targetEntity!: RoleEntity
  /**
   * These three count in ticks.
   */
  enterTime = -1
  curTime = -1
  durationTime = -1
  private effect: Object3D | null = null

  /** The name under which its class is registered. */
  get ClassName(): string {
    return `BuffData${this.cfg.id}`
  }

  /**
   * Carries over the row and the two roles but no times and no effect, so a copy starts fresh. An
   * id without a registered class becomes a plain BuffData.
   */
  clone(): BuffData {
    const Copy = engine.classes.find<new () => BuffData>(this.ClassName) ?? BuffData
    const { cfg, originEntity, targetEntity } = this
    return Object.assign(new Copy(), { cfg, originEntity, targetEntity })
  }

  enter(): void {
    const { cfg, targetEntity } = this
    const { sp } = targetEntity
    // Both start equal, so the age, curTime - enterTime, begins at 0. Subclasses that measure age
    // need super.enter() first.
    this.curTime = this.enterTime = engine.timer.tick
    this.durationTime = cfg.buffDuration
    playNear(targetEntity, cfg.buffStartSound)
    const url = CfgMgr.instance.getBuffEffectUrl(cfg.id)
    const { mapMgr } = GameMgr.instance
    this.effect = mapMgr.showEffectInRootByName(cfg.specialEffects, url, sp.position, sp, -1, null, false)
  }

  exit(): void {
    const { effect, targetEntity } = this
    // Changes are laid with the buff itself as key, so this ends its own and leaves those of other
    // buffs.
    targetEntity.attrSystem.endChange(this)
    playNear(targetEntity, this.cfg.buffEndSound)
    // An effect that no longer hangs on this role is not given back from here.
    if (effect?.parent === targetEntity.sp) GameMgr.instance.mapMgr.recoverEffect(effect)
    this.effect = null
  }

  /**
   * Counts updates, not the clock: while nobody updates the buff, it does not age.
   */
  update(): void {
    this.curTime++
  }

  /**
   * A duration of -1 never runs out. With a duration of 180, age 180 still lives and age 181 is
   * expired.
   */
  isExpired(): boolean {
    return this.durationTime !== -1 && this.curTime - this.enterTime > this.durationTime
  }

  protected effectOf(place: number): Readonly<EffectCfg> {
    return CfgMgr.instance.getEffectCfgById(this.cfg.createEffectID[place] as number)
  }

  protected valueOf(place: number): number {
    return Number(this.effectOf(place).effectValue1)
  }
}

/** For those who test: nothing harms the player's role. */
export const isUntouchable = ({ isMainRole }: RoleEntity): boolean => GlobalSetting.debug_god && isMainRole
