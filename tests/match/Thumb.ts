import { MathUtils, Vector3 } from 'three'
import { CfgMgr } from '../../src/data/tables/CfgMgr'
import type { PatrolInfo } from '../../src/data/tables/maps'
import type { Chance } from '../../src/engine/Chance'
import { localEuler } from '../../src/engine/scene/transform'
import { NavMeshMgr } from '../../src/ground/NavMeshMgr'
import type { NavPath } from '../../src/ground/NavPath'
import { GameMgr } from '../../src/match/GameMgr'

/** Ticks between two looks at the way ahead. */
const LOOK = 30
/** So near to a corner of his way, the player turns to the next one. */
const AT_CORNER = 0.3
const AT_GOAL = 1

/** A player who knows the town and walks through it with the joystick, from one point to another. */
export class Thumb {
  private readonly goal = new Vector3()
  private hasGoal = false
  private path: NavPath | null = null
  private ticks = 0

  constructor(private readonly chance: Chance) {}

  /** Once a tick. */
  push(): void {
    const { mapMgr, patternFsm, roleEntity } = GameMgr.instance
    if (!roleEntity) return
    const { position } = roleEntity.sp
    if (this.ticks++ % LOOK === 0) this.look(position)
    let corner = this.path?.curPathTargetPoint
    while (corner && Math.hypot(corner.x - position.x, corner.z - position.z) < AT_CORNER) {
      this.path?.nextPoint()
      corner = this.path?.curPathTargetPoint
    }
    if (!corner) return
    const yaw = MathUtils.radToDeg(Math.atan2(corner.x - position.x, corner.z - position.z))
    const degrees = yaw - localEuler(mapMgr.cameraRoot, new Vector3()).y
    patternFsm.currentPattern.onRockerControlMainRole(MathUtils.euclideanModulo(Math.round(degrees), 360), 1)
  }

  /** Chooses another goal when he is there, or when a door has cut him off. */
  private look(position: Vector3): void {
    const points = CfgMgr.instance.getSceneInfoCfgByKey<PatrolInfo>('1_PatrolPointSmall').PathPoint
    for (let tries = 0; tries < points.length; tries++) {
      if (this.hasGoal && position.distanceTo(this.goal) > AT_GOAL) {
        this.path?.recover()
        this.path = NavMeshMgr.instance.findPath(true, position, this.goal)
        if (this.path.success && !this.path.endsAtDoor) return
      }
      const next = points[Math.floor(this.chance.next() * points.length)]
      if (next) this.goal.set(...next.position)
      this.hasGoal = true
    }
  }
}
