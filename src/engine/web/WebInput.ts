import type { Point } from '../display/PlacedNode'
import type { PointerType } from '../display/Pointers'
import type { Runtime } from '../Runtime'

/** Hands on what fingers, mouse and keyboard do. */
export class WebInput {
  /** Pointers that are down or over the game, by the game's number for them. */
  private readonly pointers = new Map<number, PointerEvent>()

  constructor(
    private readonly runtime: Runtime,
    private readonly element: HTMLElement,
  ) {
    element.addEventListener('pointerdown', (event) => {
      // A drag that leaves the window is followed until its end. Fingers are by themselves, and some phones refuse it.
      if (event.pointerType === 'mouse') element.setPointerCapture(event.pointerId)
      if (event.button === 0) this.send('down', event)
    })
    element.addEventListener('pointermove', (event) => {
      // A mouse that has one button down tells of the others by moves.
      const press = event.buttons & 1 ? 'down' : 'up'
      this.send(event.button === 0 ? press : 'move', event)
    })
    element.addEventListener('pointerup', (event) => {
      if (event.button === 0) this.send('up', event)
    })
    element.addEventListener('pointercancel', (event) => this.send('leave', event))
    element.addEventListener('pointerleave', (event) => {
      if (event.pointerType === 'mouse') this.send('leave', event)
    })
    element.addEventListener('wheel', (event) => {
      const { x, y } = this.onStage(event)
      runtime.stage.wheel(x, y, event.deltaY / runtime.stage.frame.scale)
    })
    element.addEventListener(
      'touchstart',
      (event) => {
        // A second tap that is held would open a magnifier on some phones. Buttons beside the game need their taps.
        if (event.target instanceof HTMLCanvasElement) event.preventDefault()
      },
      { passive: false },
    )
    element.addEventListener('contextmenu', (event) => event.preventDefault())
    window.addEventListener('keydown', (event) => {
      // Those are for the browser, which may keep the release to itself.
      if (!event.ctrlKey && !event.metaKey) runtime.keys.press(nameOf(event))
    })
    window.addEventListener('keyup', (event) => runtime.keys.release(nameOf(event)))
    window.addEventListener('blur', () => this.releaseAll())
  }

  /** Nothing stays pressed whose release goes elsewhere. */
  private releaseAll(): void {
    this.runtime.keys.releaseAll()
    for (const event of [...this.pointers.values()]) this.send('leave', event)
  }

  private send(type: PointerType, event: PointerEvent): void {
    const { stage } = this.runtime
    const id = event.pointerType === 'mouse' ? 0 : event.pointerId + 1
    if (type === 'leave' && !this.pointers.has(id)) return
    if (type === 'down' || type === 'move') this.pointers.set(id, event)
    else this.pointers.delete(id)
    const { x, y } = this.onStage(event)
    stage.pointer(type, id, x, y)
  }

  private onStage({ clientX, clientY }: MouseEvent): Point {
    const { left, top } = this.element.getBoundingClientRect()
    return this.runtime.stage.fromWindow(clientX - left, clientY - top)
  }
}

/** "W" for the key in that place, whatever the keyboard's language; else the browser's name. */
function nameOf({ code, key }: KeyboardEvent): string {
  return /^(?:Key|Digit)(.)$/.exec(code)?.[1] ?? key
}
