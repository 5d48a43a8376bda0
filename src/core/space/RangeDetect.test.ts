/*
 * Checks reach and sector against points reckoned by hand, for a role whose node reports -z, so
 * that targets at positive z lie ahead. The first test goes through a table of single cases; the
 * second turns the axis through a full circle to catch rounding.
 */
import { Vector3 } from 'three'
import { expect, test } from 'vitest'
import { RangeDetect } from './RangeDetect'

// The forward vector that a node reports at rest. Its model looks the other way, along +z.
const AXIS = new Vector3(0, 0, -1)
const HERE = new Vector3(0, 1, 0)

test('a role sees in the sector ahead of its model', () => {
  // Height counts for the reach but not for the angle: (0, 10, 5) is about 10.3 away and so beyond
  // 10, while a point straight above has no level direction and counts as 90 degrees. An offset of
  // -5 puts the apex at z = -5, so z = -4 is ahead of it and z = -6 behind.
  const seen: [
    string,
    target: [number, number, number],
    radius: number,
    half: number,
    offset: number,
    boolean,
  ][] = [
    ['ahead', [0, 1, 5], 10, 30, 0, true],
    ['behind', [0, 1, -5], 10, 80, 0, false],
    ['at the rim of the reach', [0, 1, 10], 10, 30, 0, true],
    ['beyond it', [0, 1, 10.01], 10, 30, 0, false],
    ['too high', [0, 10, 5], 10, 30, 0, false],
    ['aside, within the angle', [2.9, 1, 5], 10, 31, 0, true],
    ['aside, outside of it', [3.1, 1, 5], 10, 31, 0, false],
    ['straight above', [0, 5, 0], 10, 89, 0, false],
    ['straight above a half circle', [0, 5, 0], 10, 90, 0, true],
    ['behind a sector that begins behind', [0, 1, -4], 50, 80, -5, true],
    ['behind that as well', [0, 1, -6], 50, 80, -5, false],
  ]
  for (const [name, target, radius, half, offset, expected] of seen) {
    const sees = RangeDetect.sectorRangeDectect(AXIS, HERE, new Vector3(...target), radius, half, offset)
    expect(sees, name).toBe(expected)
  }
})

test('angles are level ones, and rounding never spoils them', () => {
  for (let degrees = 0; degrees < 360; degrees++) {
    const angle = RangeDetect.DegToRad(degrees)
    const axis = new Vector3(Math.sin(angle), 0, Math.cos(angle))
    const ahead = axis.clone().multiplyScalar(-7).setY(3)
    const behind = axis.clone().multiplyScalar(7)
    // A cosine rounded above 1 would turn the angle into NaN, which fails the comparison even for
    // a target straight ahead.
    expect(RangeDetect.sectorRangeDectect(axis, new Vector3(), ahead, 9, 0.001), `${degrees}`).toBe(true)
    expect(RangeDetect.sectorRangeDectect(axis, new Vector3(), behind, 9, 300), `${degrees}`).toBe(true)
  }
  expect(RangeDetect.getVectorAngle(AXIS, HERE, new Vector3(4, -3, 0))).toBeCloseTo(90)
  expect(RangeDetect.isInFrontInRange(AXIS, HERE, new Vector3(0, 1, 3), 3)).toBe(true)
  expect(RangeDetect.isInFrontInRange(AXIS, HERE, new Vector3(0, 1, 3), 2.9)).toBe(false)
  expect(RangeDetect.isInFront(AXIS, HERE, new Vector3(0, 9, 0))).toBe(false)
})
