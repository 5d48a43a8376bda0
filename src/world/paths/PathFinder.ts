import { Vector3 } from 'three'
import { Vec3 } from '../../core/Vec3'
import { engine } from '../../engine/engine'
import type { NavGeometry } from '../NavGeometry'
import { Channel, type FaceIds, type Portal } from './Channel'
import { CorridorSearch } from './CorridorSearch'
import { Zone, type ZoneNode } from './Zone'

/** Farther from all triangles than this, a point belongs to no group. */
const REACH = 50
/** A path point this near to a corner, on each axis, is that corner. */
const SAME = 0.01
/** So much of a crossed edge a margin may take at either end. */
const MOST_MARGIN = 0.25

/** A corner of the last path that is a corner of the ground, with the other end of an edge that is crossed there. */
export type CornerRecord = readonly [otherEnd: Vector3, corner: Vector3, faceIds?: FaceIds]

const end = new Vector3()

const isSame = (a: Vector3, b: Vector3) =>
  Math.abs(a.x - b.x) < SAME && Math.abs(a.y - b.y) < SAME && Math.abs(a.z - b.z) < SAME

/** Finds ways over triangles that can be walked on. */
export class PathFinder {
  readonly zones = new Map<string, Zone>()
  /** The edges that the last path crosses; null before the first path. */
  ff: Channel | null = null
  /** The last path's points that are corners of the ground. */
  isPoint: Vector3[] | null = null

  private readonly search = new CorridorSearch()

  static createZone(geometry: NavGeometry): Zone {
    return new Zone(geometry)
  }

  setZoneData(name: string, zone: Zone): void {
    this.zones.set(name, zone)
  }

  /**
   * The connected ground to which a point belongs: that of the triangle with the nearest centre, or with
   * `check` that of the triangle on which it lies, if there is one.
   */
  getGroup(name: string, position: Vector3, check = false): number | null {
    const zone = this.zones.get(name)
    if (!zone) return null
    const node = check ? zone.nodeAt(position) : null
    if (node) return node.group
    let found: number | null = null
    let nearest = REACH * REACH
    for (const [number, nodes] of zone.groups.entries()) {
      for (const { centroid } of nodes) {
        const squared = centroid.distanceToSquared(position)
        if (squared >= nearest) continue
        nearest = squared
        found = number
      }
    }
    return found
  }

  /** The same for a triangle of one group. */
  getClosestNode(position: Vector3, name: string, group: number, check = false): ZoneNode | null {
    const zone = this.zones.get(name)
    const nodes = zone?.groups[group]
    if (!zone || !nodes) {
      console.error('寻路出错=', name, group)
      return null
    }
    const node = check ? zone.nodeAt(position) : null
    if (node?.group === group) return node
    let found: ZoneNode | null = null
    let nearest = Number.POSITIVE_INFINITY
    for (const each of nodes) {
      const squared = each.centroid.distanceToSquared(position)
      if (squared >= nearest) continue
      nearest = squared
      found = each
    }
    return found
  }

  /** The triangles through which the shortest way leads; the list is good until the next search. */
  findCorridor(start: Vector3, target: Vector3, name: string, group: number): readonly ZoneNode[] | null {
    const first = this.getClosestNode(start, name, group, true)
    const last = this.getClosestNode(target, name, group, true)
    const zone = this.zones.get(name)
    return zone && first && last ? this.search.run(zone, first, last, start, target) : null
  }

  /**
   * The corners of the shortest way and its end, as new points. It bends at the very corners of the ground,
   * or keeps `margin` away from them where there is room.
   */
  findPath(start: Vector3, target: Vector3, name: string, group: number, margin = 0): Vec3[] | null {
    const corridor = this.findCorridor(start, target, name, group)
    if (!corridor) return null
    const { vertices, isBorder } = this.zones.get(name) as Zone
    this.ff ??= new Channel()
    const channel = this.ff
    channel.clear()
    channel.push(start)
    for (let i = 0; i + 1 < corridor.length; i++) {
      const [left, right] = portalTo(corridor[i] as ZoneNode, corridor[i + 1] as ZoneNode)
      const { vertexIds } = corridor[i] as ZoneNode
      const portal = channel.push1(vertices[left] as Vector3, vertices[right] as Vector3, vertexIds)
      if (margin > 0) narrow(portal, isBorder[left] ? margin : 0, isBorder[right] ? margin : 0)
    }
    channel.push(target)
    const points = channel.stringPull()
    this.isPoint = points.flatMap((point) =>
      vertices.filter((vertex) => isSame(point, vertex)).map(() => point),
    )
    return points.slice(1).map((point) => Vec3.create().copy(point))
  }

  /** For each corner of the last path that is one of the ground, the edges that are crossed there. Null before the first path. */
  getnearFace(): CornerRecord[] | null {
    if (!this.isPoint || !this.ff) return null
    const records: CornerRecord[] = []
    for (const point of this.isPoint) {
      for (const { left, right, faceIds } of this.ff.portals) {
        const otherEnd = isSame(left, point) ? right : isSame(right, point) ? left : null
        if (otherEnd) records.push(faceIds ? [otherEnd, point, faceIds] : [otherEnd, point])
      }
    }
    return records
  }

  /** The centre of any triangle, or of one within `range` of a point. */
  getRandomNode(name: string, group: number, centre?: Vector3, range = 0): Vector3 {
    const nodes = this.zones.get(name)?.groups[group] ?? []
    const isNear = ({ centroid }: ZoneNode) =>
      !centre || !range || centroid.distanceToSquared(centre) < range * range
    const near = nodes.filter(isNear)
    return near[Math.floor(engine.chance.next() * near.length)]?.centroid.clone() ?? new Vector3()
  }
}

/** The edge from a triangle to its neighbour. */
export function portalTo({ neighbours, portals }: ZoneNode, next: ZoneNode): readonly [number, number] {
  return portals[neighbours.indexOf(next.id)] as readonly [number, number]
}

function narrow({ left, right }: Portal, atLeft: number, atRight: number): void {
  const width = left.distanceTo(right)
  end.copy(left)
  left.lerp(right, Math.min(MOST_MARGIN, atLeft / width))
  right.lerp(end, Math.min(MOST_MARGIN, atRight / width))
}
