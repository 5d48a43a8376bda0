import { Vector3 } from 'three'
import { Heap } from './Heap'
import type { Zone, ZoneNode } from './Zone'

/** What a search knows of one triangle. */
class Mark {
  /** The search in which it was reached last. */
  search = 0
  node!: ZoneNode
  from: Mark | null = null
  /** Where the way enters the triangle. */
  readonly entry = new Vector3()
  /** Length of the way up to there. */
  cost = 0
  /** At least so long is the whole way through there. */
  score = 0
  /** The way up to there is settled. */
  isDone = false
}

const crossing = new Vector3()

/** Finds through which triangles of a group the shortest way leads. */
export class CorridorSearch {
  private readonly marks: Mark[] = []
  private readonly corridor: ZoneNode[] = []
  private readonly open = new Heap<Mark>((mark) => mark.score)
  private searches = 0

  /** From the first triangle to the last, both of one group. The list is filled anew by the next search. */
  run(
    { vertices }: Zone,
    first: ZoneNode,
    last: ZoneNode,
    start: Vector3,
    target: Vector3,
  ): readonly ZoneNode[] {
    const { open, corridor } = this
    corridor.length = 0
    open.content.length = 0
    this.searches++
    const begin = this.markOf(first)
    begin.entry.copy(start)
    begin.cost = 0
    begin.from = null
    open.push(begin)
    for (let mark = open.pop(); mark; mark = open.pop()) {
      if (mark.node === last) {
        for (let at: Mark | null = mark; at; at = at.from) corridor.push(at.node)
        return corridor.reverse()
      }
      mark.isDone = true
      const { neighbours, portals } = mark.node
      for (let i = 0; i < neighbours.length; i++) {
        const next = neighbours[i] as ZoneNode
        // The passage of a closed door belongs to no group.
        if (next.group !== first.group) continue
        const reached = this.markOf(next)
        if (reached.isDone) continue
        const [left, right] = portals[i] as readonly [number, number]
        cross(mark.entry, target, vertices[left] as Vector3, vertices[right] as Vector3, crossing)
        const cost = mark.cost + mark.entry.distanceTo(crossing)
        if (cost >= reached.cost) continue
        const isOpen = reached.cost < Number.POSITIVE_INFINITY
        reached.from = mark
        reached.entry.copy(crossing)
        reached.cost = cost
        reached.score = cost + crossing.distanceTo(target)
        if (isOpen) open.rescore(reached)
        else open.push(reached)
      }
    }
    return corridor
  }

  private markOf(node: ZoneNode): Mark {
    this.marks[node.id] ??= new Mark()
    const mark = this.marks[node.id] as Mark
    if (mark.search !== this.searches) {
      mark.search = this.searches
      mark.node = node
      mark.cost = Number.POSITIVE_INFINITY
      mark.isDone = false
    }
    return mark
  }
}

/** Where the shortest way from one point to another touches the edge between `left` and `right`. */
function cross(from: Vector3, to: Vector3, left: Vector3, right: Vector3, out: Vector3): void {
  const x = right.x - left.x
  const z = right.z - left.z
  const fromX = from.x - left.x
  const fromZ = from.z - left.z
  const toX = to.x - left.x
  const toZ = to.z - left.z
  // Either end's distance from the edge's line weighs the other's place along it.
  const fromAway = Math.abs(fromX * z - fromZ * x)
  const toAway = Math.abs(toX * z - toZ * x)
  const along = fromX * x + fromZ * z
  const place =
    fromAway + toAway > 0 ? along + ((toX * x + toZ * z - along) * fromAway) / (fromAway + toAway) : along
  out.lerpVectors(left, right, Math.min(1, Math.max(0, place / (x * x + z * z))))
}
