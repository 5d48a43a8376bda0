/*
 * Plays the guided match from its start and checks what the player is told, what he sees and which
 * controls he holds. Some tests let a ScreenPlayer act by itself. The others use skipTo, which
 * walks through GUIDE_STEPS in order and does the deed that ends a step, until the wanted step
 * runs. From there a test moves the player, taps or sets states directly, lets time pass with
 * match.wait or match.until, and reads the result from the view, the pattern and the course. The
 * match is shared through GameMgr.instance, so a wait has to stand between a change and the look
 * at its effect.
 */
import { Vector3 } from 'three'
import { expect, test } from 'vitest'
import { EventMgr } from '../../src/core/EventMgr'
import { UIMgr } from '../../src/core/screen/UIMgr'
import { ViewTable } from '../../src/core/screen/ViewTable'
import { PlayerData } from '../../src/data/player/PlayerData'
import { CfgMgr } from '../../src/data/tables/CfgMgr'
import type { MState } from '../../src/entity/memory/MState'
import type { MachineEntity } from '../../src/entity/things/MachineEntity'
import { MachineState, SelectState } from '../../src/entity/things/MapObjectState'
import type { TreasureBoxView } from '../../src/entity/things/TreasureBoxView'
import { GameMgr } from '../../src/match/GameMgr'
import type { GuideCourse } from '../../src/match/guide/GuideCourse'
import type { GuidePattern } from '../../src/match/guide/GuidePattern'
import { GUIDE_STEPS } from '../../src/match/guide/guideSteps'
import { Eyes } from './Eyes'
import { type Match, playMatch } from './playMatch'
import { ScreenPlayer } from './ScreenPlayer'

/**
 * These are functions so that each call reads the present pattern and course, not one kept from a
 * match that has been left.
 */
const state = () => GameMgr.instance
const mode = () => state().patternFsm.currentPattern as GuidePattern
const course = (): GuideCourse => mode().course

const soul = () => state().treasureMStates[0] as MState<TreasureBoxView>

/** What ends each step, without the player's pains. */
const deeds: Record<string, (match: Match) => void> = {
  'look, walk'() {
    state().mapMgr.cameraScript.bodyRtY += 1
    mode().onRockerControlMainRole(0, 1)
  },
  // There is nothing to do in this step: skipTo just waits until the course has moved on.
  call() {},
  find(match) {
    // The copy writes into the player's own position, so he stands at the soul at once, without a
    // walk.
    match.player.sp.position.copy(soul().entity.checkPos)
  },
  free() {
    soul().state = SelectState.NonSelect
  },
  light() {
    for (const machine of state().machines) machine.state = MachineState.triggered
  },
}

async function skipTo(match: Match, name: string): Promise<void> {
  for (const step of GUIDE_STEPS) {
    // The boss must have entered too, so a test that goes on from here can count on it.
    await match.until(() => course().step === step && state().bossIsEnter)
    // The return comes before the deed, so the named step is still running and its deed is left to
    // the test.
    if (step.name === name) return
    deeds[step.name]?.(match)
  }
}

test('who knows only what the screen shows gets to his reward, and never has to guess', async () => {
  const match = await playMatch({ mode: 'guide', until: 'start' })
  const player = new ScreenPlayer(match.engine)
  const steps = new Set<string>()
  const { guideView } = state().gameViewMgr.view
  let orders = 0
  await match.until(() => {
    steps.add(course().step.name)
    // Asks for items 0 to 19. A number without an item gives nothing and is dropped by the filter.
    const shown = Array.from({ length: 20 }, (_, n) => guideView.item(n)).filter((item) => item?.visible)
    // Keeps the highest count of all checks, so a single moment with two orders on the screen
    // makes the test fail.
    orders = Math.max(orders, shown.length)
    player.act()
    return UIMgr.findUI(ViewTable.PatternSelectView)
  }, 150_000)
  // A Set keeps the order in which names first came, so this checks that no step is left out and
  // that they come in the order of the table.
  expect([...steps]).toEqual(GUIDE_STEPS.map(({ name }) => name))
  expect(player.silent).toBeLessThan(3000)
  expect(orders).toBe(1)
  const { guideWinTimes, roleSkins } = PlayerData.instance
  expect([guideWinTimes, roleSkins]).toEqual([3, expect.arrayContaining([100101])])
})

