/*
 * Compares single pixels of a page that shows the drawing layout with expected colours, and counts
 * WebGL calls to see what drawing costs and what stays in memory. One page serves all tests, and
 * their order matters: the first two expect the untouched view, the third changes it for good, and
 * the last replaces the way the engine loads files. Errors of the page surface when it is closed
 * at the end.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { GamePage } from './browser'
import { openDrawing } from './openDrawing'

let game: GamePage

beforeAll(async () => {
  game = await openDrawing()
})

// There is no page when opening it failed; the question mark keeps a second error from joining the
// first.
afterAll(() => game?.close())

/** What is seen where, after the page has opened. */
const CASES: [what: string, x: number, y: number, colour: string][] = [
  ['a picture in its own size', 8, 8, '#0000ff'],
  ['nothing beside it', 20, 8, '#000000'],
  ['the margin of a stretched picture', 102, 40, '#ff0000'],
  ['its middle', 108, 40, '#0000ff'],
  ['red without colour', 210, 10, '#4d4d4d'],
  ['half-transparent green over red', 340, 40, '#7f8000'],
  ['blue added to red', 440, 40, '#ff00ff'],
  ['what lay on the left, after half a turn', 560, 40, '#0000ff'],
  ['half of half', 640, 40, '#400000'],
  ['inside a quarter of a disc', 50, 150, '#ff0000'],
  ['in another quarter', 30, 130, '#000000'],
  ['in its corner, beyond the rim', 78, 178, '#000000'],
  ['under a pie of no degrees', 450, 150, '#000000'],
  ['a scrolled panel, inside the mask of its child', 110, 110, '#0000ff'],
  ['outside that mask', 170, 110, '#000000'],
  ['below the panel', 110, 190, '#000000'],
  ['a hidden box', 240, 140, '#000000'],
  ['a sign', 320, 140, '#0000ff'],
  ['a 3D cube over a picture', 150, 350, '#00ff00'],
  ['the picture around it', 50, 350, '#0000ff'],
  ['a picture over both', 250, 350, '#ff0000'],
  ['the same beyond the panel around all', 350, 350, '#000000'],
]

async function expectAllDrawn(): Promise<void> {
  const colours = await game.colours(CASES.map(([, x, y]) => [x, y]))
  // Collects every wrong place, so that one failure names them all.
  const wrong = CASES.flatMap(([what, , , colour], i) =>
    isNear(colour, colours[i] as string) ? [] : [`${what} is ${colours[i]}, not ${colour}`],
  )
  expect(wrong).toEqual([])
}

test('pictures, shapes, masks, text and a 3D scene are drawn where the display tree has them', expectAllDrawn)

test('a phone that took the graphics memory away gets everything drawn again', async () => {
  await game.page.evaluate(async () => {
    const context = document.querySelector('canvas')?.getContext('webgl2')
    // A lost context hands out no extensions, so this one is fetched before the loss.
    const memory = context?.getExtension('WEBGL_lose_context')
    memory?.loseContext()
    // The loss is reported by an event later on, and the context can be restored only after that
    // was handled.
    await new Promise((resolve) => setTimeout(resolve, 200))
    memory?.restoreContext()
    await new Promise((resolve) => setTimeout(resolve, 200))
  })
  await expectAllDrawn()
})

test('a change is drawn, and a still picture costs nothing', async () => {
  await game.page.evaluate(`{
    view.inner.bgColor = '#00ff00'
    view.hidden.visible = true
    view.sign.text = ''
    view.pie.graphics.clear()
    view.panel.scrollBar.value = 0
    view.world.visible = false
  }`)
  const places = [
    [240, 140],
    [320, 140],
    [50, 150],
    [170, 110],
    [150, 350],
  ] as const
  // An emptied mask hides all of its box, so the place of the pie is black. Scrolled back to 0,
  // the panel shows its red upper 40 pixels at 170, 110, and without the 3D scene the blue box
  // behind it is seen.
  expect(await game.colours(places)).toEqual(['#00ff00', '#000000', '#000000', '#ff0000', '#0000ff'])

  const draws = await game.page.evaluate(async () => {
    let count = 0
    const { clear } = WebGL2RenderingContext.prototype
    // A call of clear is taken as the sign of a drawn frame. The screenshot above has already
    // shown the changes, so nothing is left to draw in the five frames below.
    WebGL2RenderingContext.prototype.clear = function (mask) {
      count++
      clear.call(this, mask)
    }
    for (let frame = 0; frame < 5; frame++) await new Promise(requestAnimationFrame)
    return count
  })
  expect(draws).toBe(0)
})

test('what is given up leaves the graphics memory: a model with its textures, a picture that was never shown', async () => {
  const held = await game.page.evaluate(`(async () => {
    const { createTexture, deleteTexture } = WebGL2RenderingContext.prototype
    let held = 0
    /** Answers how many textures are held while it is seen. */
    const showModel = async () => {
      const url = '3d/props_lotuspod01.glb'
      await engine.loader.load([{ url, type: 'prefab' }])
      const model = engine.prefabs.make(url)
      view.world.visible = true
      view.world.scene.add(model)
      for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
      const seen = held
      model.removeFromParent()
      view.world.visible = false
      engine.loader.clearRes(url)
      return seen
    }
    // What all models share comes with the first one, and stays.
    await showModel()
    Object.assign(WebGL2RenderingContext.prototype, {
      createTexture() { held++; return createTexture.call(this) },
      deleteTexture(texture) { held--; deleteTexture.call(this, texture) },
    })
    const seen = await showModel()
    const left = held

    const image = await createImageBitmap(new ImageData(8, 8))
    engine.host.load = async () => image
    const file = { url: 'spare.png', type: 'image' }
    await engine.loader.load([file])
    engine.pictures.prepare([file])
    const ready = held
    engine.loader.clearRes(file.url)
    return [seen, left, ready, held]
  })()`)
  // One texture for the model while it is seen, none after clearRes, one for the picture as soon
  // as it is prepared, and none once that is cleared.
  expect(held).toEqual([1, 0, 1, 0])
})

/** Blending rounds differently from machine to machine. */
function isNear(one: string, other: string): boolean {
  // Red, green and blue are compared apart: #7f8000 and #808200 differ by 1, 2 and 0, which counts
  // as the same.
  return [1, 3, 5].every((at) => {
    const [a, b] = [one, other].map((colour) => Number.parseInt(colour.slice(at, at + 2), 16))
    return Math.abs((a as number) - (b as number)) <= 3
  })
}
