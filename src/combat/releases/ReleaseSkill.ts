import type { Object3D } from 'three'
import { BTStatus } from '../../ai/framework/BTEnums'
import type { BTGuard } from '../../ai/framework/BTNode'
import { MainRoleAction } from '../../ai/framework/MainRoleAction'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { EffectCfg, SkillCfg } from '../../data/tables/combat'
import { engine } from '../../engine/engine'
import type { SkillData } from '../../entity/body/SkillData'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { playNear } from '../playNear'

/** Where an order to release a skill may stand. */
const SLOTS = ['SelSkill', 'nomordisperse', 'RepelledSkill', 'otherSkill', 'SoulkSkill'] as const

/** Carries out the skill that its role is ordered to release, and empties the order when that is over. */
export abstract class ReleaseSkill extends MainRoleAction {
  /** Whatever happens, it is over after so many ms. */
  protected readonly longest: number = 8000
  protected skill!: SkillData
  protected slot!: (typeof SLOTS)[number]
  private since = 0
  private choseItself = false
  private effect: Object3D | null = null

  constructor(
    precondition: BTGuard,
    protected readonly skillId: number,
  ) {
    super(precondition)
  }

  /** Plans the steps of the skill. */
  protected abstract play(cfg: Readonly<SkillCfg>): void

  /** Each tick. */
  protected update(): void {}

  /** It is over, or something ended it. */
  protected end(): void {}

  override enter(): void {
    const { skillSystem } = this.entity
    this.slot = SLOTS.find((slot) => this.read(slot)?.skillCfg.id === this.skillId) ?? 'SelSkill'
    this.skill = this.read(this.slot) as SkillData
    this.since = engine.timer.now
    this.choseItself = skillSystem.isAutoSelSkill
    skillSystem.isAutoSelSkill = false
    this.play(this.skill.skillCfg)
  }

  override execute(): BTStatus {
    if (engine.timer.now - this.since > this.longest) this.finish()
    // Another order may stand there already.
    if (this.read(this.slot) !== this.skill) return BTStatus.Success
    this.update()
    return BTStatus.Running
  }

  override exit(): void {
    this.end()
    this.entity.skillSystem.isAutoSelSkill = this.choseItself
    // One whose time was over may hang on somebody else by now.
    if (this.effect?.parent === this.entity.sp) GameMgr.instance.mapMgr.recoverEffect(this.effect)
    this.effect = null
    if (this.read(this.slot) === this.skill) this.finish()
    // Some orders are the role's own record.
    if (this.skill.copyOrginId >= 0) this.skill.recover()
  }

  protected finish(): void {
    this.write(this.slot, null)
  }

  /** So many ms from now, unless it is over by then. */
  protected at(ms: number, step: () => void): void {
    if (ms > 0) engine.timer.once(ms, this, step)
    else step()
  }

  /** The skill's clip, sound and light. */
  protected show(clip = this.skill.skillCfg.skillAction): void {
    const { entity } = this
    const { attackSound, attackSoundDelayTime, id, releaseEffect, releaseEffectScale } = this.skill.skillCfg
    const { playRate, skillActionTime } = this.skill.skillCfg
    this.playClip(clip, playRate)
    this.at(attackSoundDelayTime, () => playNear(entity, attackSound))
    this.effect = GameMgr.instance.mapMgr.showEffectInRootByNameonscale(
      releaseEffect,
      CfgMgr.instance.getSkillReleaseEffectUrlById(id),
      entity.sp.position,
      entity.sp,
      skillActionTime,
      null,
      releaseEffectScale,
    )
  }

  protected playClip(key: string, rate = 1): void {
    this.entity.playAni(CfgMgr.instance.getActionCfgById(key), true, 0, false, true, rate)
  }

  protected effectOf(place: number): Readonly<EffectCfg> {
    return this.skill.effectCfgs[place] as EffectCfg
  }

  /** The player has something else to do. */
  protected isCalledAway(): boolean {
    const { rockerPer } = GameMgr.instance.keyBoardInput
    return this.isMainRole && (rockerPer > 0 || this.entity.stateSystem.canBreakSkillBehavior())
  }

  protected turnTo({ sp }: RoleEntity): void {
    this.entity.stateSystem.AiPickPropRotationEuler(sp.position)
  }

  /** A human's good karma, when the skill takes effect. */
  protected pay(): void {
    GameMgr.instance.cutGoodKarma(this.entity, this.skill.skillCfg.consumeKarma)
  }

  /** Each victim gets a record of its own. */
  protected strike({ skillSystem }: RoleEntity): void {
    skillSystem.beAttack(this.skill.clone())
  }
}
