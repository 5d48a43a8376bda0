/*
 * Checks that pooled vectors come back clean and are held by one user at a time, and that the
 * static operations cope with frozen constants and with a result written over an operand.
 */
import { expect, test } from 'vitest'
import { startNode } from '../../engine/node/startNode'
import { Vec3 } from './Vec3'

test('a vector given back comes again as zero, and never twice at a time', () => {
  startNode()
  const first = Vec3.create()
  first.set(1, 2, 3)
  first.recover()
  first.recover()
  const again = Vec3.create()
  expect(again).toBe(first)
  expect(again.toArray()).toEqual([0, 0, 0])
  expect(Vec3.create()).not.toBe(first)
})

test('the axes cannot be moved, and an operand may take the result', () => {
  expect(() => Vec3.UP.set(1, 1, 1)).toThrow()
  const a = Vec3.add(Vec3.UP, Vec3.RIGHT, new Vec3())
  // Here (1, 1, 0) x (0, 1, 0) is written into its own first operand.
  expect(Vec3.cross(a, Vec3.UP, a).toArray()).toEqual([0, 0, 1])
  expect(Vec3.normalize(new Vec3(), a).toArray()).toEqual([0, 0, 0])
})
