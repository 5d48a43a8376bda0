import type { Vector3 } from 'three'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import type { NavPath } from '../../ground/NavPath'
import type { BTGuard } from '../framework/BTNode'
import { RENEWAL, WalkAction, type WalkSettings } from './WalkAction'

/** Paths to somebody who walks away lead a little past him. */
const AHEAD = 1.2

/** Walks after a role, and has arrived when it is near the place where that role is now. */
export abstract class FollowAction extends WalkAction {
  private followed: RoleEntity | null = null

  constructor(precondition: BTGuard | null, settings: WalkSettings) {
    super(precondition, { renewal: RENEWAL, retries: 3, ...settings })
  }

  /** Asked anew for each path. */
  protected abstract findFollowed(): RoleEntity | null

  protected override findTarget(out: Vector3): boolean {
    this.followed = this.findFollowed()
    if (this.followed) out.copy(this.followed.sp.position)
    return this.followed !== null
  }

  protected override get goal(): Vector3 {
    return this.followed?.sp.position ?? this.target
  }

  protected override get reach(): number {
    return super.reach + AHEAD
  }

  protected override requestPath(): Promise<NavPath | null> {
    const { entity, followed, settings } = this
    return NavMeshMgr.instance.findDynamicPathASync(entity.sp, followed?.sp ?? null, settings.passesDoors)
  }

  /** He has gone on meanwhile. */
  protected override onPathEnd(): void {
    this.askForPath()
  }
}
