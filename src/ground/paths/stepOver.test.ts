import { Vector3 } from 'three'
import { expect, test } from 'vitest'
import { stepOver } from './stepOver'
import { Zone } from './Zone'

/** Ground from a list of corners [x, z, height] and triangles. */
function groundOf(corners: [number, number, number?][], faces: [number, number, number][]): Zone {
  const vertices = corners.map(([x, z, y = 0]) => new Vector3(x, y, z))
  return new Zone(
    vertices,
    faces.map(([a, b, c]) => ({ a, b, c })),
  )
}

/** Where steps of one length and direction lead from a place. */
function walk(zone: Zone, from: [number, number], step: [number, number], times = 1): number[] {
  const position = new Vector3(from[0], 0, from[1])
  for (let i = 0; i < times; i++) {
    const node = zone.nodeAt(position)
    if (!node) throw new Error(`${position.toArray()} is off the ground`)
    stepOver(zone, node, position, new Vector3(step[0], 0, step[1]))
  }
  return position.toArray().map((value) => Number(value.toFixed(3)) + 0)
}

/** A court of 10 by 10, and a ramp beside it that rises by 2 over 10. */
const court = groundOf(
  [
    [0, 0],
    [10, 0],
    [10, 10],
    [0, 10],
    [20, 0, 2],
    [20, 10, 2],
  ],
  [
    [0, 1, 2],
    [0, 2, 3],
    [1, 4, 5],
    [1, 5, 2],
  ],
)

test('whoever walks into the edge of the ground goes along it, by the share of his step that leads there', () => {
  const diagonal = 0.05 * Math.SQRT1_2
  expect(walk(court, [5, 0.01], [diagonal, -diagonal], 10)).toEqual([5.354, 0, 0])
  expect(walk(court, [5, 0], [0, -0.05], 10)).toEqual([5, 0, 0])
  // Into a corner, and out of it again along either wall.
  expect(walk(court, [0.1, 0.1], [-0.05, -0.04], 10)).toEqual([0, 0, 0])
  expect(walk(court, [0, 0], [-0.05, 0.02], 10)).toEqual([0, 0, 0.2])
  expect(walk(court, [0, 0], [0.02, -0.05], 10)).toEqual([0.2, 0, 0])
  // Up the ramp: the level part of the way stays the same.
  expect(walk(court, [9.9, 3], [0.05, 0], 22)).toEqual([11, 0.2, 3])
})

test('the thin end of a wall is walked around, not cut through', () => {
  // The wall's end is at 0, 0; it grows to a width of 2 at x = 10, with ground above and below.
  const around = groundOf(
    [
      [0, 0],
      [10, 1],
      [10, 5],
      [-5, 5],
      [-5, -5],
      [10, -5],
      [10, -1],
    ],
    [
      [0, 1, 2],
      [0, 2, 3],
      [0, 3, 4],
      [0, 4, 5],
      [0, 5, 6],
    ],
  )
  const besideEnd: [number, number] = [0.02, 0.002]
  expect(walk(around, besideEnd, [0.01, -0.05])).toEqual([0.025, 0, 0.002])
  const [x, , z] = walk(around, besideEnd, [-0.02, -0.05], 3) as [number, number, number]
  expect([x < 0, z < -0.05]).toEqual([true, true])
})
