import {
  CanvasSource,
  Color,
  type Container,
  Graphics,
  NineSliceSprite,
  RenderContainer,
  Sprite,
  Texture,
} from 'pixi.js'
import type { DrawPart, PicturePart, ScenePart, Shape, ShapesPart, TextPart } from '../display/Drawing'
import { brightness, type Textures } from './Textures'

/** What the views of parts need from outside. */
export interface PartTools {
  textures: Textures
  /** Device pixels to one pixel of the stage: text is drawn in this size. */
  textScale: number
  /** CSS names of the fonts for the font of a part. */
  fontFamily(font: string): string
  /** Draws a 3D scene at the place that the container has. */
  drawScene(part: ScenePart, place: Container): void
  /** Something arrived that the next frame must show. */
  redraw(): void
}

/** One thing that a node shows, as the renderer's object. */
export interface PartView {
  readonly object: Container
  /** Shows another part of the same kind. */
  show(part: DrawPart, gray: boolean): void
  free(): void
}

export function makePartView(part: DrawPart, tools: PartTools): PartView {
  switch (part.kind) {
    case 'picture':
      return new PictureView(tools)
    case 'text':
      return new TextView(tools)
    case 'shapes':
      return new ShapesView()
    case 'scene':
      return new SceneView(tools)
  }
}

class PictureView implements PartView {
  /** Stretches like a plain sprite while its margins are 0. */
  readonly object = new NineSliceSprite(Texture.EMPTY)
  private part: PicturePart | null = null
  private gray = false

  constructor(private readonly tools: PartTools) {}

  show(part: PicturePart, gray: boolean): void {
    this.part = part
    this.gray = gray
    this.refresh()
  }

  free(): void {
    this.part = null
    this.object.destroy()
  }

  private readonly refresh = (): void => {
    const { part, object } = this
    if (!part) return
    const texture = this.tools.textures.get(part.path, this.gray, this.refresh)
    object.visible = texture !== null && part.width > 0 && part.height > 0
    if (texture) {
      const [top, right, bottom, left] = part.grid ?? [0, 0, 0, 0]
      object.texture = texture
      object.topHeight = top
      object.rightWidth = right
      object.bottomHeight = bottom
      object.leftWidth = left
      object.setSize(part.width, part.height)
    }
    this.tools.redraw()
  }
}

/** Canvases grow in steps of this many pixels, so that a counter keeps its own from number to number. */
const CANVAS_STEP = 32

/** Phones take no larger canvas. A text that is longer is drawn less sharply. */
const LARGEST_CANVAS = 4096

/** Text as a picture of its own, drawn in device pixels. */
class TextView implements PartView {
  readonly object = new Sprite(Texture.EMPTY)
  private readonly canvas = document.createElement('canvas')
  private texture: Texture | null = null

  constructor(private readonly tools: PartTools) {}

  show(part: TextPart, gray: boolean): void {
    const { lines, fontSize, stroke } = part
    const margin = stroke + fontSize / 4
    const left = Math.min(...lines.map((line) => line.x)) - margin
    const right = Math.max(...lines.map((line) => line.x + line.width)) + margin
    const top = (lines[0]?.baseline ?? 0) - fontSize - margin
    const bottom = (lines.at(-1)?.baseline ?? 0) + fontSize / 2 + margin
    this.object.visible = right > left
    if (right <= left) return
    const { textScale, textures } = this.tools
    // A canvas is a little larger than its text.
    const largest = Math.min(LARGEST_CANVAS, textures.largest) - CANVAS_STEP
    const scale = Math.min(textScale, largest / Math.max(right - left, bottom - top))
    this.fit((right - left) * scale, (bottom - top) * scale)
    const context = this.canvas.getContext('2d') as CanvasRenderingContext2D
    context.setTransform(scale, 0, 0, scale, -left * scale, -top * scale)
    write(context, part, this.tools.fontFamily(part.font), gray)
    this.texture?.source.update()
    this.object.position.set(left, top)
    this.object.scale.set(1 / scale)
  }

  free(): void {
    this.object.destroy()
    this.texture?.destroy(true)
    // Phones count the pixels of canvases that wait to be collected.
    this.canvas.width = this.canvas.height = 0
  }

  private fit(width: number, height: number): void {
    const { canvas } = this
    const wide = Math.ceil(width / CANVAS_STEP) * CANVAS_STEP
    const high = Math.ceil(height / CANVAS_STEP) * CANVAS_STEP
    if (this.texture && canvas.width === wide && canvas.height === high) {
      const context = canvas.getContext('2d') as CanvasRenderingContext2D
      context.resetTransform()
      context.clearRect(0, 0, wide, high)
      return
    }
    this.texture?.destroy(true)
    canvas.width = wide
    canvas.height = high
    this.texture = new Texture({ source: new CanvasSource({ resource: canvas }) })
    this.object.texture = this.texture
  }
}

function write(context: CanvasRenderingContext2D, part: TextPart, family: string, gray: boolean): void {
  const { lines, fontSize, bold, stroke, underline } = part
  context.font = `${bold ? 'bold ' : ''}${fontSize}px ${family}`
  context.lineJoin = 'round'
  context.textBaseline = 'alphabetic'
  for (const { text, x, baseline, width } of lines) {
    if (stroke > 0) {
      // Half of a line lies inside the letters, where the fill covers it.
      context.lineWidth = stroke * 2
      context.strokeStyle = tone(part.strokeColor, gray)
      context.strokeText(text, x, baseline)
    }
    context.fillStyle = tone(part.color, gray)
    context.fillText(text, x, baseline)
    if (underline) context.fillRect(x, baseline + fontSize / 8, width, Math.max(1, fontSize / 16))
  }
}

class ShapesView implements PartView {
  readonly object = new Graphics()

  show(part: ShapesPart, gray: boolean): void {
    drawShapes(this.object, part.shapes, gray)
  }

  free(): void {
    this.object.destroy()
  }
}

function drawShapes(graphics: Graphics, shapes: readonly Shape[], gray: boolean): void {
  graphics.clear()
  for (const shape of shapes) {
    switch (shape.kind) {
      case 'rect':
        graphics.rect(shape.x, shape.y, shape.width, shape.height)
        break
      case 'pie': {
        const { x, y, radius, from, to } = shape
        if (to - from >= 360) graphics.circle(x, y, radius)
        else {
          graphics.moveTo(x, y).arc(x, y, radius, (from * Math.PI) / 180, (to * Math.PI) / 180)
          graphics.closePath()
        }
        break
      }
      case 'polygon':
        graphics.poly([...shape.points])
        break
      case 'line':
        graphics.moveTo(shape.x1, shape.y1).lineTo(shape.x2, shape.y2)
        break
    }
    if (shape.kind === 'line') graphics.stroke({ color: tone(shape.line, gray), width: shape.lineWidth })
    else if (shape.fill) graphics.fill(tone(shape.fill, gray))
  }
}

class SceneView implements PartView {
  readonly object = new RenderContainer(() => {
    if (this.part) this.tools.drawScene(this.part, this.object)
  })
  private part: ScenePart | null = null

  constructor(private readonly tools: PartTools) {}

  show(part: ScenePart): void {
    this.part = part
  }

  free(): void {
    this.object.destroy()
  }
}

function tone(color: string, gray: boolean): string {
  if (!gray) return color
  const [red, green, blue] = new Color(color).toUint8RgbArray()
  const light = Math.round(brightness(red as number, green as number, blue as number))
  return `rgb(${light},${light},${light})`
}
