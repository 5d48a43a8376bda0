import { MathUtils, Quaternion, Vector3, Vector4 } from 'three'

/*
 * Vectors and rotations for a few lines of reckoning. Everybody writes into them: what one holds is gone
 * with the next call into other code.
 */

export const tempV3 = new Vector3()
export const tempV31 = new Vector3()
export const tempV32 = new Vector3()
export const tempV33 = new Vector3()
export const tempV34 = new Vector3()
export const tempV35 = new Vector3()
export const tempV36 = new Vector3()
export const tempV37 = new Vector3()
export const tempV38 = new Vector3()
export const tempV39 = new Vector3()

export const tempV4 = new Vector4(0, 0, 0, 0)
export const tempV41 = new Vector4(0, 0, 0, 0)

export const tempQuaternion = new Quaternion()
export const tempQuaternion1 = new Quaternion()
export const tempQuaternion2 = new Quaternion()
export const tempQuaternion3 = new Quaternion()

export const ZeroV3 = Object.freeze(new Vector3()) as Vector3
export const UpV3 = Object.freeze(new Vector3(0, 1, 0)) as Vector3

export const RadToDeg = MathUtils.RAD2DEG
