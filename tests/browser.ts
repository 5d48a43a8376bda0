import { type Browser, chromium, type Page } from 'playwright-core'
import { chromiumPath } from './chromiumPath'

/** Draws in software, so that the pictures are the same on every machine. */
const FLAGS = [
  '--use-gl=angle',
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--ignore-gpu-blocklist',
  '--autoplay-policy=user-gesture-required',
]

export interface GameWindow {
  /** Where the game is served. */
  address: string
  width?: number
  height?: number
  /** Device pixels a page pixel. */
  scale?: number
  /** A device with a touch screen. */
  touch?: boolean
  /** Page and query behind the address, "?debug=true" for instance. */
  path?: string
  /** Answers for files that the game asks for, by their place below the address; null for none. */
  files?: Record<string, string | Buffer | null>
}

/** A path straight into a match, in which nobody else moves. */
export const ALONE = '?debug_instGame=true&debug_noAI=true&debug_noBoss=true'

type Place = readonly [x: number, y: number]

export interface GamePage {
  page: Page
  /** Errors that the page threw or wrote to its console, and requests to other places. A test that expects one removes it. */
  errors: string[]
  /** Colours like "#ff0000" at places given in page pixels. */
  colours(places: readonly Place[]): Promise<string[]>
  /** Ends the browser, and fails when the page had errors. */
  close(): Promise<void>
}

export async function launchBrowser(): Promise<Browser> {
  const { executablePath, env } = await chromiumPath()
  return chromium.launch({
    args: FLAGS,
    env,
    ...(executablePath ? { executablePath } : { channel: 'chrome' }),
  })
}

/** Opens the game in a window of its own. */
export async function openGame(options: GameWindow): Promise<GamePage> {
  const { address, width = 1334, height = 750, scale = 1, touch = false, path = '', files = {} } = options
  const browser = await launchBrowser()
  const device = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor: scale,
    hasTouch: touch,
    isMobile: touch,
  })
  const page = await device.newPage()
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(error.stack ?? error.message))
  page.on('console', (message) => {
    // What the graphics card refuses comes as a warning.
    if (message.type() === 'error' || message.text().includes('GL_INVALID'))
      errors.push(`${message.text()} (${message.location().url})`)
  })
  // A game without a server asks for nothing but its own files.
  page.on('request', (request) => {
    const url = request.url()
    if (!url.startsWith(address) && !/^(blob|data):/.test(url)) errors.push(`The page asked for ${url}`)
  })
  for (const [file, body] of Object.entries(files)) {
    await page.route(routeOf(address, file), (route) =>
      body === null ? route.abort() : route.fulfill({ body }),
    )
  }
  const url = new URL(path, address)
  // Pictures are to be as sharp as asked for, however slowly they are drawn here.
  if (!url.searchParams.has('pixels')) url.searchParams.set('pixels', String(scale))
  await page.goto(url.href)
  return {
    page,
    errors,
    colours: async (places) => coloursOf(page, await page.screenshot({ scale: 'css' }), places),
    async close() {
      await browser.close()
      if (errors.length > 0) throw new Error(`The page had errors:\n${errors.join('\n')}`)
    },
  }
}

/** Waits for as long as drawing in software may take, also on a page that is not seen and draws nothing. */
export const until = (page: Page, condition: string) =>
  page.waitForFunction(condition, undefined, { timeout: 50_000, polling: 50 })

/** Behind its name, an address carries the version of the build. */
export const routeOf = (address: string, file: string) => `${address}${file}*`

function coloursOf(page: Page, png: Buffer, places: readonly Place[]): Promise<string[]> {
  return page.evaluate(
    async ({ png, places }) => {
      const picture = await createImageBitmap(await (await fetch(`data:image/png;base64,${png}`)).blob())
      const context = new OffscreenCanvas(picture.width, picture.height).getContext('2d')
      if (!context) throw new Error('This browser gives no 2D canvas')
      context.drawImage(picture, 0, 0)
      return places.map(([x, y]) => {
        const [red = 0, green = 0, blue = 0] = context.getImageData(x, y, 1, 1).data
        return `#${((1 << 24) | (red << 16) | (green << 8) | blue).toString(16).slice(1)}`
      })
    },
    { png: png.toString('base64'), places },
  )
}
