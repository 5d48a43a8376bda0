/*
 * Drives the stage the way a window and fingers do, and checks where points land, which node takes
 * a tap and which messages are heard. Every test gets a fresh engine and builds its boxes under
 * that engine's stage. Positions given to `hit` and `pointer` are in stage coordinates, while
 * those given to a box are relative to its parent.
 */
import { beforeEach, expect, test } from 'vitest'
import { engine } from '../engine'
import { run, startNode } from '../node/startNode'
import { Box } from './Box'
import type { DisplayNode } from './DisplayNode'
import { Panel } from './Panel'
import type { PointerMessage } from './Pointers'
import { View } from './View'

// `void` drops what `startNode` returns, as vitest would call a function returned from
// `beforeEach` as a cleanup.
beforeEach(() => void startNode())

// Each `place` is the window point that must map to (100, 50) on the stage. For 375 x 750 the
// stage is turned with ratio 2 and scale 0.5, and its corner is at x 375: (350, 50) gives x = 50 /
// 0.5 and y = (375 - 350) / 0.5.
test.each<[string, [number, number], number, [windowX: number, windowY: number]]>([
  ['as designed', [1334, 750], 1334, [100, 50]],
  ['twice as large', [2668, 1500], 1334, [200, 100]],
  ['a long phone', [1500, 750], 1500, [100, 50]],
  ['borders left and right beyond 2.4:1', [2000, 750], 1800, [200, 50]],
  ['4:3', [1000, 750], 1000, [100, 50]],
  ['an upright phone shows the stage turned', [375, 750], 1500, [350, 50]],
  ['borders above and below, turned', [750, 2000], 1800, [700, 200]],
  ['a square window: borders above and below', [1000, 1000], 1000, [100, 175]],
  ['a page that is not laid out yet changes nothing', [0, 0], 1334, [100, 50]],
])('window: %s', (_, [width, height], stageWidth, place) => {
  const { stage } = engine
  const pinned = stage.addChild(new Box())
  // Held at both edges, the box has to take its width from the stage, so it shows that a resize
  // reaches the children.
  pinned.left = pinned.right = 0
  stage.resize(width, height)
  expect([stage.width, stage.height, pinned.width]).toEqual([stageWidth, 750, stageWidth])
  expect(stage.fromWindow(...place)).toEqual({ x: 100, y: 50 })
})

/** A box that notes what it hears. */
function add(
  to: DisplayNode,
  name: string,
  x: number,
  y: number,
  width: number,
  height: number,
  log?: string[],
) {
  const box = to.addChild(new Box())
  Object.assign(box, { name, x, y, width, height })
  // An empty array is truthy, so passing `[]` is enough to make a box listen and thereby take
  // taps; without `log` it has no listeners.
  for (const type of log ? ['mousedown', 'mouseup', 'mousemove', 'mouseout', 'click'] : []) {
    box.on(type, box, (message: PointerMessage) => log?.push(`${message.touchId} ${type} ${name}`))
  }
  return box
}

test('a tap goes to the topmost node that takes taps there', () => {
  const { stage } = engine
  const screen = stage.addChild(new View())
  Object.assign(screen, { name: 'screen', width: 1000, height: 700 })
  const low = add(screen, 'low', 0, 0, 200, 200, [])
  const group = add(screen, 'group', 100, 0, 100, 100)
  // On the stage the button covers 150 to 170 across and 50 to 70 down, which is why (155, 55)
  // finds it.
  const button = add(group, 'button', 50, 50, 20, 20, [])
  add(screen, 'ornament', 0, 0, 300, 300)
  const at = (x: number, y: number) => stage.hit({ x, y })?.name

  // Groups and ornaments do not listen and let taps through; a screen on the stage does not.
  expect([at(10, 10), at(110, 10), at(155, 55), at(250, 250), at(1100, 10)]).toEqual([
    'low',
    'low',
    'button',
    'screen',
    undefined,
  ])
  // Traced back into the group, (45, 110) is x = 110 / 2 = 55 and y = 100 - 45 = 55, inside the
  // button.
  group.rotation = 90
  group.scaleX = 2
  // The button now lies at 100 - 50..70, 2 * 50..70.
  expect([at(45, 110), at(155, 55)]).toEqual(['button', 'low'])
  // Enabled outright, the group takes taps on its own rectangle although it has no listeners.
  Object.assign(group, { rotation: 0, scaleX: 1, mouseEnabled: true })
  expect(at(110, 10)).toBe('group')
  // Only the group's own rectangle lets taps through now; the button in it is still hit.
  group.mouseThrough = true
  expect([at(110, 10), at(155, 55)]).toEqual(['low', 'button'])
  // A group that listens and has no size is as large as what it shows.
  Object.assign(group, { mouseThrough: false, width: 0, height: 0 })
  // Without listeners the button takes no taps itself, but it still gives the group its extent:
  // (155, 55) lies within it, (110, 10) does not.
  button.offAll()
  expect([at(155, 55), at(110, 10)]).toEqual(['group', 'low'])
  group.mouseEnabled = false
  expect(at(155, 55)).toBe('low')
  low.visible = false
  screen.mouseThrough = true
  expect(at(10, 10)).toBeUndefined()
})

