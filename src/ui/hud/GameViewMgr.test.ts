/*
 * Drives the HUD of a match through its manager and checks what a player would see, touch and
 * hear. `startHud` gives every test its own game, HUD and camera; most tests then add figures with
 * `RoleMatch`, call the HUD as a match would, let time pass with `game.wait` and compare. Places
 * are compared on the stage with `middleOf` and `meet`, while `describe` and `running` take
 * snapshots of the look and of what is still active. Parts of the view are made anew by `hideAll`,
 * so they have to be read from `hud.view` again after it.
 */
import { MathUtils } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { startHud } from '../../../tests/hud'
import { TextCheck } from '../../../tests/match/TextCheck'
import type { Game } from '../../../tests/play'
import { RoleMatch } from '../../../tests/roles'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { FirstHint } from '../../core/names/HudTexts'
import { GhostStage, PatternType } from '../../core/names/MatchEnums'
import { Util3D } from '../../core/space/Util3D'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import { engine } from '../../engine/engine'
import { setLocalEuler } from '../../engine/scene/transform'
import { PlayerBehaviorMsg } from '../../entity/body/PlayerBehaviorMsg'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import type { GameViewMgr } from './GameViewMgr'

const { HiderIII, CatcherIII, Guide } = PatternType

let game: Game
let hud: GameViewMgr
let camera: Awaited<ReturnType<typeof startHud>>['camera']

beforeEach(async () => {
  ;({ game, hud, camera } = await startHud())
})

/**
 * The middle is taken in the node's own space and then mapped to the stage, so that nodes under
 * different parents can be compared.
 */
const middleOf = (node: DisplayNode) => node.localToGlobal({ x: node.width / 2, y: node.height / 2 })

/** Two nodes lie on each other. */
function meet(one: DisplayNode, other: DisplayNode): boolean {
  // Two boxes overlap when their middles are closer than half the sum of their sizes on both axes.
  // Widths of 100 and 60 meet below a distance of 80; edges that just touch do not count.
  const [a, b] = [middleOf(one), middleOf(other)]
  return (
    Math.abs(a.x - b.x) < (one.width + other.width) / 2 &&
    Math.abs(a.y - b.y) < (one.height + other.height) / 2
  )
}

test('each jewel fills in steps, and once it is full a tap on it leads to its pedestal; after the tutorial too', async () => {
  const steered: number[] = []
  // The array is also the caller under which the listener is registered.
  EventMgr.instance.on(EventName.SteerToMachine, steered, (slot) => steered.push(slot))
  const { jewel1: tutorial } = hud.view
  hud.setTopUIByPattern(Guide, true)
  hud.jewelBoxDrawMaskSp(0, 100)
  await game.wait(300)
  expect(tutorial.proLab.text).toBe('待激活')

  hud.hideAll()
  hud.setTopUIByPattern(HiderIII, true)
  // The jewel of the tutorial was read before `hideAll`, so the jewels are taken from the view
  // afresh here.
  const { jewel1, jewel2, jewel3, jewel4, jewel5 } = hud.view
  for (const [slot, jewel] of [jewel1, jewel2, jewel3, jewel4, jewel5].entries()) {
    for (const value of [30, 70]) {
      hud.jewelBoxDrawMaskSp(slot, value)
      await game.wait(250)
      expect(jewel.proLab.text).toBe(`${value}%`)
      await game.tap(jewel)
    }
    // The taps at 30 and 70 percent must have led nowhere. The list is also empty at this point
    // because the round before took its own entry out.
    expect(steered).toEqual([])
    // More than 100 counts as full: the label changes to the same text as at exactly 100 and shows
    // no "120%".
    hud.jewelBoxDrawMaskSp(slot, 120)
    hud.playRiseKarmaBoxAni(10, 1020, hud, slot)
    await game.wait(1000)
    // Its sign has flown there.
    expect(middleOf(hud.view.riseKarmaBox.icon).x).toBeCloseTo(middleOf(jewel.jewelicon).x, -1)
    // A negative precision widens the tolerance: -1 allows a distance below 5 pixels, and -1.3 one
    // of about 10.
    expect(middleOf(hud.view.riseKarmaBox.icon).y).toBeCloseTo(middleOf(jewel.jewelicon).y, -1.3)
    expect(jewel.proLab.text).toBe('待激活')
    await game.tap(jewel)
    // `splice(0)` hands over what was recorded and empties the list, so the next slot starts
    // without it.
    expect(steered.splice(0)).toEqual([slot])
  }
})

