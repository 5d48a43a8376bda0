import { Color } from 'three'
import { Util3D } from '../../core/space/Util3D'
import { Vec3 } from '../../core/space/Vec3'
import { CfgMgr } from '../../data/tables/CfgMgr'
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
    if (this.role.isMainRole) console.info('audiRadius  = ', this.hearingRadius, this.sightRadius)
  }

  drawHearing(radius = this.hearingRadius): void {
    this.begin(this.hearing)
    Util3D.drawCircle(this.hearing, radius)
  }

  drawSight(radius = this.sightRadius): void {
    const { cfg } = this.role.roleData
    if ('visionRange_angle' in cfg) this.drawSector(this.sight, radius, cfg.visionRange_angle / 2, SIGHT)
  }

  private drawAttack(): void {
    const skill = this.role.skillSystem.skills[0]?.skillCfg
    if (skill) this.drawSector(this.attack, skill.tiggerDistance, skill.tiggerAngle / 2, ATTACK)
  }

  private get hearingRadius(): number {
    const { cfg } = this.role.roleData
    const own = 'enmityTriggerDistance_normal_auditory' in cfg ? cfg.enmityTriggerDistance_normal_auditory : 0
    return own || CfgMgr.instance.getEnmityTriggerCfg().enmityTriggerDistance_normal_auditory.value
  }

  private get sightRadius(): number {
    const { cfg } = this.role.roleData
    const own = 'enmityTriggerDistance_normal_vision' in cfg ? cfg.enmityTriggerDistance_normal_vision : 0
    return own || CfgMgr.instance.getEnmityTriggerCfg().enmityTriggerDistance_normal_vision.value
  }

  private drawSector(lines: LineSprite, radius: number, halfAngle: number, color: Color): void {
    this.begin(lines)
    // The lines turn with the model.
    Util3D.drawPie(lines, Vec3.FORWARD.clone(), radius, halfAngle, color)
  }

  private begin(lines: LineSprite): void {
    lines.removeLines()
    this.role.sp.add(lines)
  }

  remove(): void {
    for (const lines of [this.hearing, this.sight, this.attack]) {
      lines.removeFromParent()
      lines.geometry.dispose()
    }
  }
}
