import { CfgPath } from '../src/core/names/CfgPath'
import { CfgMgr } from '../src/data/tables/CfgMgr'
import type { TableName } from '../src/data/tables/Tables'
import { type NodeRuntime, startNode } from '../src/engine/node/startNode'
import { makeGame } from '../src/start/startGame'

/** For tests: starts the game, up to its first screen, with small tables of their own, the others being empty. */
export function startWithTables(
  tables: Partial<Record<TableName, object>>,
  options?: Parameters<typeof startNode>[0],
): NodeRuntime {
  const runtime = startNode(options)
  const files = new Map<string, object>()
  for (const [key, path] of Object.entries(CfgPath)) files.set(path, tables[key as TableName] ?? {})
  runtime.loader.getRes = <T>(url: string) => files.get(url) as T | undefined
  makeGame()
  CfgMgr.instance.init()
  return runtime
}
