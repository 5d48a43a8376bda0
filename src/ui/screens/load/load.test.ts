import { expect, test } from 'vitest'
import { StillMatch } from '../../../../content/gallery/states/StillMatch'
import { Game } from '../../../../tests/play'
import { startRules } from '../../../../tests/roles'
import { ChannelId } from '../../../core/names/ChannelId'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { installPlatform } from '../../../data/channel/platform'
import { GameMgr } from '../../../match/GameMgr'

test('a part of the game that did not come is asked for again, and counts as there once it has come', async () => {
  const game = new Game(await startRules())
  UIMgr.initPageAni()
  StillMatch.openHud()
  const asked: string[] = []
  installPlatform({
    platType: ChannelId.Fennet,
    loadSubpackage: async (name) => {
      if (asked.push(name) < 3) throw new Error('offline')
    },
  })
  GameMgr.instance.mapId = 100
  UIMgr.openUI(ViewTable.GpMatchView)
  for (let tries = 0; tries < 2; tries++) {
    await game.until(() => game.canTap('lab_btn'))
    expect(GameMgr.instance.isLoadBeginnerGuide).toBe(false)
    await game.tap('btn')
    await game.wait(500)
  }
  expect([asked.length, GameMgr.instance.isLoadBeginnerGuide]).toEqual([3, true])
})
