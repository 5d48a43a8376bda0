import { distanceSquared, nearest } from '../../core/space/nearest'
import type { Vec3 } from '../../core/space/Vec3'
import type { Triple } from '../../data/tables/columns'
import type { PathPoint } from '../../data/tables/maps'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { isOnNavMesh } from '../../entity/things/isOnNavMesh'
import { GameMgr } from '../../match/GameMgr'
import { nearestPoint, placeOf, pointsBy, pointsOf } from '../moving/wayPoints'

/** Away from the human whom the boss stalks, and at least so far off. */
export function getNearFarPoint(boss: RoleEntity, least: number): Vec3 | null {
  const points = pointsOf(boss, 'PatrolPathCfg')
  const stalked = boss.bttree.database.getDataByName('SneakAttAckRole')
  const away = stalked ? pointsBy(boss, points, stalked, (angle) => angle < 90) : []
  const { position } = boss.sp
  const isFar = (i: number) => distanceSquared(position, (points[i] as PathPoint).position) >= least ** 2
  let index = nearestPoint(boss, points, away.filter(isFar))
  if (index < 0) index = nearestPoint(boss, points, [...points.keys()].filter(isFar))
  return placeOf(points[Math.max(0, index)])
}

/** For a ghost under somebody's control: as straight away from him as the humans' ways lead. */
export function bestFarPoint(ghost: RoleEntity, controller: RoleEntity): Vec3 | null {
  const humans = GameMgr.instance.playerCampEntitys
  const points = pointsOf(humans[1] ?? humans[0], 'PatrolPathCfg')
  const cosines = points.map((point) => cosineBetween(ghost, controller, point))
  const index = nearest([...points.keys()], (i) => {
    const cosine = cosines[i] as number
    return cosine < 1 ? cosine : Number.POSITIVE_INFINITY
  })
  return placeOf(points[Math.max(0, index)])
}

/** Beside a human rather than straight at him, if possible at least so far off him. */
export function getFollowRolePoint(ghost: RoleEntity, human: RoleEntity, least: number): Vec3 | null {
  const points = pointsOf(human, 'PatrolPathCfg').filter(({ position }) => isInNavs(position))
  const beside = (isOpen: (point: PathPoint) => boolean) =>
    nearest([...points.keys()], (i) => {
      const point = points[i] as PathPoint
      const cosine = cosineBetween(ghost, human, point)
      return cosine > 0 && isOpen(point) ? cosine : Number.POSITIVE_INFINITY
    })
  let index = beside(({ position }) => distanceSquared(human.sp.position, position) >= least ** 2)
  if (index < 0) index = beside(() => true)
  return placeOf(points[Math.max(0, index)])
}

const isInNavs = ([x, , z]: Triple) => isOnNavMesh(x, z)

/** Between the ways to a role and to a point, seen from above and rounded down to hundredths. */
function cosineBetween(ghost: RoleEntity, role: RoleEntity, { position: [x, , z] }: PathPoint): number {
  const from = ghost.sp.position
  const to = role.sp.position
  const ax = to.x - from.x
  const az = to.z - from.z
  const bx = x - from.x
  const bz = z - from.z
  return Math.floor(((ax * bx + az * bz) / (Math.hypot(ax, az) * Math.hypot(bx, bz))) * 100) / 100
}
