/*
 * Drives the title in a whole game, by taps and by window size. Before each test the two screens
 * to which the start button can lead are replaced by an empty one, so a test sees where the title
 * goes and with which data, without playing on. The setup also waits until the title has opened
 * and its entrance is over.
 */
import { beforeEach, expect, test } from 'vitest'
import { type Game, play } from '../../../../tests/play'
import { PatternType } from '../../../core/names/MatchEnums'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { PlayerData } from '../../../data/player/PlayerData'
import type { Label } from '../../../engine/display/Label'
import { GameMgr } from '../../../match/GameMgr'
import type { EnterView } from './EnterView'

const { EnterView: Title, PatternSelectView, GpMatchView } = ViewTable
/** Until the entrance is over and the cover gone. */
const ENTRANCE_MS = 3000

/**
 * Registered under both keys, so the tests tell the next screen by its $uiConfig and not by its
 * class.
 */
class NextScreen extends screen({ type: 'UIBaseView' }) {}

let game: Game

beforeEach(async () => {
  game = await play()
  for (const { class: key } of [PatternSelectView, GpMatchView])
    game.engine.classes.register({ [key]: NextScreen })
  await game.until(() => UIMgr.findUI(Title))
  await game.wait(ENTRANCE_MS)
})

/**
 * Gives undefined where no such node is found, so a screen that failed to open fails the
 * comparison.
 */
const text = (name: string) => (game.find(name) as Label | null)?.text

test('in every window, also one that changes, all fits and everything can be reached', async () => {
  const title = UIMgr.findUI(Title) as EnterView
  // Each row holds width and height of the window, then the expected scale, left and right margin
  // of the content. 4:3 is narrower than 16:9 by (4/3) / (16/9) = 0.75, hence its scale.
  const windows = {
    '16:9': [1334, 750, 1, 12, 0],
    '4:3': [1024, 768, 0.75, 12, 0],
    '19.5:9': [844, 390, 1, 30, 30],
    '21:9': [1680, 720, 1, 30, 30],
    'an upright phone': [390, 844, 1, 30, 30],
    'back again': [1334, 750, 1, 12, 0],
  }
  for (const [name, [width = 0, height = 0, scale, left, right]] of Object.entries(windows)) {
    // The same open title is resized each time. The last row repeats the first, so what other
    // windows have changed must be undone.
    game.engine.stage.resize(width, height)
    const { box_content: content } = title
    const ends = [content.scaleX, content.left, content.right].map(
      (value) => Math.round((value ?? 0) * 100) / 100,
    )
    // The name is compared along with the numbers so that a failure tells its window.
    expect([name, ...ends]).toEqual([name, scale, left, right])
    const { x } = title.start_btn.localToGlobal({ x: title.start_btn.width / 2, y: 0 })
    expect(Math.abs(x - game.engine.stage.width / 2)).toBeLessThan(30)
    await game.tap('btn_ageTip')
    expect(text('c')).toContain('适龄提示说明')
    await game.tap('close_btn')
    await game.tap('user_btn')
    expect(text('lab_text')).toContain('【用户协议】')
    await game.tap('ty_button_1')
    await game.tap('set_btn')
    await game.tap('sure_button')
    // Each screen opened in this round must be closed again, or the next round would start beneath
    // it.
    expect(UIMgr.topUI()?.$uiConfig).toBe(Title)
  }
  game.engine.stage.resize(1024, 768)
  // The start button leaves the title, so it is tried once after the loop, in the narrow window.
  await game.tap('start_btn')
})

test('a new player is led to the tutorial and keeps what he owns', async () => {
  PlayerData.instance.addRoleSkin(100201)
  await game.tap('start_btn')
  await game.until(() => UIMgr.topUI()?.$uiConfig === GpMatchView)
  expect(UIMgr.topUI()?.dataSource).toEqual({ loadGuideRes: true })
  expect(UIMgr.findUI(Title)).toBeNull()
  const { roleSkins, curSkin, curTryRoleSkin } = PlayerData.instance
  // The tutorial's skin is worn and tried on without being added to the skins that he owns.
  expect([roleSkins, curSkin, curTryRoleSkin]).toEqual([[100201], 100101, 100101])
  expect(GameMgr.instance.mapId).toBe(100)
})

test.each([
  ['whoever has played it', () => reopen(1)],
  ['whoever knows the place above the button', () => game.tap('guidebox')],
])('%s chooses a side', async (_, prepare) => {
  await prepare()
  await game.tap('start_btn')
  await game.until(() => UIMgr.topUI()?.$uiConfig === PatternSelectView)
  expect(UIMgr.topUI()?.dataSource).toEqual({ isEnter: true })
  expect(GameMgr.instance.isPattern(PatternType.Guide)).toBe(false)
})

async function reopen(guideWinTimes: number): Promise<void> {
  // The title reads this count when it wires its start button, so the count is set first and the
  // title then opened anew.
  PlayerData.instance.guideWinTimes = guideWinTimes
  UIMgr.closeUI(Title)
  UIMgr.openUI(Title)
  await game.wait(ENTRANCE_MS)
}

test('the privacy policy is whole after a moment, the agreement at once', async () => {
  UIMgr.openUI(ViewTable.PrivacyView2, { type: 0 })
  const first = text('lab_text') ?? ''
  // The policy shows its beginning at once and must have grown by now; the same wait below proves
  // that the agreement does not grow.
  await game.wait(3600)
  expect(text('lab_text')?.startsWith(first)).toBe(true)
  expect(text('lab_text')?.length).toBeGreaterThan(first.length)
  await game.tap('btn_close')

  UIMgr.openUI(ViewTable.PrivacyView2, { type: 1 })
  const whole = text('lab_text')
  await game.wait(3600)
  expect(text('lab_text')).toBe(whole)
  // This button leaves the screen open, unlike ty_button_1, which closes it in the first test.
  await game.tap('ty_button_2')
  expect(UIMgr.topUI()?.$uiConfig).toBe(ViewTable.PrivacyView2)
})
