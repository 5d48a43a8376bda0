/*
 * Withholds files from a real browser and checks that the player is told, and can go on once they
 * can be had again. The first test holds back data that the running game loads, the second the
 * program itself, so there the page has to give the notice without it.
 */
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
    // The file is let through before the tap, or the next try would fail as well.
    await page.unroute(routeOf(address, file))
    // The one button of the notice.
    await page.mouse.click(667, 485)
  }
  await until(page, 'window.UIMgr?.topUI()?.start_btn')
  expect(game.errors.every((error) => error.includes('ERR_FAILED'))).toBe(true)
  game.errors.length = 0
  await game.close()
})

test('a program that is missing, or that the browser is too old to read, is told of', async () => {
  const game = await openGame({ address: inject('address') })
  const { page, errors } = game
  const program = '**/assets/index*.js'
  await page.route(program, (route) => route.abort())
  await page.reload()
  await page.getByText('请检查网络').waitFor()
  await page.unroute(program)
  // `a new word` is not valid JavaScript: the script arrives but cannot be parsed, just like
  // syntax that an old browser does not know.
  await page.route(program, (route) => route.fulfill({ contentType: 'text/javascript', body: 'a new word' }))
  await page.reload()
  await page.getByText('请更新它').waitFor()
  await page.unroute(program)
  await page.getByRole('button').click()
  await until(page, 'window.UIMgr?.topUI()')
  errors.length = 0
  await game.close()
})
