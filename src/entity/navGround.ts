import { Util3D } from '../core/Util3D'

/** Where one can walk on the current map. */
export interface NavGeometry {
  /** Three corners each, as places among the vertices. */
  readonly faces: readonly { readonly a: number; readonly b: number; readonly c: number }[]
  readonly vertices: readonly { readonly x: number; readonly z: number }[]
}

export const navGround: { lastG: NavGeometry } = { lastG: { faces: [], vertices: [] } }

/** Whether a place lies on the navigation mesh, seen from above. */
export function isOnNavMesh(x: number, z: number): boolean {
  const { faces, vertices } = navGround.lastG
  for (const face of faces) {
    const a = vertices[face.a]
    const b = vertices[face.b]
    const c = vertices[face.c]
    if (a && b && c && Util3D.isInTriangel(a.x, a.z, b.x, b.z, c.x, c.z, x, z)) return true
  }
  return false
}
