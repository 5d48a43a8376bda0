import { Matrix4, type Object3D, Quaternion, Vector3 } from 'three'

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

  private readonly position = new Vector3(Number.NaN)
  private readonly quaternion = new Quaternion()
  private readonly scale = new Vector3()
  private parent: Frame | null = null
  private parentVersion = 0
  private question = -1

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
    const { node } = this
    let moved = false
    if (node.parent !== (this.parent?.node ?? null)) {
      this.parent = node.parent && Frame.of(node.parent)
      moved = true
    }
    const { parent } = this
    if (parent) {
      parent.refresh(question)
      if (parent.version !== this.parentVersion) moved = true
    }
    this.active = node.visible && (parent?.active ?? true)
    this.top = parent?.top ?? node
    if (
      moved ||
      !this.position.equals(node.position) ||
      !this.quaternion.equals(node.quaternion) ||
      !this.scale.equals(node.scale)
    ) {
      this.place(parent)
    }
  }

  private place(parent: Frame | null): void {
    const { node } = this
    this.position.copy(node.position)
    this.quaternion.copy(node.quaternion)
    this.scale.copy(node.scale)
    this.toWorld.compose(this.position, this.quaternion, this.scale)
    if (parent) {
      this.toWorld.premultiply(parent.toWorld)
      this.parentVersion = parent.version
    }
    this.toLocal.copy(this.toWorld).invert()
    this.version++
  }
}
