import { Vector3 } from 'three'
import { RangeDetect } from '../../core/space/RangeDetect'
import { Vec3 } from '../../core/space/Vec3'
import { Utils } from '../../core/Utils'
import type { Triple } from '../../data/tables/columns'
import type { PathPoint } from '../../data/tables/maps'
import { GameMgr } from '../../match/GameMgr'
import type { RoleEntity } from '../role/RoleEntity'
import { isOnNavMesh } from '../things/isOnNavMesh'
import type { MachineEntity } from '../things/MachineEntity'
import { MachineState, SelectState } from '../things/MapObjectState'
import type { TreasureBoxView } from '../things/TreasureBoxView'
import { Knowledge } from './Knowledge'
import { claimantOf, isTaken, type MState } from './MState'

/** From so many claims on, a soul is left to others while there are more. */
const CROWDED = 2

const axis = new Vector3()

/** Where a role goes next, by what it knows. */
export abstract class TargetChoice extends Knowledge {
  /** The ghost that this human remembers. */
  selfEnemyTargets: RoleEntity | null = null
  /** The soul chosen last, -1 when there was none to choose; undefined before the first choice. */
  recordTreasurePointIndex: number | undefined

  // ---- Lone souls

  /** A free soul for this bot, claimed; null when it knows none but the last. */
  selectTargetTreasure(): TreasureBoxView | null {
    const index = this.getShortestTreasurePointInArrId(this.soulsToChooseFrom())
    const record = this.treasureMState[index]
    if (!record || record.state !== SelectState.CanSelect || record.hasControls()) {
      this.recordTreasurePointIndex = -1
      return null
    }
    this.recordTreasurePointIndex = index
    record.addLockArr(claimantOf(this.entity))
    this.selfTreasureMState[index] = record.clone()
    return record.entity
  }

  /** Free ones before those where somebody works, and those that few want before the others. */
  private soulsToChooseFrom(): number[] {
    const last = this.recordTreasurePointIndex
    const groups: number[][] = [[], [], [], []]
    for (const [i, { state, lockArr }] of this.treasureMState.entries()) {
      const known = this.selfTreasureMState[i]?.state
      const isOpen = known === SelectState.CanSelect || known === SelectState.SomeOneControl
      if (!isOpen || i === last) continue
      const group = state === SelectState.CanSelect ? 0 : state === SelectState.SomeOneControl ? 1 : -1
      if (group < 0) continue
      if (lockArr.length < CROWDED) groups[group]?.push(i)
      groups[group + 2]?.push(i)
    }
    const best = groups.find((group) => group.length > 0)
    if (best) return best
    // Who has looked in vain once looks wherever a soul may be.
    return last === undefined ? [] : [...this.treasureMState.keys()].filter((i) => i !== last)
  }

  /** The nearest of these souls at which nobody works, or any of them; -1 for none. */
  getShortestTreasurePointInArrId(indices: readonly number[], random = false): number {
    if (random) return Utils.randomInArray(indices) ?? -1
    const { x, z } = this.entity.sp.position
    return nearest(indices, (i) => {
      const { entity, actControls } = this.treasureMState[i] as MState<TreasureBoxView>
      const [boxX, , boxZ] = entity.enterPointCfg.position
      return actControls.length > 0 ? Number.POSITIVE_INFINITY : (boxX - x) ** 2 + (boxZ - z) ** 2
    })
  }

  /** The role knows of a soul that it could have. */
  hasSelectableTreasure(): boolean {
    const me = claimantOf(this.entity)
    return this.treasureMState.some(
      (record, i) =>
        record.state === SelectState.CanSelect &&
        this.selfTreasureMState[i]?.state === SelectState.CanSelect &&
        (!record.hasControls() || record.isFirstController(me)),
    )
  }

  /** The role believes that it could have this soul. */
  judgeTreasure({ _index }: TreasureBoxView): boolean {
    return this.selfTreasureMState[_index]?.state === SelectState.CanSelect
  }

  // ---- Souls for the key spirits: an index, -1 when all are freed

