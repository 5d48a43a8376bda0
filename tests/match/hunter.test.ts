/*
 * Plays the match from the side of the ghost and checks its buttons, what its deeds cost, when it
 * is seen, what marks and texts it gets, and how a hunt ends. Most tests begin with hunt(), where
 * humans have no will of their own, so a test sets them down, lays them low or lets them go by
 * lifting their pause. visit places the ghost and reads its buttons, grow brings it to its next
 * form, and know gives it knowledge of a pedestal. Two tests keep the bots' own behaviour and fix
 * the seed instead. Places are set directly, so time has to pass before the screen is read.
 */
import { Vector3 } from 'three'
import { afterEach, expect, test, vi } from 'vitest'
import { GhostStage } from '../../src/core/names/MatchEnums'
import { PlayerData } from '../../src/data/player/PlayerData'
import { TICK_MS } from '../../src/engine/GameTimer'
import { setLocalEuler, worldPosition } from '../../src/engine/scene/transform'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import type { MachineEntity } from '../../src/entity/things/MachineEntity'
import { DoorState, MachineState } from '../../src/entity/things/MapObjectState'
import { GameMgr } from '../../src/match/GameMgr'
import type { MatchPattern } from '../../src/match/hunt/MatchPattern'
import { KeyMgr } from '../../src/match/keys/KeyMgr'
import { type Match, playMatch } from './playMatch'
import { ScreenPlayer } from './ScreenPlayer'

/** The player hunts, and humans only do what the test makes them do. */
async function hunt(): Promise<Match> {
  const profile = { curMonsterSkin: 200101 }
  const match = await playMatch({ mode: 'catcher', settings: { debug_noAI: true }, profile })
  // Where the ghost is born it is set down with the first tick.
  await match.wait(TICK_MS)
  return match
}

// The spies sit on objects that are reached through shared instances, so they are taken off before
// the next test.
afterEach(() => vi.restoreAllMocks())

/**
 * Maps the names on the screen to the words in the expectations. The order here is the order of
 * the words that visit returns, as in 'attack devour ambush wall'.
 */
const BUTTONS = {
  attk_btn: 'attack',
  removal_btn: 'jewel',
  soakup_btn: 'devour',
  faker_btn: 'ambush',
  throughWall_btn: 'wall',
  biteBack_btn: 'drain',
  changeRole_btn: 'possess',
  brokeDoor_Btn: 'door',
  call_btn: 'summon',
  skill_btn: 'skill',
  upgrade_btn: 'evolve',
  check_btn: 'check',
  transfer_btn: 'transfer',
}

/** Before a wall with no ground behind it. */
const WALL = new Vector3(-136, 2, 10.1)
/** Before a wall with ground behind it, which stands to the east. */
const THIN_WALL = new Vector3(-126.57, 2, 10.18)
/** Open ground where nobody is. */
const GREEN = new Vector3(-132, 2, 14)
/**
 * About 48 units from GREEN, so who lies here does not change what is offered there.
 */
const YARD = new Vector3(-164.65, 2, -21.25)
/** No ghost on its round gets there. */
const FAR = new Vector3(-188.7, 40, 23.7)

/** Puts the ghost there and looks at the screen. */
async function visit(match: Match, place: Vector3, yaw = 0): Promise<string> {
  // Body and camera are turned together. Yaw 0 turns the body by 180 degrees, so it looks along
  // -z, and yaw 90 turns it by 90, along +x. What is to lie before the ghost at GREEN therefore
  // needs a smaller z.
  const { sp } = match.player
  sp.position.copy(place)
  setLocalEuler(sp, 0, 180 - yaw, 0)
  GameMgr.instance.mapMgr.cameraScript.setCameraAngles(yaw, 10)
  // Buttons come and go with time, so the screen is read only after this wait.
  await match.wait(300)
  const shown = Object.entries(BUTTONS).filter(([name]) => match.find(name))
  return shown.map(([, what]) => what).join(' ')
}

async function grow(match: Match): Promise<void> {
  const { player } = match
  // Taken out before the growth, as the value to compare the new form with.
  const { isPhase } = player
  // Gives just what the growth costs: 50 for the first, 140 for the second.
  player.gameInfo.soakUpNum = isPhase === GhostStage.Wraith ? 50 : 140
  player.bttree.database.setData('IsStartUpGrade', true)
  // The form changes before the growth is over, so both are awaited.
  await match.until(() => player.isPhase !== isPhase && !player.isEvolve)
}

