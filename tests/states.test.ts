import { expect, test } from 'vitest'
import { reach, states } from '../content/gallery/states/states'
import type { DisplayNode } from '../src/engine/display/DisplayNode'
import { Image } from '../src/engine/display/Image'
import { Label } from '../src/engine/display/Label'
import type { Point } from '../src/engine/display/PlacedNode'
import { DESIGN_WIDTH } from '../src/engine/display/Stage'
import { engine } from '../src/engine/engine'
import { startStates } from './hud'
import { TextCheck } from './match/TextCheck'

// Every moment that the gallery shows, as a finger and an eye find it.

const WINDOWS = [
  [844, 390],
  [1334, 750],
  [1024, 768],
] as const

/** What a thumb hits without looking, in pixels of the design. */
const THUMB = 84
/** Smaller only where its place has no room for more. */
const SMALLEST_TEXT = 20

/** Players never see it: it may lie over the rest. */
const FOR_MAKERS = 'hud: for those who make the game'

const seen = (node: DisplayNode): DisplayNode[] =>
  node.shown && node.alpha > 0 ? [node, ...node.drawOrder.flatMap(seen)] : []

test('each moment at each size: a thumb reaches every button, and no text is too small, leaves its place or lies on another', async () => {
  const game = await startStates()
  const faults: string[] = []
  const texts = new TextCheck()
  for (const state of states) {
    // Rings need not have filled.
    await reach(state, (ms) => game.wait(Math.min(ms, 500)))
    for (const [width, height] of WINDOWS) {
      engine.stage.resize(width, height)
      const nodes = seen(engine.stage)
      const buttons = seen(frontmost()).filter(isButton)
      const onTexts = state.name === FOR_MAKERS ? [] : texts.find()
      for (const fault of [...buttons.flatMap(reachFaults), ...nodes.flatMap(textFaults), ...onTexts]) {
        faults.push(`${state.name}, ${width}x${height}: ${fault}`)
      }
    }
  }
  expect(faults).toEqual([])
}, 120_000)

const isButton = (node: DisplayNode) => node.hasListener('click') && node.mouseEnabled !== false

/** What takes a tap in the corner belongs to a dialog, if there is one: nobody reaches what lies below it. */
function frontmost(): DisplayNode {
  const { stage } = engine
  let node = stage.hit({ x: stage.width - 1, y: stage.height - 1 })
  while (node?.parent && !seen(node).some(isButton)) node = node.parent
  return node ?? stage
}

/** What its layout calls it. */
function nameOf(node: DisplayNode): string {
  for (let up = node.parent; up; up = up.parent) {
    const member = Object.entries(up).find(([, value]) => value === node)
    if (member) return `${up.constructor.name}.${member[0]}`
  }
  return node.name || node.constructor.name
}

/** From the middle of a button half a thumb lies on it, or on the next one. */
function reachFaults(button: DisplayNode): string[] {
  const half = (Math.min(1, engine.stage.width / DESIGN_WIDTH) * THUMB) / 2 - 1
  const middle = button.localToGlobal({ x: button.width / 2, y: button.height / 2 })
  if (!isScrolledTo(button, middle)) return []
  const top = engine.stage.hit({ ...middle })
  if (!top || !button.contains(top))
    return [`${nameOf(button)} is covered by ${top ? nameOf(top) : 'nothing'}`]
  const toward = { left: [-half, 0], right: [half, 0], top: [0, -half], bottom: [0, half] } as const
  return Object.entries(toward)
    .filter(([, [x, y]]) => !isTaken({ x: middle.x + x, y: middle.y + y }))
    .map(([side]) => `${nameOf(button)} ends too soon at its ${side}`)
}

function isScrolledTo(node: DisplayNode, middle: Point): boolean {
  for (let up = node.parent; up; up = up.parent) if (up.clips && !holds(up, middle)) return false
  return true
}

function holds(node: DisplayNode, point: Point): boolean {
  const { x, y } = node.globalToLocal(point)
  return x >= 0 && y >= 0 && x < node.width && y < node.height
}

/** A tap there has an effect, or falls on a picture that has none. */
const isTaken = (point: Point) =>
  engine.stage.hit({ ...point })?.takesTaps() ||
  seen(engine.stage).some((node) => node instanceof Image && holds(node, point))

function textFaults(node: DisplayNode): string[] {
  if (!(node instanceof Label) || !node.text) return []
  const faults: string[] = []
  const roomier = engine.fonts.width(node.text, node.font, node.fontSize + 1)
  if (node.fontSize < SMALLEST_TEXT && roomier < node.width)
    faults.push(`"${node.text}" is written in ${node.fontSize}`)
  const frame = node.hasOwnWidth ? node : (node.parent as DisplayNode)
  if (frame.width <= 0) return faults
  const left = node.localToGlobal({ x: Math.min(...node.lines.map((line) => line.x)), y: 0 }).x
  const right = node.localToGlobal({ x: Math.max(...node.lines.map((line) => line.x + line.width)), y: 0 }).x
  const [from, to] = [frame.localToGlobal({ x: 0, y: 0 }).x, frame.localToGlobal({ x: frame.width, y: 0 }).x]
  if (left < Math.max(0, from) - 1 || right > Math.min(engine.stage.width, to) + 1) {
    faults.push(`"${node.text}" leaves its place: ${left} to ${right}, of ${from} to ${to}`)
  }
  return faults
}
