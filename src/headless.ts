import type { NodeOptions } from './engine/node/NodeHost'
import { type NodeRuntime, startNode } from './engine/node/startNode'
import { type Settings, startGame } from './start/startGame'

export interface HeadlessOptions extends NodeOptions {
  /** Size of the player's screen. */
  window?: { width: number; height: number }
  settings?: Settings
}

/** Starts the game without a screen. It goes on as `run` and `runUntil` let it. */
export function startHeadless({ window, settings, ...options }: HeadlessOptions = {}): NodeRuntime {
  const engine = startNode(options)
  if (window) engine.stage.resize(window.width, window.height)
  startGame(settings)
  return engine
}