async function fell(match: Match, human: RoleEntity): Promise<void> {
  human.attrSystem.setHp(0)
  // He has to be running to fall. Afterwards he is held again, so that he stays where he lies.
  human.setPause(false)
  await match.until(() => human.stateSystem.isFall)
  await match.wait(100)
  human.setPause(true)
}

/** He has learnt of it from a human whom he has turned. */
function know(match: Match, element: number): void {
  const record = GameMgr.instance.machineMStates[element]
  // Stores a copy of the record as it is now, under the same number. A number without a record
  // gives null.
  match.player.memorySystem.selfMachineMState[element] = record?.clone() ?? null
}

test('each form has its buttons; what cannot be done costs nothing and is not remembered', async () => {
  const match = await hunt()
  const { machineMStates, machines, treasureMStates } = GameMgr.instance
  const { player } = match
  const [standing, lying] = match.humans as [RoleEntity, RoleEntity]
  // Sends everybody away first, so that a button can come only from the two who are put back.
  for (const human of match.humans) human.sp.position.copy(FAR)
  standing.sp.position.copy(GREEN)
  lying.sp.position.copy(YARD)
  match.unlock(0)
  await match.wait(100)
  match.light(0)
  // A lit pedestal stays invisible to the ghost until it knows of it.
  expect(machines[0]?.sp?.visible).toBe(false)
  know(match, 0)
  await fell(match, lying)

  const pedestal = machineMStates[0]?.entity.checkPos as Vector3
  // The copy moves the check position of the soul itself, so the first visit finds a soul and a
  // thin wall at one place.
  const soul = treasureMStates[0]?.entity.checkPos.copy(THIN_WALL) as Vector3
  const seen: Record<string, string[]> = {}
  for (const form of [GhostStage.Wraith, GhostStage.Ghosts, GhostStage.GhostKing]) {
    // The first round takes the ghost as it is born. Each later one grows it first, so the forms
    // have to be gone through in this order.
    if (form !== GhostStage.Wraith) await grow(match)
    seen[GhostStage[form] as string] = [
      await visit(match, soul, 90),
      // The button for walls stays for a moment.
      await visit(match, WALL)
        .then(() => match.wait(1000))
        .then(() => visit(match, WALL)),
      await visit(match, match.door(1).checkPos),
      await visit(match, pedestal),
      await visit(match, standing.sp.position, 180),
      await visit(match, lying.sp.position),
    ]
  }
  // Each row follows the order of the visits: soul, thick wall, door, pedestal, standing human,
  // lying human. At a pedestal the jewel takes the place of the blow, and the last form gives up
  // the drain for the summons.
  expect(seen).toEqual({
    Wraith: [
      'attack devour ambush wall',
      'attack ambush',
      'attack ambush',
      'attack ambush',
      'attack ambush',
      'attack ambush',
    ],
    Ghosts: ['attack devour', 'attack', 'attack door', 'jewel', 'attack drain', 'attack possess'],
    GhostKing: [
      'attack devour summon',
      'attack summon',
      'attack door summon',
      'jewel summon',
      'attack summon',
      'attack possess summon',
    ],
  })

  /** Taps with so much karma, and answers what he is told, what he has left and what he has ordered. */
  const tap = async (button: string, karma: number, slot: 'ChangeRole' | 'RemoveJewel' | 'CallEntity') => {
    // The karma is set just before the tap, so the same number in the answer means that nothing
    // was paid.
    player.gameInfo.soakUpNum = karma
    await match.tap(button)
    const { labTips, tipsBox } = GameMgr.instance.gameViewMgr.view
    const order = player.bttree.database.getDataByName(slot)
    // The first value is false while no text is shown, and otherwise the text itself. A null in
    // the last one means that no order was given.
    return [tipsBox.visible && labTips.text, player.gameInfo.soakUpNum, order]
  }
  // The ghost still stands at the lying human from the last visit. To take him over costs 10, so 9
  // is one short.
  expect(await tap('changeRole_btn', 9, 'ChangeRole')).toEqual(['恶业不足', 9, null])
  await visit(match, pedestal)
  // 50 is refused here, while another test begins with 60 and is left with 10.
  expect(await tap('removal_btn', 50, 'RemoveJewel')).toEqual([expect.stringContaining('恶业不足'), 50, null])
  await visit(match, GREEN)
  // The refusal must be off the screen before the first summons, which expects no text.
  await match.wait(2000)
  for (let i = 0; i < 3; i++) {
    expect((await tap('call_btn', 10, 'CallEntity'))[0]).toBe(false)
    await match.wait(6000)
  }
  // Three have been summoned, so the fourth is refused for their number and not for its price: 10
  // was enough before.
  expect(await tap('call_btn', 10, 'CallEntity')).toEqual(['召唤上限', 10, null])

  // With pedestal 0 from the beginning these make five, which starts the escape.
  for (const element of [1, 2, 3, 4]) match.light(element)
  await match.until(() => GameMgr.instance.isEscapeState, 20_000)
  await match.until(() => match.find('rocker'))
  // Once the escape has begun, no jewel is offered at the pedestal any more.
  expect(await visit(match, pedestal)).toBe('attack summon')
})

