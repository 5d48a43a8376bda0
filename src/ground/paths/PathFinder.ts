import { Vector3 } from 'three'
import { Vec3 } from '../../core/space/Vec3'
import { engine } from '../../engine/engine'
import type { NavGeometry } from '../NavGeometry'
import { alongGround } from './alongGround'
import { Channel, type FaceIds } from './Channel'
import { CorridorSearch } from './CorridorSearch'
import { Zone, type ZoneNode } from './Zone'

/** Farther from all triangles than this, a point belongs to no group. */
const REACH = 50
/** A path point this near to a corner, on each axis, is that corner. */
const SAME = 0.01
/** Share of a crossed edge that the margin takes at most at either end. */
const MOST_ROOM = 0.45

/** A corner of the last path that is a corner of the ground, with the other end of an edge that is crossed there. */
export type CornerRecord = readonly [otherEnd: Vector3, corner: Vector3, faceIds?: FaceIds]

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
    geometry.mergeVertices()
    return new Zone(geometry.vertices, geometry.faces)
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

  /** The corners of the shortest way, which are corners of the ground, and its end, as new points. */
  findPath(start: Vector3, target: Vector3, name: string, group: number): Vec3[] | null {
    const channel = this.openChannel(start, target, name, group, 0)
    if (!channel) return null
    const points = channel.stringPull()
    const { vertices } = this.zones.get(name) as Zone
    this.isPoint = points.flatMap((point) =>
      vertices.filter((vertex) => isSame(point, vertex)).map(() => point),
    )
    return points.slice(1).map((point) => Vec3.create().copy(point))
  }

  /**
   * The same for who has a body: the way keeps `margin` away from walls where there is room, and has points
   * wherever the ground rises or falls.
   */
  findWalk(start: Vector3, target: Vector3, name: string, group: number, margin: number): Vec3[] | null {
    const channel = this.openChannel(start, target, name, group, margin)
    return channel && alongGround(channel.stringPull(), channel.portals)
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

  private openChannel(
    start: Vector3,
    target: Vector3,
    name: string,
    group: number,
    margin: number,
  ): Channel | null {
    const corridor = this.findCorridor(start, target, name, group)
    const zone = this.zones.get(name)
    if (!corridor || !zone) return null
    this.ff ??= new Channel()
    const channel = this.ff
    // Who stands nearer to a corner than that is not pushed away from it.
    const room = (at: Vector3) => Math.min(margin, at.distanceTo(start), at.distanceTo(target))
    channel.clear()
    channel.push(start)
    for (let i = 0; i + 1 < corridor.length; i++) {
      const node = corridor[i] as ZoneNode
      const [left, right] = portalTo(node, corridor[i + 1] as ZoneNode)
      const atLeft = zone.vertices[left] as Vector3
      const atRight = zone.vertices[right] as Vector3
      const portal = channel.push1(atLeft, atRight, node.vertexIds)
      if (margin === 0) continue
      const width = atLeft.distanceTo(atRight)
      portal.left.lerp(atRight, Math.min(MOST_ROOM, zone.room(left, right, room(atLeft)) / width))
      portal.right.lerp(atLeft, Math.min(MOST_ROOM, zone.room(right, left, room(atRight)) / width))
    }
    channel.push(target)
    return channel
  }
}

/** The edge from a triangle to its neighbour. */
export function portalTo({ neighbours, portals }: ZoneNode, next: ZoneNode): readonly [number, number] {
  return portals[neighbours.indexOf(next)] as readonly [number, number]
}