test('what he is told follows from where he stands, and an order that is broken off gives his controls back', async () => {
  const match = await playMatch({ mode: 'guide', until: 'start' })
  const { guideView, check_btn, rocker } = state().gameViewMgr.view
  // Lists the visible ones among these four, so an expected [4] also says that 2, 3 and 10 are
  // hidden.
  const told = () => [2, 3, 4, 10].filter((item) => guideView.item(item)?.visible)
  await match.until(() => mode().isRockerControl)
  state().mapMgr.cameraScript.bodyRtY += 1
  await match.wait(1600)
  // Who has only looked about sees how one walks.
  expect([told(), rocker.ani1.isPlaying]).toEqual([[2], true])
  await skipTo(match, 'free')
  // The deed of the first step has moved the stick by now, so the hint for walking must have
  // stopped.
  expect(rocker.ani1.isPlaying).toBe(false)
  await match.wait(200)
  expect(told()).toEqual([4])
  const { position } = match.player.sp
  // This is the live position of the player: four units away from the soul, item 10 takes the
  // place of item 4.
  position.x += 4
  await match.wait(50)
  expect(told()).toEqual([10])
  position.copy(soul().entity.checkPos)
  await match.wait(1000)

  await match.tap(check_btn)
  await match.until(() => !mode().isRockerControl)
  // Breaks the order off from outside, after it has taken the stick away. The target and the
  // arrival are cleared with the tree, so that it has no place left to go to.
  match.player.bttree.reset()
  match.player.bttree.database.fill({ TargetTreasure: null, ArriveAtTargetTreasure: false })
  await match.wait(50)
  expect([mode().isRockerControl, mode().isCameraControl, told()]).toEqual([true, true, [4]])
  // The soul can be chosen again. NonSelect would have ended the step.
  expect(soul().state).toBe(SelectState.CanSelect)
})

/** His own figure, from head to feet, stands between. */
function isBehindHim(match: Match, place: Vector3): boolean {
  // Walks along the line from the camera to the place in fiftieths, without the place itself. A
  // point hides it when it is less than 0.35 from his axis and lower than 1.7 above his feet: 0.2
  // aside and 1 up is hidden, 0.4 aside is not.
  const eye = state().mapMgr.camera.getWorldPosition(new Vector3())
  const { x, y, z } = match.player.sp.position
  return Array.from({ length: 50 }, (_, i) => new Vector3().lerpVectors(eye, place, i / 50)).some(
    (point) => Math.hypot(point.x - x, point.z - z) < 0.35 && point.y < y + 1.7,
  )
}

test('he sees where the footprints lead, the ghost that comes, and what his tap does to it', async () => {
  const match = await playMatch({ mode: 'guide', until: 'start' })
  const { camera } = state().mapMgr
  camera.aspect = match.engine.stage.width / match.engine.stage.height
  // A camera in three takes over a new aspect only with this call.
  camera.updateProjectionMatrix()
  const eyes = new Eyes(match.engine)
  // Looks anew at each call, so the count belongs to the present tick.
  const seen = (name: RegExp) => {
    eyes.look()
    return eyes.things.filter((thing) => name.test(thing.name) && !isBehindHim(match, thing.place)).length
  }
  await skipTo(match, 'light')
  await match.wait(1000)
  expect(seen(/^footprint/)).toBeGreaterThanOrEqual(3)

  const { position } = match.player.sp
  position.copy((state().machines[0] as MachineEntity).checkPos)
  // Half a unit on both axes puts him about 0.71 from the spot, beside it and not on it.
  position.x += 0.5
  position.z += 0.5
  // skipTo has stopped before this deed, so it is done here, once he stands at the pedestal.
  deeds.light?.(match)
  await match.until(() => course().step.name === 'escape')
  await match.wait(1000)
  await match.tap('detectives_btn')
  expect(mode().isRockerControl).toBe(false)
  let [ticks, hidden] = [0, 0]
  await match.until(() => {
    if (seen(/^r_2/) === 0) hidden++
    ticks++
    return mode().isRockerControl
  })
  // Makes sure that the scene ran long enough for the share below to mean something. Of 200 ticks,
  // 19 may pass with the ghost out of sight, but not 20.
  expect(ticks).toBeGreaterThan(150)
  expect(hidden / ticks).toBeLessThan(0.1)
})

