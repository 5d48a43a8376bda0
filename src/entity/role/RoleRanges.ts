/*
 * Draws the senses and the reach of a role as lines that hang on its model and so move and turn
 * with it. Each drawing has its own `LineSprite`, which is emptied and filled again whenever it is
 * redrawn. Radii come from the role's table row or from the common settings, unless the caller
 * gives one.
 */
import { Color } from 'three'
import { Util3D } from '../../core/space/Util3D'
import { Vec3 } from '../../core/space/Vec3'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { MonsterCfg } from '../../data/tables/roles'
import { LineSprite } from '../../engine/scene/LineSprite'
import type { RoleEntity } from './RoleEntity'

const SIGHT = new Color('#00ff00')
const ATTACK = new Color('#ff0000')

/** How far a role hears, sees and strikes, drawn at its feet for those who make the game. */
export class RoleRanges {
  private readonly hearing = new LineSprite()
  private readonly sight = new LineSprite()
  private readonly attack = new LineSprite()

  constructor(private readonly role: RoleEntity) {}

  drawAll(): void {
    this.drawHearing()
    this.drawSight()
    this.drawAttack()
    if (this.role.isMainRole)
      console.info('audiRadius  = ', this.radiusOf('auditory'), this.radiusOf('vision'))
  }

  drawHearing(radius = this.radiusOf('auditory')): void {
    this.begin(this.hearing)
    Util3D.drawCircle(this.hearing, radius)
  }

  /**
   * Only a row with an angle of sight gets a sector; for others nothing is drawn.
   */
  drawSight(radius = this.radiusOf('vision')): void {
    const { cfg } = this.role.roleData
    if ('visionRange_angle' in cfg) this.drawSector(this.sight, radius, cfg.visionRange_angle / 2, SIGHT)
  }

  private drawAttack(): void {
    const skill = this.role.skillSystem.skills[0]?.skillCfg
    if (skill) this.drawSector(this.attack, skill.tiggerDistance, skill.tiggerAngle / 2, ATTACK)
  }

  /** The ghost's own, or that of all. */
  private radiusOf(sense: 'auditory' | 'vision'): number {
    const key = `enmityTriggerDistance_normal_${sense}` as const
    // A human's row lacks these keys, and `||` lets a 0 fall back to the common value too.
    const own = (this.role.roleData.cfg as Partial<MonsterCfg>)[key]
    return own || CfgMgr.instance.getEnmityTriggerCfg()[key].value
  }

  private drawSector(lines: LineSprite, radius: number, halfAngle: number, color: Color): void {
    this.begin(lines)
    // The lines turn with the model.
    Util3D.drawPie(lines, Vec3.FORWARD.clone(), radius, halfAngle, color)
  }

  /**
   * Adding the lines again also moves them to the new model, if the role has changed it since.
   */
  private begin(lines: LineSprite): void {
    lines.removeLines()
    this.role.sp.add(lines)
  }

  /**
   * `RoleEntity.destroy` calls this before the model returns to its pool, or the lines would go
   * along with it.
   */
  remove(): void {
    for (const lines of [this.hearing, this.sight, this.attack]) {
      lines.removeFromParent()
      lines.geometry.dispose()
    }
  }
}
