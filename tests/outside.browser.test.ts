import type { Page } from 'playwright-core'
import { expect, inject, test } from 'vitest'
import { ALONE, openGame, until } from './browser'

/** In the page, before the match: notes what is made for the graphics card and asked for once it has begun. */
const WATCH = `{
  window.late = []
  const { prepare } = engine.scenes
  engine.scenes.prepare = (scene) => {
    prepare(scene)
    const { linkProgram } = WebGL2RenderingContext.prototype
    WebGL2RenderingContext.prototype.linkProgram = function (program) {
      late.push('a shader')
      linkProgram.call(this, program)
    }
    const { fetch } = window
    window.fetch = (...asked) => {
      late.push(asked[0])
      return fetch(...asked)
    }
  }
}`

interface Trouble {
  /** The match does not go on unseen. */
  stops: boolean
  /** Answers how it ends. */
  begin(page: Page): Promise<() => Promise<unknown>>
}

/** A match asks for no file, so it does not miss the network. */
const TROUBLES: Record<string, Trouble> = {
  'the page is hidden for an hour': {
    stops: true,
    async begin(page) {
      await page.evaluate(`{
        Object.defineProperty(document, 'hidden', { value: true, configurable: true })
        document.dispatchEvent(new Event('visibilitychange'))
        engine.wall.skip(3600_000)
      }`)
      return () =>
        page.evaluate(`{
          delete document.hidden
          document.dispatchEvent(new Event('visibilitychange'))
        }`)
    },
  },
  'the device takes its graphics memory away': {
    stops: true,
    async begin(page) {
      await page.evaluate(`{
        window.memory = document.querySelector('canvas').getContext('webgl2').getExtension('WEBGL_lose_context')
        memory.loseContext()
      }`)
      return () => page.evaluate('memory.restoreContext()')
    },
  },
  'the window is turned': {
    stops: false,
    async begin(page) {
      const size = page.viewportSize() as { width: number; height: number }
      await page.setViewportSize({ width: size.height, height: size.width })
      return () => page.setViewportSize(size)
    },
  },
}

/** In the page: the mean red, green and blue of the player's back, in the next frame. */
const BACK = `new Promise((answer) => requestAnimationFrame(() => {
  const gl = document.querySelector('canvas').getContext('webgl2')
  const pixels = new Uint8Array(40 * 60 * 4)
  gl.readPixels(180, 45, 40, 60, gl.RGBA, gl.UNSIGNED_BYTE, pixels)
  answer([0, 1, 2].map((part) => pixels.reduce((sum, value, i) => (i % 4 === part ? sum + value : sum), 0) / 2400))
}))`

/** In the page: the light with which key spirits are released is over. */
const PAST_THE_BEGINNING = `(async () => {
  for (let i = 0; i < 240; i++) {
    engine.step()
    await new Promise((resolve) => setTimeout(resolve))
  }
})()`

test('a match waits for no shader and no file, and whatever happens outside, it goes on as it was', async () => {
  const game = await openGame({
    address: inject('address'),
    width: 400,
    height: 225,
    touch: true,
    path: ALONE,
  })
  const { page } = game
  await until(page, 'window.engine?.scenes.prepare')
  await page.evaluate(WATCH)
  await until(page, 'window.GameMgr?.bossIsEnter')
  const tick = () => page.evaluate<number>('engine.timer.tick')
  const goesOn = async () => until(page, `engine.timer.tick > ${(await tick()) + 5}`)
  await page.evaluate(PAST_THE_BEGINNING)
  expect(await page.evaluate('late')).toEqual([])
  const before = await page.evaluate<number[]>(BACK)
  for (const [name, { stops, begin }] of Object.entries(TROUBLES)) {
    const end = await begin(page)
    if (stops) {
      const from = await tick()
      await page.waitForTimeout(200)
      expect(await tick(), name).toBe(from)
    } else await goesOn()
    await end()
    await goesOn()
    const after = await page.evaluate<number[]>(BACK)
    const change = after.map((value, i) => Math.abs(value - (before[i] as number)))
    expect(Math.max(...change), name).toBeLessThan(15)
  }
  await game.close()
}, 120_000)
