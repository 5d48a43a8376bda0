import type { Object3D } from 'three'

/** Colliders, animators and scripts hang on nodes as components, at most one of each class. */
// biome-ignore lint/suspicious/noExplicitAny: components are found by class, whatever that class takes
export type ComponentClass<T extends object = object> = abstract new (...args: any[]) => T

const components = new WeakMap<Object3D, object[]>()

export function componentsOf(node: Object3D): readonly object[] {
  return components.get(node) ?? []
}

/** The node's own component of that class. */
export function componentOf<T extends object>(node: Object3D, type: ComponentClass<T>): T | null {
  const own = components.get(node)
  if (own) for (const component of own) if (component instanceof type) return component as T
  return null
}

/** The first component of that class at or below a node, parents before children. */
export function findComponent<T extends object>(node: Object3D, type: ComponentClass<T>): T | null {
  const own = componentOf(node, type)
  if (own) return own
  for (const child of node.children) {
    const found = findComponent(child, type)
    if (found) return found
  }
  return null
}

export function attachComponent(node: Object3D, component: object): void {
  const own = components.get(node)
  if (own) own.push(component)
  else components.set(node, [component])
}

export function detachComponent(node: Object3D, component: object): void {
  const own = components.get(node)
  const at = own ? own.indexOf(component) : -1
  if (at >= 0) own?.splice(at, 1)
}

/** Whether a node is shown: it and everything above it is active. */
export function isActive(node: Object3D): boolean {
  for (let at: Object3D | null = node; at; at = at.parent) if (!at.visible) return false
  return true
}