test('who is reached by a ripple is seen, and hidden again three seconds later, four after a blow', async () => {
  const match = await hunt()
  const { player } = match
  const [human, other] = match.humans as [RoleEntity, RoleEntity]
  for (const each of match.humans) each.sp.position.copy(FAR)
  // The ripple is measured from the key spirit of the human, or from himself when he has none.
  const spirit = () => KeyMgr.instance.getModel(human._index)?.position ?? human.sp.position
  const isSeen = () => player.checkSp?.visible
  let radius = 0
  // Reads the variable at each call, so a new radius counts from the next tick on. The other
  // humans send out nothing.
  vi.spyOn(KeyMgr.instance, 'getDistanceBetray').mockImplementation((index) =>
    index === human._index ? radius : 0,
  )
  await visit(match, GREEN)
  expect(isSeen()).toBe(false)
  // The ring ends 0.1 before the ghost at first and gives nothing away. With the missing 0.1 it
  // reaches the ghost.
  radius = spirit().distanceTo(player.sp.position) - 0.1
  await match.wait(100)
  expect(isSeen()).toBe(false)
  radius += 0.1
  await match.wait(100)
  expect([isSeen(), player.isShown]).toEqual([true, true])

  // Answers how much time of the match passes until the ghost is hidden again.
  const hiddenAfter = async () => {
    const from = match.engine.timer.now
    await match.until(() => !isSeen(), 10_000)
    return match.engine.timer.now - from
  }
  radius = 0
  // With -2 the result may be up to 50 off, so 2951 would pass and 2900 would not.
  expect(await hiddenAfter()).toBeCloseTo(3000, -2)
  expect(player.isShown).toBe(false)

  // The radius is still 0, so it is the blow alone that shows the ghost.
  await match.tap('attk_btn')
  await match.until(isSeen)
  expect(await hiddenAfter()).toBeCloseTo(4000, -2)

  await fell(match, other)
  // The real ripples are back from here on: who lies on the ground does not give the ghost away,
  // even close by.
  vi.restoreAllMocks()
  await visit(match, other.sp.position)
  await match.wait(1000)
  expect(isSeen()).toBe(false)
})

test('the button for walls comes where a wall stays before the ghost, and goes with time to tap it', async () => {
  const match = await hunt()
  const { cameraScript } = GameMgr.instance.mapMgr
  for (const human of match.humans) human.sp.position.copy(FAR)
  // Puts the ghost before the thin wall or on open ground and tells whether the button is there so
  // many milliseconds later. Calls that follow each other for the same place add up.
  const hasButton = async (isAtWall: boolean, ms: number) => {
    match.player.sp.position.copy(isAtWall ? THIN_WALL : GREEN)
    setLocalEuler(match.player.sp, 0, isAtWall ? 90 : 180, 0)
    cameraScript.setCameraAngles(isAtWall ? 90 : 0, 10)
    await match.wait(ms)
    return match.find('throughWall_btn') !== null
  }
  // Begins away from the wall, so that no earlier stand counts.
  await hasButton(false, 300)
  // He runs past one.
  expect([await hasButton(true, 160), await hasButton(false, 300)]).toEqual([false, false])
  expect(await hasButton(true, 350)).toBe(true)
  // Half a second after he has left, the button can still be tapped. After one and a half it is
  // gone.
  expect([await hasButton(false, 500), await hasButton(false, 1000)]).toEqual([true, false])
})

