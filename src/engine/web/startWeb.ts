import type { SizeTable } from '../display/SizeTable'
import { STAGE_HEIGHT } from '../display/Stage'
import { Runtime } from '../Runtime'
import type { PrefabTable } from '../scene/PrefabTable'
import { FrameLoop } from './FrameLoop'
import { Renderer } from './Renderer'
import { Sharpness } from './Sharpness'
import { WebHost } from './WebHost'
import { WebInput } from './WebInput'

/** How often wall timers are looked at while the page is hidden. */
const HIDDEN_POLL_MS = 1000

/**
 * Starts the engine in a page: it ticks, draws into `element` and hears the player from now on.
 * `?pixels=2` in the page's address fixes the device pixels a page pixel, instead of adapting them.
 */
export async function startWeb(element: HTMLElement): Promise<Runtime> {
  const host = new WebHost()
  const runtime = new Runtime(host)
  const canvas = document.createElement('canvas')
  const renderer = await Renderer.create(runtime, canvas)
  const fixed = Number(new URLSearchParams(location.search).get('pixels'))
  const sharpness = new Sharpness(fixed || undefined)

  const fitWindow = () => {
    const { stage } = runtime
    stage.resize(element.clientWidth, element.clientHeight, matchMedia('(pointer: coarse)').matches)
    const { x, y, scale, turned } = stage.frame
    const width = stage.width * scale
    const height = STAGE_HEIGHT * scale
    canvas.style.cssText =
      `position: absolute; transform-origin: 0 0; width: ${width}px; height: ${height}px;` +
      `transform: translate(${x}px, ${y}px) rotate(${turned ? 90 : 0}deg)`
    const ratio = sharpness.ratio(height)
    renderer.resize(Math.round(width * ratio), Math.round(height * ratio), height * sharpness.best)
  }
  fitWindow()
  new ResizeObserver(fitWindow).observe(element)
  element.append(canvas)

  const loop = new FrameLoop(
    () => {
      runtime.wall.poll()
      runtime.step()
    },
    (blend, now) => {
      renderer.draw(blend)
      if (renderer.scenesDrawn > 0 && sharpness.isTooSlow(now)) fitWindow()
    },
  )
  loop.start()

  new WebInput(runtime, element)
  for (const type of ['pointerup', 'keydown']) window.addEventListener(type, () => host.sound.unlock())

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
  await loadTables(runtime)
  return runtime
}

/** What the engine must know of pictures, fonts and models before anything is made of them. */
async function loadTables({ loader, pictures, fonts, prefabs }: Runtime): Promise<void> {
  const isComplete = await loader.load([
    { url: 'sizes.json', type: 'json' },
    { url: 'prefabs.json', type: 'json' },
  ])
  if (!isComplete) throw new Error(`${[...loader.missing].join(' and ')} could not be loaded`)
  const sizes = loader.getRes<SizeTable>('sizes.json') as SizeTable
  pictures.setTable(sizes.pictures)
  fonts.setTables(sizes.fonts)
  prefabs.setTable(loader.getRes<PrefabTable>('prefabs.json') as PrefabTable)
}
