/*
 * Bundles the sheet painter into one script, runs it in a browser page with the font handed over
 * as base64, and saves the picture that comes back as panes.webp.
 */
import { readFileSync, writeFileSync } from 'node:fs'
import { build, type Rolldown } from 'vite'
import { projectPath } from '../../../scripts/content/files'
import { launchBrowser } from '../../../tests/browser'

const FONT = 'content/art/node_modules/@expo-google-fonts/ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf'

// Draws the sheet of windows, doors, signs and paper: tsx content/town/look/drawPanes.ts
const [script] = (await build({
  configFile: false,
  logLevel: 'warn',
  build: {
    write: false,
    lib: { entry: projectPath('content/town/look/sheet/paintSheet.ts'), formats: ['iife'], name: 'sheet' },
  },
})) as Rolldown.RolldownOutput[]
const browser = await launchBrowser()
const page = await browser.newPage()
await page.addScriptTag({ content: script?.output[0].code })
const font = readFileSync(projectPath(FONT)).toString('base64')
const url: string = await page.evaluate(`sheet.paintSheet('${font}')`)
await browser.close()
// The page answers with a data URL: the part up to the comma names the type, and only the base64
// after it holds the picture's bytes.
writeFileSync(
  projectPath('content/town/look/panes.webp'),
  Buffer.from(url.slice(url.indexOf(',') + 1), 'base64'),
)
