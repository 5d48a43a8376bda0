import { type Object3D, Quaternion, Vector3 } from 'three'
import { setWorldPosition, setWorldRotation, worldPosition, worldRotation } from '../engine/scene/transform'

const place = new Vector3()
const turn = new Quaternion()

/** The bones of one model by name. Their poses can be put onto another copy of the model. */
export class BoneMap {
  sp!: Object3D
  private readonly bones = new Map<string, Object3D>()

  /** The model's first child is its skeleton. */
  initSp(model: Object3D): void {
    this.sp = model
    this.bones.clear()
    for (const bone of model.children[0]?.children ?? []) this.readBone(bone)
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
    for (const name of this.bones.keys()) {
      const from = source.bones.get(name)
      const to = target.bones.get(name)
      if (!from || !to) continue
      to.position.copy(from.position)
      to.quaternion.copy(from.quaternion)
      to.scale.copy(from.scale)
    }
  }

  private readBone(bone: Object3D): void {
    this.bones.set(bone.name, bone)
    for (const child of bone.children) this.readBone(child)
  }
}
