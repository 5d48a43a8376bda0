// Takes a picture of the game as a player sees it, see the README.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { parseArgs } from 'node:util'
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
  },
})

const [width, height] = values.size.split('x').map(Number)
const outDir = mkdtempSync(join(tmpdir(), 'shot-'))
const game = await serveGame({ outDir, port: 0, pages: ['tests/drawing.html'] })
const { page, close } = await openGame({
  address: game.address,
  width,
  height,
  scale: Number(values.scale),
  touch: values.touch,
  path: values.url,
})
await page.waitForTimeout(Number(values.wait))
try {
  if (values.eval) console.log(await page.evaluate(values.eval))
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
}
await page.screenshot({ path: values.out })
console.log(values.out)
try {
  await close()
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
}
await game.close()
rmSync(outDir, { recursive: true })
