import { EFFECTS } from '../../content/effects/effects'
import type { PrefabTable } from '../../src/engine/scene/PrefabTable'
import { jsonFiles, readJson, writeText } from './files'

/** content/prefabs/*.json, one file a source, and all effects become the one table that the game loads. */
export function joinPrefabs(): string[] {
  const faults: string[] = []
  const table: PrefabTable = {}
  const sources = new Map<string, string>()
  for (const file of jsonFiles('content/prefabs')) {
    readJson(`content/prefabs/${file}`, faults, (value) => {
      for (const [name, prefab] of Object.entries(value as PrefabTable)) {
        const former = sources.get(name)
        if (former) faults.push(`the prefab "${name}" is in ${former} and in ${file}: rename one of them`)
        sources.set(name, file)
        table[name] = prefab
      }
    })
  }
  for (const [name, effect] of Object.entries(EFFECTS)) {
    table[name] ??= { file: false, root: { name } }
    table[name].root.effect = effect
  }
  writeText('public/res/prefabs.json', JSON.stringify(table))
  return faults
}
