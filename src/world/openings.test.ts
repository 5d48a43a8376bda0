/*
 * Plays the two boss entrances of map 101 and checks cameras, visibility and pauses. The hook
 * before each test prepares the rules, the screens, an empty `calls` list and the map. Each test
 * then calls `gather`, which needs that map because it adds the roles to its scene, and only after
 * that starts an opening and lets time run.
 */
import { beforeEach, expect, test } from 'vitest'
import { openMap, silentHud } from '../../tests/maps'
import { RoleMatch, startRules } from '../../tests/roles'
import { GlobalSetting } from '../core/GlobalSetting'
import { PatternType } from '../core/names/MatchEnums'
import { UIMgr } from '../core/screen/UIMgr'
import { engine } from '../engine/engine'
import { run, runUntil } from '../engine/node/startNode'
import type { RoleEntity } from '../entity/role/RoleEntity'
import { GameMgr } from '../match/GameMgr'
import type { MatchPattern } from '../match/hunt/MatchPattern'
import type { Map101 } from './Map101'
import type { MapMgr } from './MapMgr'

let mapMgr: MapMgr
let map: Map101
let match: RoleMatch
let calls: string[]

beforeEach(async () => {
  await startRules()
  UIMgr.initPageAni()
  UIMgr.initPageCut()
  calls = []
  GameMgr.instance.gameViewMgr = silentHud(calls)
  mapMgr = await openMap(101)
  map = mapMgr.curMap as Map101
})

/** Two humans and their boss, and a mode that writes down what it is told. */
async function gather(pattern: PatternType, player: 'human' | 'ghost'): Promise<[RoleEntity[], RoleEntity]> {
  match = new RoleMatch(pattern)
  const humans = [await match.human([-105, 36]), await match.human([-104, 36], 100201)]
  const boss = await match.ghost([-100, 30])
  const { gameMgr } = mapMgr
  gameMgr.bossMonsterEntitys = [boss]
  if (player === 'ghost') gameMgr.roleEntity = boss
  boss.roleData.skinId = 200201
  boss.canOverlap = false
  for (const { sp } of [...humans, boss]) map.scene3d.add(sp)
  boss.bornPosData.pos.set(-120, 2, 40)
  return [humans, boss]
}

/**
 * Holds just two methods, each of which adds its own name to `calls`. The cast hides that all
 * others are absent, so an opening that called a further method of its mode would throw here.
 */
function mode(): MatchPattern {
  const told = (name: string) => () => void calls.push(name)
  const known = Object.fromEntries(['holdControls', 'returnControls'].map((name) => [name, told(name)]))
  return known as unknown as MatchPattern
}

/**
 * `as const` keeps 'human' and 'ghost' as literal types; widened to string they would not fit the
 * second parameter of `gather`.
 */
const openings = [
  { name: 'hider', pattern: PatternType.HiderIII, player: 'human' as const },
  { name: 'catcher', pattern: PatternType.CatcherIII, player: 'ghost' as const },
]

test.each(openings)('$name: the boss enters, and then everybody may move', async ({ pattern, player }) => {
  const [humans, boss] = await gather(pattern, player)
  const played = mode()
  const play = () => (player === 'human' ? map.playHiderOpening(played) : map.playCatcherOpening(played))
  play()
  await runUntil(() => map.curCamera === map.bossAppearCamera, 2000)
  // `ghost` left the boss visible, so false here is the opening's doing.
  expect([boss.sp.visible, humans.map(({ isPause }) => isPause)]).toEqual([false, [true, true]])
  expect(calls).toContain('holdControls')
  await runUntil(() => map.bossAppearEffect.visible, 3000)
  await runUntil(() => GameMgr.instance.bossIsEnter, 30_000)
  await run(20)
  expect(map.curCamera).toBe(mapMgr.camera)
  // `gather` put the boss at x -100 and its birth place at x -120, so -120 here shows that the
  // opening moved it.
  expect([boss.sp.visible, boss.isPause, boss.sp.position.x]).toEqual([true, false, -120])
  expect(humans.map(({ sp, isPause }) => [sp.visible, isPause])).toEqual([
    [true, false],
    [true, false],
  ])
  expect(calls).toContain('returnControls')
  expect([map.bossAppearEffect.visible, mapMgr.cameraScript.isFixedAni]).toEqual([false, false])
})

test('an opening ends with its match: the picture is not black, and the next one has its actor', async () => {
  await gather(PatternType.HiderIII, 'human')
  const played = mode()
  const isCovered = () => engine.stage.children.some(({ visible, zOrder }) => visible && zOrder > 100_000)
  map.playHiderOpening(played)
  await runUntil(isCovered, 10_000)
  GameMgr.instance.resetMatch()
  expect(engine.pool.count('r_2002')).toBe(2)
  // As long as the first test grants the boss to enter, so a step left over from the ended opening
  // would have come by now.
  await run(30_000)
  expect([GameMgr.instance.bossIsEnter, isCovered(), map.bossAppearEffect.visible]).toEqual([
    false,
    false,
    false,
  ])
})

test('for those who test: straight into the match, with only the player awake', async () => {
  GlobalSetting.debug_instGame = GlobalSetting.debug_noAI = true
  const [humans, boss] = await gather(PatternType.HiderIII, 'human')
  // Both are paused by hand first, so the false and true below show that the opening woke the
  // first human, who is the player, and left the second.
  for (const human of humans) human.setPause(true)
  const played = mode()
  map.playHiderOpening(played)
  await run(50)
  expect([GameMgr.instance.bossIsEnter, boss.isPause]).toEqual([true, false])
  expect(humans.map(({ isPause }) => isPause)).toEqual([false, true])
})
