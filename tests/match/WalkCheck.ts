import { Vector3 } from 'three'
import type { BTNode } from '../../src/ai/framework/BTNode'
import { BTComposite } from '../../src/ai/framework/BTNode'
import { JoystickMoveAction } from '../../src/ai/moving/JoystickMoveAction'
import { WalkAction } from '../../src/ai/moving/WalkAction'
import { TICKS_A_SECOND } from '../../src/engine/GameTimer'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { GameMgr } from '../../src/match/GameMgr'
import { Survey } from './Survey'

/** Ground farther below than this is not what one stands on. */
const UNDER_FEET = 1
/** Steps are looked at so far above the feet. */
const KNEE = 0.4
/** Who has not come so far since is stuck. */
const PROGRESS = 0.5

/** What became of one walker. */
interface Walk {
  role: RoleEntity
  last: Vector3
  /** Where he last got on, and for how many ticks he has wanted to since. */
  from: Vector3
  stuck: number
  walked: number
  offMesh: number
  throughWall: number
  longestStuck: number
}

/** Watches all roles of a match walk. */
export class WalkCheck {
  private readonly survey = new Survey(GameMgr.instance.mapMgr.curMap.scene3d)
  private readonly walks: readonly Walk[] = GameMgr.instance.allEntitys.map((role) => ({
    role,
    last: role.sp.position.clone(),
    from: role.sp.position.clone(),
    stuck: 0,
    walked: 0,
    offMesh: 0,
    throughWall: 0,
    longestStuck: 0,
  }))

  /** After each tick. */
  look(): void {
    for (const walk of this.walks) {
      const { role, last, from } = walk
      const { position } = role.sp
      walk.walked += position.distanceTo(last)
      if (!this.survey.hasGround(position, UNDER_FEET)) walk.offMesh++
      if (this.survey.isBlocked(knee(last), knee(position))) walk.throughWall++
      walk.stuck = hasTarget(role) && position.distanceTo(from) < PROGRESS ? walk.stuck + 1 : 0
      if (walk.stuck === 0) from.copy(position)
      walk.longestStuck = Math.max(walk.longestStuck, walk.stuck / TICKS_A_SECOND)
      last.copy(position)
    }
  }

  get roles() {
    return this.walks.map(({ role, walked, offMesh, throughWall, longestStuck }) => ({
      name: role.roleData.getName(),
      walked: Math.round(walked),
      offMesh,
      throughWall,
      longestStuck: Number(longestStuck.toFixed(2)),
    }))
  }
}

const knee = ({ x, y, z }: Vector3) => new Vector3(x, y + KNEE, z)

/** What the role does now is to go somewhere. */
function hasTarget({ bttree }: RoleEntity): boolean {
  let node: BTNode | null = bttree._root
  while (node instanceof BTComposite) node = node.getActiveChild()
  return node instanceof WalkAction || node instanceof JoystickMoveAction
}
