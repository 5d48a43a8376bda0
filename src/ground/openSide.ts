import { MathUtils, Vector3 } from 'three'
import { CollisionGroup } from '../core/names/CollisionGroup'
import { RayCastMgr } from './RayCastMgr'

/** Above the ground: who is seen from here on and up to there is seen whole. */
const KNEES = 0.5
const BROW = 1.6

const body = new Vector3()

/** Where a camera stands that looks at somebody from a side: `degrees` around y, 0 is south. */
export function viewpoint(feet: Vector3, degrees: number, distance: number, height: number): Vector3 {
  const angle = MathUtils.degToRad(degrees)
  return new Vector3(Math.sin(angle) * distance, height, Math.cos(angle) * distance).add(feet)
}

/** The first of some sides from which nothing hides who stands there. */
export function openSide(
  feet: Vector3,
  sides: readonly number[],
  distance: number,
  height: number,
): number | undefined {
  const { AllWall, CameraBlockGroup } = CollisionGroup
  return sides.find((side) => {
    const camera = viewpoint(feet, side, distance, height)
    return [KNEES, BROW].every((part) => {
      body.copy(feet).setY(feet.y + part)
      return !RayCastMgr.instance.rayCastFromTo(body, camera, AllWall, CameraBlockGroup).succeeded
    })
  })
}
