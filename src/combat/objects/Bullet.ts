/*
 * Moves a shot in a straight line and hands its hit to the ghosts that its box touches. The
 * heading is fixed at launch, so a later turn of the caster does not bend it. The base class calls
 * go once a tick and ends the shot when that answers false.
 */
import { Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { forward, right } from '../../engine/scene/transform'
import type { SkillData } from '../../entity/body/SkillData'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { ghostsOnStage } from '../inReach'
import { SkillObject } from './SkillObject'

const GROUP = CollisionGroup.AllWall | CollisionGroup.NavMesh
/** It ends so far in front of a wall. */
const NOSE = 1

const end = new Vector3()
const apart = new Vector3()

/** Flies straight ahead at the height of a chest and strikes each ghost once. */
export class Bullet extends SkillObject {
  private readonly way: Vector3
  private readonly side: Vector3
  private readonly struck = new Set<RoleEntity>()

  constructor(caster: RoleEntity, skill: SkillData) {
    super(caster, skill)
    this.way = forward(caster.sp, new Vector3()).negate()
    this.side = right(caster.sp, new Vector3())
    // One that would begin behind a wall ends in front of it.
    const { x, z } = caster.sp.position
    // The ray runs from the caster's own spot, at the height of the shot, to where the shot
    // begins.
    if (this.isBlocked(end.set(x, this.place.y, z), this.place)) this.end()
  }

  /**
   * Looks for a wall before it moves. At most one ghost is struck in a tick; a second one in the
   * box has its turn in the next tick, if the shot still flies and touches it.
   */
  protected override go(): boolean {
    const { cfg, place, way } = this
    if (this.isBlocked(place, end.copy(place).addScaledVector(way, NOSE))) return false
    place.addScaledVector(way, cfg.bulletFlySpeed / TICKS_A_SECOND)
    const met = ghostsOnStage().find((ghost) => this.meets(ghost))
    if (!met) return true
    this.struck.add(met)
    // The shot gives its own hit back when it ends, so the victim gets a copy.
    met.skillSystem.beAttack(this.hit.clone())
    // With triggerIfDevastate the first victim ends the flight; without it the shot flies on
    // through.
    return !cfg.triggerIfDevastate
  }

  private isBlocked(from: Vector3, to: Vector3): boolean {
    const mask = RayCastMgr.wallMask(from.y) | CollisionGroup.NavMesh
    return RayCastMgr.instance.rayCastFromTo(from, to, GROUP, mask).succeeded
  }

  /** Ghosts who suffer from it already are spared. */
  private meets(ghost: RoleEntity): boolean {
    const { bulletMountPointPos, bulletSizeX, bulletSizeY, bulletSizeZ, createBuffID } = this.cfg
    const { attrSystem, sp, stateSystem } = ghost
    apart.subVectors(sp.position, this.place)
    // The sizes count from the middle, so a bulletSizeX of 0.5 covers a width of 1. Adding the
    // mount height compares feet with feet: for a shot 1.2 above the ground and a ghost on that
    // ground, -1.2 + 1.2 gives 0.
    return (
      Math.abs(apart.dot(this.side)) <= bulletSizeX &&
      Math.abs(apart.y + bulletMountPointPos[1]) <= bulletSizeY &&
      Math.abs(apart.dot(this.way)) <= bulletSizeZ &&
      !this.struck.has(ghost) &&
      stateSystem.canBeAttack() &&
      !stateSystem.isFaker &&
      !createBuffID.some((id) => attrSystem.hasBuff(id))
    )
  }
}
