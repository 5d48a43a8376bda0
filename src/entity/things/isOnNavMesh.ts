import { Util3D } from '../../core/space/Util3D'
import { NavMeshMgr } from '../../ground/NavMeshMgr'

/** Whether a place lies on the ground where one can walk now, or just beside it, seen from above. */
export function isOnNavMesh(x: number, z: number): boolean {
  const { faces, vertices } = NavMeshMgr.instance.lastG
  for (const face of faces) {
    const a = vertices[face.a]
    const b = vertices[face.b]
    const c = vertices[face.c]
    if (a && b && c && Util3D.isInTriangel(a.x, a.z, b.x, b.z, c.x, c.z, x, z)) return true
  }
  return false
}
