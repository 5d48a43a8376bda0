import { type Object3D, Quaternion, Vector3 } from 'three'
import {
  setWorldPosition,
  setWorldRotation,
  worldPosition,
  worldRotation,
} from '../../engine/scene/transform'

const place = new Vector3()
const turn = new Quaternion()

/** The bones of one model by name. Their poses can be put onto another copy of the model. */
export class BoneMap {
  /** The model's top node. */
  sp!: Object3D
  /** Its first child, which holds the skeleton. */
  spRoot: Object3D | undefined
  /** Names of the bones, parents before children. */
  Bkeys: string[] = []
  private readonly bones = new Map<string, Object3D>()

  initSp(model: Object3D): void {
    this.sp = model
    this.spRoot = model.children[0]
    this.Bkeys = []
    this.bones.clear()
    // Beside the top bone hang eyes, hands and slots for effects, which are no part of a pose.
    const top = this.spRoot?.children[0]
    if (top) this.readBone(top)
  }

  /** Adds a bone and all below it. Of several with one name, the last counts. */
  readBone(bone: Object3D): void {
    this.bones.set(bone.name, bone)
    this.Bkeys.push(bone.name)
    for (const child of bone.children) this.readBone(child)
  }

  /** The model itself for what is no bone. */
  getBoneByName(name: string): Object3D {
    return this.bones.get(name) ?? this.sp
  }

  readBonePosByName<V extends Vector3>(name: string, out: V): V {
    return worldPosition(this.getBoneByName(name), out)
  }

  /** Puts the other model where this one stands, and in its pose. */
  cloneTo(other: BoneMap): void {
    setWorldPosition(other.sp, worldPosition(this.sp, place))
    setWorldRotation(other.sp, worldRotation(this.sp, turn))
    other.sp.scale.copy(this.sp.scale)
    this.copyPoseBetween(other, this)
  }

  /** Bones that one of the two lacks stay as they are. */
  copyPoseBetween(target: BoneMap, source: BoneMap): void {
    for (const name of this.Bkeys) {
      const from = source.bones.get(name)
      const to = target.bones.get(name)
      if (!from || !to) continue
      to.position.copy(from.position)
      to.quaternion.copy(from.quaternion)
      to.scale.copy(from.scale)
    }
  }
}