test('a hunter hears of freed souls now and then, and is offered to summon when he can pay for it', async () => {
  const match = await playMatch({ mode: 'catcher', seed: 3 })
  const { gameViewMgr: hud } = GameMgr.instance
  const told: number[] = []
  // Notes the time of each text about souls. The spy replaces the method, so the texts themselves
  // are not shown in this test.
  vi.spyOn(hud, 'setTipsLimitTime').mockImplementation((_show, text) => {
    if (text?.includes('孤魂')) told.push(match.engine.timer.now)
  })
  await match.wait(60_000)
  // Starting with the second entry, index i in told is the one before it: 5000, 26000 and 50000
  // give 21000 and 24000.
  const pauses = told.slice(1).map((at, i) => at - (told[i] as number))
  // Needed for the next line, since the smallest of no pauses is Infinity and would pass.
  expect(told.length).toBeGreaterThan(1)
  expect(Math.min(...pauses)).toBeGreaterThanOrEqual(20_000)

  PlayerData.instance.MonsterHints.Call = true
  await grow(match)
  await grow(match)
  match.player.gameInfo.soakUpNum = 0
  // Without karma there is no offer, and a single point is enough for it.
  await match.wait(300)
  expect(match.find('Tips14')).toBe(null)
  match.player.gameInfo.soakUpNum = 1
  await match.wait(300)
  expect(match.find('Tips14')).not.toBe(null)

  await match.tap('attk_btn')
  expect(match.engine.host.sound.played.some((url) => url.includes('king_slap'))).toBe(true)
})

test('the blow of a grown ghost strikes whom it touches, also beside and behind it, and does not leap past', async () => {
  const match = await hunt()
  await grow(match)
  const [human] = match.humans as [RoleEntity]
  for (const each of match.humans) each.sp.position.copy(FAR)
  const { gameInfo } = match.player
  // Offsets from the ghost, which looks along -z: 1.2 before it, 0.9 beside it, and about 0.99
  // behind it at a slant.
  for (const [x, z] of [
    [0, -1.2],
    [0.9, 0],
    [-0.7, 0.7],
  ] as const) {
    // The ghost is set down again in every round, because a blow can carry it away from the spot.
    await visit(match, GREEN)
    human.sp.position.copy(GREEN).add(new Vector3(x, 0, z))
    // Set to 0, so that 40 afterwards can only come from this blow.
    gameInfo.soakUpNum = 0
    await match.tap('attk_btn')
    await match.wait(1000)
    expect(gameInfo.soakUpNum, `he stands at ${x}, ${z}`).toBe(40)
    await match.wait(3000)
  }
})

test('a drain cools down once it begins, not when its human gets away before, and leaves the ghost free', async () => {
  const match = await hunt()
  await grow(match)
  const [human] = match.humans as [RoleEntity]
  for (const each of match.humans) each.sp.position.copy(FAR)
  const drain = async () => {
    await visit(match, GREEN)
    // 2.5 units before the ghost, at which distance the drain can begin.
    human.sp.position.copy(GREEN).add(new Vector3(0, 0, -2.5))
    await match.wait(100)
    await match.tap('biteBack_btn')
  }
  const isCooling = () => GameMgr.instance.gameViewMgr.view.biteBack_btn.time_txt.visible
  // A blow comes first.
  await visit(match, GREEN)
  await match.tap('attk_btn')
  await drain()
  // Gone in the moment after the tap, before the drain has taken hold of him.
  human.sp.position.copy(FAR)
  await match.wait(4000)
  expect([human.stateSystem.isAbsorb, isCooling()]).toEqual([false, false])
  // That this one begins at all shows as well that the first has cost no time.
  await drain()
  await match.wait(200)
  expect([human.stateSystem.isAbsorb, isCooling()]).toEqual([true, true])
  // The view turns with him, wherever he gets to.
  human.sp.position.copy(GREEN).add(new Vector3(2.5, 0, 0))
  await match.wait(500)
  const { camera } = GameMgr.instance.mapMgr
  const way = camera.getWorldDirection(new Vector3())
  // Only the horizontal part counts. More than 0.99 along x means that the camera looks at most
  // about eight degrees past him.
  expect(way.setY(0).normalize().x).toBeGreaterThan(0.99)
  // The human dies in the middle of the drain. The ghost must still be let go, which the step to
  // the side proves.
  human.stateSystem.isDead = true
  const place = match.player.sp.position.clone()
  match.engine.keys.press('d')
  await match.wait(1500)
  expect(match.player.sp.position.distanceTo(place)).toBeGreaterThan(1)
})

test('who was seen at a soul is marked for ten seconds', async () => {
  const match = await hunt()
  const [human, other] = match.humans as [RoleEntity, RoleEntity]
  for (const each of match.humans) each.sp.position.copy(FAR)
  const { hide_1, hide_2 } = GameMgr.instance.gameViewMgr.view.TipIconView
  const marksAfter = async (ms: number) => {
    await match.wait(ms)
    return [hide_1.visible, hide_2.visible]
  }
  // The marks are told apart by number, hide_1 for index 0 and hide_2 for index 1, so the two
  // humans have to have these indices.
  expect([human._index, other._index]).toEqual([0, 1])
  expect(await marksAfter(100)).toEqual([false, false])
  human.stateSystem.isExorcising = true
  await match.wait(100)
  human.stateSystem.isExorcising = false
  // The mark outlives what caused it: it is still there 9 seconds after the end and gone after 11.
  expect(await marksAfter(9000)).toEqual([true, false])
  expect(await marksAfter(2000)).toEqual([false, false])
})

