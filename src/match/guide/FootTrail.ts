import { type Mesh, type MeshBasicMaterial, type Object3D, Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { Vec3 } from '../../core/space/Vec3'
import { engine } from '../../engine/engine'
import { lookRotation } from '../../engine/scene/transform'
import { recoverNode } from '../../entity/things/recoverNode'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { GameMgr } from '../GameMgr'

/** Shorter than any reach: as long as he has to walk, there is one to see. */
const STEP = 1.2
const MOST_STEPS = 28
/** The way is looked for anew this often. */
const RENEWAL_MS = 1000

const OPACITY = 0.9
const FAINTEST = 0.4
/** Light runs along the steps: from one to the next, and until it starts again. */
const WAVE_STEP_MS = 100
const WAVE_MS = 1400

const PROBE_HEIGHT = 2
const PROBE_LENGTH = 3
const LIFT = 0.05

/** Footprints that shine on the ground, from the player to where he is to go. */
export class FootTrail {
  private readonly steps: Object3D[] = []
  private target: Vector3 | null = null
  private laidAt = 0

  /** Once a tick. Null takes the steps away. */
  lead(from: Vector3, target: Vector3 | null): void {
    const { now } = engine.timer
    if (target !== this.target || (target && now - this.laidAt >= RENEWAL_MS)) {
      this.target = target
      this.laidAt = now
      this.lay(target ? placesBetween(from, target) : [])
    }
    for (const [i, step] of this.steps.entries()) {
      const sinceWave = ((now - i * WAVE_STEP_MS) % WAVE_MS) / WAVE_MS
      materialOf(step).opacity = OPACITY * Math.max(FAINTEST, 1 - Math.abs(sinceWave) * 2)
    }
  }

  /** Steps that lie there already are only moved. */
  private lay(places: readonly Vector3[]): void {
    const { mapMgr } = GameMgr.instance
    const count = Math.max(0, places.length - 1)
    while (this.steps.length > count) recoverNode(this.steps.pop() as Object3D)
    while (this.steps.length < count) this.steps.push(mapMgr.createfootStepSp())
    for (const [i, step] of this.steps.entries()) {
      const [place, next] = [places[i], places[i + 1]] as [Vector3, Vector3]
      step.position.copy(place)
      lookRotation(place, next, Vec3.UP, step.quaternion)
    }
  }
}

const materialOf = (step: Object3D) => (step.children[0] as Mesh).material as MeshBasicMaterial

/** Counted back from the target, so that they stay where they are while he walks; the nearest to him first. */
export function placesBetween(from: Vector3, target: Vector3): Vector3[] {
  const path = NavMeshMgr.instance.findPath(true, from, target)
  const places: Vector3[] = []
  let next = path.distance % STEP
  let walked = 0
  for (const [i, length] of path.disArr.entries()) {
    const [start, end] = [path.pathPoints[i], path.pathPoints[i + 1]] as [Vector3, Vector3]
    for (; next <= walked + length && places.length <= MOST_STEPS; next += STEP) {
      places.push(toGround(new Vector3().lerpVectors(start, end, (next - walked) / length)))
    }
    walked += length
  }
  path.recover()
  return places
}

function toGround(place: Vector3): Vector3 {
  const { ray } = RayCastMgr.instance
  ray.origin.copy(place).y += PROBE_HEIGHT
  ray.direction.copy(Vec3.DOWN)
  const hit = RayCastMgr.instance.rayCastSync(CollisionGroup.NavMesh, CollisionGroup.NavMesh, PROBE_LENGTH)
  if (hit.succeeded) place.y = hit.point.y
  place.y += LIFT
  return place
}
