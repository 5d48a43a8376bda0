/*
 * Plays matches without a screen by steering and tapping as a player would, then reads the outcome
 * from GameMgr, the HUD and the profile. What would take long to reach by play, such as a fall, a
 * full pedestal or a ghost's stage, is set directly or announced by an event, and only the step
 * under test goes through the controls. Each test starts its own match, and waits on conditions
 * because effects arrive over several frames.
 */
import type { Vector3 } from 'three'
import { expect, test } from 'vitest'
import { EventMgr } from '../../src/core/EventMgr'
import { EventName } from '../../src/core/names/EventName'
import { FirstHint } from '../../src/core/names/HudTexts'
import { AttrName, GhostStage } from '../../src/core/names/MatchEnums'
import { PlayerData } from '../../src/data/player/PlayerData'
import { DamageKind } from '../../src/entity/body/AttrSystem'
import { RoleFallRecord } from '../../src/entity/body/RoleFallRecord'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { MachineState, SelectState } from '../../src/entity/things/MapObjectState'
import { GameMgr } from '../../src/match/GameMgr'
import { type Match, newcomer, playMatch } from './playMatch'
import { ScreenPlayer } from './ScreenPlayer'

// What the player does with thumb and taps, and what it brings him.

const ALONE = { debug_noAI: true, debug_noBoss: true }
const state = () => GameMgr.instance
const sum = (numbers: readonly number[]) => numbers.reduce((total, number) => total + number, 0)

/** Walks off from a place and back to it: there is room for that way. */
async function comeTo(match: Match, place: Vector3, reach: number): Promise<void> {
  // This is the sprite's own position vector, not a copy: writing to it moves the player, and
  // reading it later shows where he has walked to.
  const { position } = match.player.sp
  const { cameraScript } = state().mapMgr
  position.copy(place)
  // A blocked direction leaves him within 2 units of the place, so the next one is tried from
  // wherever he then stands. The first that brings him farther off ends the search.
  for (const degrees of [0, 90, 180, 270]) {
    match.steer(degrees)
    await match.wait(800)
    if (position.distanceTo(place) > 2) break
  }
  // The direction is worked out anew at every check, so he corrects his course while walking. The
  // stick is relative to the camera, hence the subtraction: a place due +x gives atan2(3, 0) = 90
  // degrees, and with the camera facing 30 the stick goes to 60.
  await match.until(() => {
    const angle = Math.atan2(place.x - position.x, place.z - position.z)
    match.steer((angle * 180) / Math.PI - cameraScript.facing)
    return position.distanceTo(place) < reach
  }, 5000)
  match.stand()
}

/**
 * Harm is passed as a negative change of health. The one who falls owns the skill system, and the
 * one who strikes is the argument.
 */
const fell = (human: RoleEntity, by: RoleEntity) => human.skillSystem.hurt(by, -1000, DamageKind.True)

test('a soul is found and freed, a pedestal unlocked and lit, a team-mate helped up, a door closed and opened', async () => {
  const match = await playMatch({ seed: 7, settings: ALONE })
  const { jewelProgress, machineMStates, treasureMStates } = state()
  const { gameInfo, sp } = match.player

  // Sorting works on a spread copy, because sort reorders in place and the list belongs to the
  // match.
  const wayTo = ({ entity }: (typeof treasureMStates)[0]) => entity.checkPos.distanceTo(sp.position)
  const [soul] = [...treasureMStates].sort((a, b) => wayTo(a) - wayTo(b)) as [(typeof treasureMStates)[0]]
  // Cloned because the soul's own point changes once it is freed: below, it must come to lie more
  // than 30 units from this place.
  const place = soul.entity.checkPos.clone()
  await comeTo(match, place, 1.2)
  // His spirit comes after him and finds it.
  await match.until(() => match.canTap('check_btn'), 30_000)
  await match.tap('check_btn')
  await match.until(() => gameInfo.goodKarmaNum === 10, 5000)
  await match.until(() => sum(jewelProgress) > 0, 5000)
  await match.until(() => soul.entity.checkPos.distanceTo(place) > 30, 10_000)
  expect([soul.state, soul.entity.isHide]).toEqual([SelectState.NotDetected, true])

  const [pedestal] = machineMStates as [(typeof machineMStates)[0]]
  // Element types count from 1 and the progress from 0, so type 1 fills entry 0.
  state().addJewelProgress(pedestal.entity.elementType - 1, 100)
  // The pedestal can be selectable while the film about it still hides the stick. Walking there
  // needs both the state and the stick.
  await match.until(() => pedestal.state === SelectState.CanSelect && match.find('rocker'), 10_000)
  await comeTo(match, pedestal.entity.checkPos, 2)
  await match.tap('install_btn')
  await match.until(() => pedestal.entity.state === MachineState.triggered, 15_000)
  expect(gameInfo.submitJewelNum).toBe(1)

  const [ally] = match.bots as [RoleEntity]
  ally.setPause(false)
  fell(ally, match.boss as RoleEntity)
  await match.until(() => ally.stateSystem.isFall, 5000)
  await comeTo(match, ally.sp.position, 1.2)
  await match.tap('treat_btn')
  await match.until(() => !ally.stateSystem.isFall, 8000)
  expect(match.engine.host.sound.played.some((url) => url.includes('prop_swallow'))).toBe(true)
  expect(ally.attrSystem.getData(AttrName.healthPoint)).toBeGreaterThan(0)

  const door = match.door(1)
  const before = door.state
  const { position } = match.player.sp
  position.set(...door.enterPointCfg.OutSide.position)
  const way = door.checkPos.clone().sub(position)
  // Turns the camera from the player towards the door. A door straight along -z gives atan2(0, 2)
  // = 0 degrees, one along +x gives atan2(2, 0) = 90.
  state().mapMgr.cameraScript.setCameraAngles((Math.atan2(way.x, -way.z) * 180) / Math.PI, 10)
  // The first tap must change the door's state, the second must bring back the one it began with.
  for (const isMoved of [true, false]) {
    await match.until(() => match.canTap('openDoor'), 3000)
    await match.tap('openDoor')
    await match.until(() => (door.state !== before) === isMoved, 3000)
  }
})

