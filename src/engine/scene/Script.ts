import type { Object3D } from 'three'
import { engine } from '../engine'
import type { Phase } from '../GameTimer'
import { attachComponent, type Component, componentOf, isActive, removeComponent } from './components'

/** A piece of behaviour that lives on a node. */
export abstract class Script implements Component {
  /** When in a tick it is updated. */
  static readonly phase: Phase = 'camera'

  /** While false, `onUpdate` rests, as it does while the node is not active. */
  enabled = true
  /** The node it lives on. */
  owner!: Object3D
  /** Holds the update loop, so that a script may clear its own timers and go on. */
  readonly #loop = new ScriptLoop(this)

  onAwake(): void {}
  /** Every tick. */
  onUpdate(): void {}
  onDestroy(): void {}

  start(phase: Phase): void {
    this.onAwake()
    if (this.onUpdate !== Script.prototype.onUpdate) {
      engine.timer.frameLoop(1, this.#loop, this.#loop.run, [], phase)
    }
  }

  onRemove(): void {
    engine.owners.clear(this.#loop)
    engine.owners.clear(this)
    this.onDestroy()
  }
}

class ScriptLoop {
  constructor(readonly script: Script) {}

  run(): void {
    const { script } = this
    if (script.enabled && isActive(script.owner)) script.onUpdate()
  }
}

export type ScriptClass<T extends Script> = (new () => T) & { readonly phase: Phase }

export function addScript<T extends Script>(node: Object3D, type: ScriptClass<T>): T {
  const script = new type()
  script.owner = node
  attachComponent(node, script)
  script.start(type.phase)
  return script
}

/** The node's own script of that class. */
export function getScript<T extends Script>(node: Object3D, type: ScriptClass<T>): T | null {
  return componentOf(node, type)
}

/** Ends the node's script of that class with its timers. */
export function removeScript(node: Object3D, type: ScriptClass<Script>): void {
  removeComponent(node, type)
}
