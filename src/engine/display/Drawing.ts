import type { Camera, Scene } from 'three'
import type { DisplayNode } from './DisplayNode'

/**
 * All that a drawer reads of the display tree. It starts at the stage and keeps one object of its own
 * for each node:
 *
 *     visit(node):
 *       node.changed & Changed.place     x y scaleX scaleY rotation pivotPointX pivotPointY
 *       node.changed & Changed.look      shown alpha gray blendMode
 *       node.changed & Changed.content   width height drawParts() clips, and maskShapes() of a mask
 *       node.changed & Changed.children  drawOrder, maskOf(node), shiftX shiftY
 *       node.changed = 0
 *       if (node.changedBelow) { node.changedBelow = false; visit each child }
 *
 * The order of drawing is: the node's own parts, then its children from first to last in `drawOrder`.
 * A node with `clips` shows nothing outside 0, 0, width, height, neither of its own nor of its children.
 * Alpha and grey hold for everything below. `drawOrder` leaves out masks and templates of lists.
 * A new node starts with every bit set. When nobody draws, the marks stay set and cost nothing.
 */
export const Changed = { place: 1, look: 2, content: 4, children: 8, all: 15 } as const

/** One thing that a node itself shows, in its own coordinates. Later ones lie above earlier ones. */
export type DrawPart = PicturePart | TextPart | ShapesPart | ScenePart

export interface PicturePart {
  kind: 'picture'
  /** Path of the picture, never empty. */
  path: string
  width: number
  height: number
  /** Margins of the picture that keep their size when it is stretched: top, right, bottom, left. */
  grid: readonly [number, number, number, number] | null
}

export interface TextPart {
  kind: 'text'
  lines: readonly TextLine[]
  /** "text" or "title". */
  font: string
  fontSize: number
  bold: boolean
  color: string
  /** Width of the outline in pixels; 0 for none. */
  stroke: number
  strokeColor: string
  underline: boolean
}

/** A finished line: nothing is left to break, align or measure. */
export interface TextLine {
  text: string
  /** Left end of the line. */
  x: number
  baseline: number
  width: number
}

export interface ShapesPart {
  kind: 'shapes'
  shapes: readonly Shape[]
}

/** `fill` and `line` are colours. An empty fill shows nothing. */
export type Shape =
  | { kind: 'rect'; x: number; y: number; width: number; height: number; fill: string }
  /** Degrees clockwise from the right; a whole turn is a disc. */
  | { kind: 'pie'; x: number; y: number; radius: number; from: number; to: number; fill: string }
  /** Corners as x, y, x, y, ... */
  | { kind: 'polygon'; points: readonly number[]; fill: string }
  | { kind: 'line'; x1: number; y1: number; x2: number; y2: number; line: string; lineWidth: number }

/** A 3D scene, drawn over what lies below, with nothing behind it. */
export interface ScenePart {
  kind: 'scene'
  scene: Scene
  camera: Camera
  width: number
  height: number
}

/** The child that masks the node: only what lies under its shapes is seen. No shapes: nothing is seen. */
export function maskOf(node: DisplayNode): DisplayNode | null {
  for (const child of node.children) if (child.renderType === 'mask' && child.shown) return child
  return null
}
