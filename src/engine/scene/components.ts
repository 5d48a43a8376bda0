import type { Object3D } from 'three'

/** What hangs on a node: its collider, its animator, its scripts. */
export interface Component {
  /** Called when it was taken off its node. */
  onRemove(): void
}

// biome-ignore lint/suspicious/noExplicitAny: components are found by class, whatever that class takes
export type ComponentClass<T extends Component> = abstract new (...args: any[]) => T

const components = new WeakMap<Object3D, Component[]>()

/** The node's own component of that class. */
export function componentOf<T extends Component>(node: Object3D, type: ComponentClass<T>): T | null {
  const own = components.get(node)
  if (own) for (const component of own) if (component instanceof type) return component
  return null
}

/** The first component of that class at or below a node, a child's whole tree before the next child. */
export function findComponent<T extends Component>(node: Object3D, type: ComponentClass<T>): T | null {
  const own = componentOf(node, type)
  if (own) return own
  for (const child of node.children) {
    const found = findComponent(child, type)
    if (found) return found
  }
  return null
}

export function attachComponent(node: Object3D, component: Component): void {
  const own = components.get(node)
  if (own) own.push(component)
  else components.set(node, [component])
}

/** Ends the node's own component of that class. */
export function removeComponent(node: Object3D, type: ComponentClass<Component>): void {
  const component = componentOf(node, type)
  if (!component) return
  const own = components.get(node) as Component[]
  own.splice(own.indexOf(component), 1)
  component.onRemove()
}

export function removeAllComponents(node: Object3D): void {
  const own = components.get(node)
  components.delete(node)
  if (own) for (const component of own) component.onRemove()
}

/** Whether a node is shown: it and everything above it is active. */
export function isActive(node: Object3D): boolean {
  for (let at: Object3D | null = node; at; at = at.parent) if (!at.visible) return false
  return true
}
