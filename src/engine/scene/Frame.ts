import { Matrix4, type Object3D } from 'three'

const frames = new WeakMap<Object3D, Frame>()

/**
 * Where a node stands in the world, kept between questions. Nodes tell nobody when they are moved, hidden
 * or hung elsewhere; comparing what the frame was made of is much cheaper than making it again.
 */
export class Frame {
  readonly toWorld = new Matrix4()
  readonly toLocal = new Matrix4()
  /** Grows whenever the node has moved in the world. */
  version = 0
  /** The node and everything above it is active. */
  active = false
  /** The topmost node above it: its scene, when it stands in one. */
  top: Object3D

  private parent: Frame | null = null
  private parentNode: Object3D | null = null
  private parentVersion = 0
  private question = -1
  /** Position, rotation and scale from which the frame was made, in one piece of memory. */
  private readonly made = new Float64Array(10).fill(Number.NaN)

  static of(node: Object3D): Frame {
    let frame = frames.get(node)
    if (!frame) {
      frame = new Frame(node)
      frames.set(node, frame)
    }
    return frame
  }

  private constructor(private readonly node: Object3D) {
    this.top = node
  }

  /** Brings the frame up to date, once for each number of a question. */
  refresh(question: number): void {
    if (this.question === question) return
    this.question = question
    const { node, made } = this
    let stale = false
    if (node.parent !== this.parentNode) {
      this.parentNode = node.parent
      this.parent = node.parent && Frame.of(node.parent)
      stale = true
    }
    const { parent } = this
    if (parent) {
      parent.refresh(question)
      this.active = node.visible && parent.active
      this.top = parent.top
      if (parent.version !== this.parentVersion) stale = true
    } else {
      this.active = node.visible
      this.top = node
    }
    const { position, quaternion, scale } = node
    if (
      stale ||
      made[0] !== position.x ||
      made[1] !== position.y ||
      made[2] !== position.z ||
      made[3] !== quaternion.x ||
      made[4] !== quaternion.y ||
      made[5] !== quaternion.z ||
      made[6] !== quaternion.w ||
      made[7] !== scale.x ||
      made[8] !== scale.y ||
      made[9] !== scale.z
    ) {
      this.place(parent)
    }
  }

  private place(parent: Frame | null): void {
    const { position, quaternion, scale } = this.node
    position.toArray(this.made, 0)
    quaternion.toArray(this.made, 3)
    scale.toArray(this.made, 7)
    this.toWorld.compose(position, quaternion, scale)
    if (parent) {
      this.toWorld.premultiply(parent.toWorld)
      this.parentVersion = parent.version
    }
    this.toLocal.copy(this.toWorld).invert()
    this.version++
  }
}