  /** The nearest on the ground at which nobody works. */
  getNearestTreasureIndex(): number {
    const { position } = this.entity.sp
    const places = this.waitingSouls().filter((i) => this.treasureMState[i]?.entity.testInNav())
    return nearest(places, (i) => distanceSquared(position, this.soulPlace(i)))
  }

  guidePointSelect1(): number {
    return Utils.randomInArray(this.waitingSouls()) ?? -1
  }

  private waitingSouls(): number[] {
    return [...this.treasureMState.keys()].filter((i) => {
      const record = this.treasureMState[i] as MState<TreasureBoxView>
      return record.state !== SelectState.NonSelect && !record.hasControls()
    })
  }

  /** The nearest of all souls, for the boss. */
  getNearestTreasureEntity(): TreasureBoxView | null {
    const { position } = this.entity.sp
    const index = nearest([...this.treasureMState.keys()], (i) =>
      distanceSquared(position, this.soulPlace(i)),
    )
    return this.treasureMState[index]?.entity ?? null
  }

  private soulPlace(i: number): Triple {
    return (this.treasureMState[i] as MState<TreasureBoxView>).entity.enterPointCfg.position
  }

  // ---- Pedestals

  /** One that the bot could light, claimed; else one that it has never seen, which may be lit already. */
  selectTargetMachine(): MachineEntity | null {
    const me = claimantOf(this.entity)
    const unseen = [...this.machineMState.keys()].filter((i) => !this.selfMachineMState[i])
    const index = this.findSelectableMachine()
    const record = this.machineMState[index >= 0 ? index : (Utils.randomInArray(unseen) ?? -1)]
    record?.addLockArr(me)
    this.selfMachineMState[index]?.addLockArr(me)
    return record?.entity ?? null
  }

  hasSelectableMachine(): boolean {
    return this.findSelectableMachine() >= 0
  }

  /** Who once gave it up to somebody else may have it when that one has gone. */
  private findSelectableMachine(): number {
    return this.machineMState.findIndex((record, i) => {
      const known = this.selfMachineMState[i]?.state
      return (
        record.entity.state === MachineState.StandBy &&
        (known === SelectState.CanSelect || known === SelectState.SomeOneControl) &&
        !isTaken(record, this.entity)
      )
    })
  }

  isMachineCanSelect({ _index }: MachineEntity): boolean {
    const copy = this.selfMachineMState[_index]
    return !copy || copy.state === SelectState.CanSelect
  }

  // ---- Places to flee to and to fight from

  /** Away from the remembered ghost, and neither of the last two places. */
  getEscapePoint(): Vec3 | null {
    if (!this.selfEnemyTargets) return null
    const points = this.points('EscapePathCfg')
    const away = this.pointsBy(points, this.selfEnemyTargets, (angle) => angle < 90)
    const fresh = away.filter((i) => i !== this.curEsxapeIndex && i !== this.lastEsxapeIndex)
    const index = Math.max(0, this.nearestPoint(points, fresh))
    this.lastEsxapeIndex = this.curEsxapeIndex
    this.curEsxapeIndex = index
    return placeOf(points[index])
  }

  /** On the ghost's side. */
  getFarUseSkillPoint(): Vec3 | null {
    if (!this.selfEnemyTargets) return null
    const points = this.points('EscapePathCfg')
    const toward = this.pointsBy(points, this.selfEnemyTargets, (angle) => angle > 90)
    return placeOf(points[this.nearestPoint(points, toward)])
  }

  /** For the boss: away from the human whom it stalks, and at least so far off. */
  getNearFarPoint(least: number): Vec3 | null {
    const points = this.points('PatrolPathCfg')
    const stalked = this.read(this.slot('SneakAttAckRole'))
    const away = stalked ? this.pointsBy(points, stalked, (angle) => angle < 90) : []
    const { position } = this.entity.sp
    const isFar = (i: number) => distanceSquared(position, (points[i] as PathPoint).position) >= least ** 2
    let index = this.nearestPoint(points, away.filter(isFar))
    if (index < 0) index = this.nearestPoint(points, [...points.keys()].filter(isFar))
    return placeOf(points[Math.max(0, index)])
  }

