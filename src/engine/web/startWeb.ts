import type { SizeTable } from '../display/SizeTable'
import { STAGE_HEIGHT } from '../display/Stage'
import { TICKS_A_SECOND } from '../GameTimer'
import { Runtime } from '../Runtime'
import type { PrefabTable } from '../scene/PrefabTable'
import { FrameLoop } from './FrameLoop'
import { Renderer } from './Renderer'
import { resourceUrl } from './resourceUrl'
import { Sharpness } from './Sharpness'
import { Stat } from './Stat'
import { showFailure } from './showFailure'
import { WebHost } from './WebHost'
import { WebInput } from './WebInput'

/** Which of them lets sound begin differs between browsers. */
const TAPS = ['pointerup', 'touchend', 'click', 'keydown']

/** Marks the page's place in the history that a step back leaves. */
const HELD = 'held'

/** Device pixels a page pixel that a screen can have: more would cost memory without end. */
const MOST_PIXELS = 4

/** How often wall timers are looked at while the page is hidden. */
const HIDDEN_POLL_MS = 1000

/** Some devices never give lost graphics memory back: after so many ticks without a picture the player hears of it. */
const MOST_DARK_TICKS = 5 * TICKS_A_SECOND

/**
 * Starts the engine in a page: it ticks, draws into `element` and hears the player from now on.
 * `?pixels=2` in the page's address fixes the device pixels a page pixel, instead of adapting them;
 * `?stat=true` shows what a frame costs.
 */
export async function startWeb(element: HTMLElement): Promise<Runtime> {
  try {
    return await start(element)
  } catch (error) {
    showFailure(element, '游戏没能启动', '请检查网络，再试一次；还是不行，请更新浏览器，或换一个')
    throw error
  }
}

async function start(element: HTMLElement): Promise<Runtime> {
  const host = new WebHost()
  const runtime = new Runtime(host)
  const canvas = document.createElement('canvas')
  const renderer = await Renderer.create(runtime, canvas)
  const address = new URLSearchParams(location.search)
  const fixed = Number(address.get('pixels'))
  const stat = address.get('stat') === 'true' ? new Stat(canvas) : null
  const sharpness = new Sharpness(fixed > 0 && fixed <= MOST_PIXELS ? fixed : undefined)

  const fitWindow = () => {
    const { stage } = runtime
    stage.resize(element.clientWidth, element.clientHeight, matchMedia('(pointer: coarse)').matches)
    const { x, y, scale, turned } = stage.frame
    const height = STAGE_HEIGHT * scale
    const ratio = sharpness.ratio(height, host.isCoarse)
    const columns = Math.round(stage.width * scale * ratio)
    const rows = Math.round(height * ratio)
    canvas.style.cssText =
      `position: absolute; transform-origin: 0 0; width: ${columns / ratio}px; height: ${rows / ratio}px;` +
      `transform: translate(${onPixel(x)}px, ${onPixel(y)}px) rotate(${turned ? 90 : 0}deg)`
    renderer.resize(columns, rows, height * sharpness.best)
    // A canvas is empty after a change of its size; this is seen before the next frame.
    renderer.draw()
  }
  fitWindow()
  new ResizeObserver(fitWindow).observe(element)
  host.coarseChanged = fitWindow

  let dark = 0
  const loop = new FrameLoop(
    () => {
      runtime.wall.poll()
      // Nobody loses a match that he does not see.
      dark = renderer.isLost ? dark + 1 : 0
      if (dark === MOST_DARK_TICKS) showFailure(element, '画面丢失了', '进度都已保存，重新载入就能接着玩')
      if (dark > 0) return
      if (stat) stat.tick(() => runtime.step())
      else runtime.step()
    },
    (blend, now) => {
      stat?.frame(now)
      // Between ticks that do not come nothing moves.
      renderer.draw(runtime.timer.paused ? undefined : blend)
      if (renderer.scenesDrawn > 0 && sharpness.isChanged(now)) fitWindow()
    },
  )
  loop.start()

  new WebInput(runtime, element)
  for (const type of TAPS) {
    window.addEventListener(type, () => {
      host.sound.unlock()
      holdBack()
    })
  }
  window.addEventListener('popstate', holdBack)

  let polling = 0
  document.addEventListener('visibilitychange', () => {
    clearInterval(polling)
    if (document.hidden) {
      host.sound.pause()
      polling = window.setInterval(() => runtime.wall.poll(), HIDDEN_POLL_MS)
    } else {
      host.sound.resume()
      loop.restart()
    }
  })
  // For the console and for tests in a browser.
  Object.assign(window, { engine: runtime })
  const sizes = await loadTables(runtime)
  for (const font of Object.keys(sizes.fonts)) void loadFont(font, renderer)
  // Until the game gives it a colour the stage would be a black flash in the page.
  element.replaceChildren(canvas)
  return runtime
}

/**
 * A swipe from the edge of a phone is "back", and the match would be gone. There is always a step to take back that
 * leads nowhere; browsers want a tap for each.
 */
function holdBack(): void {
  if (history.state !== HELD) history.pushState(HELD, '')
}

/** Between two pixels of the screen everything would be blurred. */
function onPixel(place: number): number {
  return Math.round(place * devicePixelRatio) / devicePixelRatio
}

/** What the engine must know of pictures, fonts and models before anything is made of them. */
async function loadTables({ loader, pictures, fonts, prefabs }: Runtime): Promise<SizeTable> {
  const isComplete = await loader.load([
    { url: 'sizes.json', type: 'json' },
    { url: 'prefabs.json', type: 'json' },
  ])
  if (!isComplete) throw new Error(`${[...loader.missing].join(' and ')} could not be loaded`)
  const sizes = loader.getRes<SizeTable>('sizes.json') as SizeTable
  pictures.setTable(sizes.pictures)
  fonts.setTables(sizes.fonts)
  prefabs.setTable(loader.getRes<PrefabTable>('prefabs.json') as PrefabTable)
  return sizes
}

/** What was written before the font is there is written again with it. */
async function loadFont(font: string, renderer: Renderer): Promise<void> {
  try {
    document.fonts.add(await new FontFace(font, `url(${resourceUrl(`font/${font}.woff2`)})`).load())
    renderer.rewriteTexts()
  } catch (error) {
    console.warn(`The font ${font} could not be loaded: ${error}`)
  }
}
