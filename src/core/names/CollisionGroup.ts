const NavMesh = 1 << 0
const AllWall = 1 << 1
const Obstacle = 1 << 2
const CameraWall1 = 1 << 3
const CameraWall2 = 1 << 4
const DoorGroup = 1 << 5
// No collider carries these four.
const Default = 1 << 6
const Wall1 = 1 << 7
const Wall2 = 1 << 8
const Wall3 = 1 << 9

/**
 * Groups of colliders, and masks for rays. A collider is hit when the ray's mask holds one of its
 * groups.
 */
export const CollisionGroup = {
  AllFilter: -1,

  /** Ground that can be walked on. */
  NavMesh,
  AllWall,
  Obstacle,
  CameraWall1,
  CameraWall2,
  Default,
  Wall1,
  Wall2,
  Wall3,
  /** Carried by doors, beside `SolidGroup`. */
  DoorGroup,

  /** Walls for who stands on the ground storey. */
  Wall1_3: Wall1 | Wall3 | Obstacle,
  /** Walls for who stands on the upper storey. */
  Wall2_3: Wall2 | Wall3 | AllWall,
  CameraWall2_Allwall: CameraWall2 | AllWall,
  /** What every wall, fence and door carries. */
  SolidGroup: AllWall | Obstacle,
  /** What stops the camera. */
  CameraBlockGroup: AllWall | CameraWall1,
} as const
