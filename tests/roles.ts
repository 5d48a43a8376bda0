import { CfgPath } from '../src/core/names/CfgPath'
import { CfgMgr } from '../src/data/tables/CfgMgr'
import type { NodeOptions } from '../src/engine/node/NodeHost'
import { type NodeRuntime, startNode } from '../src/engine/node/startNode'
import { GameMgr } from '../src/match/GameMgr'
import { makeGame } from '../src/start/startGame'
import type { GameViewMgr } from '../src/ui/hud/GameViewMgr'

export { RoleMatch } from './RoleMatch'

/** Takes every call and shows nothing. */
const noHud: GameViewMgr = new Proxy((() => {}) as never, { get: () => noHud, apply: () => noHud })

/** Starts the rules of the game with the real tables, up to where a match begins. */
export async function startRules(options?: NodeOptions): Promise<NodeRuntime> {
  const runtime = startNode(options)
  makeGame()
  await runtime.loader.load(Object.values(CfgPath).map((url) => ({ url, type: 'json' })))
  CfgMgr.instance.init()
  GameMgr.instance.gameViewMgr = noHud
  return runtime
}