test('who lets go of the stick and taps a door at once has tapped it, though he has just passed it', async () => {
  const match = await playMatch({ seed: 7, settings: ALONE })
  const { position } = match.player.sp
  const door = match.door(3)
  const before = door.state
  position.set(...door.enterPointCfg.OutSide.position)
  const way = door.checkPos.clone().sub(position)
  state().mapMgr.cameraScript.setCameraAngles((Math.atan2(way.x, -way.z) * 180) / Math.PI, 10)
  await match.wait(600)
  match.steer(270)
  // Both sides are squared distances, so 0.95 means about 0.975 of the radius: with radius 2, he
  // lets go beyond 1.95 units, at the very rim.
  await match.until(() => position.distanceToSquared(door.checkPos) > 0.95 * door.radiusSqua, 1000)
  match.stand()
  await match.tap('openDoor')
  await match.until(() => door.state !== before, 3000)
})

const [HEALING, INCENSE, SWORD] = ['30101', '30105', '4001']

test('he hears who has fallen; when he falls himself, he sees his slots empty and hears whether anybody can still open the way out', async () => {
  // The prop must be both owned and put in a slot: props holds the number owned, suiProps the
  // three slots, with an empty string for a free one.
  const profile = { props: { [INCENSE]: 1 }, suiProps: [INCENSE, '', ''] as const }
  const match = await playMatch({ settings: ALONE, profile })
  const { boss, player } = match as { boss: RoleEntity; player: RoleEntity }
  const { labTips, propBox } = state().gameViewMgr.view
  const { icon } = propBox.slot1
  expect(icon.visible).toBe(true)
  state().gameViewMgr.SetFirstHintsVisible(FirstHint.Spirit, true)
  fell(player, boss)
  // The bots are still standing here, so the text speaks of the way out. After they have fallen
  // too, the same blow brings the text about having no companions.
  await match.until(() => labTips.text.includes('出口'), 1000)
  expect([icon.visible, match.find('actionBtnBox')]).toEqual([false, null])
  await match.wait(15_000)
  expect(match.find('tipsBox')).not.toBeNull()
  expect(match.find('Tips1')).toBeNull()
  // Stands in for a helper: health is given back first, then the treatment is announced. The HUD
  // is checked with no wait in between, so it has to change within the event call itself.
  player.attrSystem.setHp(100)
  EventMgr.instance.event(EventName.RoleTreat, player)
  expect(match.find('tipsBox')).toBeNull()
  expect(match.find('actionBtnBox')).not.toBeNull()
  for (const bot of match.bots) {
    bot.setPause(false)
    fell(bot, boss)
  }
  // Looks for the bot's own name in a message, so one message about somebody else does not count
  // for him.
  const isTold = (bot: RoleEntity) =>
    state().globalMsg.some(({ desc }) => desc.includes(`“${bot.roleData.getName()}”倒下了`))
  await match.until(() => match.bots.every(isTold), 1000)
  fell(player, boss)
  await match.until(() => labTips.text.includes('没有同伴'), 1000)
})

