import { DisplayNode } from '../src/engine/display/DisplayNode'
import type { Point } from '../src/engine/display/PlacedNode'
import { type NodeRuntime, run, runUntil, startNode, throwErrors } from '../src/engine/node/startNode'
import { type HeadlessOptions, startHeadless } from '../src/headless'
import { makeGame } from '../src/start/startGame'

/** How long a finger rests on what it taps. */
const TAP_MS = 80

/**
 * Starts the real game without a screen:
 *
 *     const game = await play()
 *     await game.tap('start_btn')
 *     await game.until(() => ...)
 */
export async function play(options?: HeadlessOptions): Promise<Game> {
  return new Game(startHeadless(options))
}

/** The same up to its first screen: for tests that put their own nodes on the stage. */
export function playBare(): Game {
  const engine = startNode()
  makeGame()
  return new Game(engine)
}

/** A running game, in the hands of a player. */
export class Game {
  private fingers = 0
  private thumb: Finger | null = null

  constructor(readonly engine: NodeRuntime) {}

  /** Waits, in game time. An error in any callback fails the test. */
  wait(ms: number): Promise<void> {
    return run(ms)
  }

  /** Waits until the condition holds; fails after `maxMs` of game time. */
  until(condition: () => unknown, maxMs?: number): Promise<void> {
    return runUntil(condition, maxMs)
  }

  /** A node that the player sees, by its name or by what its layout calls it; the topmost of several. */
  find(name: string): DisplayNode | null {
    return findBelow(this.engine.stage, name)
  }

  /** Taps the middle of a node. Fails when a player could not: it is hidden, covered or off the screen. */
  async tap(target: string | DisplayNode): Promise<void> {
    const finger = this.touch(this.placeOf(target))
    await this.wait(TAP_MS)
    finger.lift()
    await this.wait(1)
  }

  canTap(target: string | DisplayNode): boolean {
    try {
      this.placeOf(target)
      return true
    } catch {
      return false
    }
  }

  /** Puts a finger on the stage, to be moved and lifted. */
  touch(point: Point): Finger {
    return new Finger(this.engine, ++this.fingers, point)
  }

  /** Holds the joystick: 0 degrees is down on the screen, 90 right, 180 up; `push` 1 is its rim. */
  steer(degrees: number, push = 1): void {
    const pad = this.placeOf('rocker')
    const radius = (this.find('rocker') as DisplayNode).width / 2
    this.thumb ??= this.touch(pad)
    const angle = (degrees * Math.PI) / 180
    this.thumb.move({
      x: pad.x + Math.sin(angle) * radius * push,
      y: pad.y + Math.cos(angle) * radius * push,
    })
  }

  /** Lets go of the joystick. */
  stand(): void {
    this.thumb?.lift()
    this.thumb = null
  }

  /** Middle of a node on the stage, where a finger reaches it. */
  private placeOf(target: string | DisplayNode): Point {
    const node = typeof target === 'string' ? this.find(target) : target
    const name = typeof target === 'string' ? target : target.name || target.constructor.name
    if (!node || !isSeen(node)) throw new Error(`The player sees no "${name}"`)
    const { stage } = this.engine
    const place = node.localToGlobal({ x: node.width / 2, y: node.height / 2 })
    if (place.x < 0 || place.y < 0 || place.x > stage.width || place.y > stage.height) {
      throw new Error(`"${name}" lies off the screen, at ${place.x}, ${place.y}`)
    }
    const top = stage.hit({ ...place })
    if (top && !top.contains(node) && !node.contains(top)) {
      throw new Error(`"${name}" is covered by ${top.name || top.constructor.name}`)
    }
    return place
  }
}

/** A finger on the screen. */
class Finger {
  constructor(
    private readonly engine: NodeRuntime,
    private readonly id: number,
    private place: Point,
  ) {
    this.send('down')
  }

  move(place: Point): void {
    this.place = place
    this.send('move')
  }

  lift(): void {
    this.send('up')
  }

  private send(type: 'down' | 'move' | 'up'): void {
    this.engine.stage.pointer(type, this.id, this.place.x, this.place.y)
    throwErrors(this.engine)
  }
}

function isSeen(node: DisplayNode): boolean {
  for (let up: DisplayNode | null = node; up; up = up.parent) if (!up.shown) return false
  return node.stage !== null
}

function findBelow(node: DisplayNode, name: string): DisplayNode | null {
  if (!node.shown) return null
  for (const child of [...node.drawOrder].reverse()) {
    const found = findBelow(child, name)
    if (found) return found
  }
  if (node.name === name) return node
  const member = (node as unknown as Record<string, unknown>)[name]
  return member instanceof DisplayNode && node.contains(member) && isSeen(member) ? member : null
}
