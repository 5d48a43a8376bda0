/*
 * Paints a pane of lit paper with wooden bars before it and, if asked, a shadow between the two.
 * `lattice` clips to the pane and hands the chosen pattern a `bar` that turns shares into pixels,
 * so that a pattern needs to know nothing of the pane's place. Patterns are chosen by number,
 * shadows are passed in as functions.
 */
import type { Brush } from './Brush'

/** Draws a bar, from and to shares of the pane's width and height. */
type Bar = (x0: number, y0: number, x1: number, y1: number, wide: number) => void

/** The thin wood, by kind. */
const PATTERNS = [grid, steps, ice, bars]

/** What stands behind the paper throws a shadow on it. */
export type Shadow = (brush: Brush, x: number, y: number, w: number, h: number) => void

/** Patterns of thin wood before paper. */
export function lattice(
  brush: Brush,
  kind: number,
  colour: string,
  x: number,
  y: number,
  w: number,
  h: number,
  shadow?: Shadow,
): void {
  const { c } = brush
  brush.paper(x, y, w, h)
  c.save()
  c.beginPath()
  c.rect(x, y, w, h)
  c.clip()
  // After the paper and before the wood, so that the bars stay clear of the shadow.
  shadow?.(brush, x, y, w, h)
  c.strokeStyle = colour
  const bar: Bar = (x0, y0, x1, y1, wide) => {
    c.lineWidth = wide
    c.beginPath()
    c.moveTo(x + x0 * w, y + y0 * h)
    c.lineTo(x + x1 * w, y + y1 * h)
    c.stroke()
  }
  // One field for about 26 pixels: 200 pixels make 8 fields and so 7 bars.
  const count = (length: number) => Math.max(3, Math.round(length / 26))
  PATTERNS[kind]?.(bar, count(w), count(h), brush)
  c.restore()
}

function grid(bar: Bar, columns: number, rows: number): void {
  for (let i = 1; i < columns; i++) bar(i / columns, 0, i / columns, 1, 4.5)
  for (let i = 1; i < rows; i++) bar(0, i / rows, 1, i / rows, 4.5)
}

/** Steps and crosses. */
function steps(bar: Bar): void {
  const [a, b] = [0.24, 0.76]
  // The eight short bars that end at 0.4 or 0.6 close a small square in each corner of the middle
  // field.
  for (const [x0, y0, x1, y1] of [
    [a, 0, a, 1],
    [b, 0, b, 1],
    [0, a, 1, a],
    [0, b, 1, b],
    [0.5, 0, 0.5, a],
    [0.5, b, 0.5, 1],
    [0, 0.5, a, 0.5],
    [b, 0.5, 1, 0.5],
    [a, 0.4, 0.4, 0.4],
    [0.4, a, 0.4, 0.4],
    [b, 0.6, 0.6, 0.6],
    [0.6, b, 0.6, 0.6],
    [0.6, a, 0.6, 0.4],
    [0.6, 0.4, b, 0.4],
    [0.4, b, 0.4, 0.6],
    [0.4, 0.6, a, 0.6],
    [0.12, 0, 0.12, 1],
    [0.88, 0, 0.88, 1],
  ] as const) {
    bar(x0, y0, x1, y1, 5)
  }
}

/** Cracked ice. */
function ice(bar: Bar, _columns: number, _rows: number, brush: Brush): void {
  // Fifteen points in a grid of 4 by 4 cells, the last cell left empty. Each keeps to the middle
  // 0.6 of its cell, so only points of the outer cells pass the tests against 0.25 and 0.75 below.
  const points = Array.from(
    { length: 15 },
    (_, i) =>
      [
        ((i % 4) + 0.2 + brush.random() * 0.6) / 4,
        (Math.floor(i / 4) + 0.2 + brush.random() * 0.6) / 4,
      ] as const,
  )
  for (const [i, [px, py]] of points.entries()) {
    // Looking only at later points keeps a line from being drawn twice; the last point finds none.
    const near = points
      .map(([qx, qy], k) => ({ k, way: Math.hypot(px - qx, py - qy), qx, qy }))
      .filter(({ k }) => k > i)
      .sort((p, q) => p.way - q.way)
    for (const { qx, qy } of near.slice(0, 2)) bar(px, py, qx, qy, 4.5)
    if (px < 0.25) bar(px, py, 0, py + 0.05, 4.5)
    if (px > 0.75) bar(px, py, 1, py - 0.05, 4.5)
    if (py < 0.25) bar(px, py, px + 0.05, 0, 4.5)
    if (py > 0.75) bar(px, py, px - 0.05, 1, 4.5)
  }
}

/** Upright bars, tied in the middle. */
function bars(bar: Bar, columns: number): void {
  for (let i = 1; i < columns; i++) bar(i / columns, 0, i / columns, 1, 5)
  for (const at of [0.16, 0.2, 0.48, 0.52, 0.8, 0.84]) bar(0, at, 1, at, 4)
}

/** Somebody sits there. */
export const sitter: Shadow = ({ c }, x, y, w, h) => {
  c.fillStyle = 'rgba(90,52,24,.78)'
  c.beginPath()
  // An end angle of 7 is more than a full turn, so the ellipse closes. Body and head share one
  // fill, because the translucent colour would darken where they overlap.
  c.ellipse(x + w * 0.56, y + h * 0.56, w * 0.1, h * 0.12, 0, 0, 7)
  c.ellipse(x + w * 0.6, y + h * 0.42, w * 0.05, h * 0.05, 0, 0, 7)
  c.fill()
  c.beginPath()
  // Reaches down to 1.38 of the height; the clip in `lattice` cuts it off.
  c.ellipse(x + w * 0.56, y + h * 1.02, w * 0.24, h * 0.36, 0, 0, 7)
  c.fill()
}

/** A vase with a branch. */
export const vase: Shadow = ({ c }, x, y, w, h) => {
  c.fillStyle = 'rgba(90,52,24,.7)'
  c.beginPath()
  c.ellipse(x + w * 0.36, y + h * 0.86, w * 0.1, h * 0.15, 0, 0, 7)
  c.fill()
  c.strokeStyle = 'rgba(90,52,24,.7)'
  c.lineWidth = 3
  for (const [dx, dy] of [
    [0.2, -0.42],
    [-0.1, -0.5],
    [0.34, -0.3],
  ] as const) {
    c.beginPath()
    c.moveTo(x + w * 0.36, y + h * 0.75)
    c.quadraticCurveTo(
      x + w * (0.36 + dx * 0.2),
      y + h * (0.75 + dy * 0.7),
      x + w * (0.36 + dx),
      y + h * (0.75 + dy),
    )
    c.stroke()
    for (let i = 0; i < 4; i++) {
      c.beginPath()
      // The dots go from half way out to just past the tip: 0.5 + 3 * 0.17 is 1.01.
      c.arc(x + w * (0.36 + dx * (0.5 + i * 0.17)), y + h * (0.75 + dy * (0.62 + i * 0.13)), 3.4, 0, 7)
      c.fill()
    }
  }
}
