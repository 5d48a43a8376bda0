import { type Matrix4, type Object3D, Vector3 } from 'three'
import { BoxShape } from './BoxShape'
import { attachComponent, type Component, removeComponent } from './components'
import { Frame } from './Frame'
import type { ColliderData } from './PrefabTable'
import type { Shape, SurfaceHit } from './Shape'
import { TriangleTree } from './TriangleTree'

/** A solid that rays meet. It stands where its node stands, and is there while its node is active. */
export class Collider implements Component {
  /** The groups it belongs to, as bits. */
  group: number
  /** Only rays of these groups meet it. */
  canCollideWith = -1
  readonly frame: Frame
  readonly shape: Shape
  private readonly low = new Vector3()
  private readonly high = new Vector3()
  private version = -1

  constructor(
    readonly node: Object3D,
    readonly data: ColliderData,
    private readonly physics: Physics,
  ) {
    this.group = data.group
    this.frame = Frame.of(node)
    if (data.mesh) this.shape = TriangleTree.of(data.mesh)
    else if (data.box) this.shape = new BoxShape(data.box)
    else throw new Error(`The collider of ${node.name || 'a node'} needs a box or a mesh`)
  }

  /** Whether a box in the world, given by two corners in any order, touches the collider's own. */
  isNear(a: Vector3, b: Vector3): boolean {
    if (this.version !== this.frame.version) this.measure()
    const { low, high } = this
    return !(
      (a.x < low.x && b.x < low.x) ||
      (a.x > high.x && b.x > high.x) ||
      (a.y < low.y && b.y < low.y) ||
      (a.y > high.y && b.y > high.y) ||
      (a.z < low.z && b.z < low.z) ||
      (a.z > high.z && b.z > high.z)
    )
  }

  onRemove(): void {
    this.physics.forget(this)
  }

  private measure(): void {
    const { bounds } = this.shape
    this.version = this.frame.version
    this.low.setScalar(Number.POSITIVE_INFINITY)
    this.high.setScalar(Number.NEGATIVE_INFINITY)
    for (let i = 0; i < 8; i++) {
      corner
        .set(
          bounds[i & 1 ? 3 : 0] as number,
          bounds[i & 2 ? 4 : 1] as number,
          bounds[i & 4 ? 5 : 2] as number,
        )
        .applyMatrix4(this.frame.toWorld)
      this.low.min(corner)
      this.high.max(corner)
    }
    // Rounding must not shut out a ray that runs in a side.
    this.low.subScalar(ROUNDING)
    this.high.addScalar(ROUNDING)
  }
}

export class RayHit {
  succeeded = false
  readonly point = new Vector3()
  /** Of length 1, on the side from which the ray came. */
  readonly normal = new Vector3()
  distance = 0
  collider: Collider | null = null
}

const ROUNDING = 1e-4
const corner = new Vector3()
const along = new Vector3()
const end = new Vector3()
const from = new Vector3()
const toward = new Vector3()

function directionTo({ elements: e }: Matrix4, { x, y, z }: Vector3, out: Vector3): Vector3 {
  return out.set(
    (e[0] as number) * x + (e[4] as number) * y + (e[8] as number) * z,
    (e[1] as number) * x + (e[5] as number) * y + (e[9] as number) * z,
    (e[2] as number) * x + (e[6] as number) * y + (e[10] as number) * z,
  )
}

/** Normals go from a frame into the world by the transposed inverse, so that scaled surfaces keep theirs. */
function normalFrom({ elements: e }: Matrix4, { nx, ny, nz }: SurfaceHit, out: Vector3): Vector3 {
  return out
    .set(
      (e[0] as number) * nx + (e[1] as number) * ny + (e[2] as number) * nz,
      (e[4] as number) * nx + (e[5] as number) * ny + (e[6] as number) * nz,
      (e[8] as number) * nx + (e[9] as number) * ny + (e[10] as number) * nz,
    )
    .normalize()
}

/** Rays against colliders that stand still or are moved by their nodes. Nothing falls or pushes. */
export class Physics {
  /** Only what stands in this scene is met; null: everything. */
  scene: Object3D | null = null

  private readonly colliders: Collider[] = []
  private readonly surface: SurfaceHit = { distance: 0, nx: 0, ny: 0, nz: 0 }
  private rays = 0

  /** Gives a node its collider, in place of a former one. */
  add(node: Object3D, data: ColliderData): Collider {
    this.remove(node)
    const collider = new Collider(node, data, this)
    this.colliders.push(collider)
    attachComponent(node, collider)
    return collider
  }

  remove(node: Object3D): void {
    removeComponent(node, Collider)
  }

  /** Called by a collider that was taken off its node. */
  forget(collider: Collider): void {
    const at = this.colliders.indexOf(collider)
    if (at >= 0) this.colliders.splice(at, 1)
  }

  /**
   * The nearest collider on a ray, `length` in units of the world whatever the length of `direction`. It is
   * met when the ray's mask names its group and it collides with the ray's group.
   */
  rayCast(
    origin: Vector3,
    direction: Vector3,
    length: number,
    group: number,
    mask: number,
    hit: RayHit,
  ): boolean {
    hit.succeeded = false
    hit.collider = null
    if (direction.lengthSq() === 0) return false
    along.copy(direction).normalize()
    end.copy(origin).addScaledVector(along, length)
    const question = ++this.rays
    const { surface, colliders } = this
    surface.distance = length
    for (let i = 0; i < colliders.length; i++) {
      const collider = colliders[i] as Collider
      if ((mask & collider.group) === 0 || (group & collider.canCollideWith) === 0) continue
      const { frame } = collider
      frame.refresh(question)
      if (!frame.active || (this.scene && frame.top !== this.scene) || !collider.isNear(origin, end)) continue
      from.copy(origin).applyMatrix4(frame.toLocal)
      // The turned direction keeps the length that the node's scale gives it: distances stay the world's.
      const to = directionTo(frame.toLocal, along, toward)
      if (collider.shape.cast(from.x, from.y, from.z, to.x, to.y, to.z, surface)) hit.collider = collider
    }
    if (!hit.collider) return false
    hit.succeeded = true
    hit.distance = surface.distance
    hit.point.copy(origin).addScaledVector(along, surface.distance)
    normalFrom(hit.collider.frame.toLocal, surface, hit.normal)
    if (hit.normal.dot(along) > 0) hit.normal.negate()
    return true
  }
}
