import { existsSync } from 'node:fs'
import type { PrefabData } from '../../../src/engine/scene/PrefabTable'
import { projectPath, readText } from '../files'

const read = (path: string) => (existsSync(projectPath(path)) ? JSON.parse(readText(path)) : {})

/** The files that the game can load, and those that are still to be made. */
export class Files {
  /** Named by a table, and not made yet. */
  readonly awaited = new Set<string>()

  constructor(
    private readonly exists: (path: string) => boolean,
    /** Path → the path that stands in for it, or an empty text for nothing. */
    readonly missing: Readonly<Record<string, string>>,
    /** Names of the clips that any model has. */
    private readonly clips: { has(name: string): boolean },
  ) {}

  static ofProject(): Files {
    const prefabs = read('public/res/prefabs.json')
    const { pictures = {} } = read('public/res/sizes.json')
    const isPlainPrefab = (path: string) =>
      path.startsWith('3d/') && prefabs[path.slice(3, -4)]?.file === false
    return new Files(
      (path) => path in pictures || isPlainPrefab(path) || existsSync(projectPath(`public/res/${path}`)),
      read('content/missing.json'),
      new Set(Object.values<PrefabData>(prefabs).flatMap(({ clips = {} }) => Object.keys(clips))),
    )
  }

  hasClip(name: string): boolean {
    return this.clips.has(name)
  }

  /** What is wrong with naming this file, or nothing. */
  find(path: string): string | undefined {
    if (this.exists(path)) return
    this.awaited.add(path)
    const standIn = this.missing[path]
    if (standIn === undefined) return `names ${path}: make it, or list it in content/missing.json`
    if (standIn === '') return
    if (folder(standIn) !== folder(path))
      return `names ${path}, whose stand-in ${standIn} lies in another folder`
    if (!this.exists(standIn) && !(standIn in this.missing))
      return `names ${path}, whose stand-in ${standIn} does not exist`
  }

  /** The file to load for this one, or an empty text when there is none yet. */
  use(path: string): string {
    let now = path
    for (let steps = 0; now && !this.exists(now) && steps < 3; steps++) now = this.missing[now] ?? ''
    return now && this.exists(now) ? now : ''
  }
}

const folder = (path: string) => path.slice(0, path.lastIndexOf('/') + 1)
