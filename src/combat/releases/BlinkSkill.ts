/*
 * Lets the ghost pass through walls for a set time, with WallPass doing the movement: play begins
 * it, update carries it on and end closes it.
 */
import { News } from '../../core/names/HudTexts'
import type { SkillCfg } from '../../data/tables/combat'
import { GameMgr } from '../../match/GameMgr'
import { numbersOf } from '../skillNumbers'
import { WallPass } from '../WallPass'
import { ReleaseSkill } from './ReleaseSkill'

/** The wraith goes straight ahead through whatever stands there, if there is ground behind it. */
export class BlinkSkill extends ReleaseSkill {
  private readonly pass = new WallPass()

  protected override play(cfg: Readonly<SkillCfg>): void {
    const { entity, isMainRole, skillId } = this
    const { effectValue1: reach, effectValue2: ms } = numbersOf(cfg)
    // Tried before anything else, so a refused pass ends the skill without its show and without
    // setting the cooldown here.
    if (!this.pass.begin(entity, Number(reach), Number(ms))) {
      if (isMainRole) GameMgr.instance.announce(News.NoGroundBehindWall)
      this.finish()
      return
    }
    entity.skillSystem.setOtherCdByKey(cfg.cdTime, skillId)
    this.show()
    // The skill lasts for skillActionTime, while the pass has its own length in ms.
    this.at(cfg.skillActionTime, () => this.finish())
  }

  protected override update(): void {
    this.pass.update(this.entity)
  }

  protected override end(): void {
    this.pass.end(this.entity)
  }
}
