import { type Object3D, Vector3 } from 'three'
import { debugLog } from '../core/debugLog'
import { GlobalSetting } from '../core/GlobalSetting'
import { SceneId } from '../core/names/Ids'
import { PathOrderType } from '../core/names/MatchEnums'
import { Vec3 } from '../core/space/Vec3'
import { DOORS } from '../data/tables/CfgMgr'
import { engine } from '../engine/engine'
import { forward, worldPosition } from '../engine/scene/transform'
import { CORNERS, type NavFace, NavGeometry, type NavMeshFile, readNavMesh } from './NavGeometry'
import { NavPath } from './NavPath'
import { PathOrder } from './PathOrder'
import { type CornerRecord, PathFinder, portalTo } from './paths/PathFinder'
import { stepOver } from './paths/stepOver'
import { repairSeams } from './seamRepair'

/** Points nearer than this are one. */
const SAME = 0.01
/** The zone in which all doors stand open. */
const ALL_OPEN = 'all doors open'
/** How far walkers keep from corners, where there is room. */
const MARGIN = 0.3

const from = new Vector3()
const to = new Vector3()
const ahead = new Vector3()
const way = new Vector3()

/**
 * The ground on which one can walk, and the ways over it. Requests wait in a queue, of which one is answered
 * each tick, so that many walkers share the cost.
 *
 * Closed doors turn walkers back: the path leads around, or ends in front of the door when there is no other
 * way. For who `passesDoors`, all doors stand open.
 */
export class NavMeshMgr {
  static instance: NavMeshMgr

  /** Ticks from one answer to the next. */
  _frameInterval = 1
  /** The zone in which paths are looked for. */
  _groupName = ''
  navLoaded = false
  patrol = new PathFinder()
  /** The ground as it is now, without the passages of closed doors. Read only. */
  lastG = new NavGeometry()
  /** The ground in the passage of each door, by its number from 1. */
  readonly NavArr: Record<number, NavGeometry> = {}
  /** The same triangles as they lie in the whole ground. */
  shouldAddArr: Record<number, NavFace[]> = {}
  /** Triangles taken out one by one. */
  removeArr: NavFace[] = []

  private readonly _order: PathOrder[] = []

  // ---- The ground

  loadNavMeshJson(zoneName: string, url: string, mapId: number): void {
    this.onNavLoaded(zoneName, url, mapId)
  }

  /** Takes the ground of a map from its loaded file, all doors closed. While it is there, nothing happens. */
  onNavLoaded(zoneName: string, url: string, mapId: number): void {
    if (this.navLoaded) return
    this.lastG = readNavMesh(fileOf(url))
    this.lastG.mergeVertices()
    debugLog('路线', this.lastG)
    this.removeArr = []
    this.navLoaded = true
    this.setCurGroupName(zoneName)
    if (mapId === SceneId.Town) this.InitRemoveOtherFace()
    this.patrol = new PathFinder()
    this.rebuildAll()
  }

  /** Takes the ground in a door's passage from its loaded file, once. */
  loadDoorMeshJson(url: string, door: number): void {
    this.NavArr[door] ??= readNavMesh(fileOf(url), door)
  }

  setCurGroupName(zoneName: string): void {
    this._groupName = zoneName
  }

  /** The door is closed. */
  removeNavMeshJson(_zoneName: string, door: number): void {
    this.lastG.faces = this.lastG.faces.filter((face) => face.index !== door)
    this.patrol.zones.get(this._groupName)?.setDoors([door], false)
  }

  /** The door is open. */
  addNavMeshJson(_zoneName: string, door: number): void {
    const { faces } = this.lastG
    const known = [...faces, ...this.removeArr]
    for (const face of this.shouldAddArr[door] ?? []) if (!known.includes(face)) faces.push(face)
    this.patrol.zones.get(this._groupName)?.setDoors([door], true)
  }

  removeWhoNavByFace(face: NavFace): void {
    debugLog('删掉这个面', face)
    this.lastG.faces = this.lastG.faces.filter((other) => other !== face)
    this.removeArr.push(face)
    this.rebuildAll()
  }

  addWhoNavByFace(face: NavFace): void {
    debugLog('添加这个面', face)
    this.lastG.faces.push(face)
    this.removeArr = this.removeArr.filter(({ a, b, c }) => a !== face.a || b !== face.b || c !== face.c)
    this.rebuildAll()
  }

