/*
 * Starts a fresh engine in each test, registers timers, loops, tweens and waits, lets `run` pass
 * some ms and compares what they logged. The numbers rest on `TICK_MS` being a hair above a
 * sixtieth of a second: 50 ms are over in the third tick and 100 ms in the sixth, not one later.
 * Plain objects serve as owners, since only their identity counts.
 */
import { expect, test } from 'vitest'
import { TICK_MS } from './GameTimer'
import { run, startNode } from './node/startNode'
import type { Owner } from './Owners'

// A minute has 3600 ticks and a loop gets at most one call in each, so beats of 1 and 10 ms both
// end at 3600. Slower ones get 60000 / beat: 2000 for 30 ms.
test.each([
  { beat: 1, calls: 3600 },
  { beat: 10, calls: 3600 },
  { beat: TICK_MS, calls: 3600 },
  { beat: 30, calls: 2000 },
  { beat: 500, calls: 120 },
])('a loop of $beat ms keeps its beat for a minute', async ({ beat, calls }) => {
  const { timer } = startNode()
  await run(TICK_MS * 7)
  const start = timer.now
  const times: number[] = []
  timer.loop(beat, {}, () => times.push(timer.now - start))
  await run(60_000)
  expect(times).toHaveLength(calls)
  // Each call stands in the first tick at or after a beat, and no tick has two.
  const late = times.map((time) => (time + 1e-6) % beat)
  // The 1e-6 added above keeps a time that rounding puts just below a beat from counting as almost
  // a whole beat late.
  expect(Math.max(...late)).toBeLessThan(TICK_MS)
  expect(new Set(times).size).toBe(calls)
})

test('whatever begins, in the first minute or after days: it takes the same ticks and goes through the same numbers', async () => {
  const { timer, tweens } = startNode()
  const courses: unknown[] = []
  // At 60 ticks a second, 3e7 are nearly six days. The courses are compared exactly, so a rounding
  // error that grows with the clock would show.
  for (const later of [0, 1, 2, 3e7]) {
    timer.tick += later
    const begun = timer.tick
    const ball = { x: 0 }
    const course: number[] = []
    timer.loop(70, ball, () => course.push(timer.tick - begun))
    tweens.to(ball, { x: 1 }, 700, { delay: 0.1, update: () => course.push(ball.x) })
    await run(1000)
    // Ends the loop, which would otherwise go on adding to a course that `courses` already holds.
    timer.clearAll(ball)
    courses.push(course)
  }
  expect(courses).toEqual(Array(4).fill(courses[0]))
})

test('a tick runs timers, tweens, frame loops by phase, deferred calls; then sequences go on', async () => {
  const { timer, tweens } = startNode()
  const owner = {}
  const log: string[] = []
  const say = (text: string) => log.push(text)
  timer.frameLoop(1, owner, () => say('camera'), [], 'camera')
  timer.frameLoop(1, owner, () => say('entities'), [], 'entities')
  // Both hud loops defer the same owner and method, so the second only swaps the arguments of the
  // waiting call: 'deferred' is never logged.
  timer.frameLoop(1, owner, () => timer.callLater(owner, say, ['deferred']), [], 'hud')
  timer.frameLoop(1, owner, () => timer.callLater(owner, say, ['deferred once']), [], 'hud')
  tweens.to({ x: 0 }, { x: 1 }, 0, { complete: () => say('tween') })
  timer.sequence(owner, async () => {
    await timer.wait(0, owner)
    say('sequence')
  })
  timer.once(0, owner, () => say('timer'))
  timer.once(0, owner, () => timer.once(0, owner, () => say('next tick')))
  await run(TICK_MS)
  expect(log).toEqual(['timer', 'tween', 'entities', 'camera', 'deferred once', 'sequence'])
  await run(TICK_MS)
  // Index 6 is the first entry of the second tick: a timer of 0 ms set by a running timer waits
  // for the next tick.
  expect(log[6]).toBe('next tick')
})

test('the same owner and method replace what runs, waits do not', async () => {
  const { timer } = startNode()
  const owner = {}
  const log: string[] = []
  const say = (text: string) => log.push(`${text} ${Math.round(timer.now)}`)
  timer.once(100, owner, say, ['once'])
  timer.loop(20, owner, say, ['loop'])
  timer.frameLoop(1, owner, say, ['frame'])
  timer.once(200, owner, say, ['last'])
  // Two waits of the same length both end, whereas the four calls above share owner and `say`, so
  // each replaces the one before.
  for (const ms of [50, 50, 100]) timer.wait(ms, owner).then(() => say('wait'))
  await run(1000)
  expect(log).toEqual(['wait 50', 'wait 50', 'wait 100', 'last 200'])
})

