import type { Object3D } from 'three'
import { engine } from '../engine'
import type { Phase } from '../GameTimer'
import { attachComponent, type ComponentClass, componentOf, detachComponent, isActive } from './components'

/** A piece of behaviour that lives on a node. */
export abstract class Script {
  /** When in a tick it is updated. */
  static readonly phase: Phase = 'camera'

  /** While false, `onUpdate` rests. It rests as well while the node is not active. */
  enabled = true
  /** The node it lives on. */
  owner!: Object3D

  onAwake(): void {}
  /** Every tick. */
  onUpdate(): void {}
  onDestroy(): void {}
}

/** Holds the update loop, so that a script may clear its own timers and live on. */
class ScriptLoop {
  constructor(readonly script: Script) {}

  run(): void {
    const { script } = this
    if (script.enabled && isActive(script.owner)) script.onUpdate()
  }
}

const loops = new WeakMap<Script, ScriptLoop>()

type ScriptClass<T extends Script> = (new () => T) & { readonly phase: Phase }

export function addScript<T extends Script>(node: Object3D, type: ScriptClass<T>): T {
  const script = new type()
  script.owner = node
  attachComponent(node, script)
  script.onAwake()
  if (type.prototype.onUpdate !== Script.prototype.onUpdate) {
    const loop = new ScriptLoop(script)
    loops.set(script, loop)
    engine.timer.frameLoop(1, loop, loop.run, [], type.phase)
  }
  return script
}

/** The node's own script of that class. */
export function getScript<T extends Script>(node: Object3D, type: ComponentClass<T>): T | null {
  return componentOf(node, type)
}

/** Ends the node's script of that class with its timers. */
export function removeScript(node: Object3D, type: ComponentClass<Script>): void {
  const script = componentOf(node, type)
  if (!script) return
  detachComponent(node, script)
  const loop = loops.get(script)
  if (loop) engine.owners.clear(loop)
  engine.owners.clear(script)
  script.onDestroy()
}
