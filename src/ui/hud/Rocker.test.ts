/*
 * Presses and moves the joystick of a GameView through the stage's pointer input and checks what
 * it reports to its callback. Each report goes into `log` as angle and push, and `reports` hands
 * over that list and empties it, so an expectation covers only what came since the last look. A
 * press or move reports nothing by itself; that waits for the next tick, hence the `run` before
 * most looks. A release while steering and removeControl report at once.
 */
import { beforeEach, expect, test } from 'vitest'
import { startWithTables } from '../../../tests/startWithTables'
import { engine } from '../../engine/engine'
import { TICK_MS } from '../../engine/GameTimer'
import { run } from '../../engine/node/startNode'
import { GameView } from './GameView'
import type { Rocker } from './Rocker'

const MIDDLE = [175, 600] as const

let rocker: Rocker
/** What the joystick reported since the last look. */
let log: string[]
const reports = () => log.splice(0)

beforeEach(() => {
  startWithTables({ global: { digitSpeedRatio: { value: 0.5 } } })
  const view = engine.stage.addChild(new GameView())
  rocker = view.rocker
  rocker.visible = view.visible = true
  log = []
  rocker.addControl((angle, per) => log.push(`${angle} ${per.toFixed(2)}`))
  // addControl goes through removeControl, which reports rest at once; reading it here leaves the
  // tests an empty log.
  expect(reports()).toEqual(['-1 0.00'])
})

type Pointer = Parameters<typeof engine.stage.pointer>[0]

/** A finger, in pixels from the middle of the pad. */
const finger = (type: Pointer, x: number, y: number, id = 1) =>
  engine.stage.pointer(type, id, MIDDLE[0] + x, MIDDLE[1] + y)

test('it tells in each tick where the finger is, and lets go with it', async () => {
  finger('down', 0, 0)
  await run(2 * TICK_MS)
  // In the very middle the push stays 0: the minimum of 0.5 applies only to a push above 0.
  expect(reports()).toEqual(['0 0.00', '0 0.00'])
  // The reach is 130, so 104 off the middle gives 104 / 130 = 0.80. Rounding comes after the
  // modulo, so about 359.94 degrees is reported as 360, not 0.
  const places: [x: number, y: number, report: string][] = [
    [0, 130, '0 1.00'],
    [104, 0, '90 0.80'],
    [0, -104, '180 0.80'],
    [-104, 0, '270 0.80'],
    [-0.1, 104, '360 0.80'],
    // Never slower than this, however near the middle...
    [0, -26, '180 0.50'],
    // ...and never faster, however far away.
    [900, -900, '135 1.00'],
  ]
  for (const [x, y, report] of places) {
    finger('move', x, y)
    await run(TICK_MS)
    expect(reports()).toEqual([report])
  }
  expect(Math.hypot(rocker.roker_p.x - 130, rocker.roker_p.y - 130)).toBeCloseTo(130)
  finger('up', 900, -900)
  await run(TICK_MS)
  expect(reports()).toEqual(['135 0.00'])
  expect([rocker.roker_p.x, rocker.roker_p.y]).toEqual([130, 130])
})

test('it follows the first finger on it and no other, until that one is gone from the window', async () => {
  rocker.playRockerGuide()
  // This press misses the pad, so finger 1 is not followed and its later move and lift change
  // nothing.
  finger('down', 500, -300, 1)
  finger('down', 104, 0, 2)
  expect(rocker.ani1.isPlaying).toBe(false)
  finger('down', 0, 104, 3)
  finger('move', 0, -104, 1)
  finger('up', 0, 104, 3)
  finger('up', 0, -104, 1)
  await run(TICK_MS)
  expect(reports()).toEqual(['90 0.80'])
  finger('leave', 0, 0, 2)
  await run(TICK_MS)
  expect(reports()).toEqual(['90 0.00'])
})

test('a thumb beside the pad steers, one farther away does not', async () => {
  // The touch area reaches 45 beyond the half width of 130, to 175: 190 misses, 165 hits.
  finger('down', 190, 0)
  finger('up', 190, 0)
  expect(reports()).toEqual([])
  finger('down', 165, 0)
  await run(TICK_MS)
  expect(reports()).toEqual(['90 1.00'])
})

test('who takes it away lets go of the finger; the next press steers again', async () => {
  rocker.playRockerGuide()
  rocker.removeControl()
  expect([rocker.ani1.isPlaying, rocker.roker_p.x]).toEqual([false, 130])
  reports()
  finger('down', 104, 0)
  rocker.removeControl()
  // The place is still stored, but nothing steers, so the only report is the one from
  // removeControl.
  finger('move', 0, 104)
  await run(TICK_MS)
  expect(reports()).toEqual(['-1 0.00'])
  finger('up', 0, 104)
  finger('down', 0, 104)
  await run(TICK_MS)
  expect(reports()).toEqual(['0 0.80'])
})

test('a thumb that stays while the pad is taken away steers on when it is back, unless it is gone', async () => {
  /** Answers what is reported once the pad is back. */
  const interrupt = async (meanwhile: () => void) => {
    rocker.removeControl()
    rocker.visible = false
    meanwhile()
    await run(TICK_MS)
    expect(reports()).toEqual(['-1 0.00'])
    rocker.visible = true
    rocker.goOn()
    await run(TICK_MS)
    return reports()
  }
  finger('down', 104, 0)
  // goOn aims at the place stored while the pad was hidden, not at that of the press.
  expect(await interrupt(() => finger('move', 0, -104))).toEqual(['180 0.80'])
  expect(await interrupt(() => finger('up', 0, -104))).toEqual([])
  finger('down', 104, 0)
  // The game was hidden: nobody hears what becomes of the finger.
  expect(await interrupt(() => rocker.letGo())).toEqual([])
})
