import { Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SkillCfg } from '../../data/tables/combat'
import { engine } from '../../engine/engine'
import { TICK_MS } from '../../engine/GameTimer'
import { forward } from '../../engine/scene/transform'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { GameMgr } from '../../match/GameMgr'
import { numbersOf } from '../deeds'
import { ReleaseSkill } from './ReleaseSkill'

/** Row of `annunciation`: there is no ground behind the wall. */
const REFUSED = 1024
/** The landing place may lie a little higher or lower. */
const LIFT = 0.8
const DEPTH = 1.5

/** The wraith goes straight ahead through whatever stands there, if there is ground behind it. */
export class BlinkSkill extends ReleaseSkill {
  private readonly start = new Vector3()
  private readonly landing = new Vector3()
  private ticks = 0
  private allTicks = 0

  protected override play(cfg: Readonly<SkillCfg>): void {
    const { entity, isMainRole, skillId } = this
    const { effectValue1: reach, effectValue2: ms } = numbersOf(cfg)
    this.ticks = this.allTicks = 0
    this.start.copy(entity.sp.position)
    if (!this.findLanding(Number(reach))) {
      const { content, showSwitch, showTime } = CfgMgr.instance.getAnnunciationCfgByID(REFUSED)
      if (isMainRole && showSwitch) GameMgr.instance.gameViewMgr.setTipsLimitTime(true, content, showTime)
      this.finish()
      return
    }
    this.allTicks = Number(ms) / TICK_MS
    if (isMainRole) {
      GameMgr.instance.gameViewMgr.view.throughWall_btn.startCoolTime()
      Utils.banClickSound = true
    } else entity.skillSystem.setOtherCdByKey(cfg.cdTime, skillId)
    this.show()
    this.at(cfg.skillActionTime, () => this.finish())
  }

  protected override update(): void {
    if (this.ticks >= this.allTicks) return
    const share = Math.min(1, ++this.ticks / this.allTicks)
    this.entity.sp.position.lerpVectors(this.start, this.landing, share)
  }

  /** Nobody stays in a wall. */
  protected override end(): void {
    if (this.ticks >= this.allTicks) return
    this.entity.sp.position.copy(this.landing)
    engine.poses.cut(this.entity.sp)
  }

  private findLanding(reach: number): boolean {
    const { ray } = RayCastMgr.instance
    forward(this.entity.sp, ray.direction)
    ray.origin.copy(this.start).addScaledVector(ray.direction, -reach)
    ray.origin.y += LIFT
    ray.direction.set(0, -1, 0)
    const ground = RayCastMgr.instance.rayCastSync(CollisionGroup.NavMesh, CollisionGroup.NavMesh, DEPTH)
    if (ground.succeeded) this.landing.copy(ground.point)
    return ground.succeeded
  }
}
