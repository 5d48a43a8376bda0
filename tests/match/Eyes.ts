import { type Camera, type Object3D, type PerspectiveCamera, Vector3 } from 'three'
import { CollisionGroup } from '../../src/core/names/CollisionGroup'
import type { DisplayNode } from '../../src/engine/display/DisplayNode'
import type { Image } from '../../src/engine/display/Image'
import type { Point } from '../../src/engine/display/PlacedNode'
import type { SceneNode } from '../../src/engine/display/SceneNode'
import type { Runtime } from '../../src/engine/Runtime'
import { RayHit } from '../../src/engine/scene/Physics'

/** A picture on the screen; its tip is where a pointing hand has its finger. */
export interface Picture {
  readonly node: DisplayNode
  readonly skin: string
  readonly middle: Point
  readonly tip: Point
}

/** Something in the world, as far as it is in view and nothing stands before it. */
export interface Thing {
  readonly name: string
  readonly place: Vector3
  /** What it looks toward. */
  readonly facing: Vector3
}

const FARTHEST = 40
const FAINT = 0.1
const TIP = 0.1
/** Above the ground: footprints, a butterfly, heads. */
const HEIGHTS = [0.1, 1, 1.6]

/** Sees what a person sees on the screen. It knows pictures and shapes, and nothing of the match. */
export class Eyes {
  readonly pictures: Picture[] = []
  readonly things: Thing[] = []
  camera: PerspectiveCamera | null = null
  private readonly hit = new RayHit()

  constructor(private readonly engine: Runtime) {}

  look(): void {
    this.pictures.length = this.things.length = 0
    this.camera = null
    this.lookAt(this.engine.stage)
  }

  named(...skins: string[]): Picture[] {
    return this.pictures.filter(({ skin }) => skins.some((part) => skin.includes(part)))
  }

  private lookAt(node: DisplayNode): void {
    if (!node.shown || node.alpha < FAINT) return
    const { skin } = node as Image
    const { scene, camera } = node as SceneNode
    if (skin) {
      const at = (x: number, y: number) => node.localToGlobal({ x: node.width * x, y: node.height * y })
      const picture = { node, skin, middle: at(0.5, 0.5), tip: at(TIP, TIP) }
      if (this.isOnScreen(picture.middle)) this.pictures.push(picture)
    }
    if (scene && camera) this.lookInto(scene, camera)
    for (const child of node.drawOrder) this.lookAt(child)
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
      const place = child.getWorldPosition(new Vector3())
      const facing = child.getWorldDirection(new Vector3())
      if (this.isSeen(place, camera)) this.things.push({ name: child.name, place, facing })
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
    // The camera looks through a wall that is nearer than it can see.
    const depth = camera.getWorldDirection(new Vector3()).dot(way)
    eye.addScaledVector(way, (camera as PerspectiveCamera).near / depth)
    way.subVectors(point, eye)
    const { AllWall, CameraBlockGroup } = CollisionGroup
    return !this.engine.physics.rayCast(eye, way, way.length(), AllWall, CameraBlockGroup, this.hit)
  }
}
