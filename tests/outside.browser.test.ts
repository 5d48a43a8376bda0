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

/** In the page: a finger on the middle of a node. */
const tap = (node: string) => `{
  const { x, y } = ${node}.localToGlobal({ x: ${node}.width / 2, y: ${node}.height / 2 })
  for (const type of ['down', 'up']) engine.stage.pointer(type, 1, x, y)
}`

const ROLE_MODELS = '**/res/3d/r_*'

interface Trouble {
  /** Nothing goes on meanwhile. */
  stops?: boolean
  /** What the player reads who asks for another role in the menu. A match needs nothing from outside. */
  says?: string
  /** Answers how it ends. */
  begin(page: Page): Promise<() => Promise<unknown>>
}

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
        window.memory ??= document.querySelector('canvas').getContext('webgl2').getExtension('WEBGL_lose_context')
        memory.loseContext()
      }`)
      return () => page.evaluate('memory.restoreContext()')
    },
  },
  'the window is turned': {
    async begin(page) {
      const size = page.viewportSize() as { width: number; height: number }
      await page.setViewportSize({ width: size.height, height: size.width })
      return () => page.setViewportSize(size)
    },
  },
  'the network is gone': {
    says: '没能请到这一位，请检查网络',
    async begin(page) {
      // With requests in other hands the browser does not take what it has kept.
      await page.route(ROLE_MODELS, (route) => route.continue())
      await page.context().setOffline(true)
      return async () => {
        await page.context().setOffline(false)
        await page.unroute(ROLE_MODELS)
      }
    },
  },
  'the network is slow': {
    says: '正在赶来',
    async begin(page) {
      let end = () => {}
      const isOver = new Promise<void>((resolve) => {
        end = resolve
      })
      await page.route(ROLE_MODELS, async (route) => {
        await isOver
        await route.continue()
      })
      return async () => end()
    },
  },
  'a file is missing': {
    says: '没能请到这一位，请检查网络',
    async begin(page) {
      await page.route(ROLE_MODELS, (route) => route.fulfill({ status: 404 }))
      return () => page.unroute(ROLE_MODELS)
    },
  },
  'the device is full': {
    says: '请清理存储空间',
    async begin(page) {
      await page.evaluate(`{
        localStorage.junk = ''
        for (let size = 2 ** 22; size >= 1; size /= 2) {
          try {
            localStorage.junk += 'x'.repeat(size)
          } catch {}
        }
        // Some digits more than there is room for.
        PlayerData.instance.gold *= 1e9
      }`)
      return () =>
        page.evaluate(`{
          localStorage.removeItem('junk')
          const notice = engine.stage.children.find(({ lab_btn }) => lab_btn)
          if (notice) ${tap('notice.btn')}
          // He comes back from where he has made room.
          document.dispatchEvent(new Event('visibilitychange'))
        }`)
    },
  },
}

/** In the page: lets time pass until a condition holds. Nothing is drawn, which in software takes most of the time. */
const pass = (page: Page, condition: string) =>
  page.evaluate(`(async () => {
    const { requestAnimationFrame } = window
    const frames = []
    window.requestAnimationFrame = (frame) => frames.push(frame)
    for (let ticks = 0; !(${condition}); ticks++) {
      if (ticks > 10_000) throw new Error(${JSON.stringify(`Never: ${condition}`)})
      engine.wall.skip(1000 / 60)
      engine.wall.poll()
      engine.step()
      await new Promise((resolve) => setTimeout(resolve))
    }
    window.requestAnimationFrame = requestAnimationFrame
    frames.forEach((frame) => requestAnimationFrame(frame))
  })()`)

/** In the page: the mean red, green and blue of the figure in the middle, in the next frame. */
const FIGURE = `new Promise((answer) => requestAnimationFrame(() => {
  const gl = document.querySelector('canvas').getContext('webgl2')
  const pixels = new Uint8Array(20 * 30 * 4)
  gl.readPixels(90, 22, 20, 30, gl.RGBA, gl.UNSIGNED_BYTE, pixels)
  answer([0, 1, 2].map((part) => pixels.reduce((sum, value, i) => (i % 4 === part ? sum + value : sum), 0) / 600))
}))`

/** In the page: a text is seen. */
const isSaid = (text: string) => `(function isSaid(node) {
  return node.shown && (node.text?.includes('${text}') || node.drawOrder.some(isSaid))
})(engine.stage)`

test('whatever happens outside, in a menu and in a match: the player reads what to do, and it goes on as it was', async () => {
  const game = await openGame({
    address: inject('address'),
    width: 400,
    height: 225,
    touch: true,
    // Every frame takes its time here.
    path: `${ALONE}&pixels=0.5`,
  })
  const { page, errors } = game
  /** `meanwhile` happens while each of them lasts. */
  const suffer = async (
    meanwhile: (trouble: Trouble) => Promise<unknown>,
    afterwards: (trouble: Trouble) => Promise<unknown>,
  ) => {
    const before = await page.evaluate<number[]>(FIGURE)
    for (const [name, trouble] of Object.entries(TROUBLES)) {
      const end = await trouble.begin(page)
      const from = await page.evaluate<number>('engine.timer.tick')
      await meanwhile(trouble)
      if (trouble.stops) {
        await page.evaluate('new Promise((seen) => requestAnimationFrame(() => requestAnimationFrame(seen)))')
        expect(await page.evaluate('engine.timer.tick'), name).toBe(from)
      }
      await end()
      await until(page, `engine.timer.tick > ${from + 2}`)
      await afterwards(trouble)
      expect(await page.evaluate('localStorage.HM3_gold === String(PlayerData.instance.gold)'), name).toBe(
        true,
      )
      if (trouble.says) continue
      const now = await page.evaluate<number[]>(FIGURE)
      const change = before.map((value, i) => Math.abs(value - (now[i] as number)))
      expect(Math.max(...change), name).toBeLessThan(15)
    }
  }

  await until(page, 'window.engine?.scenes.prepare')
  await page.evaluate(WATCH)
  await until(page, 'window.UIMgr?.topUI()?.monsterBox')
  // He chooses his role himself.
  await page.evaluate(`{
    GlobalSetting.debug_instGame = false
    PlayerData.instance.gold = 500
    PlayerData.instance.addRoleSkin(100101)
  }`)
  await until(page, 'UIMgr.topUI()?.podium?.current && engine.loader.running.size === 0')
  // The figure has come out of the dark.
  await pass(page, 'ticks > 40')
  let role = 0
  await suffer(
    async ({ says }) => {
      if (!says) return
      role = 1 - role
      await page.evaluate(`{
        engine.loader.clearRes('3d/r_${1001 + role}.glb')
        UIMgr.topUI()._items[${role}].event('click')
      }`)
      await pass(page, isSaid(says))
    },
    () => pass(page, 'UIMgr.topUI().podium.current === UIMgr.topUI().curSkinCfg.id'),
  )

  await page.evaluate(tap('UIMgr.topUI().start_btn'))
  await pass(page, 'GameMgr.bossIsEnter')
  // The light with which key spirits are released is over.
  await pass(page, 'ticks > 240')
  expect(await page.evaluate('late')).toEqual([])
  const isAsked = 'engine.stage.children.some(({ lab_btn }) => lab_btn)'
  await suffer(
    async () => expect(await page.evaluate(isAsked)).toBe(false),
    async () => {},
  )
  // The browser names what it could not have.
  expect(errors.filter((error) => !error.startsWith('Failed to load'))).toEqual([])
  errors.length = 0
  await game.close()
})