  /** For a ghost under somebody's control: as straight away from him as the humans' ways lead. */
  bestFarPoint(controller: RoleEntity): Vec3 | null {
    const humans = GameMgr.instance.playerCampEntitys
    const points = pointsOf(humans[1] ?? humans[0], 'PatrolPathCfg')
    const cosines = points.map((point) => this.cosineBetween(controller, point))
    const index = nearest([...points.keys()], (i) => {
      const cosine = cosines[i] as number
      return cosine < 1 ? cosine : Number.POSITIVE_INFINITY
    })
    return placeOf(points[Math.max(0, index)])
  }

  /** Beside a human rather than straight at him, if possible at least so far off him. */
  getFollowRolePoint(role: RoleEntity, least: number): Vec3 | null {
    const points = pointsOf(role, 'PatrolPathCfg').filter(({ position }) => this.isInNavs(position))
    const beside = (isOpen: (point: PathPoint) => boolean) =>
      nearest([...points.keys()], (i) => {
        const point = points[i] as PathPoint
        const cosine = this.cosineBetween(role, point)
        return cosine > 0 && isOpen(point) ? cosine : Number.POSITIVE_INFINITY
      })
    let index = beside(({ position }) => distanceSquared(role.sp.position, position) >= least ** 2)
    if (index < 0) index = beside(() => true)
    return placeOf(points[Math.max(0, index)])
  }

  isInNavs([x, , z]: Triple): boolean {
    return isOnNavMesh(x, z)
  }

  private points(name: 'PatrolPathCfg' | 'EscapePathCfg'): readonly PathPoint[] {
    return pointsOf(this.entity, name)
  }

  /** Points by the angle at which they lie: 0 is straight away from `from`; all of them when none fits. */
  private pointsBy(
    points: readonly PathPoint[],
    from: RoleEntity,
    fits: (angle: number) => boolean,
  ): number[] {
    const { position } = this.entity.sp
    axis.subVectors(from.sp.position, position).normalize()
    const all = [...points.keys()]
    const found = all.filter((i) => {
      const [x, y, z] = (points[i] as PathPoint).position
      return fits(RangeDetect.getVectorAngle(axis, position, { x, y, z }))
    })
    return found.length > 0 ? found : all
  }

  private nearestPoint(points: readonly PathPoint[], indices: readonly number[]): number {
    const { position } = this.entity.sp
    return nearest(indices, (i) => distanceSquared(position, (points[i] as PathPoint).position))
  }

  /** Between the ways to a role and to a point, seen from above and rounded down to hundredths. */
  private cosineBetween(role: RoleEntity, { position: [x, , z] }: PathPoint): number {
    const from = this.entity.sp.position
    const to = role.sp.position
    const ax = to.x - from.x
    const az = to.z - from.z
    const bx = x - from.x
    const bz = z - from.z
    return Math.floor(((ax * bx + az * bz) / (Math.hypot(ax, az) * Math.hypot(bx, bz))) * 100) / 100
  }
}

function pointsOf(
  role: RoleEntity | undefined,
  name: 'PatrolPathCfg' | 'EscapePathCfg',
): readonly PathPoint[] {
  return role?.bttree.database.getDataByName(name)?.PathPoint ?? []
}

function placeOf(point: PathPoint | undefined): Vec3 | null {
  return point ? new Vec3(...point.position) : null
}

export function distanceSquared({ x, y, z }: Vector3, [toX, toY, toZ]: Triple): number {
  return (toX - x) ** 2 + (toY - y) ** 2 + (toZ - z) ** 2
}

/** The index for which `measure` is least, the first of equals; -1 when it is endless for all. */
function nearest(indices: readonly number[], measure: (index: number) => number): number {
  let least = Number.POSITIVE_INFINITY
  let found = -1
  for (const index of indices) {
    const value = measure(index)
    if (value >= least) continue
    least = value
    found = index
  }
  return found
}
