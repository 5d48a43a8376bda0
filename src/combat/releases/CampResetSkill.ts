/*
 * Strikes its own caster, then resets the behaviour tree of each ghost in the monster camp. From
 * that step on, a player who is called away ends the skill before its time is over.
 */
import type { SkillCfg } from '../../data/tables/combat'
import { GameMgr } from '../../match/GameMgr'
import { ReleaseSkill } from './ReleaseSkill'

/** All ghosts break off whatever they do. Once it has worked, the player may go on. */
export class CampResetSkill extends ReleaseSkill {
  private hasWorked = false

  protected override play({ attackForwardTime, operantTime, skillActionTime }: SkillCfg): void {
    this.hasWorked = false
    this.at(attackForwardTime, () => this.show())
    this.at(attackForwardTime + operantTime, () => {
      this.hasWorked = true
      this.strike(this.entity)
      for (const { bttree } of GameMgr.instance.monsterCampEntitys) {
        // Whoever the ghost holds as AbsortTarget is reset too, before the ghost's own tree.
        bttree.database.getDataByName('AbsortTarget')?.bttree.reset()
        bttree.reset()
      }
    })
    this.at(attackForwardTime + skillActionTime, () => this.finish())
  }

  protected override update(): void {
    if (this.hasWorked && this.isCalledAway()) this.finish()
  }
}
