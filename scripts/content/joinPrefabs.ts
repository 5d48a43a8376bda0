/*
 * Merges the prefab files into one table by prefab name, hangs effects on its nodes, compares each
 * `file` flag with the models on disk and writes the table. The order counts: effects need the
 * merged prefabs, and the comparison also covers prefabs that only an effect brought in. Faults do
 * not stop the write.
 */
import { existsSync } from 'node:fs'
import { EFFECTS } from '../../content/effects/effects'
import type { NodeData, PrefabTable } from '../../src/engine/scene/PrefabTable'
import { jsonFiles, projectPath, readJson, writeText } from './files'

/** content/prefabs/*.json, one file a source, and all effects become the one table that the game loads. */
export function joinPrefabs(): string[] {
  const faults: string[] = []
  const table: PrefabTable = {}
  const sources = new Map<string, string>()
  for (const file of jsonFiles('content/prefabs')) {
    readJson(`content/prefabs/${file}`, faults, (value) => {
      for (const [name, prefab] of Object.entries(value as PrefabTable)) {
        const former = sources.get(name)
        // On a duplicate the later file in sorted order wins, here and in `table`.
        if (former) faults.push(`the prefab "${name}" is in ${former} and in ${file}: rename one of them`)
        sources.set(name, file)
        table[name] = prefab
      }
    })
  }
  for (const [name, effect] of Object.entries(EFFECTS)) {
    const [prefab, node] = name.split('/') as [string, string | undefined]
    // An effect may stand for itself: without a prefab of that name it gets a bare root to sit on.
    table[prefab] ??= { file: false, root: { name: prefab } }
    const place = node ? find(table[prefab].root, node) : table[prefab].root
    if (place) place.effect = effect
    else faults.push(`the effect "${name}" has no such node: see ${sources.get(prefab)}`)
  }
  for (const [name, { file }] of Object.entries(table)) {
    if (file === existsSync(projectPath(`public/res/3d/${name}.glb`))) continue
    const [says, is] = file ? ['has a file', 'none'] : ['has no file', 'one']
    faults.push(`the prefab "${name}" ${says}, says ${sources.get(name)}, but there is ${is}`)
  }
  writeText('public/res/prefabs.json', JSON.stringify(table))
  return faults
}

/**
 * Depth first and the node itself before its kids, so the first match wins when names repeat.
 */
function find(node: NodeData, name: string): NodeData | undefined {
  if (node.name === name) return node
  for (const kid of node.kids ?? []) {
    const found = find(kid, name)
    if (found) return found
  }
}
