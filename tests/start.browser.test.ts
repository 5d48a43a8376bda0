import { expect, inject, test } from 'vitest'
import { openGame } from './browser'

test('the game opens without an error and shows its 3D scene under the layout', async () => {
  const game = await openGame({ address: inject('address') })
  await game.page.waitForFunction('engine.stage.numChildren > 0 && document.fonts.size > 1')
  const [mist, ground, paper] = await game.colours([
    [20, 20],
    [667, 740],
    // In the third sign of the title.
    [753, 80],
  ])
  expect(new Set([mist, ground, paper]).size).toBe(3)
  await game.close()
})