test('a catch counts until he is in the portal: one retry or one seal', async () => {
  const match = await playMatch({ mode: 'guide', until: 'start' })
  await skipTo(match, 'escape')
  const { portalPos } = state()
  const { sp } = match.player
  // Door and beginning are copies, because the player's own position is overwritten in every
  // round.
  const door = new Vector3().copy(portalPos as Vector3)
  const begin = sp.position.clone()
  const isAsked = () => UIMgr.findUI(ViewTable.GuideAgain) !== null
  // He is through after six ticks.
  for (let notice = 1; notice <= 9; notice++) {
    // With notice 1 to 5 he is asked before tick 6 and is not put at the door. With notice 6 he is
    // put there first and noticed in the same tick, which no longer counts: the game is locked and
    // the rounds end.
    for (let tick = 1; tick <= 9; tick++) {
      if (tick === 6 && !isAsked()) sp.position.copy(door)
      if (tick === notice) EventMgr.instance.event('GuideGhostNotice')
      await match.wait(16)
    }
    expect([isAsked(), state().gameOverLock], `noticed at ${notice}`).toEqual([notice < 6, notice >= 6])
    expect(mode().isRockerControl).toBe(false)
    if (state().gameOverLock) break
    // The button is held down when the retry begins, to show that the retry lets go of it.
    state().keyBoardInput.click_SneakBtn = true
    EventMgr.instance.event('GUIDE_AGAIN')
    await match.until(() => !course().wayOut.isCaught)
    expect(state().keyBoardInput.click_SneakBtn).toBe(false)
    expect(sp.position.distanceTo(begin)).toBeLessThan(0.1)
    // Half a second later no second question may come up for the same catch.
    await match.wait(500)
    expect(isAsked()).toBe(false)
  }
  await match.until(() => UIMgr.findUI(ViewTable.GpFinishView))
  expect(match.engine.host.sound.music).toBeNull()
})

test('who hides looks out, and is told when the ghost has gone by', async () => {
  const match = await playMatch({ mode: 'guide', until: 'start' })
  await skipTo(match, 'escape')
  const { guideView, exhide_btn } = state().gameViewMgr.view
  const told = () => [13, 14, 15, 19].filter((item) => guideView.item(item)?.visible)
  match.player.stateSystem.isHide = true
  await match.wait(50)
  expect([told(), mode().isRockerControl, exhide_btn.visible]).toEqual([[13], false, false])
  // The boss has to walk for item 14 to appear, so its pause is lifted.
  match.boss?.setPause(false)
  await match.until(() => told().includes(14), 60_000)
  expect(exhide_btn.visible).toBe(true)
  match.player.stateSystem.isHide = false
  await match.wait(50)
  expect([told(), mode().isRockerControl, exhide_btn.visible]).toEqual([[15], true, false])
})

test('left at any step, nothing of it is held or heard, and the next one is like the first', async () => {
  const match = await playMatch({ mode: 'guide', until: 'start' })
  // Gives plain arrays of numbers, which later movement does not change and toEqual compares by
  // value.
  const look = () => [match.player, match.boss].map((role) => role?.sp.position.toArray())
  await skipTo(match, 'escape')
  const seen = look()
  const { owners, host } = match.engine
  for (const { name } of GUIDE_STEPS) {
    // Each round leaves what was begun before it: the first leaves the match at 'escape', and the
    // match of the last round stays open for the comparison at the end.
    match.leave()
    const held = [state().match, mode(), course()].map((owner) => owners.count(owner))
    // A second more gives anything late the time to start a sound.
    await match.wait(1000)
    expect([name, held, host.sound.playing, host.sound.music]).toEqual([name, [0, 0, 0], [], null])
    await match.begin({ mode: name === 'find' ? 'hider' : 'guide', until: 'start' })
    if (name !== 'find') await skipTo(match, name)
  }
  expect(look()).toEqual(seen)
})

test('with points missing in the tables he is back at the title, and the next try begins', async () => {
  const errors: unknown[] = []
  const match = await playMatch({ mode: 'guide', until: 'start', onError: (error) => errors.push(error) })
  const cfg = CfgMgr.instance
  // The method is taken off its object here, so the replacement below has to hand cfg back to it
  // with call.
  const { getSceneInfoCfgByKey: read } = cfg
  for (const missing of ['0_StatuePoint', '0_EscapeDoor', '0_RoleBornRange', '0_PatrolPointBoss']) {
    match.leave()
    state().initRoleMsg()
    cfg.getSceneInfoCfgByKey = ((key: string) =>
      key === missing ? undefined : read.call(cfg, key)) as typeof read
    state().startGame()
    // Put back right after the start, so the gap is seen by this start alone and the next round
    // reads full tables.
    cfg.getSceneInfoCfgByKey = read
    // splice empties the list while it is counted, so each round must bring exactly one error of
    // its own.
    expect([missing, errors.splice(0).length, UIMgr.topUI()?.$uiConfig]).toEqual([
      missing,
      1,
      ViewTable.EnterView,
    ])
  }
  // The title is still open after the last failure and is closed before the next match begins.
  UIMgr.closeAllExcept(ViewTable.GameView)
  await match.begin({ mode: 'guide' })
  expect(course().step.name).toBe('look, walk')
})