test('a scene hides what tells of the match, and a finger there moves nothing', async () => {
  const steered: number[] = []
  EventMgr.instance.on(EventName.SteerToMachine, steered, (slot) => steered.push(slot))
  hud.setTopUIByPattern(HiderIII, true)
  const { jewel3, soulTip } = hud.view
  hud.jewelBoxDrawMaskSp(2, 100)
  await game.wait(1000)
  // The place is measured while the jewel shows, and the finger goes to these coordinates later,
  // whatever is visible there by then.
  const place = jewel3.localToGlobal({ x: jewel3.width / 2, y: jewel3.height / 2 })
  const tap = async () => {
    const finger = game.touch(place)
    await game.wait(50)
    finger.lift()
    await game.wait(400)
  }
  hud.showSurroundings(false)
  hud.showSoulTip(true, HiderIII)
  await tap()
  expect([steered, soulTip.shown]).toEqual([[], false])
  hud.showSurroundings(true)
  await tap()
  // The same touch now reaches slot 2, which proves that the silence before was no missed aim. The
  // soul tip asked for during the scene appears without a second call.
  expect([steered, soulTip.shown]).toEqual([[2], true])
})

test('the edge is red and beats while the boss hunts the player, and in no other moment; in the next match too', async () => {
  const match = new RoleMatch()
  await match.human([0, 0])
  const boss = await match.ghost([5, 5])
  const { bloodView } = hud.view
  const { sound } = (engine as Game['engine']).host
  const look = () => {
    const { visible, blood_mask, ani1 } = hud.view.bloodView
    // Cuts away everything up to the last underscore and the ending, so a skin that ends in
    // "_hong.png" gives "hong".
    const edge = visible ? blood_mask.skin.replace(/.*_|\.png/g, '') : 'none'
    return `${edge}${ani1.isPlaying ? ' beats' : ''}, ${sound.playing.length} sounds`
  }
  for (const round of [1, 2]) {
    // The effect is asked for 30 times in a row, and still only one sound may be playing
    // afterwards.
    for (let ticks = 0; ticks < 30; ticks++) {
      hud.showRedScreenEffect(true)
      await game.wait(1)
    }
    expect([round, look()]).toEqual([round, 'hong beats, 1 sounds'])
    hud.showWarnScreenEffect()
    expect(look()).toBe('cheng, 0 sounds')
    hud.showRedScreenEffect(false)
    expect(look()).toBe('none, 0 sounds')
    hud.showRedScreenEffect(true)
    hud.showSurroundings(false)
    expect(look()).toBe('none, 0 sounds')
    hud.showSurroundings(true)
    hud.showRedScreenEffect(true)
    // After this event a further request for the red edge has no effect. `hideAll` lifts that
    // again, as the second round starts with the same expectation as the first.
    EventMgr.instance.event(EventName.GAME_SOUND_STOP)
    hud.showRedScreenEffect(true)
    expect(look()).toBe('none, 0 sounds')
    hud.hideAll()
  }
  // Three starts in each of two rounds: the first request, the one after the edge was switched
  // off, and the one after the surroundings came back. The other 29 requests of the loop add none.
  expect(sound.played.filter((url) => url.includes('warning'))).toHaveLength(6)
  boss.isPhase = GhostStage.Wraith
  hud.showRedScreenEffect(true)
  expect(look()).toBe('none, 0 sounds')
  // This is the view of the first round, read before the loop; `hideAll` has replaced it since.
  expect(bloodView.destroyed).toBe(true)
})

