import type { Vector3 } from 'three'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { WalkAction } from '../moving/WalkAction'
import { fall } from './fall'

/** A downed bot looks for help so often, and lies still when it is nearer than this. */
const LOOK_TICKS = 60
const AT_HELP = 3

/** A downed bot crawls toward the nearest human on his feet. */
export class FallenMoveAction extends WalkAction {
  constructor(precondition: BTGuard | null) {
    super(precondition, { renewal: LOOK_TICKS, retries: Number.POSITIVE_INFINITY })
  }

  override enter(): void {
    fall(this.entity)
    super.enter()
  }

  override execute(): BTStatus {
    const { isAbsorb, isBeTreat } = this.entity.stateSystem
    if (isBeTreat) this.clips.stand()
    return isAbsorb || isBeTreat ? BTStatus.Running : super.execute()
  }

  protected override findTarget(out: Vector3): boolean {
    const { position } = this.entity.sp
    let least = Number.POSITIVE_INFINITY
    for (const human of GameMgr.instance.playerCampEntitys) {
      const away = Math.hypot(human.sp.position.x - position.x, human.sp.position.z - position.z)
      if (!canHelp(human) || away >= least) continue
      least = away
      out.copy(human.sp.position)
    }
    return least >= AT_HELP && least < Number.POSITIVE_INFINITY
  }

  protected override onArrive(): void {}

  /** He lies still until he looks again. */
  protected override onLost(): void {
    this.dropPath()
  }
}

function canHelp({ stateSystem }: RoleEntity): boolean {
  return !stateSystem.hasLeft && !stateSystem.isFall && !stateSystem.isAbsorb
}