test('a hunter who has found nobody for a while gets wind of the nearest', async () => {
  const match = await hunt()
  const { hide_1, hide_2, hide_3, hide_4 } = GameMgr.instance.gameViewMgr.view.TipIconView
  const marks = () => [hide_1, hide_2, hide_3, hide_4].map(({ visible }) => visible)
  for (const human of match.humans) human.sp.position.copy(FAR)
  await visit(match, YARD)
  // From YARD it is about 48 units to GREEN and about 64 to FAR, so the third human is now the
  // nearest.
  match.humans[2]?.sp.position.copy(GREEN)
  await match.wait(10_000)
  expect(marks()).toEqual([false, false, false, false])
  await match.wait(3000)
  // The mark comes between the tenth and the thirteenth second, and for the nearest alone.
  expect(marks()).toEqual([false, false, true, false])
})

test('the fifth pedestal is lit while the ghost takes a jewel: all burn, one beam, and a human gets away', async () => {
  const match = await hunt()
  const state = GameMgr.instance
  await grow(match)
  for (const element of [0, 1, 2, 3, 4]) match.unlock(element)
  // The fifth is unlocked but not lit, so that the test can light it in the middle of the theft.
  for (const element of [0, 1, 2, 3]) match.light(element)
  await match.wait(3000)
  const { labTips, tipsBox } = state.gameViewMgr.view
  expect([tipsBox.visible, labTips.text]).toEqual([true, '四座莲台亮了，再不动手就来不及了'])
  know(match, 0)
  match.player.gameInfo.soakUpNum = 60
  await visit(match, state.machines[0]?.checkPos as Vector3)
  await match.tap('removal_btn')
  await match.wait(500)
  // The price of 50 is taken at the beginning, while the jewel is still being removed.
  expect([match.player.stateSystem.isremoval, match.player.gameInfo.soakUpNum]).toEqual([true, 10])
  match.light(4)
  await match.until(() => !match.player.stateSystem.isremoval)
  // The theft has been broken off, but the escape starts only after the scene, and until then the
  // controls are hidden.
  await match.wait(1000)
  // The beam is shown, and nothing lies over it.
  expect([state.isEscapeState, match.find('rocker'), match.find('attk_btn')]).toEqual([false, null, null])
  await match.until(() => state.isEscapeState, 20_000)
  await match.until(() => match.find('rocker'))
  expect([tipsBox.visible, labTips.text]).toEqual([true, '封灵师要去法阵中心封印你，拦住他们！'])
  await match.wait(6000)
  // The pedestal that was being robbed burns like the other four, and the ghost now sees them all.
  expect(state.machines.map((machine) => [machine.state, machine.sp?.visible])).toEqual(
    Array(5).fill([MachineState.triggered, true]),
  )
  expect(match.player.stateSystem.isremoval).toBe(false)

  // Who is being sealed cannot do any more what he was told.
  PlayerData.instance.MonsterHints.MonsterLookFor = true
  await match.until(() => match.find('guide_line0'))
  const [human] = match.humans as [RoleEntity]
  // A human who is let go on the portal starts the sealing, and with it the guide line has to
  // vanish.
  human.sp.position.copy(state.portalPos as Vector3)
  human.setPause(false)
  await match.until(() => state.firstOut, 20_000)
  await match.wait(100)
  expect(match.find('guide_line0')).toBe(null)
  await match.until(() => state.gameOverLock, 20_000)
  expect(match.engine.host.sound.music).toBe(null)
  await match.until(() => match.isOver, 60_000)
  expect(await match.result()).toEqual({ winner: 'humans', ending: 'sealed' })
})

test('the beam interrupts a ghost that takes a human over: it has its buttons again once he is gone', async () => {
  const match = await hunt()
  await grow(match)
  const [human] = match.humans as [RoleEntity]
  await fell(match, human)
  // Exactly the price, which is enough for taking a human over.
  match.player.gameInfo.soakUpNum = 10
  // The scene begins some time after the fifth light, which leaves time to begin the takeover
  // before it.
  for (const element of [0, 1, 2, 3, 4]) match.light(element)
  await visit(match, human.sp.position)
  await match.tap('changeRole_btn')
  human.setPause(false)
  await match.until(() => GameMgr.instance.isEscapeState, 20_000)
  await match.until(() => match.find('rocker'))
  // The stick is back after the scene, but the takeover still goes on, so the other buttons have
  // to wait for its end.
  expect([human.stateSystem.isDead, match.find('actionBtnBox')]).toEqual([false, null])
  await match.until(() => human.stateSystem.isDead, 5000)
  await match.wait(100)
  expect(match.find('actionBtnBox')).not.toBe(null)
})