test('who hides is told beside the ghost that it sees him, and where it is clear of all boxes', async () => {
  const match = new RoleMatch()
  const self = await match.human([0, 0])
  const boss = await match.ghost([0, 0])
  const { view } = hud
  const { box1, box3 } = view.headIconContainer
  hud.setTopUIByPattern(HiderIII, true)
  hud.initHeadIcons([self, self, self], HiderIII)
  hud.showHeadContainerWidthAni(true)
  hud.showBossHeadIcon(true)
  hud.showBtnBox(true)
  hud.showRocker(true)
  hud.initBossIndicationView(boss)
  camera.position.set(0, 2, 3)
  setLocalEuler(camera, -10, 0, 0)
  // No frame is drawn between moving the camera and projecting with it, so its matrices are
  // brought up to date by hand.
  camera.updateMatrixWorld()
  const boxes = [view.rocker, view.actionBtnBox, view.bossHeadIcon, view.jewelBoxBack, box1]
  for (let degrees = 0; degrees < 360; degrees += 15) {
    const angle = MathUtils.degToRad(degrees)
    // The ghost walks a circle of radius 8 around the player in 24 steps. At 0 degrees it is at z
    // 8, behind the camera at z 3; at 180 degrees it is at z -8, in front of it.
    boss.sp.position.set(8 * Math.sin(angle), 0, 8 * Math.cos(angle))
    hud.setTipIconAlphainHide(false, self, boss, true, false)
    hud.showTargetIndication(0, self, boss, true)
    for (const { headicon } of [view.TipIconView.boss, view.targetIndicator.indicator1]) {
      const covered = boxes.filter((box) => meet(headicon, box))
      // The angle is part of both sides, so a failure tells at which one a head icon lay on a box.
      expect([degrees, covered.length]).toEqual([degrees, 0])
    }
  }

  hud.showRoleIndicationView(true)
  const { tip1, tip2 } = view.roleIndication
  // Who stands before the eye leaves no room beside him.
  for (const [place, hasRoom] of [
    [-2, true],
    [1.8, false],
  ] as const) {
    // At z -2 the ghost is 5 units in front of the camera, at z 1.8 only 1.2. In the near case the
    // tips need only stay off the third head.
    boss.sp.position.set(0.2, 0, place)
    for (let ticks = 0; ticks < 60; ticks++) hud.showRoleHintTip(true, true)
    const { x } = Util3D.pointToScreen(boss.sp.position, camera)
    for (const tip of [tip1, tip2]) {
      expect(meet(tip, box3)).toBe(false)
      if (hasRoom) expect(Math.abs(middleOf(tip).x - x)).toBeGreaterThan(tip.width / 2 + 30)
    }
  }
})

test('wherever a human is, the heads that tell it lie on nothing that is written', async () => {
  const match = new RoleMatch(CatcherIII)
  const human = await match.human([0, 0])
  const ghost = await match.ghost([0, 0])
  hud.setTopUIByPattern(CatcherIII, true)
  hud.showBossHeadIcon(true)
  // Everything written that can show together is put up first, so that the heads are checked
  // against the fullest HUD.
  for (const call of [1, 2, 3]) hud.addCallMonsterItem(call, 0, 60)
  hud.showGuideTextBox(true, 2, '绕到背后，偷袭生人')
  hud.setTips(true, '点燃的莲台')
  hud.SetFirstHintsVisible(FirstHint.EvilKarma, true)
  hud.view.checkTimeBox.visible = true
  hud.view.showtimes.text = '9s'
  hud.showIndication(true)
  camera.position.set(0, 2, 6)
  setLocalEuler(camera, 0, 0, 0)
  camera.updateMatrixWorld()
  const texts = new TextCheck()
  // 17 columns by 17 rows give 289 places in the plane 6 units before the camera, reaching beyond
  // what it sees, so that heads at the edge are covered too.
  for (let x = -8; x <= 8; x++) {
    for (let y = -4; y <= 4; y += 0.5) {
      human.sp.position.set(x, y, 0)
      hud.setTipIconAlphainBoss(false, ghost, human, true, false)
      hud.showTargetIndication(0, ghost, human, true)
      expect([x, y, ...texts.find(true)]).toEqual([x, y])
    }
  }
})

test('what is won and what is spent at the same time can both be read', async () => {
  const texts = new TextCheck()
  hud.addEvilKarmaAnis(1000, 5)
  hud.cutGoodKarmaAni(1000, CatcherIII, 50)
  // Both numbers are on their way for the same 1000 ms, so they are compared at ten moments and
  // not only at the end.
  for (let ms = 0; ms < 1000; ms += 100) {
    await game.wait(100)
    expect([...texts.find()]).toEqual([])
  }
})

/** All that a player could see or touch of a node and everything below it. */
function describe(node: DisplayNode, depth = 0): string[] {
  const { x, y, width, height, scaleX, scaleY, rotation, alpha, visible, gray, name } = node
  // Listeners belong to the snapshot because a handler left behind changes nothing that can be
  // seen.
  const taps = node.hasListener('click') || node.hasListener('mousedown')
  const own = [x, y, width, height, scaleX, scaleY, rotation, alpha, visible, gray, name, taps]
  const look = JSON.stringify(node.drawParts())
  return [
    `${' '.repeat(depth)}${node.constructor.name} ${own.join()} ${look}`,
    ...node.children.flatMap((child) => describe(child, depth + 1)),
  ]
}

