/*
 * Handles a blow that turns a ghost without pushing it: react starts no slide and leaves the way
 * at zero.
 */
import { Vector3 } from 'three'
import { rotationOf, worldEuler } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { playNear } from '../playNear'
import { BeHitAction } from './BeHitAction'

const angles = new Vector3()

/** A struck ghost turns against the blow and stays where it is. */
export class BossHitAction extends BeHitAction {
  protected override react({ isMainRole, sp }: RoleEntity): void {
    const { entity, facing } = this
    if (this.isMainRole) playNear(entity, 'seBeHitG')
    else if (isMainRole) playNear(entity, 'seHitG')
    const { x, y, z } = worldEuler(sp, angles)
    // Half a turn from the attacker's heading, so 30 degrees becomes 210. It is set at once, and
    // facing holds the same rotation, so the base class has nothing left to turn.
    entity.sp.quaternion.copy(rotationOf(x, y + 180, z, facing))
    entity.attrSystem.reduceBraveIndex()
  }
}
