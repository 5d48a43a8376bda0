import { MathUtils, Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { RayCastMgr } from '../../ground/RayCastMgr'

const { AllWall, CameraBlockGroup } = CollisionGroup

/** Rays around the head, and how often the way between two of them is halved to find where a wall ends. */
const RAYS = 36
const HALVES = 3
const MOST = RAYS * 2 ** HALVES
const FAR = 40
/** The ground ends so far before the walls that are seen; what hangs on them is between. */
const BEFORE_WALL = 0.2
/** Two places lie on one wall when it is so straight between them. */
const STRAIGHT = 0.03

/** One ray: where it ends, and how the wall there lies. */
interface Sight {
  angle: number
  x: number
  z: number
  nx: number
  nz: number
}
const sights = Array.from({ length: HALVES + 2 }, (): Sight => ({ angle: 0, x: 0, z: 0, nx: 0, nz: 0 }))

/** Ticks for which the outline holds while the head stands still. */
const STILL = 10

const end = new Vector3()

/** All that can be seen from a head over the ground, as an outline around it. */
export class SeenRoom {
  readonly xs = new Float64Array(MOST)
  readonly zs = new Float64Array(MOST)
  corners = 0

  private readonly head = new Vector3()
  private ticks = 0

  /** Once a tick. The first ray has this angle, in radians from z to x. */
  measure(head: Vector3, angle: number): void {
    // Around who stands still only gates change.
    if (this.ticks++ < STILL && head.distanceTo(this.head) < STRAIGHT / 2) return
    this.head.copy(head)
    this.ticks = 0
    this.corners = 0
    const [first, last] = [sights[0], sights[1]] as [Sight, Sight]
    look(head, angle, first)
    for (let ray = 1; ray <= RAYS; ray++) {
      look(head, angle + (ray * 2 * Math.PI) / RAYS, last)
      this.add(first)
      this.between(head, first, last, 0)
      Object.assign(first, last)
    }
  }

  /** In a wall, or behind it. */
  isOutside(x: number, z: number): boolean {
    const { xs, zs, corners } = this
    let isInside = false
    let nearest = Number.POSITIVE_INFINITY
    let [ax, az] = [xs[corners - 1] as number, zs[corners - 1] as number]
    for (let i = 0; i < corners; i++) {
      const [bx, bz] = [xs[i] as number, zs[i] as number]
      const [dx, dz] = [bx - ax, bz - az]
      if (az > z !== bz > z && x < ax + (dx * (z - az)) / dz) isInside = !isInside
      const share = MathUtils.clamp(((x - ax) * dx + (z - az) * dz) / (dx * dx + dz * dz || 1), 0, 1)
      nearest = Math.min(nearest, (x - ax - share * dx) ** 2 + (z - az - share * dz) ** 2)
      ax = bx
      az = bz
    }
    return !isInside && nearest > BEFORE_WALL ** 2
  }

  /** Finds the corner between two rays, if there is one. */
  private between(head: Vector3, a: Sight, b: Sight, halves: number): void {
    if (halves === HALVES || isOneWall(a, b)) return
    const middle = sights[halves + 2] as Sight
    look(head, (a.angle + b.angle) / 2, middle)
    this.between(head, a, middle, halves + 1)
    this.add(middle)
    this.between(head, middle, b, halves + 1)
  }

  private add({ x, z }: Sight): void {
    this.xs[this.corners] = x
    this.zs[this.corners++] = z
  }
}

function look(head: Vector3, angle: number, sight: Sight): void {
  const [dx, dz] = [Math.sin(angle), Math.cos(angle)]
  end.set(head.x + dx * FAR, head.y, head.z + dz * FAR)
  const { succeeded, distance, normal } = RayCastMgr.instance.rayCastFromTo(
    head,
    end,
    AllWall,
    CameraBlockGroup,
  )
  const away = succeeded ? distance : FAR
  sight.angle = angle
  sight.nx = succeeded ? normal.x : 0
  sight.nz = succeeded ? normal.z : 0
  sight.x = head.x + dx * away
  sight.z = head.z + dz * away
}

/** Or none at all. */
const isOneWall = (a: Sight, b: Sight) =>
  Math.hypot(a.nx - b.nx, a.nz - b.nz) < 0.1 && Math.abs((b.x - a.x) * a.nx + (b.z - a.z) * a.nz) < STRAIGHT