/** How much moves, beats and sounds. */
function running() {
  const { timer, tweens, host } = engine as unknown as {
    timer: { loops: Record<string, { live: boolean }[]> }
    tweens: { running: { live: boolean }[] }
    host: Game['engine']['host']
  }
  const live = (list: { live: boolean }[]) => list.filter((one) => one.live).length
  // Each timer list is counted separately, so one loop too many in one list cannot be hidden by
  // one too few in another.
  return [...Object.values(timer.loops).map(live), live(tweens.running), host.sound.playing.length]
}

test('a match leaves nothing of its HUD to the next one', async () => {
  const fresh = describe(hud.view)
  const match = new RoleMatch()
  const humans = [await match.human([0, 0]), await match.human([2, 0]), await match.human([4, 0])]
  const boss = await match.ghost([5, 5])
  // Taken after the figures have joined, so that whatever they keep running is not put down to the
  // HUD.
  const atRest = running()
  const told: string[] = []
  const tell = (what: string) => () => void told.push(what)
  GameMgr.instance.changePattern(CatcherIII)

  hud.setTopUIByPattern(CatcherIII, true)
  hud.initHeadIcons(humans, CatcherIII)
  hud.showHeadContainerWidthAni(true)
  hud.showBossHeadIcon(true)
  hud.showBtnBox(true)
  hud.showRocker(true)
  hud.addRockerControl(tell('stick'))
  const thumb = game.touch({ x: 175, y: 600 })
  // Drops what the stick reported when the thumb came down. The thumb stays on the stage until
  // after `hideAll`.
  told.length = 0
  hud.onceRockerTouch(tell('pad'))
  hud.onceScreenTouch(tell('screen'))
  hud.onBossTypeChange(GhostStage.GhostKing)
  hud.setAttkBtnClick(() => true, 3000)
  hud.setAttkHitCoolTime(3000, true)
  hud.view.propBoxPro.playProAni_new(3000, tell('filled'))
  hud.bindStrugleTaps(tell('struggle'), hud)
  hud.showStrugleView(true)
  for (const index of [1, 2, 3]) hud.addCallMonsterItem(index, 0, 5)
  hud.setSoulTip(5, 10)
  hud.playRiseKarmaBoxAni(10, 3000, hud, 2)
  hud.jewelBoxDrawMaskSp(2, 100)
  hud.setTipsLimitTime(true, 'tip', 3000)
  for (let n = 0; n < 20; n++) hud.SetFirstHintsVisible(n, true)
  hud.setExitBtnStrongEffect(true)
  hud.breathPickBtn(true)
  hud.showMsgBox(true)
  EventMgr.instance.event(EventName.UpdatePlayerBehaviorMsg, PlayerBehaviorMsg.create())
  hud.showRedScreenEffect(true)
  hud.showPromptEffect(true)
  hud.showTargetIndication(0, boss, humans[0] as RoleEntity, true)
  hud.drawGuideLine(0, 0, 100, 100, '#ffffff')
  hud.showGuideLine(true)
  hud.showGuideTxtBoard(true)
  hud.showGuideTxt(8, true)
  Object.assign((humans[1] as RoleEntity).roleData, { HP: 1 })
  await game.wait(100)
  // Without a visible difference here, the comparison after `hideAll` would prove nothing.
  expect(describe(hud.view)).not.toEqual(fresh)
  EventMgr.instance.on(EventName.ArrayEyesActiveAni, told, tell('unlocked'))

  told.length = 0
  hud.hideAll()
  expect(describe(hud.view)).toEqual(fresh)
  expect(running()).toEqual(atRest)
  // The finger is lifted only after the HUD was cleared, so a stick or pad that still listened
  // would report now.
  thumb.lift()
  // Ten seconds outlast the 3000 ms given to the timed parts above, so a callback that survived
  // would have run by then.
  await game.wait(10_000)
  expect(told).toEqual([])
})