test('after a film he walks on without lifting his thumb, and sees no slots for what he does not carry', async () => {
  const match = await playMatch({ settings: ALONE })
  const { floor } = state().gameViewMgr.view.propBox.slot1
  // The stick is not touched again in this test, so the way he covers after the film can come only
  // from this one push.
  match.steer(180)
  match.unlock(0)
  // The stick has to vanish before its return is awaited; otherwise the second wait would be over
  // before the film began.
  await match.until(() => !match.find('rocker'))
  await match.until(() => match.find('rocker'), 10_000)
  const before = match.player.sp.position.clone()
  await match.wait(500)
  expect(match.player.sp.position.distanceTo(before)).toBeGreaterThan(0.5)
  expect(floor.alpha).toBe(0)
})

test('no film takes him out of his struggle: the pedestal is unlocked at once, and he sees it when he is free', async () => {
  const match = await playMatch({ settings: ALONE })
  const { player } = match
  const { labTips } = state().gameViewMgr.view
  // Puts him in the struggle without a ghost: the flag is the state that the rules read, the event
  // tells the listeners.
  player.stateSystem.isAbsorb = true
  EventMgr.instance.event(EventName.MainRoleBeAbsorb, [player, RoleFallRecord.create()])
  match.unlock(0)
  // Read straight after the unlocking, without a wait: the state may not depend on the film, which
  // is put off until he is free.
  expect(state().machineMStates[0]?.state).toBe(SelectState.CanSelect)
  await match.wait(1000)
  expect(match.canTap('left_btn')).toBe(true)
  EventMgr.instance.event(EventName.RoleStruggleSuc, player)
  await match.until(() => !match.find('rocker'), 100)
  // What it shows is said meanwhile.
  expect([match.find('tipsBox') !== null, labTips.text]).toEqual([true, '金相阵眼已解锁，可前往启阵'])
  await match.until(() => match.find('rocker'), 4000)
  expect(match.find('tipsBox')).toBeNull()
})

test('who is drained taps himself free, has his controls again, and repels the ghost', async () => {
  const match = await playMatch({ settings: { debug_noAI: true } })
  const { boss, player } = match as { boss: RoleEntity; player: RoleEntity }
  state().reducebadKarma(boss, 50)
  await match.until(() => boss.isPhase === GhostStage.Ghosts && !boss.isEvolve, 20_000)
  // copy returns the boss's own vector, so the subtraction moves the boss to 2 units from the
  // player and leaves the player where he is.
  boss.sp.position.copy(player.sp.position).z -= 2
  // It hears him walk.
  match.steer(180)
  await match.until(() => player.stateSystem.isAbsorb, 20_000)
  const controls = () => ['actionBtnBox', 'rocker', 'GuideModeBox'].map((name) => match.find(name))
  expect(controls()).toEqual([null, null, null])
  // Starts with the right button and then alternates. Only the end of the draining ends the loop.
  for (let tap = 0; player.stateSystem.isAbsorb; tap++) await match.tap(tap % 2 ? 'left_btn' : 'right_btn')
  // Kept to compare with the health a second later: equal values show that the draining has really
  // stopped.
  const health = player.attrSystem.getData(AttrName.healthPoint)
  expect(health).toBeGreaterThan(0)
  // Else it would strike him next.
  boss.setPause(true)
  await match.wait(1000)
  expect(controls()).not.toContain(null)
  expect(player.attrSystem.getData(AttrName.healthPoint)).toBe(health)
  // getWorldDirection writes a unit vector into the boss's position, which is then stretched and
  // shifted. A player at (5, 0, 5) facing +z gives (0, 0, 1), then (0, 0, 2), then (5, 0, 7).
  // Adding before scaling would double the player's coordinates as well.
  player.sp.getWorldDirection(boss.sp.position).multiplyScalar(2).add(player.sp.position)
  await match.tap('detectives_btn')
  // It is no race here who strikes first.
  await match.wait(300)
  boss.setPause(false)
  await match.until(() => boss.stateSystem.isRepelled, 2000)
})

