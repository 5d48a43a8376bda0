import type { ViewEntry } from '../core/screen/ViewTable'
import type { AnyClass } from '../engine/ClassRegistry'
import { engine } from '../engine/engine'
import type { LoadItem } from '../engine/Loader'
import type { LayoutNode, LayoutRecord } from '../engine/layout/LayoutRecord'

type LayoutClass = AnyClass & {
  readonly uiView?: LayoutRecord
  /** What only the class's code shows: paths of pictures, and keys of cells and dialogs. */
  readonly shows?: readonly string[]
}

/** What a screen must have loaded to be whole when it is first seen: the files of all its pictures. */
export function picturesOf(entry: ViewEntry): LoadItem[] {
  const paths = new Set<string>()
  collect(entry.class, paths)
  const files = new Map<string, LoadItem>()
  for (const path of paths) {
    const file = engine.pictures.file(path)
    if (file) files.set(file.url, file)
    else if (!engine.classes.find(path)) {
      console.warn(`The layout of "${entry.class}" shows ${path}, which nobody has made`)
    }
  }
  return [...files.values()]
}

/** The layouts that are embedded in it have their own records. `paths` holds the keys that were looked at, too. */
function collect(key: string, paths: Set<string>): void {
  const { uiView, shows = [] } = engine.classes.find<LayoutClass>(key) ?? {}
  if (uiView) collectBelow(uiView, paths)
  for (const shown of shows) {
    if (paths.has(shown)) continue
    paths.add(shown)
    collect(shown, paths)
  }
}

function collectBelow(node: LayoutNode, paths: Set<string>): void {
  for (const child of node.child ?? []) {
    const { skin, styleSkin, runtime } = child.props ?? {}
    for (const path of [skin, styleSkin]) if (path) paths.add(path)
    if (runtime) collect(runtime, paths)
    collectBelow(child, paths)
  }
}
