import { Box } from '../../src/engine/display/Box'
import type { DisplayNode } from '../../src/engine/display/DisplayNode'
import { maskOf } from '../../src/engine/display/Drawing'
import { Image } from '../../src/engine/display/Image'
import { Label } from '../../src/engine/display/Label'
import { engine } from '../../src/engine/engine'
import { TICK_MS } from '../../src/engine/GameTimer'
import { HeadSign } from '../../src/ui/hud/signs/HeadSign'

/** Sides on the stage. */
interface Area {
  readonly left: number
  readonly top: number
  readonly right: number
  readonly bottom: number
}

interface Text {
  readonly words: string
  /** One for each line. */
  readonly areas: readonly Area[]
}

const TICKS_A_LOOK = 6
/** What fades is no longer read. */
const FAINT = 0.2
const OPAQUE = 0.9
/** Of the font's size: from a line's baseline to the top and the foot of its signs. */
const [TOP, FOOT] = [0.84, 0.1]
/** So many pixels nobody sees. */
const TOUCH = 2
/** Words that are a picture, and the width and height of their signs. */
const OUT = { skin: 'gameiii/game_fight.png', words: '你已出局', width: 432, height: 108 }

const { NEGATIVE_INFINITY: FIRST, POSITIVE_INFINITY: LAST } = Number
const EVERYWHERE: Area = { left: FIRST, top: FIRST, right: LAST, bottom: LAST }

/** The heads at the edge, toward others: they cross what is written there. */
const MARK = 'a mark'
const MARK_SIZE = 52
/** Ms. */
const CROSSING = 1000

/** Finds texts that lie on each other or leave the screen, and how long each did so at a stretch. */
export class TextCheck {
  private readonly texts: Text[] = []
  private readonly since = new Map<string, number>()
  private readonly longest = new Map<string, number>()

  /** Seconds of each fault, with the texts in it. */
  get faults(): Record<string, number> {
    const faults = [...this.longest].filter(([fault, ms]) => !fault.includes(MARK) || ms >= CROSSING)
    return Object.fromEntries(faults.map(([fault, ms]) => [fault, Math.round(ms / 100) / 10]))
  }

  /** After each tick. */
  look(): void {
    const { stage, timer } = engine
    if (timer.tick % TICKS_A_LOOK) return
    const found = new Set([...this.find(true)].map((fault) => `${stage.width}x${stage.height}: ${fault}`))
    for (const fault of this.since.keys()) if (!found.has(fault)) this.since.delete(fault)
    for (const fault of found) {
      const since = this.since.get(fault) ?? timer.now
      this.since.set(fault, since)
      const ms = timer.now - since + TICKS_A_LOOK * TICK_MS
      this.longest.set(fault, Math.max(ms, this.longest.get(fault) ?? 0))
    }
  }

  /** What is so now. Marks move on. */
  find(withMarks = false): Set<string> {
    const { texts } = this
    texts.length = 0
    const { width, height } = engine.stage
    const screen = { left: 0, top: 0, right: width, bottom: height }
    this.read(engine.stage, 1, EVERYWHERE)
    const found = new Set<string>()
    for (const [place, { words, areas }] of texts.entries()) {
      if (!areas.every((area) => holds(screen, area))) found.add(`${words} leaves the screen`)
      for (const other of texts.slice(place + 1)) {
        const marks = Number(words === MARK) + Number(other.words === MARK)
        if (marks > Number(withMarks)) continue
        if (areas.some((area) => other.areas.some((one) => meet(area, one))))
          found.add([words, other.words].sort().join(' on '))
      }
    }
    return found
  }

  /** From the lowest node to the highest. `window` is what clips and masks leave open. */
  private read(node: DisplayNode, behind: number, window: Area): void {
    const alpha = behind * node.alpha
    if (!node.shown || alpha < FAINT) return
    const mask = maskOf(node)
    let open = node.clips ? common(window, areaOf(node)) : window
    if (mask) open = common(open, areaOf(mask))
    if (!isSeen(open)) return
    const covers = node.bgColor || (node instanceof Box && node.styleSkin)
    if (covers && alpha > OPAQUE) this.cover(common(open, areaOf(node)))
    const add = (words: string, areas: readonly Area[]) => {
      const seen = areas.map((area) => common(area, open)).filter(isSeen)
      if (seen.length > 0) this.texts.push({ words: words.replace(/\d+/g, '0'), areas: seen })
    }
    if (node instanceof Label && node.text.trim()) {
      const areas = node.lines.map(({ x, baseline, width }) =>
        areaOf(node, x, baseline - TOP * node.fontSize, width, (TOP + FOOT) * node.fontSize),
      )
      add(node.text, areas)
    }
    if (node instanceof HeadSign)
      add(MARK, [areaOf(node, -MARK_SIZE / 2, -MARK_SIZE / 2, MARK_SIZE, MARK_SIZE)])
    if (node instanceof Image && node.skin === OUT.skin) {
      const { words, width, height } = OUT
      add(words, [areaOf(node, (node.width - width) / 2, (node.height - height) / 2, width, height)])
    }
    for (const child of node.drawOrder) this.read(child, alpha, open)
  }

  /** What lies wholly below something is not seen. */
  private cover(area: Area): void {
    const left = this.texts.filter(({ areas }) => !areas.every((one) => holds(area, one)))
    this.texts.splice(0, this.texts.length, ...left)
  }
}

function areaOf(node: DisplayNode, x = 0, y = 0, width = node.width, height = node.height): Area {
  const corners = [
    [x, y],
    [x + width, y],
    [x, y + height],
    [x + width, y + height],
  ].map(([x, y]) => node.localToGlobal({ x: x as number, y: y as number }))
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)]
  return { left: Math.min(...xs), top: Math.min(...ys), right: Math.max(...xs), bottom: Math.max(...ys) }
}

const common = (a: Area, b: Area): Area => ({
  left: Math.max(a.left, b.left),
  top: Math.max(a.top, b.top),
  right: Math.min(a.right, b.right),
  bottom: Math.min(a.bottom, b.bottom),
})

const isSeen = ({ left, top, right, bottom }: Area) => right - left > TOUCH && bottom - top > TOUCH

const meet = (a: Area, b: Area) => isSeen(common(a, b))

const holds = (a: Area, b: Area) =>
  b.left >= a.left - TOUCH &&
  b.top >= a.top - TOUCH &&
  b.right <= a.right + TOUCH &&
  b.bottom <= a.bottom + TOUCH