  /** Finds the passages of all doors in the whole ground and takes them out. */
  private InitRemoveOtherFace(): void {
    const whole = this.lastG
    for (let door = 1; door <= DOORS; door++) {
      const part = this.NavArr[door] ?? new NavGeometry()
      const isIn = (face: NavFace) =>
        part.faces.some((other) =>
          CORNERS.every(
            (corner) => part.cornerOf(other, corner).distanceTo(whole.cornerOf(face, corner)) <= SAME,
          ),
        )
      const faces = whole.faces.filter(isIn)
      for (const face of faces) face.index ??= door
      this.shouldAddArr[door] = faces
    }
    whole.faces = whole.faces.filter((face) => face.index === undefined)
    debugLog('剩余的面', whole.faces)
  }

  /** Makes the ways anew after another ground was put into `lastG`. */
  rebuildAll(): void {
    const { vertices, faces } = this.lastG
    const passages = Object.values(this.shouldAddArr).flat()
    const all = [...new Set([...faces, ...passages])].filter((face) => !this.removeArr.includes(face))
    const open = new Set(faces.map(({ index }) => index))
    const doors = Object.keys(this.shouldAddArr).map(Number)
    for (const name of [this._groupName, ALL_OPEN]) {
      this.patrol.setZoneData(name, PathFinder.createZone(new NavGeometry(vertices, all)))
    }
    const closed = doors.filter((door) => !open.has(door))
    this.patrol.zones.get(this._groupName)?.setDoors(closed, false)
  }

  /**
   * Takes a step over the ground and moves `position` with it. Nobody steps off the ground or into a closed
   * door, unless he `passesDoors`: who walks into an edge goes along it.
   */
  walk(position: Vector3, step: Vector3, passesDoors = false): void {
    const { zones } = this.patrol
    const now = zones.get(passesDoors ? ALL_OPEN : this._groupName)
    // Who stands in a doorway when its door closes may still leave it.
    const zone = now?.nodeAt(position) ? now : zones.get(ALL_OPEN)
    const node = zone?.nodeAt(position)
    if (zone && node) stepOver(zone, node, position, step)
    else now?.moveOnto(position)
  }

  // ---- Requests, answered one each tick, the oldest first

  findPointPathASync(origin: Vector3, target: Vector3, passesDoors = false): Promise<NavPath> {
    // No map lies around the middle of the world.
    if ((target.x !== 0 && Math.abs(target.x) < 1) || origin.equals(target))
      debugLog('A way that leads nowhere', origin, target)
    return this.ask(PathOrderType.Static, passesDoors, (order) => {
      order.originVec.copy(origin)
      order.targetVec.copy(target)
    }) as Promise<NavPath>
  }

  /** From where the walker stands when its turn has come. Null when it is gone by then. */
  findDynamicStartPathASync(
    walker: Object3D | null,
    target: Vector3,
    passesDoors = false,
  ): Promise<NavPath | null> {
    return this.ask(PathOrderType.DynamicStart, passesDoors, (order) => {
      order.sp1 = walker
      order.targetVec.copy(target)
    })
  }

  /** The same to somebody who may be walking: to a point ahead of him when that is not on the way. */
  findDynamicPathASync(
    walker: Object3D | null,
    target: Object3D | null,
    passesDoors = false,
  ): Promise<NavPath | null> {
    return this.ask(PathOrderType.Dynamic, passesDoors, (order) => {
      order.sp1 = walker
      order.sp2 = target
    })
  }

  startOrderLoop(): void {
    engine.timer.frameLoop(this._frameInterval, this, this.handleNextOrder, [], 'world')
  }

  /** The match is over: requests are dropped, and the next map brings its own ground. */
  stopCheck(): void {
    engine.timer.clear(this, this.handleNextOrder)
    for (const order of this._order.splice(0)) order.recover()
    this.shouldAddArr = {}
    this.navLoaded = false
  }

  private ask(
    type: PathOrderType,
    passesDoors: boolean,
    fill: (order: PathOrder) => void,
  ): Promise<NavPath | null> {
    return new Promise((resolve) => {
      const order = PathOrder.create()
      order.type = type
      order.passesDoors = passesDoors
      order.resolve = resolve
      fill(order)
      this._order.push(order)
    })
  }

  private handleNextOrder(): void {
    const order = this._order.shift()
    if (!order) return
    order.resolve(this.answer(order))
    order.recover()
  }

