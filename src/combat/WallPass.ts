import { Vector3 } from 'three'
import { CollisionGroup } from '../core/names/CollisionGroup'
import { SkillId } from '../core/names/Ids'
import { CfgMgr } from '../data/tables/CfgMgr'
import { engine } from '../engine/engine'
import { TICK_MS } from '../engine/GameTimer'
import { forward } from '../engine/scene/transform'
import type { RoleEntity } from '../entity/role/RoleEntity'
import { RayCastMgr } from '../ground/RayCastMgr'
import { numbersOf } from './skillNumbers'

/** A wall is felt from here. */
const CHEST = 0.7
/** The landing place may lie a little higher or lower. */
const LIFT = 0.8
const DEPTH = 1.5

const behind = new Vector3()

/** Writes into `out` the ground so far straight ahead, whatever stands between. False when there is none. */
function findLanding({ sp }: RoleEntity, reach: number, out: Vector3): boolean {
  const { ray } = RayCastMgr.instance
  forward(sp, ray.direction)
  ray.origin.copy(sp.position).addScaledVector(ray.direction, -reach)
  ray.origin.y += LIFT
  ray.direction.set(0, -1, 0)
  const ground = RayCastMgr.instance.rayCastSync(CollisionGroup.NavMesh, CollisionGroup.NavMesh, DEPTH)
  if (ground.succeeded) out.copy(ground.point)
  return ground.succeeded
}

/** A wall is before a ghost that it can go through: there is ground behind. */
export function canPassWall(role: RoleEntity): boolean {
  const skill = CfgMgr.instance.getSkillById(SkillId.WallPass)
  return facesWall(role) && findLanding(role, Number(numbersOf(skill).effectValue1), behind)
}

function facesWall({ sp }: RoleEntity): boolean {
  const { instance: rays } = RayCastMgr
  forward(sp, rays.ray.direction).negate()
  rays.ray.origin.copy(sp.position).y += CHEST
  const reach = CfgMgr.instance.getGlobalCfg().WallPierceTriggerMaxDistance.value
  return rays.rayCastSync(CollisionGroup.AllWall, RayCastMgr.wallMask(sp.position.y), reach).succeeded
}

/** Carries a ghost straight ahead through a wall. */
export class WallPass {
  private readonly start = new Vector3()
  private readonly landing = new Vector3()
  private ticks = 0
  private allTicks = 0

  /** False when there is no ground to land on. */
  begin(role: RoleEntity, reach: number, ms: number): boolean {
    const isOpen = findLanding(role, reach, this.landing)
    this.start.copy(role.sp.position)
    this.ticks = 0
    this.allTicks = isOpen ? ms / TICK_MS : 0
    return isOpen
  }

  /** One tick. */
  update({ sp }: RoleEntity): void {
    if (this.isOver) return
    sp.position.lerpVectors(this.start, this.landing, Math.min(1, ++this.ticks / this.allTicks))
  }

  /** Nobody stays in a wall. */
  end({ sp }: RoleEntity): void {
    if (this.isOver) return
    this.ticks = this.allTicks
    sp.position.copy(this.landing)
    engine.poses.cut(sp)
  }

  get isOver(): boolean {
    return this.ticks >= this.allTicks
  }
}
