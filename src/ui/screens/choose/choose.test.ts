/*
 * Plays the choice screens through taps and finger moves and reads the result from the open view,
 * the player's data and the match. Before each test a new game is set up with one owned skin and
 * an ad channel that only collects callbacks, so the test itself decides when a video ends and
 * whether it was watched. The tests cover the trial of a locked role, the price of a hunt as the
 * ghost, models that load late, and the scrolling list of ghosts.
 */
import { type Object3D, Vector3 } from 'three'
import { beforeEach, expect, test, vi } from 'vitest'
import { StillMatch } from '../../../../content/gallery/states/StillMatch'
import { Game } from '../../../../tests/play'
import { startRules } from '../../../../tests/roles'
import { PatternType } from '../../../core/names/MatchEnums'
import { SoundMgr } from '../../../core/SoundMgr'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { installPlatform } from '../../../data/channel/platform'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import type { MonsterCfg } from '../../../data/tables/roles'
import type { DisplayNode } from '../../../engine/display/DisplayNode'
import { SceneNode } from '../../../engine/display/SceneNode'
import { localEuler } from '../../../engine/scene/transform'
import { GameMgr } from '../../../match/GameMgr'
import type { SelectHeadIconItem } from '../../item/headCells'
import type { SelMonsterView } from './SelMonsterView'
import type { SelRoleView } from './SelRoleView'

let game: Game
/**
 * One callback for each video asked for, oldest first. Calling it with true stands for a video
 * watched to its end, with false for one closed early.
 */
let videos: ((isComplete: boolean) => void)[]

beforeEach(async () => {
  game = new Game(await startRules())
  UIMgr.initPageAni()
  StillMatch.openHud()
  // Leaves the roles at index 1 and 2 locked until a test lends or gives them.
  PlayerData.instance.roleSkins = [100101]
  videos = []
  installPlatform({ createRewardedVideoAd: (watched) => videos.push(watched) })
})

const isOpen = (entry: (typeof ViewTable)['MatchView']) => UIMgr.findUI(entry) !== null
const openRoles = () => UIMgr.openUI<SelRoleView>(ViewTable.SelRoleView) as SelRoleView
const cells = (view: SelRoleView) => view.headIconPanel.children as unknown as SelectHeadIconItem[]

test('a role that the player lacks is his for three minutes after a video, and for none that he closes', async () => {
  GameMgr.instance.changePattern(PatternType.HiderIII)
  GameMgr.instance.initRoleMsg(1)
  SoundMgr.instance.playBGM(1)
  const view = openRoles()
  const cell = cells(view)[2] as SelectHeadIconItem
  // In this order: the trial is offered, the role's cell is locked, the time left is shown.
  const look = () => [view.btn_try.visible, cell.lock_tag.visible, view.lab_freeTimeLeft.visible]
  await game.tap(cell)
  await game.tap('start_btn')
  await game.wait(1000)
  // The start was refused, so the screen is still open and the music was not stopped.
  expect([isOpen(ViewTable.SelRoleView), SoundMgr.instance.isBGM]).toEqual([true, true])

  await game.tap('btn_try')
  await game.tap('btn_video')
  // A video closed early grants nothing and leaves the tip open, which is why it is closed by hand
  // next.
  videos[0]?.(false)
  await game.tap('btn_close')
  await game.wait(400)
  expect(look()).toEqual([true, true, false])
  // A tap would not show these clothes.
  const [, second = 0] = cell.dataSource.cfg.skinID
  PlayerData.instance.setFreeToPlayRoleLimitTime(second, 180)
  // Longer than the 500 ms between two checks of the trial, so the locks have been refreshed
  // since.
  await game.wait(600)
  expect(look()).toEqual([true, true, false])

  await game.tap('btn_try')
  await game.tap('btn_video')
  videos[1]?.(true)
  // Holds without any wait, because the grant refreshes the view itself. The 180 seconds lent read
  // as 03:00.
  expect([...look(), view.lab_freeTimeLeft.text]).toEqual([false, false, true, '试用剩余 03:00'])
  // One of the 180 seconds is left after this wait, and the next wait of two seconds goes past the
  // end.
  await game.wait(179_000)
  expect(look()).toEqual([false, false, true])
  await game.wait(2000)
  expect(look()).toEqual([true, true, false])

  // Owned from here on, so the start goes through without a trial.
  PlayerData.instance.addRoleSkin(100201)
  await game.tap(cells(view)[1] as SelectHeadIconItem)
  await game.tap('start_btn')
  expect(GameMgr.instance.roleData?.skinCfg.id).toBe(100201)
})

