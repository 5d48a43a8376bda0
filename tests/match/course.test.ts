/*
 * Plays whole matches with the AI and the boss switched off, and checks how they end. Before each
 * test a fresh match is started and `results` is emptied; the result screen registered there
 * pushes its data into `results`. The tests light jewels, set health or move the player directly,
 * then wait until `results` has an entry, which is how they know that the match is over.
 */
import type { Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { EventMgr } from '../../src/core/EventMgr'
import { UIBaseView } from '../../src/core/screen/UIBaseView'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { GameMgr } from '../../src/match/GameMgr'
import type { SettlementRecord } from '../../src/match/SettlementRecord'
import { type Match, playMatch } from './playMatch'

const ELEMENTS = [0, 1, 2, 3, 4]

let match: Match
let results: SettlementRecord[]

/** A match in which only the player acts, and which ends with a screen that tells its result. */
beforeEach(async () => {
  match = await playMatch({ settings: { debug_noAI: true, debug_noBoss: true } })
  results = []
  class Result extends UIBaseView {
    override onAwake(): void {
      // One entry for each time the screen awakes, so a match that ended twice would show up as a
      // second entry.
      results.push(this.dataSource as SettlementRecord)
    }
  }
  match.engine.classes.register({
    'script/FinishView': Result,
    'script/RankView': class extends UIBaseView {},
  })
})

const isShown = (node: 'ef_pattern_start' | 'portal') => GameMgr.instance.mapMgr.curMap[node].visible

test('the last two jewels within a second: one beam, then the portal; who stands in it seals the ghost', async () => {
  const state = GameMgr.instance
  for (const element of ELEMENTS) match.unlock(element)
  // One shot after the other, and the player waits.
  await match.wait(500)
  expect([match.find('rocker'), state.machineMStates.filter(({ state }) => state === 0).length]).toEqual([
    null,
    1,
  ])
  await match.until(() => match.find('rocker'), 20_000)
  expect(state.machineMStates.every(({ state }) => state === 0)).toBe(true)

  for (const element of [0, 1, 2, 3]) match.light(element)
  await match.wait(1000)
  // Until then the wraith can hide.
  const { sp: wraith } = match.boss as RoleEntity
  wraith.visible = false
  match.light(4)
  await match.until(() => isShown('ef_pattern_start'), 4000)
  let beams = 0
  const { curMap } = state.mapMgr
  // Counts the frames in which the start camera is the current one. At 60 a second, the limit of 7
  // below allows fewer than 420, so a shot that played again would add to the count.
  match.engine.timer.frameLoop(1, state.match, () => {
    if (curMap.curCamera === curMap.patternStartCamera) beams++
  })
  await match.until(() => state.isEscapeState, 8000)
  await match.wait(8000)
  expect(beams / 60).toBeLessThan(7)
  expect(wraith.visible).toBe(true)

  const { portalPos } = state
  match.player.sp.position.copy(portalPos as Vector3)
  let sealedAt = 0
  EventMgr.instance.on('EndClipOver', match, () => {
    sealedAt = match.engine.timer.now
  })
  await match.until(() => results.length, 40_000)
  // A precision of -2.5 allows a difference of less than 10^2.5 / 2, about 158 ms: from roughly
  // 18,592 to 18,908 passes.
  expect(match.engine.timer.now - sealedAt).toBeCloseTo(18_750, -2.5)
  expect(results).toMatchObject([{ isWin: true, isbossdie: false, bossInfo: { iswin: false } }])
})

test('who can only crawl gets away too', async () => {
  for (const element of ELEMENTS) match.light(element)
  await match.until(() => GameMgr.instance.isEscapeState, 15_000)
  match.player.attrSystem.setHp(0)
  await match.wait(500)
  match.player.sp.position.copy(GameMgr.instance.portalPos as Vector3)
  await match.until(() => results.length, 40_000)
  expect(results).toMatchObject([{ isWin: true }])
})

/**
 * Zero health alone leaves a human who can still crawl away, as in the test above, so `isPuppet`
 * is set as well.
 */
const kill = (human: RoleEntity) => {
  human.attrSystem.setHp(0)
  human.stateSystem.isPuppet = true
  human.setPause(false)
}

/** Each way to end a match, and who wins then. */
const endings = {
  sealed: [true, () => EventMgr.instance.event('EndClipOver')],
  bossBeaten: [true, () => match.boss?.attrSystem.setHp(0)],
  nobodyLeft: [false, () => match.humans.forEach(kill)],
  givenUp: [
    false,
    async () => {
      kill(match.player)
      await match.wait(300)
      // When another ending already runs, the button may not be there, and a tap is then left out.
      if (match.canTap('btn_ok')) await match.tap('btn_ok')
    },
  ],
} as const

test.each(Object.entries(endings))('%s: nothing else ends a match that ends', async (name, [isWin, end]) => {
  // The boss fades just then, to be hidden, and the last jewel takes fire, which would open the way out.
  await match.wait(4000)
  for (const element of ELEMENTS) match.light(element)
  await end()
  await match.wait(100)
  expect(GameMgr.instance.gameOverLock).toBe(true)
  // Each round sets off the three other endings and reports the opposite result, then waits 500
  // ms, so the eight rounds press on the running ending for at least four seconds.
  for (let i = 0; i < 8; i++) {
    for (const [other, [, endToo]] of Object.entries(endings)) if (other !== name) await endToo()
    EventMgr.instance.event('GAME_END', !isWin)
    await match.wait(500)
  }
  await match.until(() => results.length, 30_000)
  // Leaves time for a late second result to arrive before the entries are counted.
  await match.wait(20_000)
  expect(results).toHaveLength(1)
  expect([match.boss?.sp.visible, isShown('ef_pattern_start'), match.find('rocker')]).toEqual([
    true,
    false,
    null,
  ])
  expect(results[0]).toMatchObject({ isWin, isBossMode: false, bossInfo: { iswin: !isWin } })
  expect(results[0]?.playerArray.map(({ iswin }) => iswin)).toEqual([isWin, isWin, isWin, isWin])
})
