import { Vector3 } from 'three'
import type { BTNode } from '../../src/ai/framework/BTNode'
import { BTComposite } from '../../src/ai/framework/BTNode'
import { JoystickMoveAction } from '../../src/ai/moving/JoystickMoveAction'
import { WalkAction } from '../../src/ai/moving/WalkAction'
import { AmbushSkill } from '../../src/combat/releases/AmbushSkill'
import { BlinkSkill } from '../../src/combat/releases/BlinkSkill'
import { ReleaseSkill4013 } from '../../src/combat/releases/ReleaseSkill4013'
import { EntityType } from '../../src/core/names/MatchEnums'
import { engine } from '../../src/engine/engine'
import { TICKS_A_SECOND } from '../../src/engine/GameTimer'
import { EntityMgr } from '../../src/entity/role/EntityMgr'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { GameMgr } from '../../src/match/GameMgr'
import { Survey } from './Survey'

/** Ground farther below than this is not what one stands on. */
const UNDER_FEET = 1
/** Steps are looked at so far above the feet. */
const KNEE = 0.4
/** Who has not come so far since is stuck. */
const PROGRESS = 0.5

/** How somebody has walked so far. */
class Walk {
  walked = 0
  offMesh = 0
  throughWall = 0
  longestStuck = 0

  /** Where he was; null while he is not on stage. */
  private last: Vector3 | null = null
  /** Where he last got on, and for how many ticks he has wanted to since. */
  private readonly from = new Vector3()
  private stuck = 0

  constructor(private readonly role: RoleEntity) {}

  look(survey: Survey): void {
    const { canOverlap, isPause, sp } = this.role
    const { position } = sp
    if (isPause || !canOverlap || isBeyond(this.role)) {
      this.last = null
      return
    }
    if (this.last) {
      this.walked += position.distanceTo(this.last)
      if (survey.isBlocked(knee(this.last), knee(position), isBotGhost(this.role))) this.throughWall++
    }
    if (!survey.hasGround(position, UNDER_FEET)) this.offMesh++
    this.stuck = isWalking(this.role) && position.distanceTo(this.from) < PROGRESS ? this.stuck + 1 : 0
    if (this.stuck === 0) this.from.copy(position)
    this.longestStuck = Math.max(this.longestStuck, this.stuck / TICKS_A_SECOND)
    this.last = position.clone()
  }
}

/** Watches all roles of a match walk. */
export class WalkCheck {
  private readonly survey = new Survey(GameMgr.instance.mapMgr.curMap.scene3d)
  private readonly walks = new Map<RoleEntity, Walk>()

  /** After each tick. */
  look(): void {
    if (isInScene()) return
    for (const role of GameMgr.instance.allEntitys) this.of(role).look(this.survey)
  }

  of(role: RoleEntity): Walk {
    let walk = this.walks.get(role)
    if (!walk) {
      walk = new Walk(role)
      this.walks.set(role, walk)
    }
    return walk
  }
}

const knee = ({ x, y, z }: Vector3) => new Vector3(x, y + KNEE, z)

/** All stand still. */
export const isInScene = () => engine.owners.count(EntityMgr.instance) === 0

/** What the role does now. */
export function leafOf({ bttree }: RoleEntity): BTNode | null {
  let node: BTNode | null = bttree._root
  while (node instanceof BTComposite) node = node.getActiveChild()
  return node
}

export const whatRuns = (role: RoleEntity) => leafOf(role)?.constructor.name

const isBotGhost = ({ isMainRole, roleData }: RoleEntity) =>
  !isMainRole && roleData.type !== EntityType.Player

/** Who crawls hardly gets on, and turns with everybody who could help him; who is drained does not at all. */
function isWalking(role: RoleEntity): boolean {
  const leaf = leafOf(role)
  const { isAbsorb, isFall, isMove } = role.stateSystem
  if (!isMove || isFall || isAbsorb) return false
  return leaf instanceof WalkAction || leaf instanceof JoystickMoveAction
}

/** Through walls, through the ground or over it. */
function isBeyond(role: RoleEntity): boolean {
  const leaf = leafOf(role)
  return leaf instanceof BlinkSkill || leaf instanceof AmbushSkill || leaf instanceof ReleaseSkill4013
}
