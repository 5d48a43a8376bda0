/*
 * Taps HUD buttons and checks their cool-down against the time that game.wait lets pass. The
 * table-driven test goes through one button at a time: which answers start the rest, what a tap
 * does meanwhile, and that the button orders again afterwards. The other test binds a button to a
 * CoolDown of its own and checks that taps neither start nor end it. Both read what a tap did from
 * an array that the bound handlers push to.
 */
import { expect, test } from 'vitest'
import { startHud } from '../../../../tests/hud'
import { PatternType } from '../../../core/names/MatchEnums'
import { Utils } from '../../../core/Utils'
import { CoolDown } from '../../../entity/body/CoolDown'
import { GameMgr } from '../../../match/GameMgr'
import type { GameView } from '../GameView'

const COOL_MS = 3000

/**
 * Names of the GameView fields whose type fits that of attk_btn; the others map to never and drop
 * out of the union.
 */
type Button = {
  [K in keyof GameView]: GameView[K] extends GameView['attk_btn'] ? K : never
}[keyof GameView]

/** Each with what its order must answer to make it cool, and whether a tap meanwhile is told. */
const BUTTONS: readonly (readonly [Button, cools: 'accepted' | 'tapped' | 'told', tells: boolean])[] = [
  ['attk_btn', 'accepted', true],
  ['biteBack_btn', 'accepted', false],
  ['breath_btn', 'accepted', true],
  ['brokeDoor_Btn', 'accepted', true],
  ['call_btn', 'tapped', true],
  ['detectives_btn', 'accepted', false],
  ['exitpossess_btn', 'accepted', true],
  ['faker_btn', 'accepted', false],
  ['fakeCheck_btn', 'accepted', true],
  ['helpOther_btn', 'accepted', false],
  ['possessBtn', 'accepted', true],
  ['removal_btn', 'accepted', true],
  ['skill_btn', 'accepted', true],
  ['soakup_btn', 'accepted', true],
  ['throughWall_btn', 'told', false],
  ['totalDebug_btn', 'accepted', true],
  ['upgrade_btn', 'accepted', true],
]

test.each(BUTTONS)('%s cools from the first tick of a run on', async (name, cools, tells) => {
  const { game, hud } = await startHud()
  GameMgr.instance.changePattern(PatternType.CatcherIII)
  hud.showBtnBox(true)
  const log: string[] = []
  let answer: unknown = true
  const button = hud.view[name]
  button.bindClick(() => {
    log.push('ordered')
    // The order leaves the ban set, so tap can check that the button lifts it.
    Utils.banClickSound = true
    return answer
  }, COOL_MS)
  button.bindInCoolTimeClick(() => log.push('told'))
  button.showBtn(true)
  const tap = () => {
    button.btn.event('click', { stopPropagation() {} })
    // The next button clicks again.
    expect(Utils.banClickSound).toBe(false)
    return log.splice(0).join()
  }

  // Only what was accepted is to be waited for.
  answer = false
  expect(tap()).toBe('ordered')
  expect(button.time_txt.visible).toBe(cools === 'tapped')
  // Ends the rest that a refused tap starts under 'tapped'; otherwise the next tap would not
  // order.
  button.clearCoolTime()
  await game.wait(400)
  answer = true
  expect(tap()).toBe('ordered')
  expect(button.time_txt.visible).toBe(cools !== 'told')
  if (cools === 'told') button.startCoolTime()

  await game.wait(700)
  // 700 of 3000 ms are gone, which leaves 2300.
  expect(button.time_txt.text).toBe('2.3s')
  // 700 + 2283 = 2983 ms, just short of the end, so this tap must still not order.
  await game.wait(COOL_MS - 700 - 17)
  expect(tap()).toBe(tells ? 'told' : '')
  // The guard against double taps counts this one too.
  button.bindClick(() => log.push('ordered'), COOL_MS)
  await game.wait(1)
  expect(button.time_txt.visible).toBe(false)
  expect(tap()).toBe('ordered')
})

test('what rests in the match is shown, and the match alone starts and stops it', async () => {
  const { game, hud } = await startHud()
  const { detectives_btn: button } = hud.view
  const rest = new CoolDown()
  const ordered: number[] = []
  hud.setDetectivesBtnClick(() => ordered.push(game.engine.timer.tick) > 0, rest)
  hud.showBtnBox(true)
  button.showBtn(true)
  const tap = async () => {
    button.btn.event('click', { stopPropagation() {} })
    await game.wait(400)
  }
  await tap()
  // The order answered true, yet nothing cools: with a CoolDown bound, the button leaves the start
  // to its owner.
  expect([ordered.length, button.time_txt.visible]).toEqual([1, false])
  rest.start(COOL_MS)
  await tap()
  // tap waits 400 ms after the click, hence 2.6 of the 3 seconds.
  expect([ordered.length, button.time_txt.text]).toEqual([1, '2.6s'])
  rest.stop()
  await tap()
  expect([ordered.length, button.time_txt.visible]).toEqual([2, false])
})
