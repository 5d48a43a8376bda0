import { expect, inject, test } from 'vitest'
import { openGame, routeOf } from './browser'

/** Drawing in software takes its time. */
const START = { timeout: 50_000 }

test('a fresh page leads to the title; what is missing on the way is named, and asked for again', async () => {
  const address = inject('address')
  const missing = ['res/cfg/role.json', 'res/atlas/game.atlas']
  const game = await openGame({ address, files: Object.fromEntries(missing.map((file) => [file, null])) })
  const { page } = game
  for (const file of missing) {
    const name = file.replace('res/', '')
    await page.waitForFunction(
      `window.engine?.stage.children.some(({ lab_text }) => lab_text?.text.includes('${name}'))`,
      undefined,
      START,
    )
    await page.unroute(routeOf(address, file))
    // The one button of the notice.
    await page.mouse.click(667, 485)
  }
  await page.waitForFunction('window.UIMgr?.topUI()?.start_btn', undefined, START)
  expect(game.errors.every((error) => error.includes('ERR_FAILED'))).toBe(true)
  game.errors.length = 0
  await game.close()
})
