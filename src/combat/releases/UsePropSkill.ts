/*
 * Plays the gesture of using a prop and does the real work in one step, use(), which strikes the
 * user with the skill and takes the prop from him. The flag isUsed ties the steps together: until
 * it is set, moving does not end the skill, and end() plays its closing sound only when it is set.
 * For the player, use() also lowers his stock and refreshes the prop buttons.
 */
import { PlayerData } from '../../data/player/PlayerData'
import type { SkillCfg } from '../../data/tables/combat'
import { GameMgr } from '../../match/GameMgr'
import { playNear } from '../playNear'
import { ReleaseSkill } from './ReleaseSkill'

const USE_MS = 4100
/** So many props were taken along from home; others come with the skin. */
const OWN_SLOTS = 3

/** A human uses up a prop that he carries. Once it has worked, the player may go on. */
export class UsePropSkill extends ReleaseSkill {
  private isUsed = false

  protected override play(cfg: Readonly<SkillCfg>): void {
    const { entity, isMainRole } = this
    const { isSneak } = entity.stateSystem
    this.isUsed = false
    if (isMainRole) GameMgr.instance.gameViewMgr.showPropBtnAllMask(true)
    this.at(cfg.performEffectDelayTime, () => playNear(entity, cfg.effectSoundOfProp_start))
    this.at(cfg.attackForwardTime, () => this.show(isSneak ? cfg.skillAction_Squat : cfg.skillAction))
    this.at(cfg.attackForwardTime + cfg.operantTime, () => this.use())
    this.at(USE_MS, () => this.finish())
  }

  protected override update(): void {
    if (this.isUsed && this.isCalledAway()) this.finish()
  }

  protected override end(): void {
    if (this.isUsed) playNear(this.entity, this.skill.skillCfg.effectSoundOfProp_End)
  }

  private use(): void {
    const { entity, skill } = this
    const { gameViewMgr } = GameMgr.instance
    const { propSystem } = entity
    this.isUsed = true
    this.strike(entity)
    const prop = propSystem.removePropEntityBySkillData(skill)
    if (!this.isMainRole) return
    if (prop) {
      GameMgr.instance.reduceProp(prop.cfg.id, 1)
      // Indexes 0 to 2 belong to the props from home. A prop at 3 or above leaves the player's
      // saved suit as it is.
      if (prop._index < OWN_SLOTS) PlayerData.instance.replaceSuitProps('', prop._index)
    }
    gameViewMgr.updatePropBox(propSystem.suitPropEntitys)
    gameViewMgr.showPropBtnAllMask(false)
  }
}
