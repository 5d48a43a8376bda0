/*
 * Lists the folders of the size table and draws each picture of the chosen one at its listed size,
 * on a ground that can be changed. All atlas descriptions are read before the first drawing, so
 * draw can look up a frame without waiting.
 */
import type { SizeTable } from '../../src/engine/display/SizeTable'
import { addChoice } from './addChoice'
import type { Room } from './gallery'

const GROUNDS = { mist: '#5d7f86', ink: '#12161c', paper: '#efe6d2' }

interface Frames {
  image: string
  frames: Record<string, readonly [x: number, y: number, width: number, height: number]>
}

const json = async <T>(path: string) => (await (await fetch(`/res/${path}`)).json()) as T

/** All pictures of the interface, folder by folder, in their size on the design stage. */
export async function showPictures({ things, stage, details }: Room): Promise<() => void> {
  const { pictures } = await json<SizeTable>('sizes.json')
  const atlases: Record<string, Frames> = {}
  // The Set reads each atlas once, however many pictures share it; an empty name means that the
  // picture has a file of its own.
  for (const name of new Set(Object.values(pictures).map(([, , atlas]) => atlas))) {
    if (name) atlases[name] = await json<Frames>(`atlas/${name}.atlas`)
  }
  const folderOf = (path: string) => path.slice(0, path.indexOf('/'))

  const draw = (path: string): HTMLElement => {
    const [width, height, atlas] = pictures[path] as SizeTable['pictures'][string]
    const figure = document.createElement('figure')
    figure.style.cssText = 'display: inline-block; margin: 12px; vertical-align: bottom; font-size: 12px'
    const picture = document.createElement('div')
    picture.style.cssText = `width: ${width}px; height: ${height}px`
    const found = atlases[atlas]
    const [x, y] = found?.frames[path] ?? [0, 0]
    const file = found ? `atlas/${found.image}` : path
    // The box is a window onto the atlas: a frame at 64, 128 moves the sheet by -64px -128px at
    // its natural size. A single file is stretched to fill the box instead.
    picture.style.background = `url("/res/${file}") -${x}px -${y}px / ${found ? 'auto' : '100% 100%'}`
    const caption = document.createElement('figcaption')
    caption.textContent = `${path.slice(path.indexOf('/') + 1)} ${width} × ${height} ${atlas}`
    figure.append(picture, caption)
    return figure
  }

  const paths = Object.keys(pictures)
  for (const folder of new Set(paths.map(folderOf))) {
    addChoice(things, folder, () =>
      stage.replaceChildren(...paths.filter((path) => folderOf(path) === folder).map(draw)),
    )
  }
  for (const [name, colour] of Object.entries(GROUNDS)) {
    addChoice(details, name, () => {
      stage.style.background = colour
    })
  }
  for (const list of [things, details]) list.querySelector('button')?.click()
  // The stage outlives this room, and emptying it does not reset its style.
  return () => {
    stage.style.background = ''
  }
}