test('each finger presses, leaves and taps by itself', () => {
  const { stage } = engine
  const log: string[] = []
  const left = add(stage, 'left', 0, 0, 100, 100, log)
  const inner = add(left, 'inner', 0, 0, 50, 50, log)
  add(stage, 'right', 100, 0, 100, 100, log)
  // Only the click is stopped here, so presses and releases of `inner` still rise to `left`.
  inner.on('click', inner, (message: PointerMessage) => message.stopPropagation())

  stage.pointer('down', 1, 10, 10)
  stage.pointer('down', 2, 110, 10)
  // `splice(0)` empties the log as it reads it, so each check sees only the messages since the one
  // before.
  expect(log.splice(0)).toEqual(['1 mousedown inner', '1 mousedown left', '2 mousedown right'])
  stage.pointer('up', 1, 10, 10)
  expect(log.splice(0)).toEqual(['1 mouseup inner', '1 mouseup left', '1 click inner'])
  stage.pointer('move', 2, 60, 10)
  expect(log.splice(0)).toEqual(['2 mouseout right', '2 mousemove left'])
  // Finger 2 went down on `right` and is lifted over `left`, so neither gets a click.
  stage.pointer('up', 2, 60, 10)
  expect(log.splice(0)).toEqual(['2 mouseup left'])
  stage.pointer('down', 3, 10, 10)
  stage.pointer('leave', 3, 10, 10)
  // The first two entries are the presses; a pointer that leaves raises neither a release nor a
  // click.
  expect(log.splice(2)).toEqual(['3 mouseout inner', '3 mouseout left'])
})

test('a double tap that closes a dialog does not press what lies below it; a later tap does', async () => {
  const { stage } = engine
  const log: string[] = []
  add(stage, 'start', 0, 0, 200, 200).on('click', log, () => log.push('start'))
  const close = add(stage, 'close', 0, 0, 200, 200)
  close.on('click', log, () => close.destroy())
  const tap = (x: number) => {
    stage.pointer('down', 1, x, 10)
    stage.pointer('up', 1, x, 10)
  }
  tap(50)
  // The dialog is gone after the first tap, yet this one follows at once and 5 pixels away, so
  // `start` must not hear it. The tap at 150 is far enough off to count.
  tap(55)
  expect(log).toEqual([])
  tap(150)
  expect(log).toEqual(['start'])
  await run(400)
  tap(50)
  expect(log).toEqual(['start', 'start'])
})

test('whoever follows a finger on the stage hears its release, even on a button that stops it', () => {
  const { stage } = engine
  const heard: string[] = []
  const button = add(stage, 'button', 0, 0, 100, 100)
  for (const type of ['mousedown', 'mousemove', 'mouseup', 'click']) {
    button.on(type, button, (message: PointerMessage) => message.stopPropagation())
    stage.on(type, stage, (message: PointerMessage) => heard.push(message.type))
  }
  stage.pointer('down', 0, 10, 10)
  stage.pointer('move', 0, 20, 10)
  stage.pointer('up', 0, 20, 10)
  // The button stops all four messages, but the stage still hears the move and the release; the
  // press and the click stay with the button.
  expect(heard).toEqual(['mousemove', 'mouseup'])
})

test('a panel shows and lets tap only what lies in it now', () => {
  const { stage } = engine
  const panel = stage.addChild(new Panel())
  Object.assign(panel, { x: 10, y: 10, width: 100, height: 100 })
  const cell = add(panel, 'cell', 0, 150, 100, 50, [])
  const at = (y: number) => stage.hit({ x: 50, y })
  // The cell covers 160 to 210 on the stage and the panel ends at 110, so a tap at 170 finds
  // nothing.
  expect([panel.scrollBar.max, at(170)]).toEqual([0, null])

  panel.direction = 'vertical'
  // The content ends at 200 in a panel 100 high, so the value is held to 100. That moves the cell
  // up to 10 + 150 - 100 = 60.
  panel.scrollBar.value = 1000
  expect([panel.scrollBar.value, panel.scrollBar.max]).toEqual([100, 100])
  expect(at(70)).toBe(cell)
  expect(cell.localToGlobal({ x: 0, y: 0 })).toEqual({ x: 10, y: 60 })
  // With the cell gone nothing is left to scroll, and the value must fall back with the maximum.
  cell.removeSelf()
  expect(panel.scrollBar.value).toBe(0)
})
