import { Vector3 } from 'three'
import { NavMeshMgr } from '../src/ground/NavMeshMgr'
import { Zone } from '../src/ground/paths/Zone'

/** Gives a match without a map level ground: corners, and triangles between them. Paths are answered from now on. */
export function layGround(
  corners: readonly (readonly [x: number, z: number])[],
  faces: readonly (readonly [number, number, number])[],
): void {
  const { instance: nav } = NavMeshMgr
  const vertices = corners.map(([x, z]) => new Vector3(x, 0, z))
  const ground = new Zone(
    vertices,
    faces.map(([a, b, c]) => ({ a, b, c })),
  )
  nav.patrol.setZoneData(nav._groupName, ground)
  nav.startOrderLoop()
}
