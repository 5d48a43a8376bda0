/*
 * Drags the music slider of the settings and checks the bar, the volume that reaches the host, and
 * the choice of sharpness.
 */
import { expect, test } from 'vitest'
import { Game } from '../../../../tests/play'
import { startRules } from '../../../../tests/roles'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import type { SetView } from './SetView'

test('a slider follows the finger from where it was pressed, and keeps its place until the game ends', async () => {
  const game = new Game(await startRules())
  const open = () => UIMgr.openUI<SetView>(ViewTable.SetView) as SetView
  // Presses 10 to the right of the knob's middle and also moves 200 down. Neither may show in the
  // width, where only the way across counts.
  const drag = ({ music_button: knob }: SetView, way: number) => {
    const { x, y } = knob.localToGlobal({ x: knob.width / 2 + 10, y: knob.height / 2 })
    const finger = game.touch({ x, y })
    finger.move({ x: x + way, y: y + 200 })
    finger.lift()
  }
  let view = open()
  const full = view.music_bar.width
  drag(view, -100)
  drag(view, -50)
  // The second drag goes on from where the first ended: 100 + 50 = 150.
  expect(full - view.music_bar.width).toBeCloseTo(150)
  await game.tap('sure_button')
  view = open()
  expect(full - view.music_bar.width).toBeCloseTo(150)
  // Far past either end, the volume stops at 0 or 1.
  drag(view, -1000)
  expect(game.engine.host.sound.musicVolume).toBe(0)
  drag(view, 1000)
  expect([view.music_bar.width, game.engine.host.sound.musicVolume]).toEqual([full, 1])

  await game.tap('low_btn')
  expect([game.engine.host.isCoarse, view.low_true.visible, view.height_true.visible]).toEqual([
    true,
    true,
    false,
  ])
})
