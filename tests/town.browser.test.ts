import { Vector3 } from 'three'
import { expect, inject, test } from 'vitest'
import { TICKS_A_SECOND } from '../src/engine/GameTimer'
import { ALONE, openGame, until } from './browser'
import { openMap } from './maps'
import { Survey } from './match/Survey'
import { startRules } from './roles'

/** Before the railing by the water. */
const QUAY = [-105.29, 1.99, 35.94]

const PAD = [175, 600] as const
const RIM = 115
const KNEE = 0.4

/**
 * In the page: from now on time passes only in `forward`, however slow the machine is. It runs as fast as it can, and
 * answers where the player's role was after each tick.
 */
const FORWARD = `{
  const step = engine.step.bind(engine)
  engine.step = () => {}
  window.forward = async (ticks, before = () => {}) => {
    const { port1, port2 } = new MessageChannel()
    const way = []
    for (let i = 0; i < ticks; i++) {
      before(i)
      step()
      way.push(GameMgr.roleEntity.sp.position.toArray())
      await new Promise((resolve) => {
        port1.onmessage = resolve
        port2.postMessage(0)
      })
    }
    return way
  }
}`

/** Two thumbs that go wherever they like, always the same way. */
const ANYWHERE = `{
  let last = 7
  const next = (most) => most * (last = (last * 16807) % 2147483647) / 2147483647
  const { stage } = engine
  stage.pointer('down', 21, 175, 600)
  stage.pointer('down', 22, 900, 300)
  forward(3600, (i) => {
    if (i % 40 === 0) stage.pointer('move', 21, next(350), 425 + next(350))
    if (i % 25 === 0) stage.pointer('move', 22, 500 + next(800), next(700))
  })
}`

test('in the town one thumb walks and the other one looks, along walls and never through', async () => {
  const game = await openGame({ address: inject('address'), touch: true, path: ALONE })
  const { page } = game
  const read = <T>(code: string) => page.evaluate<T>(code)
  const forward = (ticks: number) => read(`forward(${ticks}).then(() => {})`)
  /** The game notices a thumb in its next tick. */
  const forwardUntil = (condition: string) => page.waitForFunction(`forward(1) && ${condition}`)
  const look = async () => {
    const [tick, turn, ...place] = await read<[number, number, number, number, number]>(
      '[engine.timer.tick, GameMgr.mapMgr.cameraScript.bodyRtY, ...GameMgr.roleEntity.sp.position]',
    )
    return { tick, turn, place: new Vector3(...place) }
  }
  const session = await page.context().newCDPSession(page)
  /** The thumbs on the screen, the one on the pad first. */
  const touch = (type: 'Start' | 'Move' | 'End', ...places: (readonly [x: number, y: number])[]) =>
    session.send('Input.dispatchTouchEvent', {
      type: `touch${type}`,
      touchPoints: places.map(([x, y], id) => ({ x, y, id })),
    })
  const push = (degrees: number) => {
    const angle = (degrees * Math.PI) / 180
    return [PAD[0] + Math.sin(angle) * RIM, PAD[1] + Math.cos(angle) * RIM] as const
  }

  await until(page, 'window.GameMgr?.bossIsEnter')
  await read(FORWARD)
  await read(`GameMgr.roleEntity.sp.position.set(${QUAY})`)
  // The others are born there too, and would stand in his way.
  await read(
    'GameMgr.roleAIEntitys.forEach(({ sp }) => sp.position.copy(GameMgr.bossMonsterEntitys[0].sp.position))',
  )
  await forward(60)

  const landed = await look()
  await touch('Start', PAD)
  await touch('Move', push(90))
  await forwardUntil('GameMgr.keyBoardInput.rockerPer > 0')
  await forward(30)
  const right = (await look()).place.sub(landed.place)
  expect(right.x).toBeGreaterThan(1)
  expect(Math.abs(right.z)).toBeLessThan(0.2)

  // The railing of the quay is there now, and runs along z.
  await touch('Start', push(90), [900, 300])
  await touch('Move', push(90), [960, 300])
  await forwardUntil(`GameMgr.mapMgr.cameraScript.bodyRtY > ${landed.turn + 10}`)
  const { turn } = await look()
  await touch('Move', push(135 + turn), [960, 300])
  await forwardUntil(`Math.abs(GameMgr.keyBoardInput.rockerDeg - ${135 + turn}) < 2`)
  await forward(60)
  const from = await look()
  await forward(60)
  const to = await look()
  const speed = (from.place.distanceTo(to.place) / (to.tick - from.tick)) * TICKS_A_SECOND
  expect(speed / (await read<number>('GameMgr.roleEntity.roleData.cfg.walkSpeed'))).toBeCloseTo(
    Math.SQRT1_2,
    1,
  )

  await touch('End')
  await forwardUntil('GameMgr.keyBoardInput.rockerPer === 0')
  await forward(60)
  const { place } = await look()
  await forward(30)
  expect((await look()).place).toEqual(place)

  const way = await read<[number, number, number][]>(ANYWHERE)
  await game.close()
  await startRules()
  const survey = new Survey((await openMap(101)).curMap.scene3d)
  const places = way.map((each) => new Vector3(...each))
  const knees = places.map(({ x, y, z }) => new Vector3(x, y + KNEE, z))
  expect(places.filter((each) => !survey.hasGround(each, 0.1))).toEqual([])
  expect(knees.filter((knee, i) => i > 0 && survey.isBlocked(knees[i - 1] as Vector3, knee))).toEqual([])
  expect(new Set(places.map(({ x, z }) => `${Math.round(x / 5)} ${Math.round(z / 5)}`)).size).toBeGreaterThan(
    5,
  )
})
