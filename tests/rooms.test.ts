/*
 * Reads the table of rooms out of the README and holds the files under `src` to it. A file belongs
 * to the nearest folder above it that the table names, and each value it imports must lie in a
 * room reachable from there. Imports are found in the plain text by a regular expression, so how
 * they are written matters.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join, normalize } from 'node:path'
import { expect, test } from 'vitest'

const README = readFileSync('README.md', 'utf8')

/** Lower rooms call these. */
const calledFromAnywhere = [
  ...(README.match(/Called from any room:([^;]*);/)?.[1] ?? '').matchAll(/`(\w+)`/g),
].map(([, name]) => name)

/**
 * Group 1 holds the names, group 2 the path, group 3 the path of an import without names. Paths
 * must be relative and in single quotes.
 */
const VALUE_IMPORT = /^(?:import|export)\s+(?!type\b)([^;'"]*?)\s*from\s*'(\.[^']+)'|^import\s+'(\.[^']+)'/gm

/** The table in the README: for each room, which ones it may import besides its own. */
function readRooms(): Map<string, string[]> {
  const table = README.match(/^```rooms\n([\s\S]*?)^```/m)?.[1] ?? ''
  return new Map(
    table
      .split('\n')
      .filter(Boolean)
      .map((line) => {
        const [room = '', , below = ''] = line.split(/\s{2,}/)
        // `-` stands for no rooms below.
        return [room.replace(/\/$/, ''), below.split(/,\s*/).filter((name) => name && name !== '-')]
      }),
  )
}

const rooms = readRooms()
const roomOf = (folder: string): string =>
  rooms.has(folder) || folder === '.' ? folder : roomOf(dirname(folder))

/** With what the rooms below may import. */
function reachOf(room: string, found = new Set<string>()): Set<string> {
  // Without this, two rooms that name each other would recurse for ever.
  if (found.has(room)) return found
  found.add(room)
  for (const below of rooms.get(room) ?? []) reachOf(below, found)
  return found
}

function* importsOf(file: string): Generator<string> {
  for (const [, names, from, effect] of readFileSync(join('src', file), 'utf8').matchAll(VALUE_IMPORT)) {
    // `{ type A, type B }` brings no value, `{ type A, b }` does.
    const areTypes = names?.startsWith('{') && !/[{,]\s*(?!type\b)\w/.test(names)
    const path = normalize(join(dirname(file), (from ?? effect) as string))
    if (!areTypes && existsSync(join('src', `${path}.ts`))) yield path
  }
}

const files = (readdirSync('src', { recursive: true }) as string[]).filter((file) => file.endsWith('.ts'))

test('no two files share a name', () => {
  const names = files.map((file) => basename(file).toLowerCase())
  expect(names.filter((name, i) => names.indexOf(name) < i)).toEqual([])
})

test('each room imports only what the README names beside it', () => {
  // With an empty table every file would fall to the room `.`, and the test would pass without
  // checking anything.
  expect(rooms.size).toBeGreaterThan(10)
  const faults: string[] = []
  for (const file of files) {
    if (file.endsWith('.test.ts') || dirname(file) === '.') continue
    const room = roomOf(dirname(file))
    const reach = reachOf(room)
    for (const path of importsOf(file)) {
      const other = roomOf(dirname(path))
      const isCalled = calledFromAnywhere.includes(path.split('/').at(-1))
      if (!reach.has(other) && !isCalled) faults.push(`${file} (${room}) imports ${path} (${other})`)
    }
  }
  expect(faults).toEqual([])
})
