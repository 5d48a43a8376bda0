import { engine } from '../engine'
import type { DisplayNode } from './DisplayNode'
import type { Point } from './PlacedNode'

export type PointerType = 'down' | 'move' | 'up' | 'leave'
type PointerEvent = 'click' | 'mousedown' | 'mouseup' | 'mousemove' | 'mouseout'

/** Fingers have other numbers. */
const MOUSE = 0

/** Taps that follow each other within this time and way belong to one double tap. */
const DOUBLE_TAP_MS = 300
const DOUBLE_TAP_WAY = 60

const EVENTS = { down: 'mousedown', move: 'mousemove', up: 'mouseup' } as const

/** What a handler of a pointer event gets, after the arguments it was registered with. */
export class PointerMessage {
  stopped = false
  /** The node whose listeners run now. */
  currentTarget: DisplayNode

  constructor(
    readonly type: PointerEvent,
    readonly touchId: number,
    readonly stageX: number,
    readonly stageY: number,
    /** The node under the pointer; the stage where there is none. */
    readonly target: DisplayNode,
  ) {
    this.currentTarget = target
  }

  /**
   * Nodes above in the tree do not hear of it. The stage does, of moves and releases: whoever follows a
   * finger there must not lose it on a button.
   */
  stopPropagation(): void {
    this.stopped = true
  }
}

/** Follows one finger before any event of it is raised, so that no handler can keep it out. */
export interface TouchFollower {
  touchMoved(touchId: number, stageX: number, stageY: number): void
  touchEnded(touchId: number): void
}

interface Touch {
  id: number
  /** Node under the pointer at its last event. */
  over: DisplayNode
  /** Node on which it was pressed; null while it is up, or when its release is no tap. */
  pressed: DisplayNode | null
  followers: TouchFollower[]
}

/** Turns what fingers and mouse do into events of the nodes under them. */
export class Pointers {
  /** What pointed last was no finger. */
  isMouse = false
  /** In the order of their first event since they were last lifted. */
  private readonly touches: Touch[] = []
  private lastTap: { target: DisplayNode; x: number; y: number; time: number } | null = null
  private readonly point: Point = { x: 0, y: 0 }

  constructor(private readonly stage: DisplayNode) {}

  handle(type: PointerType, id: number, x: number, y: number): void {
    const touch = this.touchOf(id)
    this.isMouse = id === MOUSE
    const target = type === 'leave' ? this.stage : this.find(x, y)
    if (type === 'down') {
      touch.pressed = this.isStray(x, y) ? null : target
      for (let node: DisplayNode | null = target; node; node = node.parent) node.touched(id, x, y)
    } else if (type !== 'leave') {
      // Browsers give a touch that they take away no place.
      for (const follower of touch.followers) follower.touchMoved(id, x, y)
    }
    if (type === 'up' || type === 'leave') this.end(touch)
    this.moveOver(touch, target, x, y)
    if (type === 'leave') this.deliver(new PointerMessage('mouseout', id, x, y, this.stage), this.stage)
    else this.send(EVENTS[type], touch, target, x, y)
    if (type === 'up' && touch.pressed === target) {
      this.lastTap = { target, x, y, time: engine.wall.now }
      this.send('click', touch, target, x, y)
    }
  }

  follow(id: number, follower: TouchFollower): void {
    this.touchOf(id).followers.push(follower)
  }

  isPressed(node: DisplayNode): boolean {
    return this.touches.some(({ pressed }) => pressed !== null && node.contains(pressed))
  }

  cancelTap(id: number): void {
    this.touchOf(id).pressed = null
  }

  /**
   * Whether a press is the second half of a double tap whose first half closed the screen under it: what lies
   * there now was not meant.
   */
  private isStray(x: number, y: number): boolean {
    const { lastTap } = this
    if (!lastTap || lastTap.target.stage) return false
    const isNear = Math.hypot(x - lastTap.x, y - lastTap.y) < DOUBLE_TAP_WAY
    return isNear && Math.abs(engine.wall.now - lastTap.time) < DOUBLE_TAP_MS
  }

  private touchOf(id: number): Touch {
    let touch = this.touches.find((other) => other.id === id)
    if (!touch) {
      touch = { id, over: this.stage, pressed: null, followers: [] }
      this.touches.push(touch)
    }
    return touch
  }

  private end(touch: Touch): void {
    this.touches.splice(this.touches.indexOf(touch), 1)
    for (const follower of touch.followers) follower.touchEnded(touch.id)
  }

  /** Topmost node at the point that takes taps, or the stage. */
  private find(x: number, y: number): DisplayNode {
    this.point.x = x
    this.point.y = y
    return this.stage.hit(this.point) ?? this.stage
  }

  /** Nodes that the pointer is no longer over hear that it left. */
  private moveOver(touch: Touch, target: DisplayNode, x: number, y: number): void {
    const left = touch.over
    touch.over = target
    for (let node: DisplayNode | null = left; node && !node.contains(target); node = node.parent) {
      this.deliver(new PointerMessage('mouseout', touch.id, x, y, left), node)
    }
  }

  private send(type: PointerEvent, touch: Touch, target: DisplayNode, x: number, y: number): void {
    const message = new PointerMessage(type, touch.id, x, y, target)
    for (let node: DisplayNode | null = target; node && !message.stopped; node = node.parent) {
      this.deliver(message, node)
    }
    const isMissed = message.stopped && message.currentTarget !== this.stage
    if (isMissed && (type === 'mousemove' || type === 'mouseup')) this.deliver(message, this.stage)
  }

  private deliver(message: PointerMessage, node: DisplayNode): void {
    message.currentTarget = node
    node.event(message.type, message)
  }
}