test.each([true, false])(
  'an instrument and a prop are used; what is left is there again after a win: %s',
  async (isWin) => {
    const match = await playMatch({
      settings: ALONE,
      profile: {
        props: { [HEALING]: 1, [INCENSE]: 1 },
        suiProps: [HEALING, INCENSE, ''],
        Magicinstrument: [SWORD, '', ''],
      },
    })
    const { boss, player } = match as { boss: RoleEntity; player: RoleEntity }
    const { propBox, skillboxs } = state().gameViewMgr.view
    // Wounded first, so that healing has something to restore and a rise in health can be seen.
    player.skillSystem.hurt(boss, -200, DamageKind.True)
    const hurt = player.attrSystem.getData(AttrName.healthPoint)
    await match.tap(propBox.slot1)
    await match.until(() => player.attrSystem.getData(AttrName.healthPoint) > hurt, 5000)
    await match.wait(2000)

    state().addGoodKarma(player, 20)
    await match.tap(skillboxs.slot1)
    // Of the 20 karma just given 10 are left, which shows that the instrument was paid for and not
    // merely tapped.
    await match.until(() => player.gameInfo.goodKarmaNum === 10, 3000)
    expect(skillboxs.slot1.cool.isRunning).toBe(true)

    EventMgr.instance.event('GAME_END', isWin)
    await match.until(() => match.isOver)
    await match.wait(1000)
    const { props, suiProps } = PlayerData.instance
    // The healing prop was used and is gone either way. The unused incense counts 1 after a win
    // and 0 after a defeat, and the slots are emptied in both cases. A missing entry is read as 0.
    expect([props[HEALING] ?? 0, props[INCENSE] ?? 0, suiProps]).toEqual([0, Number(isWin), ['', '', '']])
  },
)

test('who is out has no more hints, and ends the match while the others follow their spirits', async () => {
  const match = await playMatch({ profile: newcomer('hider') })
  await match.wait(3000)
  // Without health and as a puppet he is out for good, not merely fallen and waiting for help.
  match.player.attrSystem.setHp(0)
  match.player.stateSystem.isPuppet = true
  await match.until(() => match.canTap('btn_ok'), 10_000)
  expect(match.find('Tips1')).toBe(null)
  await match.tap('btn_ok')
  await match.until(() => match.isOver)
  expect(await match.result()).toEqual({ winner: 'ghosts', ending: 'nobodyLeft' })
  await match.until(() => match.canTap('btn_back'), 10_000)
})

test.each([
  ['who is out still wins when a friend gets out of a way that was open', true, '出口开着'],
  ['once he is out nothing unlocks, and jewels open no way out', false, '不会再开'],
])('%s', async (_, isOpen, told) => {
  const match = await playMatch({ settings: { debug_noBoss: true } })
  const { gameViewMgr, machineMStates } = state()
  // The jewels are put in by a bot, so that they do not depend on the player, who is out in one of
  // the cases.
  const lightAll = () => [0, 1, 2, 3, 4].forEach((element) => void match.light(element, match.bots[0]))
  if (isOpen) lightAll()
  // In the closed case this holds as long as no way out is open, so it does not hold up the test.
  await match.until(() => state().isEscapeState === isOpen, 20_000)
  match.player.attrSystem.setHp(0)
  match.player.stateSystem.isPuppet = true
  await match.until(() => match.canTap('btn_ok'), 10_000)
  // He has no controls, and may give up.
  expect(match.find('rocker')).toBe(null)
  expect(gameViewMgr.view.labTips.text).toContain(told)
  if (!isOpen) {
    match.unlock(0)
    lightAll()
    // Gives the jewels time to open a way out, so that finding it still closed means something.
    await match.wait(15_000)
    expect([machineMStates[0]?.state, state().isEscapeState]).toEqual([SelectState.NotDetected, false])
    await match.tap('btn_ok')
  }
  // In the open case nobody taps: the match has to end by the bots' own escape, hence the long
  // limit.
  await match.until(() => match.isOver, 120_000)
  expect((await match.result()).ending).toBe(isOpen ? 'sealed' : 'nobodyLeft')
})

test('in his first match, who knows only what the screen shows frees souls and always has something to do', async () => {
  const match = await playMatch({ seed: 4, profile: newcomer('hider') })
  const player = new ScreenPlayer(match.engine)
  // The condition also plays: each check lets the screen player act once, and then looks whether
  // three souls are free.
  await match.until(() => {
    player.act()
    return match.player.gameInfo.openTreasureNum === 3
  }, 120_000)
  expect(player.silent).toBeLessThan(20_000)
})

test('he is taught to strike at the wraith that he sees, not at a ghost that has grown', async () => {
  const match = await playMatch({ settings: ALONE, profile: newcomer('hider') })
  const { boss, player } = match as { boss: RoleEntity; player: RoleEntity }
  const isTaught = () => match.find(`Tips${FirstHint.Strike}`) !== null
  // Sets the boss on the player's spot and then moves it 1 unit along x, near enough to be struck
  // at.
  const comeNear = () => boss.sp.position.copy(player.sp.position).setX(player.sp.position.x + 1)
  comeNear()
  boss.isPhase = GhostStage.Ghosts
  await match.wait(500)
  // The ghost has to be visible here, or the missing hint could be put down to his not seeing it.
  expect([boss.sp.visible, isTaught()]).toEqual([true, false])
  boss.isPhase = GhostStage.Wraith
  comeNear()
  await match.until(isTaught, 10_000)
})
