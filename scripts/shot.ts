// Takes a picture of the game as a player sees it, or of what he may see in a match, see the README.

import { mkdirSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { parseArgs } from 'node:util'
import type { Page } from 'playwright-core'
import { openGame } from '../tests/browser'
import { serveGame } from './serveGame'

const { values } = parseArgs({
  options: {
    size: { type: 'string', default: '1334x750' },
    scale: { type: 'string', default: '1' },
    out: { type: 'string', default: join(tmpdir(), 'shot.png') },
    wait: { type: 'string', default: '1500' },
    url: { type: 'string', default: '' },
    eval: { type: 'string' },
    touch: { type: 'boolean', default: false },
    hud: { type: 'string' },
  },
})

/** The page on which the gallery brings about whatever has a face. */
const STATES = 'content/gallery/town.html'

/** A picture of each state whose name holds this, into a folder. */
async function pictureStates(page: Page, part: string, folder: string): Promise<void> {
  await page.waitForFunction(() => document.title === 'ready', undefined, { timeout: 120_000 })
  const names = await page.evaluate<string[]>('states.map((state) => state.name)')
  mkdirSync(folder, { recursive: true })
  for (const name of names.filter((name) => part === 'all' || name.includes(part))) {
    await page.evaluate(`show(${JSON.stringify(name)}, true)`)
    // What stands is drawn once more.
    await page.waitForTimeout(300)
    await page.screenshot({ path: join(folder, `${name.replace(/[^a-z0-9]+/g, '-')}.png`) })
  }
}

const [width, height] = values.size.split('x').map(Number)
const outDir = mkdtempSync(join(tmpdir(), 'shot-'))
const game = await serveGame({ outDir, port: 0, pages: ['tests/drawing.html', STATES] })
const { page, close } = await openGame({
  address: game.address,
  width,
  height,
  scale: Number(values.scale),
  touch: values.touch,
  path: values.hud ? STATES : values.url,
})
if (values.hud) await pictureStates(page, values.hud, values.out)
else {
  await page.waitForTimeout(Number(values.wait))
  try {
    if (values.eval) console.log(await page.evaluate(values.eval))
  } catch (error) {
    console.error(error instanceof Error ? error.message : error)
  }
  await page.screenshot({ path: values.out })
}
console.log(values.out)
try {
  await close()
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
}
await game.close()
rmSync(outDir, { recursive: true })