test('a hunt ends while the ghost takes a jewel: nothing gives it its controls back', async () => {
  const match = await hunt()
  await grow(match)
  match.unlock(0)
  match.light(0)
  know(match, 0)
  match.player.gameInfo.soakUpNum = 60
  await visit(match, GameMgr.instance.machines[0]?.checkPos as Vector3)
  await match.tap('removal_btn')
  await match.wait(500)
  // Ends the hunt in the middle of the theft. The end of the theft must not bring back what the
  // end of the match has taken away.
  for (const { stateSystem } of match.humans) stateSystem.isDead = true
  await match.until(() => match.isOver, 10_000)
  expect(['rocker', 'actionBtnBox'].filter((name) => match.find(name))).toEqual([])
})

test('a hunt goes on while somebody lies on the ground, however weak the ghost is', async () => {
  const match = await hunt()
  // The first form has no button to take over who lies there, and yet the hunt must not end by
  // itself.
  for (const human of match.humans) await fell(match, human)
  await match.wait(30_000)
  expect([match.player.isPhase, GameMgr.instance.gameOverLock]).toEqual([GhostStage.Wraith, false])
  for (const { stateSystem } of match.humans) stateSystem.isDead = true
  await match.until(() => match.isOver, 10_000)
})

test('the view goes round a ghost that grows, is back behind it, and turns to the last human whom it takes', async () => {
  const match = await hunt()
  const { gameViewMgr, mapMgr } = GameMgr.instance
  const { player } = match
  for (const human of match.humans) human.sp.position.copy(FAR)
  await visit(match, GREEN)
  /** 1 for who stands in the middle of the picture, and -1 for who is behind the camera. */
  const isSeen = ({ sp }: RoleEntity) => {
    // Compares the direction from the camera to a point one unit above the feet with the direction
    // of view. 0.95 is about 18 degrees beside the middle, 0.7 about 45.
    const eye = worldPosition(mapMgr.camera, new Vector3())
    const way = sp.position.clone().setY(sp.position.y + 1)
    return way.sub(eye).normalize().dot(mapMgr.camera.getWorldDirection(new Vector3()))
  }
  /** 1 when the camera looks the ghost in the face, -1 from behind. */
  const face = () => {
    // Height is left out, so only the side on which the camera stands counts.
    const way = worldPosition(mapMgr.camera, new Vector3()).sub(player.sp.position).setY(0).normalize()
    return way.dot(new Vector3(0, 0, 1).applyQuaternion(player.sp.quaternion))
  }
  expect(face()).toBeLessThan(-0.9)
  // Not awaited yet, so that the change can be watched tick by tick.
  const growth = grow(match)
  const old = player.sp
  let blackTicks = 0
  // The growth gives the ghost a new body, so the loop ends in the tick in which it is exchanged.
  while (player.sp === old) {
    await match.wait(TICK_MS)
    blackTicks += Number(gameViewMgr.view.mask_black.visible)
  }
  // The screen must be fully black in the tick of the exchange, and the camera already in front of
  // the ghost.
  expect([face() > 0.5, isSeen(player) > 0.9, gameViewMgr.view.mask_black.alpha]).toEqual([true, true, 1])
  await match.wait(500)
  expect([face() > 0.5, gameViewMgr.view.mask_black.visible, blackTicks < 15]).toEqual([true, false, true])
  // Now the growth is awaited to its end, after which the camera has to be behind the ghost again.
  await growth
  await match.wait(100)
  expect(face()).toBeLessThan(-0.9)

  const [last, ...others] = match.humans as [RoleEntity, ...RoleEntity[]]
  // Lies 1.5 beside the ghost, so that both fit into the last picture.
  last.sp.position.copy(GREEN).setX(GREEN.x + 1.5)
  for (const human of match.humans) await fell(match, human)
  // The order matters: the view is to turn to the one who is taken last.
  for (const human of [...others, last]) {
    human.setPause(false)
    human.stateSystem.isPuppet = true
    await match.until(() => human.stateSystem.isDead)
  }
  await match.until(() => GameMgr.instance.gameOverLock)
  await match.wait(2000)
  expect(isSeen(last)).toBeGreaterThan(0.95)
  expect(isSeen(player)).toBeGreaterThan(0.7)
})