  private answer({ type, sp1, sp2, originVec, targetVec, passesDoors }: PathOrder): NavPath | null {
    if (type !== PathOrderType.Static) {
      if (!sp1) return null
      worldPosition(sp1, originVec)
    }
    if (type === PathOrderType.Dynamic) {
      if (!sp2) return null
      worldPosition(sp2, targetVec)
      this.walk(ahead.copy(targetVec), forward(sp2, way).negate())
      if (originVec.distanceToSquared(ahead) >= originVec.distanceToSquared(targetVec)) targetVec.copy(ahead)
    }
    return this.findPath(type !== PathOrderType.DynamicStart, originVec, targetVec, undefined, passesDoors)
  }

  // ---- Paths at once

  /** To a target beside the ground it leads as near as one can walk; `targetVec` is that place only with `clamp`. */
  findPath(
    clamp: boolean,
    start: Vector3,
    target: Vector3,
    path = NavPath.create(),
    passesDoors = false,
  ): NavPath {
    const { patrol } = this
    const zoneName = passesDoors ? ALL_OPEN : this._groupName
    const zone = patrol.zones.get(zoneName)
    zone?.moveOnto(from.copy(start))
    zone?.moveOnto(to.copy(target))
    path.targetVec.copy(clamp ? to : target)
    const isInReach = clamp || patrol.getGroup(zoneName, target, true) !== null
    let group = isInReach ? patrol.getGroup(zoneName, to, true) : null
    const startGroup = patrol.getGroup(zoneName, from, true)
    if (startGroup !== group && startGroup !== null && this.stopAtDoor(startGroup)) {
      path.endsAtDoor = true
      group = startGroup
    }
    const points = group === null ? null : patrol.findWalk(from, to, zoneName, group, MARGIN)
    if (!points) {
      debugLog('没有路', target)
      return path
    }
    if (from.distanceTo(start) > SAME) points.unshift(Vec3.create().copy(from))
    dropTwins(points)
    path.success = true
    path.setPathPoints([Vec3.create().copy(start), ...points])
    return path
  }

  /** For who may stand off the ground, and says so: he walks straight. */
  findPathonNotInNav(
    isOnMesh: boolean,
    _isDoorOnMesh: boolean,
    start: Vector3,
    target: Vector3,
    path = NavPath.create(),
  ): NavPath {
    if (isOnMesh) return this.findPath(false, start, target, path)
    path.targetVec.copy(target)
    path.success = true
    path.setPathPoints([Vec3.create().copy(start), Vec3.create().copy(target)])
    return path
  }

  /**
   * Takes the corners of a path of `PathFinder.findPath` off the corners of the ground; `records` are the finder's.
   * Not for walkers: in the town most ways then lead through a wall. Theirs keep a margin instead, see `findWalk`.
   */
  checkWhereBian(points: Vec3[], records: readonly CornerRecord[]): Vec3[] {
    const { erdai, sandai, yidai } = GlobalSetting
    if (yidai || !(erdai || sandai)) return points
    return repairSeams(points, records, this.lastG, erdai)
  }

  /** Moves `to` in front of the first closed door on the way from `from`. False when no door lies there. */
  private stopAtDoor(group: number): boolean {
    const { patrol } = this
    const begin = patrol.getClosestNode(from, this._groupName, group, true)
    const all = patrol.getGroup(ALL_OPEN, to, true)
    if (!begin || all === null || patrol.getGroup(ALL_OPEN, begin.centroid, true) !== all) return false
    const corridor = patrol.findCorridor(begin.centroid, to, ALL_OPEN, all) ?? []
    const isOpen = (door: number) => this.lastG.faces.some((face) => face.index === door)
    const at = corridor.findIndex(({ door }) => door !== undefined && !isOpen(door))
    const [before, behind] = [corridor[at - 1], corridor[at]]
    if (!before || !behind) return false
    const [left, right] = portalTo(before, behind)
    const { vertices } = this.lastG
    to.lerpVectors(vertices[left] as Vector3, vertices[right] as Vector3, 0.5)
    return true
  }
}

function dropTwins(points: Vec3[]): void {
  for (let i = 0; i < points.length; i++) {
    for (let k = points.length - 1; k > i; k--) {
      if ((points[i] as Vec3).distanceTo(points[k] as Vec3) < SAME) points.splice(k, 1)[0]?.recover()
    }
  }
}

function fileOf(url: string): NavMeshFile {
  const file = engine.loader.getRes<NavMeshFile>(url)
  if (!file) throw new Error(`${url} must be loaded before its map is built`)
  return file
}
