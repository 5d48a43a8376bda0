import { type Object3D, Quaternion, Vector3 } from 'three'

interface Track {
  node: Object3D
  position: Vector3
  quaternion: Quaternion
  scale: Vector3
  parent: Object3D | null
  visible: boolean
  cut: boolean
}

const position = new Vector3()
const quaternion = new Quaternion()
const scale = new Vector3()

/**
 * Shows moving nodes between the poses of the last two ticks. Only the matrix that is drawn is blended;
 * the node's own position and rotation are never touched, so drawing cannot change a match.
 */
export class Poses {
  private readonly tracks = new Map<Object3D, Track>()
  private readonly blended: Object3D[] = []

  /** Blends a node's movement from now on. What is not tracked is drawn where its tick left it. */
  track(node: Object3D): void {
    if (this.tracks.has(node)) return
    this.tracks.set(node, {
      node,
      position: new Vector3(),
      quaternion: new Quaternion(),
      scale: new Vector3(),
      parent: null,
      visible: false,
      cut: true,
    })
  }

  untrack(node: Object3D): void {
    this.tracks.delete(node)
  }

  /** The node was placed in this tick, not moved: it is drawn at its new place at once. */
  cut(node: Object3D): void {
    const track = this.tracks.get(node)
    if (track) track.cut = true
  }

  /** Remembers where everything stands before a tick moves it. */
  beforeTick(): void {
    for (const track of this.tracks.values()) {
      const { node } = track
      track.position.copy(node.position)
      track.quaternion.copy(node.quaternion)
      track.scale.copy(node.scale)
      track.parent = node.parent
      track.visible = node.visible
      track.cut = false
    }
  }

  /** Before a frame is drawn: `share` of the way from the last tick but one (0) to the last (1). */
  blend(share: number): void {
    for (const track of this.tracks.values()) {
      const { node } = track
      // What hung elsewhere or was hidden a tick ago has not come from there.
      if (track.cut || track.parent !== node.parent || !track.visible) continue
      position.lerpVectors(track.position, node.position, share)
      quaternion.slerpQuaternions(track.quaternion, node.quaternion, share)
      scale.lerpVectors(track.scale, node.scale, share)
      node.matrix.compose(position, quaternion, scale)
      node.matrixAutoUpdate = false
      node.matrixWorldNeedsUpdate = true
      this.blended.push(node)
    }
  }

  /** After the frame: matrices follow their nodes again. */
  restore(): void {
    for (const node of this.blended) node.matrixAutoUpdate = true
    this.blended.length = 0
  }
}
