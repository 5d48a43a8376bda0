/*
 * Builds each class in scripts once, after looking up its pictures, and passes only if
 * console.warn was not called meanwhile.
 */
import { expect, test, vi } from 'vitest'
import { playBare } from '../../tests/play'
import { picturesOf } from './picturesOf'
import { scripts } from './scripts'

test('every layout can be built, and shows only pictures that exist', () => {
  playBare()
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  for (const [key, Made] of Object.entries(scripts)) {
    picturesOf({ id: 0, class: key })
    new Made()
  }
  expect(warn.mock.calls).toEqual([])
  warn.mockRestore()
})
