/*
 * Builds every class whose key begins with "ui" or "script", and takes any console warning as a
 * failure.
 */
import { expect, test, vi } from 'vitest'
import { classTables } from '../src/start/classTables'
import { picturesOf } from '../src/ui/picturesOf'
import { playBare } from './play'

test('every layout can be built, and shows only pictures that exist', () => {
  playBare()
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const pictured = classTables
    .flatMap((table) => Object.entries(table))
    .filter(([key]) => /^(ui|script)/.test(key))
  for (const [key, Made] of pictured) {
    picturesOf({ id: 0, class: key })
    new Made()
  }
  // Compared as a list, so a failure prints the warnings themselves.
  expect(warn.mock.calls).toEqual([])
  warn.mockRestore()
})
