import { expect, inject, test } from 'vitest'
import { openGame, routeOf, until } from './browser'

test('a fresh page leads to the title; the player is asked about what is missing on the way', async () => {
  const address = inject('address')
  const missing = ['res/cfg/role.json', 'res/atlas/game.atlas']
  const game = await openGame({ address, files: Object.fromEntries(missing.map((file) => [file, null])) })
  const { page } = game
  for (const file of missing) {
    await until(
      page,
      `window.engine?.loader.missing.has('${file.replace('res/', '')}') &&
        engine.stage.children.some(({ lab_text }) => lab_text?.text.includes('请检查网络'))`,
    )
    await page.unroute(routeOf(address, file))
    // The one button of the notice.
    await page.mouse.click(667, 485)
  }
  await until(page, 'window.UIMgr?.topUI()?.start_btn')
  expect(game.errors.every((error) => error.includes('ERR_FAILED'))).toBe(true)
  game.errors.length = 0
  await game.close()
})
