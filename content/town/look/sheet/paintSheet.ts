import { PANES, type Pane, type Region, SHEET } from '../panes'
import { Brush } from './Brush'
import * as panes from './paintPanes'
import { wall } from './paintWall'

/** What is above this line lies on dark wood, what is below on whitewash. */
const WHITEWASH = 1000

type Painter = (brush: Brush, width: number, height: number, index: number) => void

/** In the order in which they are painted. What is missing is cut out of others. */
const PAINTERS: Partial<Record<Pane, Painter>> = {
  window: panes.window,
  leaf: panes.leaf,
  door: panes.door,
  couplet: panes.couplet,
  board: panes.board,
  cloth: panes.cloth,
  shop: panes.shop,
  shutters: panes.shutters,
  scroll: panes.scroll,
  grille: panes.grille,
  charm: panes.charm,
  lantern: panes.lantern,
  wall,
}

/** Runs in a browser, with a font's file in base64; answers with a picture's address. */
export async function paintSheet(font: string): Promise<string> {
  document.fonts.add(await new FontFace('brush', `url(data:font/ttf;base64,${font})`).load())
  const canvas = document.createElement('canvas')
  canvas.width = SHEET.width
  canvas.height = SHEET.height
  const brush = new Brush(canvas.getContext('2d') as CanvasRenderingContext2D)
  brush.fill('#4a3428', 0, 0, SHEET.width, WHITEWASH)
  brush.fill('#fff', 0, WHITEWASH, SHEET.width, SHEET.height - WHITEWASH)
  for (const [pane, paint] of Object.entries(PAINTERS)) {
    for (const [i, region] of PANES[pane as Pane].entries()) {
      brush.inside(region as Region, (width, height) => paint(brush, width, height, i))
    }
  }
  return canvas.toDataURL('image/webp', 0.86)
}