test('clearing an owner ends all it holds and all below it, and nothing beside it', async () => {
  const { timer, tweens, owners } = startNode()
  const match = {}
  const role = {}
  const other = {}
  owners.adopt(match, role)
  const calls: Owner[] = []
  const moved = { x: 0 }
  for (const owner of [match, role, other]) {
    timer.loop(10, owner, () => calls.push(owner))
    timer.frameLoop(1, owner, () => calls.push(owner))
    timer.callLater(owner, () => calls.push(owner))
    timer.once(50, owner, () => calls.push(owner))
  }
  tweens.to(moved, { x: 1 }, 100, { owner: role })
  timer.clearAll(match)
  expect(owners.count(match)).toBe(0)
  await run(100)
  expect(new Set(calls)).toEqual(new Set([other]))
  expect(moved.x).toBe(0)
  // `match` already stands above `role`, so this would close a circle.
  expect(() => owners.adopt(role, match)).toThrow()
})

test('an error is reported, and everything else goes on', async () => {
  const reported: { error: unknown; owner: Owner }[] = []
  const { timer, tweens } = startNode({ onError: (error, owner) => reported.push({ error, owner }) })
  const owner = { name: 'faulty' }
  const fail = () => {
    throw 'now'
  }
  let ticks = 0
  timer.once(0, owner, fail)
  timer.once(0, owner, async () => {
    throw 'later'
  })
  timer.sequence(owner, async () => {
    await timer.wait(0, owner)
    throw 'in a sequence'
  })
  tweens.to({ x: 0 }, { x: 1 }, 0, { owner, complete: fail })
  timer.frameLoop(1, {}, () => ticks++)
  // A deferred call is ended before it runs, so asking again from inside queues a new one. After
  // 10000 in one tick the circle is reported and the rest left for the next tick, hence one
  // 'circle' in each of the two.
  const defer = () => timer.callLater(owner, defer)
  defer()
  await run(TICK_MS * 2)
  expect(ticks).toBe(2)
  const texts = reported.map(({ error }) => (error instanceof Error ? 'circle' : error))
  // 'later' and 'in a sequence' come from rejected promises, which are heard only after the tick,
  // behind its 'circle'.
  expect(texts).toEqual(['now', 'now', 'circle', 'later', 'in a sequence', 'circle'])
  expect(reported.every((report) => report.owner === owner)).toBe(true)

  startNode().timer.once(0, {}, fail)
  await expect(run(100)).rejects.toBe('now')
})

test('while the game is paused its time stands and wall time goes on', async () => {
  const { timer, tweens, wall } = startNode()
  const ends: string[] = []
  const target = { x: 0 }
  timer.once(100, {}, () => ends.push('game'))
  wall.once(100, {}, () => ends.push('wall'))
  tweens.to(target, { x: 100 }, 100)
  await run(50)
  timer.paused = true
  await run(1000)
  expect(ends).toEqual(['wall'])
  expect(target.x).toBeCloseTo(50, 6)
  timer.paused = false
  await run(50)
  expect(ends).toEqual(['wall', 'game'])
  expect(target.x).toBe(100)
})

/** Waits through an async function, as longer sequences do. */
async function deeply(wait: () => Promise<unknown>): Promise<void> {
  await wait()
}

test.each(['timer', 'frame loop', 'sequence'])(
  'a sequence that a %s cuts off at any tick never goes on',
  async (cutter) => {
    const { timer, tweens, wall } = startNode()
    // Six waits of about three ticks each make some 18, so the cuts fall inside waits, on the
    // ticks where one ends, and after the last.
    for (let cutAt = 1; cutAt <= 19; cutAt++) {
      const owner = {}
      const other = {}
      const waits = [
        () => timer.wait(50, owner),
        () => timer.waitFrames(3, owner),
        () => tweens.run({ x: 0 }, { x: 1 }, 50, { owner }),
        () => wall.wait(50, owner),
        () => timer.when(new Promise((resolve) => timer.once(50, other, resolve)), owner),
        () => deeply(() => timer.wait(50, owner)),
      ]
      let steps = 0
      let stepsAtCut = -1
      const cut = () => {
        timer.clearAll(owner)
        stepsAtCut = steps
      }
      const cutTick = timer.tick + cutAt
      // The cutters strike at different points of a tick. A frame loop runs after the timers: at
      // `cutAt` 3 the first wait has just come due when `cut` clears the owner, and still the
      // sequence must not go on.
      if (cutter === 'timer') timer.frameOnce(cutAt, other, cut)
      else if (cutter === 'frame loop') timer.frameLoop(1, other, () => timer.tick === cutTick && cut())
      else deeply(() => deeply(() => timer.waitFrames(cutAt, other))).then(cut)
      timer.sequence(owner, async () => {
        for (const wait of waits) {
          await wait()
          steps++
        }
      })
      await run(500)
      expect(stepsAtCut).toBeGreaterThanOrEqual(0)
      expect(steps).toBe(stepsAtCut)
    }
  },
)
