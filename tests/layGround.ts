import { Vector3 } from 'three'
import { NavGeometry } from '../src/ground/NavGeometry'
import { NavMeshMgr } from '../src/ground/NavMeshMgr'

/** Gives a match without a map level ground: corners, and triangles between them. Paths are answered from now on. */
export function layGround(
  corners: readonly (readonly [x: number, z: number])[],
  faces: readonly (readonly [number, number, number])[],
): void {
  const { instance: nav } = NavMeshMgr
  nav.lastG = new NavGeometry(
    corners.map(([x, z]) => new Vector3(x, 0, z)),
    faces.map(([a, b, c]) => ({ a, b, c })),
  )
  nav.rebuildAll()
  nav.startOrderLoop()
}
