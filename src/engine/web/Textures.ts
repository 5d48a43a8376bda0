import {
  CanvasSource,
  ImageSource,
  Rectangle,
  Texture,
  type TextureSource,
  type TextureSourceOptions,
} from 'pixi.js'
import type { Pictures } from '../display/Pictures'
import { engine } from '../engine'
import type { Loader, LoadItem } from '../Loader'

/** Pause before a picture that could not be had is asked for again. */
const RETRY_MS = 5000

/** A portrait that is drawn at half its size or less stays smooth; what is drawn a little smaller stays sharp. */
const SHRINKS = { autoGenerateMipmaps: true, mipmapFilter: 'nearest' } as const

/** What `load` of an atlas gives: one image with many pictures, each at x, y, width, height. */
export interface Atlas {
  image: ImageBitmap
  frames: Record<string, [number, number, number, number]>
}

/** Finds the texture of a picture, and loads what is not there yet. */
export class Textures {
  private readonly sources = new Map<string, TextureSource>()
  private readonly textures = new Map<string, { texture: Texture; url: string }>()
  /** Who is to be told when a file comes. */
  private readonly waiting = new Map<string, (() => void)[]>()

  constructor(
    private readonly loader: Loader,
    private readonly pictures: Pictures,
    /** Pixels that a side may have on this graphics card. */
    readonly largest: number,
  ) {
    loader.onLoad = (url) => this.arrive(url)
  }

  /** The picture's texture; nothing when it has to be loaded first, and `arrived` is called after that. */
  get(path: string, gray: boolean, arrived: () => void): Texture | null {
    const key = gray ? `${path} gray` : path
    const known = this.textures.get(key)
    if (known) return known.texture
    const item = this.pictures.file(path)
    const url = item?.url ?? path
    const file = this.loader.getRes<Atlas | ImageBitmap>(url)
    if (!file) {
      const others = this.waiting.get(url)
      this.waiting.set(url, [...(others ?? []), arrived])
      if (!others) void this.fetch(item ?? { url, type: 'image' }, item !== undefined)
      return null
    }
    const texture = gray ? grayTexture(file, path) : this.plainTexture(url, file, path)
    this.textures.set(key, { texture, url })
    return texture
  }

  /** Of those among the files that are loaded pictures. They are not unloaded while nobody looks at them. */
  keep(files: readonly LoadItem[]): TextureSource[] {
    return files.flatMap(({ url, type }) => {
      const file = type === 'atlas' || type === 'image' ? this.loader.getRes<Atlas | ImageBitmap>(url) : null
      if (!file) return []
      const source = this.sourceOf(url, file)
      source.autoGarbageCollect = false
      return [source]
    })
  }

  private plainTexture(url: string, file: Atlas | ImageBitmap, path: string): Texture {
    return new Texture({ source: this.sourceOf(url, file), frame: new Rectangle(...frameOf(file, path)) })
  }

  private sourceOf(url: string, file: Atlas | ImageBitmap): TextureSource {
    let source = this.sources.get(url)
    if (!source) {
      source = new ImageSource({ ...fitted(imageOf(file), this.largest), ...SHRINKS })
      this.sources.set(url, source)
    }
    return source
  }

  /** What was made of a file that nobody needs any more. */
  free(url: string): void {
    // A picture that was kept may never have been shown; a grey one has a source of its own.
    const sources = new Set([this.sources.get(url)])
    for (const [key, made] of this.textures) {
      if (made.url !== url) continue
      sources.add(made.texture.source)
      this.textures.delete(key)
      made.texture.destroy()
    }
    for (const source of sources) source?.destroy()
    this.sources.delete(url)
  }

  /** One that exists comes as soon as the network is back. */
  private async fetch(item: LoadItem, exists: boolean): Promise<void> {
    while (!(await this.loader.load([item])) && exists) {
      await engine.wall.wait(RETRY_MS, this)
      // A screen may have got it meanwhile.
      if (!this.waiting.has(item.url)) return
    }
    this.waiting.delete(item.url)
  }

  private arrive(url: string): void {
    const waiting = this.waiting.get(url) ?? []
    this.waiting.delete(url)
    for (const tell of waiting) tell()
  }
}

function imageOf(file: Atlas | ImageBitmap): ImageBitmap {
  return 'frames' in file ? file.image : file
}

function frameOf(file: Atlas | ImageBitmap, path: string): [number, number, number, number] {
  if (!('frames' in file)) return [0, 0, file.width, file.height]
  const frame = file.frames[path]
  if (!frame) throw new Error(`The atlas lacks ${path}; make the pictures anew`)
  return frame
}

/** An image that the graphics card can take, and how many of its pixels stand for one of the picture. */
function fitted(image: ImageBitmap, largest: number): Pick<TextureSourceOptions, 'resource' | 'resolution'> {
  const resolution = largest / Math.max(image.width, image.height)
  if (resolution >= 1) return { resource: image }
  const { canvas, context } = newCanvas(image.width * resolution, image.height * resolution)
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return { resource: canvas, resolution }
}

/**
 * A copy without colours, made once, so that a grey button costs no more to draw than any other. Its pixels are not
 * read: browsers that hide who one is answer with noise.
 */
function grayTexture(file: Atlas | ImageBitmap, path: string): Texture {
  const [x, y, width, height] = frameOf(file, path)
  const { canvas, context } = newCanvas(width, height)
  const holes = newCanvas(width, height)
  const draw = (to: CanvasRenderingContext2D, mode: GlobalCompositeOperation) => {
    to.globalCompositeOperation = mode
    to.drawImage(imageOf(file), x, y, width, height, 0, 0, width, height)
  }
  const fill = (to: CanvasRenderingContext2D, mode: GlobalCompositeOperation, colour: string) => {
    to.globalCompositeOperation = mode
    to.fillStyle = colour
    to.fillRect(0, 0, width, height)
  }
  // On black the brightness is left, less of it the more one can see through.
  fill(context, 'source-over', '#000000')
  draw(context, 'luminosity')
  // So much is missing, and is put back.
  draw(holes.context, 'source-over')
  fill(holes.context, 'source-in', '#000000')
  fill(holes.context, 'destination-over', '#ffffff')
  context.globalCompositeOperation = 'color-dodge'
  context.drawImage(holes.canvas, 0, 0)
  draw(context, 'destination-in')
  // Phones count the pixels of canvases that wait to be collected.
  holes.canvas.width = 0
  return new Texture({ source: new CanvasSource({ resource: canvas, ...SHRINKS }) })
}

function newCanvas(width: number, height: number) {
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  return { canvas, context: canvas.getContext('2d') as CanvasRenderingContext2D }
}

export function brightness(red: number, green: number, blue: number): number {
  return red * 0.3 + green * 0.59 + blue * 0.11
}