test('what points at something of the world lies on it, whatever the window; behind the camera it lies at the edge', async () => {
  const match = new RoleMatch(CatcherIII)
  const target = await match.human([0, 0])
  const ghost = await match.ghost([0, 0])
  for (const [width, height] of [
    [1024, 768],
    [1334, 750],
    [1680, 720],
  ] as const) {
    engine.stage.resize(width, height)
    camera.aspect = width / height
    camera.position.set(0, 2, 6)
    setLocalEuler(camera, 0, 0, 0)
    target.sp.position.set(1.5, 0.5, -3)
    const { x, y } = Util3D.pointToScreen(target.sp.position, camera)
    hud.setOpenDoorBtnPos(x, y)
    hud.drawMonstGuideLine(0, 0, x, y, '#ffffff', 2, 3)
    // The target is lowered by 1.8 only after its screen point was taken. The head icon must still
    // lie on that point, so it aims 1.8 above the position of the figure.
    target.sp.position.y -= 1.8
    hud.setTipIconAlphainBoss(false, ghost, target, true, false)
    for (const node of [hud.view.openDoor, hud.view.guide_p3, hud.view.TipIconView.hide_1]) {
      expect(middleOf(node).x).toBeCloseTo(x, 3)
      expect(middleOf(node).y).toBeCloseTo(y, 3)
    }
  }

  engine.stage.resize(1334, 750)
  const behind = MathUtils.degToRad(135)
  // Puts the target about 7.07 to the right and 7.07 behind the camera, which stands at z 6 and
  // looks towards smaller z: x is 7.07 and z is 13.07.
  target.sp.position.set(10 * Math.sin(behind), 0, -10 * Math.cos(behind) + 6)
  ghost.sp.position.set(0, 0, 6)
  hud.showTargetIndication(0, ghost, target, true)
  const { indicator1 } = hud.view.targetIndicator
  // On a stage of 1334 by 750 this is the lower right corner, 50 pixels in from both edges.
  expect([indicator1.visible, indicator1.x, indicator1.y]).toEqual([true, 1284, 700])
  await game.wait(1)
  // Nobody asks for it any more.
  await game.wait(17)
  expect(indicator1.visible).toBe(false)
})

test('26 taps free the player in his first drain, or as many presses of A and D; two in one tick count once', async () => {
  for (const round of [1, 2]) {
    const match = new RoleMatch()
    const { stateSystem } = await match.human([0, 0])
    let free = 0
    EventMgr.instance.on(EventName.RoleStruggleSuc, match, () => free++)
    match.start()
    await game.wait(1)
    stateSystem.isAbsorb = true
    await game.wait(1)
    hud.showBtnBox(true)
    hud.bindStrugleTaps(() => {}, match)
    hud.showStrugleView(true)
    const { left_btn, right_btn, proImg } = hud.view.strugleView
    for (const told of [hud.view.msgbox, hud.view.soulTip, proImg]) {
      expect([meet(left_btn, told), meet(right_btn, told)]).toEqual([false, false])
    }
    // The buttons get a bare event that has nothing but the method for stopping it.
    const tap = { stopPropagation() {} }
    for (let taps = 1; taps <= 26; taps++) {
      // Checked before every tap, so freedom has to come with the 26th and not earlier.
      expect([round, taps, free]).toEqual([round, taps, 0])
      if (round === 1) {
        // Both buttons fire within one tick and must count as one tap; otherwise the player would
        // be free after 13 ticks.
        left_btn.event('click', tap)
        right_btn.event('click', tap)
      } else {
        // A key that is held repeats.
        for (const key of ['a', 'a', 'D', 'D']) engine.keys.press(key)
        // The keys are let go before the next tick, so that the next press is a new one and no
        // repeat.
        engine.keys.releaseAll()
      }
      await game.wait(1)
    }
    expect(free).toBe(1)
    expect(proImg.width).toBe(544)
    expect(hud.view.actionBtnBox.visible).toBe(false)
    // The next round needs a new match and player, because the count of 26 is that of a first
    // drain. The old listener would otherwise go on counting in `free`.
    EventMgr.instance.offAllCaller(match)
    match.end()
    hud.hideAll()
  }
})

