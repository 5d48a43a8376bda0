import type { Object3D } from 'three'
import { engine } from '../../engine/engine'

/** Gives a model or an effect back to the pool, where it rests under its own name. What it waited for ends. */
export function recoverNode(node: Object3D): void {
  node.visible = false
  node.removeFromParent()
  engine.poses.untrack(node)
  engine.owners.clear(node)
  engine.owners.release(node)
  if (node.name) engine.pool.give(node.name, node)
}