test('one hunt, from the first soul to the last human', async () => {
  const match = await hunt()
  const state = GameMgr.instance
  const { player } = match
  const { gameInfo } = player
  // Whatever gets nowhere is not tried for ever.
  match.engine.timer.once(600_000, state.match, () => {
    throw new Error('The hunt takes too long')
  })
  for (const human of match.humans) human.sp.position.copy(FAR)
  const paid: number[] = []
  let karma = 0
  // Writes down every fall of the karma as a payment. From 60 to 10 gives 50, while a gain only
  // moves the mark. A gain and a payment in one tick would be seen as their difference.
  match.engine.timer.frameLoop(1, state.match, () => {
    if (gameInfo.soakUpNum < karma) paid.push(karma - gameInfo.soakUpNum)
    karma = gameInfo.soakUpNum
  })

  const devour = async () => {
    const before = gameInfo.soakUpNum
    await visit(match, state.treasureMStates[0]?.entity.checkPos as Vector3)
    await match.tap('soakup_btn')
    // A rise of the karma is the sign that the soul has been devoured.
    await match.until(() => gameInfo.soakUpNum > before)
    await match.wait(1500)
  }
  const devourUntil = async (form: GhostStage) => {
    // Nothing here asks for the growth: it comes once there is enough karma, so the loop stops as
    // soon as it has begun.
    while (player.isPhase !== form && !player.isEvolve) await devour()
    await match.until(() => player.isPhase === form && !player.isEvolve)
  }
  /** A human stands with his back to the ghost. */
  const meet = async (human: RoleEntity) => {
    await visit(match, GREEN)
    // 1.2 units before the ghost and turned the same way, so he shows it his back.
    human.sp.position.copy(GREEN).z -= 1.2
    setLocalEuler(human.sp, 0, 180, 0)
    await match.wait(100)
  }
  const strikeDown = async (human: RoleEntity) => {
    // With a single point left, one blow that hits is enough. He is set down again before each
    // try, since he is free to move after the last one.
    human.attrSystem.setHp(1)
    while (!human.stateSystem.isFall) {
      await meet(human)
      human.setPause(false)
      await match.tap('attk_btn')
      await match.wait(1500)
    }
    await visit(match, human.sp.position)
    await match.tap('changeRole_btn')
    await match.until(() => human.stateSystem.isDead, 20_000)
  }

  // To the first soul he finds his way through the town.
  const thumbs = new ScreenPlayer(match.engine)
  while (gameInfo.soakUpNum === 0) {
    thumbs.act()
    await match.wait(TICK_MS)
  }
  // Lets go of the controls, so that the ghost does not walk on during what follows.
  thumbs.stand()
  // Into its shadow, and out of it elsewhere.
  await match.tap('faker_btn')
  // First gone, then back: two waits in this order, since a ghost that never vanished would pass
  // the second at once.
  await match.until(() => !player.sp.visible, 3000)
  await match.until(() => player.sp.visible, 3000)
  await devourUntil(GhostStage.Ghosts)
  // The ambush and the souls cost nothing, so the growth is the one payment so far.
  expect(paid).toEqual([50])

  const [first, second, third, fourth] = match.humans as [RoleEntity, RoleEntity, RoleEntity, RoleEntity]
  await meet(first)
  const { camera } = state.mapMgr
  expect(worldPosition(camera, new Vector3()).distanceTo(player.sp.position)).toBeLessThan(5)
  const health = first.attrSystem.getData('healthPoint')
  const earned = gameInfo.soakUpNum
  await match.tap('biteBack_btn')
  await match.until(() => first.stateSystem.isAbsorb)
  expect(match.find('attk_btn')).toBe(null)
  // He is let go so that the drain can come to its end, and held again once it is over.
  first.setPause(false)
  await match.until(() => !first.stateSystem.isAbsorb)
  first.setPause(true)
  expect(first.attrSystem.getData('healthPoint')).toBeLessThan(health)
  expect(gameInfo.soakUpNum).toBeGreaterThan(earned)

  // Who turns takes what he knows of pedestals with him.
  match.unlock(0)
  await match.wait(100)
  match.light(0, second)
  await match.wait(3000)
  // Enough for what comes next: 10 for the human, 1 for the door and 50 for the jewel make 61.
  while (gameInfo.soakUpNum < 80) await devour()
  await strikeDown(first)
  expect(paid).toEqual([50, 10])

  await visit(match, match.door(1).checkPos)
  await match.tap('brokeDoor_Btn')
  await match.until(() => match.door(1).state === DoorState.destroy)
  const pedestal = state.machines[0] as MachineEntity
  await visit(match, pedestal.checkPos)
  await match.tap('removal_btn')
  await match.until(() => pedestal.state === MachineState.StandBy)
  // In the order of the deeds: growth, human, door, jewel.
  expect(paid).toEqual([50, 10, 1, 50])
  await match.wait(1000)

  // Karma and a place three units from the pedestal let him light it again, with the ghosts held
  // back meanwhile.
  second.gameInfo.goodKarmaNum = 50
  second.sp.position.copy(pedestal.checkPos).z += 3
  await visit(match, GREEN)
  for (const ghost of state.monsterEntitys) ghost.setPause(true)
  second.setPause(false)
  await match.until(() => pedestal.state === MachineState.triggered)
  second.setPause(true)

  await devourUntil(GhostStage.GhostKing)
  expect(paid).toEqual([50, 10, 1, 50, 140])
  while (gameInfo.soakUpNum < 50) await devour()
  await visit(match, GREEN)
  const summoned = new Map<RoleEntity, number>()
  const stays: number[] = []
  // Notes when each summoned ghost starts to move, and when it can no longer touch anybody writes
  // down its stay in seconds and forgets it.
  match.engine.timer.frameLoop(1, state.match, () => {
    const { now } = match.engine.timer
    for (const ghost of state.monsterEntitys) {
      const since = summoned.get(ghost)
      if (!ghost.isPause && since === undefined) summoned.set(ghost, now)
      else if (since !== undefined && !ghost.canOverlap) {
        stays.push((now - since) / 1000)
        summoned.delete(ghost)
      }
    }
  })
  // The three come about six seconds apart and stay for twenty, so for a while all of them are
  // there together.
  for (let i = 0; i < 3; i++) {
    await match.tap('call_btn')
    await match.wait(6100)
  }
  await match.until(() => stays.length === 3, 30_000)
  // With 0 digits the stay may be up to half a second off.
  for (const stay of stays) expect(stay).toBeCloseTo(20, 0)
  // Others can be summoned.
  expect(state.gameViewMgr.callMonstNum()).toBe(0)

  // The first human has been turned long before, so with these three it makes the four in the
  // record.
  for (const human of [second, third, fourth]) await strikeDown(human)
  await match.wait(100)
  const { labTips, tipsBox } = state.gameViewMgr.view
  expect([tipsBox.visible, labTips.text]).toEqual([true, '最后一个生人也不见了'])
  expect(await match.result()).toEqual({ winner: 'ghosts', ending: 'nobodyLeft' })
  const { record } = state.patternFsm.currentPattern as MatchPattern
  expect(record).toMatchObject({
    isBossMode: true,
    isWin: true,
    bossInfo: { iswin: true, removeinstallnum: 1, callNum: 3, changePlayerNum: 4 },
  })
  expect(record?.playerArray.map(({ isDead }) => isDead)).toEqual([true, true, true, true])
  expect(Math.min(...paid)).toBeGreaterThan(0)
})