test('the other face of doors, heads and counters: one thing in each place', async () => {
  const match = new RoleMatch()
  const humans = [await match.human([0, 0]), await match.human([2, 0])]
  hud.showOpenDoorBtn(true, 1)
  // The second call changes the face of the same button, so the first face has to disappear.
  hud.showOpenDoorBtn(true, 0)
  const { btn, btn2 } = hud.view.openDoor
  expect([btn.visible, btn2.visible]).toEqual([false, true])

  for (const index of [1, 2, 3, 4]) hud.addCallMonsterItem(index, 0, 20)
  hud.removeCallMonsterItem(2)
  hud.removeCallMonsterItem(9)
  // The fourth call got no item, and removing 9, which was never there, changed nothing. Item 3
  // stands 70 below item 1, so 2 leaves no gap.
  expect(hud.view.callBox.children.map(({ name, y }) => `${name} at ${y}`)).toEqual(['1 at 70', '3 at 140'])

  // Heads that are filled after they were shown stay; a blow runs down, a potion tells nobody.
  hud.showHeadContainerWidthAni(true)
  hud.initHeadIcons(humans, HiderIII)
  const { box1, box2, box3 } = hud.view.headIconContainer
  expect([box1.visible, box2.visible, box3.visible]).toEqual([true, true, false])
  hud.showHintFor(FirstHint.Karma, 3000)
  expect(game.find('Tips3')).not.toBeNull()
  await game.wait(3100)
  expect(game.find('Tips3')).toBeNull()
  const { roleData } = humans[1] as RoleEntity
  roleData.HP = roleData.MaxHP / 2
  await game.wait(300)
  expect(box2.life.health.now).toBe(0.5)
  // The health itself drops to 0.5 at once, while the trail has only come down to about 0.9 after
  // 300 ms.
  expect(box2.life.health.trail).toBeCloseTo(0.9, 1)
  roleData.HP = roleData.MaxHP
  await game.wait(17)
  expect(box2.life.health.now).toBe(1)
})

test('a warning is read before other tips, one that comes once also when another breaks it off; no refusal covers it', async () => {
  const seen: string[] = []
  const read = async (ms: number) => {
    for (let at = 0; at < ms; at += 100) {
      const text = hud.view.tipsBox.visible ? hud.view.labTips.text : ''
      // Only changes are recorded, with an empty text for a hidden box, so `seen` is the order in
      // which tips were read.
      if (text !== seen.at(-1)) seen.push(text)
      await game.wait(100)
    }
  }
  hud.showRefusal('busy')
  await read(100)
  hud.showWarning('it is the king', 3000, true)
  hud.showRefusal('busy')
  hud.setTipsLimitTime(true, 'a soul')
  await read(500)
  hud.showWarning('behind you')
  await read(6000)
  // The refusal and the soul tip that came during the warning are missing. The king's warning,
  // broken off by the second one, is shown again after it, and at the end the box is empty.
  expect(seen).toEqual(['busy', 'it is the king', 'behind you', 'it is the king', ''])
})

test('first-time hints come one after the other, each when its button is there', async () => {
  const seen = async (ms: number) => {
    await game.wait(ms)
    const { Spirit, Strike, Karma, Soul } = FirstHint
    return [Spirit, Strike, Karma, Soul].filter((n) => game.find(`Tips${n}`))
  }
  hud.showBtnBox(true)
  hud.SetFirstHintsVisible(FirstHint.Spirit, true)
  hud.SetFirstHintsVisible(FirstHint.Soul, true)
  // The hint for Soul waits, because its button is not there before `showCheckBtn`.
  expect(await seen(50)).toEqual([FirstHint.Spirit])
  hud.showHintFor(FirstHint.Karma, 1000)
  // Strike has to wait for Karma, and its own 1000 ms begin only when it appears. It is therefore
  // still there 1800 ms after both calls, and at 2100 ms the lasting hint for Spirit is back.
  hud.showHintFor(FirstHint.Strike, 1000)
  expect(await seen(900)).toEqual([FirstHint.Karma])
  hud.showhelpOtherBtn(true)
  expect(await seen(900)).toEqual([FirstHint.Strike])
  expect(await seen(300)).toEqual([FirstHint.Spirit])
  hud.SetFirstHintsVisible(FirstHint.Spirit, false)
  expect(await seen(50)).toEqual([])
  hud.showCheckBtn(true)
  expect(await seen(50)).toEqual([FirstHint.Soul])
})

test('what does not exist changes nothing', () => {
  const before = describe(hud.view)
  hud.jewelBoxDrawMaskSp(7, 100)
  hud.setJewelBoxProgress(7, true)
  hud.removeCallMonsterItem(5)
  hud.SetFirstHintsVisible(40, true)
  hud.setGuideLine(true, 9)
  hud.showGuideTextBox(true, 9, 'text')
  hud.showGuideTxt(5, true)
  hud.playGuideAni(40, true)
  hud.playGuideCustomAni(40, true)
  hud.showWhoMagicInstrumentSkillBtnAllMask(1000, 9, 500)
  hud.view.buffBox.setBuffIcon(12, 'x.png')
  hud.view.buffBox.setBuffMaskPro(-1, 0.5)
  hud.setModeIcon(7)
  expect(hud.isGuideTxtShow(40)).toBe(false)
  // The whole tree is compared, so an index out of range may neither throw nor leave a trace on
  // some other part.
  expect(describe(hud.view)).toEqual(before)
})
