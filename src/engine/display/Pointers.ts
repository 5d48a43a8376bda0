import type { DisplayNode, Point } from './DisplayNode'

export type PointerType = 'down' | 'move' | 'up' | 'leave'
export type PointerEvent = 'click' | 'mousedown' | 'mouseup' | 'mousemove' | 'mouseout'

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

  /** Nodes above in the tree do not hear of it. */
  stopPropagation(): void {
    this.stopped = true
  }
}

interface Touch {
  id: number
  /** Node under the pointer at its last event. */
  over: DisplayNode
  /** Node on which it was pressed; null while it is up, or when its release is no tap. */
  pressed: DisplayNode | null
}

/** Turns what fingers and mouse do into events of the nodes under them. */
export class Pointers {
  x = 0
  y = 0
  /** In the order of their first event. */
  private readonly touches: Touch[] = []
  private readonly point: Point = { x: 0, y: 0 }

  constructor(
    private readonly stage: DisplayNode,
    private readonly report: (error: unknown, node: DisplayNode) => void,
  ) {}

  handle(type: PointerType, id: number, x: number, y: number): void {
    let touch = this.touches.find((other) => other.id === id)
    if (!touch) {
      if (type === 'up' || type === 'leave') return
      touch = { id, over: this.stage, pressed: null }
      this.touches.push(touch)
    }
    if (touch === this.touches[0]) {
      this.x = x
      this.y = y
    }
    const target = type === 'leave' ? this.stage : this.find(x, y)
    this.moveOver(touch, target, x, y)
    if (type === 'down') {
      touch.pressed = target
      this.send('mousedown', touch, target, x, y)
    } else if (type === 'move') this.send('mousemove', touch, target, x, y)
    else {
      const pressed = touch.pressed
      this.touches.splice(this.touches.indexOf(touch), 1)
      if (type === 'leave') this.call('mouseout', touch, this.stage, this.stage, x, y)
      else {
        this.send('mouseup', touch, target, x, y)
        if (pressed === target && touch.pressed) this.send('click', touch, target, x, y)
      }
    }
  }

  cancelTap(id: number): void {
    const touch = this.touches.find((other) => other.id === id)
    if (touch) touch.pressed = null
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
    if (left === target) return
    for (let node: DisplayNode | null = left; node && !node.contains(target); node = node.parent) {
      this.call('mouseout', touch, left, node, x, y)
    }
  }

  private send(type: PointerEvent, touch: Touch, target: DisplayNode, x: number, y: number): void {
    const message = new PointerMessage(type, touch.id, x, y, target)
    for (let node: DisplayNode | null = target; node && !message.stopped; node = node.parent) {
      this.deliver(message, node)
    }
  }

  private call(
    type: PointerEvent,
    touch: Touch,
    target: DisplayNode,
    node: DisplayNode,
    x: number,
    y: number,
  ) {
    this.deliver(new PointerMessage(type, touch.id, x, y, target), node)
  }

  private deliver(message: PointerMessage, node: DisplayNode): void {
    message.currentTarget = node
    try {
      node.event(message.type, message)
    } catch (error) {
      this.report(error, node)
    }
  }
}