test('a hunt, a match as a human, and the hunt again: the same hunt', async () => {
  const match = await playMatch({ mode: 'catcher', seed: 3 })
  // Plays 3600 ticks with the ScreenPlayer and returns the way of the camera, tick by tick,
  // together with the state of every role at the end.
  const play = async () => {
    const thumbs = new ScreenPlayer(match.engine)
    const { camera } = GameMgr.instance.mapMgr.cameraScript
    const views: number[][] = []
    for (let tick = 0; tick < 3600; tick++) {
      thumbs.act()
      await match.wait(TICK_MS)
      views.push(camera.position.toArray())
    }
    // The controls are let go, so that nothing stays pressed for the match that follows.
    thumbs.stand()
    const roles = GameMgr.instance.allEntitys.map(({ attrSystem, gameInfo, isPhase, sp }) => [
      sp.position.toArray(),
      attrSystem.getData('healthPoint'),
      gameInfo.soakUpNum,
      isPhase,
    ])
    return { views, roles }
  }
  const first = await play()
  match.leave()
  // Another mode with another seed lies in between, to leave behind whatever a match can leave
  // behind.
  await match.begin({ mode: 'hider', seed: 4, isPlayed: false })
  await match.wait(30_000)
  match.leave()
  await match.begin({ mode: 'catcher', seed: 3 })
  // Compared without any tolerance: a single state carried over, or one random number more, would
  // lead the two hunts apart.
  expect(await play()).toEqual(first)
})