test('the first hunt is free, those within its trial start at once, and later ones need a video', async () => {
  const { instance: player } = PlayerData
  // Nobody begins as a wraith, whatever a profile says.
  player.curMonsterSkin = 500101
  /** What the player was asked on his way: whether to take the trial, and how many videos to watch for it. */
  const hunt = async () => {
    UIMgr.openUI(ViewTable.SelMonsterView)
    await game.wait(500)
    await game.tap('start_btn')
    await game.wait(100)
    const isAsked = isOpen(ViewTable.UseItemTipView)
    if (isAsked) await game.tap('btn_video')
    // Counted before the callback is popped below. A pass that is granted free leaves the count at
    // 0.
    const asked = [isAsked, videos.length]
    videos.pop()?.(true)
    await game.until(() => isOpen(ViewTable.MatchView))
    UIMgr.closeAllExcept(ViewTable.GameView)
    await game.wait(1000)
    return asked
  }
  expect(await hunt()).toEqual([true, 0])
  // With the flag down the pass costs a video, yet the next hunt is not even asked, since the
  // trial from the first still runs.
  player.IsFinishMonster = false
  expect(await hunt()).toEqual([false, 0])
  // Lets that trial run out, so the question comes back, now with one video.
  await game.wait(180_000)
  expect(await hunt()).toEqual([true, 1])
  expect(player.curGameMonsterSkin).toBe(200201)
})

test('who was asked for last stands there, however long others took, and turns with the finger', async () => {
  const { host } = game.engine
  // Bound before the spy is set; the mock would otherwise call itself.
  const load = host.load.bind(host)
  let arrive = () => {}
  const onItsWay = new Promise<void>((resolve) => {
    // The promise runs this function at once, so arrive is the real release before anything waits
    // on it.
    arrive = resolve
  })
  const late = CfgMgr.instance.getSkinModelUrl(100301)
  vi.spyOn(host, 'load').mockImplementation(async (url, type) => {
    if (url === late) await onItsWay
    return load(url, type)
  })
  const view = openRoles()
  const [first, , third, fourth] = cells(view)
  await game.wait(500)
  // The third role's model is held back while the fourth's may load. The third was asked for last,
  // so the fourth must not take its place.
  for (const cell of [third, fourth, third]) await game.tap(cell as SelectHeadIconItem)
  await game.wait(500)
  // While the model is on its way, the name is not yet that of the third role.
  expect([view.skinName_txt.text, view.proBox.visible]).toEqual(['清玄·敲钟人', true])
  arrive()
  await game.wait(1000)
  expect([view.skinName_txt.text, view.proBox.visible]).toEqual(['阿九·檐上雨', false])

  const window = view.contentView.children.find((child) => child instanceof SceneNode) as SceneNode
  const turn = () => localEuler(window.scene?.getObjectByName('r_1003')?.parent as Object3D, new Vector3()).y
  const finger = game.touch({ x: 600, y: 300 })
  finger.move({ x: 640, y: 300 })
  finger.move({ x: 700, y: 310 })
  finger.lift()
  // The finger went from x 600 to 700, and 100 across turn the model by 50. The 10 down add
  // nothing.
  expect(turn()).toBeCloseTo(50)
  // Leaving the role and coming back must undo the turn.
  for (const cell of [first, third]) {
    await game.tap(cell as SelectHeadIconItem)
    await game.wait(1000)
  }
  expect(turn()).toBeCloseTo(0)
})

test('the ghost that the list comes to rest on is the one that stands there', async () => {
  const table = CfgMgr.instance.getMonsterCfg() as Record<string, MonsterCfg>
  for (const [id, skin] of [
    [2003, 200301],
    [2004, 200401],
  ] as const) {
    // Copies of ghost 2002 with their own id and skin give the list three entries. The table is
    // changed in place, so this has to happen before the view opens.
    table[id] = { ...(table[2002] as MonsterCfg), id, skinID: [skin] }
  }
  const view = UIMgr.openUI<SelMonsterView>(ViewTable.SelMonsterView) as SelMonsterView
  const shown = () => [view.curSkinCfg.id, view.skinName_txt.text]
  await game.wait(1000)
  expect(shown()).toEqual([200201, '绾娘'])
  const finger = game.touch({ x: 130, y: 500 })
  // Drags the list up by 150 in steps of 10, from 500 to 350.
  for (let y = 490; y >= 350; y -= 10) {
    finger.move({ x: 130, y })
    await game.wait(17)
  }
  await game.wait(200)
  finger.lift()
  await game.wait(1000)
  expect(shown()).toEqual([200301, '更夫'])
  const { children, scrollBar } = view.headIconPanel
  await game.tap(children[2] as DisplayNode)
  await game.wait(30)
  // Read 30 ms after the tap: the list has to glide to the tapped ghost, so it must still be short
  // of its final place.
  const onTheWay = scrollBar.value
  await game.wait(1000)
  expect(onTheWay).toBeLessThan(scrollBar.value)
  expect(shown()).toEqual([200401, '青衣'])
})
