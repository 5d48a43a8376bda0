/** Side of the sheet on which the shapes of all effects are drawn, in pixels. */
export const SHEET = 1024

type Cell = readonly [x: number, y: number, side: number]

/** What is seen large has more room. */
const CELLS = {
  seal: [0, 0, 512],
  ring: [512, 0, 512],
  glow: [0, 512, 256],
  spark: [256, 512, 256],
  petal: [512, 512, 256],
  smoke: [768, 512, 256],
  slash: [0, 768, 256],
  flame: [256, 768, 256],
  charm: [512, 768, 256],
  claw: [768, 768, 256],
} as const satisfies Record<string, Cell>

export type Shape = keyof typeof CELLS
export const SHAPES: Readonly<Record<Shape, Cell>> = CELLS

/** Half a pixel inside, so that no neighbour shines in. */
export function pictureOf(shape: Shape): [number, number, number, number] {
  const [x, y, side] = CELLS[shape]
  return [x + 0.5, y + 0.5, side - 1, side - 1].map((pixel) => pixel / SHEET) as [
    number,
    number,
    number,
    number,
  ]
}
