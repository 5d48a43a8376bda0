import { type Camera, MathUtils, type Object3D, type PerspectiveCamera, Vector3 } from 'three'
import { CollisionGroup } from '../../src/core/names/CollisionGroup'
import type { DisplayNode } from '../../src/engine/display/DisplayNode'
import type { Image } from '../../src/engine/display/Image'
import { Label } from '../../src/engine/display/Label'
import type { Point } from '../../src/engine/display/PlacedNode'
import type { SceneNode } from '../../src/engine/display/SceneNode'
import type { Runtime } from '../../src/engine/Runtime'
import { Animator } from '../../src/engine/scene/Animator'
import { RayHit } from '../../src/engine/scene/Physics'
import { Cutaway } from '../../src/world/looks/Cutaway'

/** A picture on the screen; its tip is where a pointing hand has its finger. */
export interface Picture {
  readonly node: DisplayNode
  readonly skin: string
  readonly middle: Point
  readonly tip: Point
  /** Below 1 it is faint. */
  readonly alpha: number
}

/** Something in the world that was in view, with nothing before it. */
export class Thing {
  readonly place: Vector3
  /** What it looked toward. */
  readonly facing: Vector3

  constructor(readonly node: Object3D) {
    this.place = node.getWorldPosition(new Vector3())
    this.facing = node.getWorldDirection(new Vector3())
  }

  get name(): string {
    return this.node.name
  }

  /** How it moves by now: the clip that it plays. */
  get posture(): string {
    return Animator.of(this.node)?.current?.clip ?? ''
  }
}

const FARTHEST = 40
const FAINT = 0.1
const TIP = 0.1
/** Above the ground: footprints, a butterfly, heads. */
const HEIGHTS = [0.1, 1, 1.6]
/** He looks along the ground from here, and so often down. */
const CHEST = 1
const STEP = 1.5
const DOWN = new Vector3(0, -1, 0)
/** Rays meet walls before where they are seen: a camera may stand between. It also looks through walls. */
const LENS = 0.4
/** A pillar of light stands over all roofs. */
const PILLAR = 'ef_pattern_start'

/** Sees what a person sees on the screen. It knows pictures and shapes, and nothing of the match. */
export class Eyes {
  readonly pictures: Picture[] = []
  readonly things: Thing[] = []
  readonly texts: string[] = []
  camera: PerspectiveCamera | null = null
  private readonly hit = new RayHit()

  constructor(private readonly engine: Runtime) {}

  look(): void {
    this.pictures.length = this.things.length = this.texts.length = 0
    this.camera = null
    this.lookAt(this.engine.stage)
  }

  named(...skins: string[]): Picture[] {
    return this.pictures.filter(({ skin }) => skins.some((part) => skin.includes(part)))
  }

  /** Degrees by which the view is turned. */
  get turn(): number {
    const { x, z } = (this.camera as PerspectiveCamera).getWorldDirection(new Vector3())
    return MathUtils.radToDeg(Math.atan2(-x, -z))
  }

  /** Where a way leads in the picture: 0 degrees is toward him, 90 to the right. */
  degreesOf({ x, z }: Vector3): number {
    return MathUtils.euclideanModulo(MathUtils.radToDeg(Math.atan2(x, z)) - this.turn, 360)
  }

  /** How far somebody could walk that way before a wall, or the end of the ground. */
  room(from: Vector3, way: Vector3, most: number): number {
    const { AllWall, CameraBlockGroup, NavMesh } = CollisionGroup
    const { physics } = this.engine
    const eye = from.clone().setY(from.y + CHEST)
    const ahead = way.clone().normalize()
    const isBlocked = physics.rayCast(eye, way, most, AllWall, CameraBlockGroup, this.hit)
    let room = isBlocked ? this.hit.distance : most
    const hasGround = () =>
      physics.rayCast(eye.clone().addScaledVector(ahead, room), DOWN, 3 * CHEST, NavMesh, NavMesh, this.hit)
    while (room > 0 && !hasGround()) room -= STEP
    return Math.max(0, room)
  }

  private lookAt(node: DisplayNode, behind = 1): void {
    const alpha = behind * node.alpha
    if (!node.shown || alpha < FAINT) return
    const { skin } = node as Image
    const { scene, camera } = node as SceneNode
    if (skin) {
      const at = (x: number, y: number) => node.localToGlobal({ x: node.width * x, y: node.height * y })
      const picture = { node, skin, middle: at(0.5, 0.5), tip: at(TIP, TIP), alpha }
      if (this.isOnScreen(picture.middle)) this.pictures.push(picture)
    }
    if (node instanceof Label) this.texts.push(node.text)
    if (scene && camera) this.lookInto(scene, camera)
    for (const child of node.drawOrder) this.lookAt(child, alpha)
  }

  private isOnScreen({ x, y }: Point): boolean {
    const { width, height } = this.engine.stage
    return x >= 0 && y >= 0 && x <= width && y <= height
  }

  private lookInto(scene: Object3D, camera: Camera): void {
    this.camera = camera as PerspectiveCamera
    scene.updateMatrixWorld()
    camera.updateMatrixWorld()
    for (const child of scene.children) {
      if (!child.visible || !child.name) continue
      const thing = new Thing(child)
      if (child.name === PILLAR || this.isSeen(thing.place, camera)) this.things.push(thing)
    }
  }

  /** Some of it shows between what stands before it. */
  private isSeen(place: Vector3, camera: Camera): boolean {
    return HEIGHTS.some((height) => this.isPointSeen(place.clone().setY(place.y + height), camera))
  }

  private isPointSeen(point: Vector3, camera: Camera): boolean {
    const eye = camera.getWorldPosition(new Vector3())
    const way = point.clone().sub(eye)
    const onLens = point.clone().project(camera)
    if (way.length() > FARTHEST || Math.abs(onLens.x) > 1 || Math.abs(onLens.y) > 1 || onLens.z > 1)
      return false
    const begins = Math.max(LENS, Cutaway.of(camera)?.beginsAt(way.clone().normalize()) ?? 0)
    if (begins >= way.length()) return false
    eye.addScaledVector(way, begins / way.length())
    way.subVectors(point, eye)
    const { AllWall, CameraBlockGroup } = CollisionGroup
    return !this.engine.physics.rayCast(eye, way, way.length(), AllWall, CameraBlockGroup, this.hit)
  }
}
