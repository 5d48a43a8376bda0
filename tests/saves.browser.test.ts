/*
 * Opens the game in two pages of one browser context, which share their storage, and changes the
 * player in each by turns. What one page earns must reach the other, while `curTryRoleSkin` stays
 * with the page that set it.
 */
import type { Page } from 'playwright-core'
import { expect, inject, test } from 'vitest'
import { openGame, until } from './browser'

const isLoaded = (page: Page) => until(page, 'window.UIMgr?.topUI()?.start_btn')

test('two pages of one player keep what each of them earns', async () => {
  // A link must not keep anybody from saving.
  const path = '?banDataSave=true'
  const { page: first, close } = await openGame({ address: inject('address'), width: 400, height: 225, path })
  await isLoaded(first)
  await first.evaluate(`{
    const player = PlayerData.instance
    player.gold = 3000
    player.curTryRoleSkin = 100201
    player.addPlayerExp(120)
  }`)
  const second = await first.context().newPage()
  await second.goto(first.url())
  await isLoaded(second)
  // 60 is added to what this page has loaded, so 3060 comes out only if it found the 3000 of the
  // first one.
  await second.evaluate(`{
    const player = PlayerData.instance
    player.gold += 60
    player.addRoleSkin(100301)
  }`)
  await first.bringToFront()
  await until(first, 'PlayerData.instance.gold === 3060')
  await first.evaluate(`{
    const player = PlayerData.instance
    player.addRoleSkin(100201)
    player.gold += 2
  }`)
  const look = `(({ gold, roleSkins, playerExp, playerLevel, curTryRoleSkin }) =>
    ({ gold, roleSkins, playerExp, playerLevel, curTryRoleSkin }))(PlayerData.instance)`
  // 3000 + 60 + 2 gold; the skins stand in the order in which they were added, across both pages.
  const all = { gold: 3062, roleSkins: [100301, 100201], playerExp: 120, playerLevel: 2 }
  expect(await first.evaluate(look)).toEqual({ ...all, curTryRoleSkin: 100201 })
  await until(second, 'PlayerData.instance.gold === 3062')
  expect(await second.evaluate(look)).toEqual({ ...all, curTryRoleSkin: -1 })
  await second.bringToFront()
  await second.reload()
  await isLoaded(second)
  // After the reload nothing is left of the page's memory: these values come from what was saved.
  expect(await second.evaluate(look)).toEqual({ ...all, curTryRoleSkin: -1 })
  await close()
})
