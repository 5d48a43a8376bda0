/*
 * Runs two downloads over one line with a faked fetch: bytes of one keep both alive, and after it
 * closes, silence ends the other.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { Line } from './Line'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a slow network is waited for as long as anything comes; one that is dead ends all that waits', async () => {
  // The real setTimeout stays, since settle needs it to let streams and promises go on.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const bodies: Record<string, ReadableStreamDefaultController<Uint8Array>> = {}
  vi.stubGlobal('fetch', async (url: string, { signal }: RequestInit) => {
    const start = (body: ReadableStreamDefaultController<Uint8Array>) => {
      bodies[url] = body
      signal?.addEventListener('abort', () => body.error(signal.reason))
    }
    return new Response(new ReadableStream({ start }))
  })
  const line = new Line()
  const ends: string[] = []
  for (const name of ['town', 'music']) {
    line
      .fetch(name, (file) => file.text())
      .then(
        (text) => ends.push(`${name}: ${text}`),
        (error: Error) => ends.push(`${name}: ${error.message}`),
      )
  }
  const settle = () => new Promise((resolve) => setTimeout(resolve))
  await settle()
  const [town, music] = Object.values(bodies)
  // Four seconds count 4 silences, not yet above the limit, and each dot sets them back to 0; 15
  // rounds give 15 dots.
  for (let seconds = 0; seconds < 60; seconds += 4) {
    await vi.advanceTimersByTimeAsync(4000)
    town?.enqueue(new TextEncoder().encode('.'))
    await settle()
  }
  expect(ends).toEqual([])
  town?.close()
  await settle()
  expect(ends).toEqual([`town: ${'.'.repeat(15)}`])
  // The fifth silent second aborts what still runs.
  await vi.advanceTimersByTimeAsync(6000)
  await settle()
  expect(ends[1]).toBe('music: Nothing comes')
  // Closing throws because the abort has already errored this body.
  expect(() => music?.close()).toThrow()
  expect(vi.getTimerCount()).toBe(0)
})
