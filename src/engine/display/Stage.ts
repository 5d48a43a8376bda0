import { DisplayNode } from './DisplayNode'
import { Panel } from './Panel'
import type { Point } from './PlacedNode'
import { Pointers, type PointerType, type TouchFollower } from './Pointers'

/** Height of the stage, whatever the window. */
export const STAGE_HEIGHT = 750
/** Width for which screens are designed. */
export const DESIGN_WIDTH = 1334

const NARROWEST = 4 / 3
const WIDEST = 2.4

/** Where the stage lies in the window, in the window's pixels. */
interface StageFrame {
  /** Top left corner of the stage; of the turned stage, its corner at the window's top right. */
  x: number
  y: number
  /** Window pixels to one pixel of the stage. */
  scale: number
  /** The stage is turned by a quarter, clockwise: an upright phone shows it lying. */
  turned: boolean
}

/** Root of the display tree. Its height is fixed, its width follows the window. */
export class Stage extends DisplayNode {
  readonly frame: StageFrame = { x: 0, y: 0, scale: 1, turned: false }
  private readonly pointers = new Pointers(this)

  constructor() {
    super()
    this.name = 'stage'
    this.stage = this
    this.bgColor = '#000000'
    this.resize(DESIGN_WIDTH, STAGE_HEIGHT)
  }

  /** The player has a mouse in his hand, and so keys at the other one. */
  get hasMouse(): boolean {
    return this.pointers.isMouse
  }

  /**
   * Fits the stage into a window: all of it between 4:3 and 2.4:1, with plain borders beyond. An
   * upright window turns the stage, unless `mayTurn` is false.
   */
  resize(windowWidth: number, windowHeight: number, mayTurn = true): void {
    // A page that is not laid out yet, or hidden, has no size.
    if (windowWidth <= 0 || windowHeight <= 0) return
    const turned = mayTurn && windowHeight > windowWidth
    const long = turned ? windowHeight : windowWidth
    const short = turned ? windowWidth : windowHeight
    const ratio = Math.min(WIDEST, Math.max(NARROWEST, long / short))
    const scale = Math.min(short, long / ratio) / STAGE_HEIGHT
    const width = Math.round(STAGE_HEIGHT * ratio)
    const marginLong = (long - width * scale) / 2
    const marginShort = (short - STAGE_HEIGHT * scale) / 2
    this.frame.turned = turned
    this.frame.scale = scale
    this.frame.x = turned ? windowWidth - marginShort : marginLong
    this.frame.y = turned ? marginLong : marginShort
    this.height = STAGE_HEIGHT
    this.width = width
  }

  /** A point of the window in stage coordinates. */
  fromWindow(windowX: number, windowY: number): Point {
    const { x, y, scale, turned } = this.frame
    return turned
      ? { x: (windowY - y) / scale, y: (x - windowX) / scale }
      : { x: (windowX - x) / scale, y: (windowY - y) / scale }
  }

  /**
   * What a finger or the mouse does, in stage coordinates. Each finger has its own id, the mouse 0.
   * "leave" is for a pointer that left the window or was taken away: no tap comes of it.
   */
  pointer(type: PointerType, touchId: number, x: number, y: number): void {
    this.pointers.handle(type, touchId, x, y)
  }

  /** A finger went down on it, or on something in it, and is still there. */
  isPressed(node: DisplayNode): boolean {
    return this.pointers.isPressed(node)
  }

  /** The mouse's wheel was turned over a point, by so many pixels: what scrolls there scrolls. */
  wheel(x: number, y: number, pixels: number): void {
    let node = this.hit({ x, y })
    while (node && !(node instanceof Panel && node.direction)) node = node.parent
    node?.scrollBar.push(pixels)
  }

  /** Hands every further move of a finger to `follower` too, wherever it goes, until it is lifted. */
  follow(touchId: number, follower: TouchFollower): void {
    this.pointers.follow(touchId, follower)
  }

  /** The finger scrolls or drags something: its release is no tap. */
  cancelTap(touchId: number): void {
    this.pointers.cancelTap(touchId)
  }
}
