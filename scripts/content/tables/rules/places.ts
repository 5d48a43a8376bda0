/*
 * Checks the tables that hold places of a map, whose nested records are walked by functions
 * instead of being judged by column rules. Both exported functions first test the form of each
 * position, rotation and radius. Only then do they compare places with each other, since distances
 * need proper triples. The first fault found ends the check.
 */
import type { Triple } from '../../../../src/data/tables/columns'
import type {
  BoxInfo,
  GateInfo,
  PathPoint,
  Placement,
  PointArea,
  ScenesInfo,
} from '../../../../src/data/tables/maps'
import { type Content, positive, type Rule, triple, turn } from '../Rule'
import type { RowFault } from './TableRules'

const distance = (a: Triple, b: Triple) => Math.hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2])

/** Every placement in a record, however deep. */
function* placements(value: unknown, path: string): Generator<[path: string, placement: Partial<PointArea>]> {
  if (typeof value !== 'object' || value === null) return
  if ('position' in value) yield [path, value as Partial<PointArea>]
  // A placement is searched further too, for places inside it. The path grows by one key at each
  // level, as in `1_GatePoint.3.Range`, and later tells where the fault lies.
  for (const [key, inner] of Object.entries(value)) yield* placements(inner, path ? `${path}.${key}` : key)
}

function checkPlacements(info: unknown, content: Content): RowFault | undefined {
  const columns: [keyof PointArea, Rule<unknown>][] = [
    ['position', triple],
    ['rotation', turn],
    ['radius', positive],
  ]
  for (const [path, placement] of placements(info, '')) {
    for (const [column, rule] of columns) {
      // Steps of a path look nowhere, and not every place has a radius.
      const fault = placement[column] !== undefined && rule.check(placement[column], content, {})
      if (fault) return [path, column, fault]
    }
  }
}

function checkPath(key: string, points: readonly PathPoint[]): RowFault | undefined {
  for (const [i, { nextPoint }] of points.entries()) {
    // Points count from 1, so the one at index `i` is number `i + 1`. Of four points, the third
    // may lead on to 1, 2 or 4, but not to 0, to 5 or to itself.
    const stray = nextPoint.find((next) => next < 1 || next > points.length || next === i + 1)
    if (stray !== undefined)
      return [
        key,
        `PathPoint ${i + 1}`,
        `leads on to ${stray}; points are counted from 1 to ${points.length}`,
      ]
  }
}

export function checkScenesInfo(info: ScenesInfo, content: Content): RowFault | undefined {
  const fault = checkPlacements(info, content)
  if (fault) return fault
  for (const [key, points] of Object.entries(info)) {
    if (!('PathPoint' in points)) continue
    const wrong = checkPath(key, points.PathPoint as PathPoint[])
    if (wrong) return wrong
  }
  for (const [gate, { Range, OutSide, InSide }] of Object.entries(
    (info['1_GatePoint'] ?? {}) as Record<string, GateInfo>,
  )) {
    // Who cannot work the gate from there would walk to it for ever.
    for (const [column, place] of Object.entries({ OutSide, InSide })) {
      // Height counts as well: a place 3 aside and 4 above lies 5.00 away, which a radius of 5
      // still holds.
      const way = distance(place.position, Range.position)
      if (way > Range.radius)
        return [gate, column, `lies ${way.toFixed(2)} from the gate, beyond its Range of ${Range.radius}`]
    }
  }
  if (Object.keys(info['1_VanishPoint'] ?? {}).length === 0)
    return ['1_VanishPoint', 'all', 'must hold a place where a ghost can come up again']
}

export function checkBoxInfo(info: BoxInfo, content: Content): RowFault | undefined {
  const fault = checkPlacements(info, content)
  if (fault) return fault
  // One map serves all areas, so a spot taken in one area is taken for the others. The key is the
  // position as text, like `1,0,2`, because a Map would compare two arrays by identity.
  const taken = new Map<string, string>()
  for (const [area, groups] of Object.entries(info)) {
    for (const [i, spots] of groups.entries()) {
      if (spots.length === 0) return [area, `group ${i + 1}`, 'has no spot']
      for (const { position } of spots as readonly Placement[]) {
        const other = taken.get(String(position))
        if (other) return [area, `group ${i + 1}`, `has a spot at ${position}, where ${other} has one too`]
        taken.set(String(position), `area ${area}, group ${i + 1}`)
      }
    }
  }
}
