import { inject } from 'vitest'
import { type GamePage, type GameWindow, openGame } from './browser'

/** The two pictures of drawing.ts beside each other. */
const ATLAS_IMAGE =
  'iVBORw0KGgoAAAANSUhEUgAAACAAAAAQCAYAAAB3AH1ZAAAAK0lEQVR42mP4z8DwnxIMhA0U4lEHDDIHELJz1AGjDhh1wPB3wGhJOOIcAADj4X0uzgAiOAAAAABJRU5ErkJggg=='
const ATLAS = {
  image: 'test.png',
  frames: { 'test/frame.png': [0, 0, 16, 16], 'test/glass.png': [16, 0, 16, 16] },
}

/** Opens the page that shows every kind of thing; its layout is the global `view`. */
export async function openDrawing(options: Partial<GameWindow> = {}): Promise<GamePage> {
  const game = await openGame({
    address: inject('address'),
    path: 'tests/drawing.html',
    ...options,
    files: {
      'res/atlas/test.atlas': JSON.stringify(ATLAS),
      'res/atlas/test.png': Buffer.from(ATLAS_IMAGE, 'base64'),
      ...options.files,
    },
  })
  await game.page.waitForFunction("window.view && engine.loader.getRes('atlas/test.atlas')")
  return game
}
