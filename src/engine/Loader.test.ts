/*
 * Replaces the host's `load` with one that fails a set number of times, then follows the loader
 * through sharing, retries, progress and giving up. The parts build on each other: files cached
 * early on are asked for again later.
 */
import { expect, test, vi } from 'vitest'
import type { Host } from './Host'
import { NodeHost } from './node/NodeHost'
import { run, startNode } from './node/startNode'

test('files are fetched once, tried again, and missed by name', async () => {
  const { loader } = startNode()
  loader.retryNum = 2
  const fetched: string[] = []
  // Failures left for each url. With `retryNum` 2 a file gets three tries, so 'late' comes on its
  // last one and 'gone' never does.
  const failures: Record<string, number> = { 'cfg/late.json': 2, 'cfg/gone.json': 99 }
  const host = vi.spyOn(NodeHost.prototype as Host, 'load')
  host.mockImplementation(async (url) => {
    fetched.push(url)
    failures[url] = (failures[url] ?? 0) - 1
    if (failures[url] >= 0) throw new Error('offline')
    return { url }
  })
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const load = (...urls: string[]) => loader.load(urls.map((url) => ({ url, type: 'json' })))

  const shares: number[] = []
  const all = loader.load(
    [
      { url: 'cfg/b.json', type: 'json', priority: 2 },
      { url: 'res/cfg/a.json', type: 'json', priority: 1 },
      { url: 'cfg/late.json', type: 'json' },
    ],
    (share) => shares.push(share),
  )
  const again = load('cfg/a.json')
  await run(2 * loader.retryDelayMs + 100)
  expect([await all, await again]).toEqual([true, true])
  expect(fetched.slice(0, 3)).toEqual(['cfg/a.json', 'cfg/late.json', 'cfg/b.json'])
  // One try each for a and b and three for late; the second request for a joins the one on its
  // way.
  expect(fetched).toHaveLength(5)
  expect(shares).toEqual([1 / 3, 2 / 3, 1])
  expect(loader.getRes('res/cfg/a.json')).toBe(loader.getRes('cfg/a.json'))

  shares.length = 0
  let arrive = (_share: number) => {}
  host.mockImplementationOnce(
    (_url, _type, progress) =>
      new Promise((resolve) => {
        arrive = (share) => (share < 1 ? progress(share) : resolve({}))
      }),
  )
  const large = { url: 'cfg/large.json', type: 'json' } as const
  // Somebody who comes later hears of it too.
  const loads = [loader.load([large]), loader.load([large], (share) => shares.push(share))]
  // `load` reaches the host before its first await, so `arrive` is already the one set by the
  // mock.
  for (const share of [0.25, 0.5, 1]) arrive(share)
  await Promise.all(loads)
  expect(shares).toEqual([0.25, 0.5, 1])

  const gone = load('cfg/gone.json', 'cfg/a.json')
  await run(2 * loader.retryDelayMs + 100)
  // One file that fails makes the whole batch false, though the other is cached.
  expect(await gone).toBe(false)
  expect([...loader.missing]).toEqual(['cfg/gone.json'])
  expect(warn).toHaveBeenCalledOnce()
  // The next try counts this down to -1 and succeeds, which also takes the url off `missing`.
  failures['cfg/gone.json'] = 0
  expect(await load('cfg/gone.json')).toBe(true)
  expect(loader.missing.size).toBe(0)
  vi.restoreAllMocks()
})
