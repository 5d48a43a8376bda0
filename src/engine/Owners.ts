/** Whatever timers, tweens, waits and listeners belong to: a match, a role, an action, a screen. */
export type Owner = object

interface Scope {
  parent: Owner | null
  children: Set<Owner>
  endings: Set<() => void>
}

/**
 * The tree of owners. Ending an owner ends everything it holds and everything held below it; the
 * owner keeps its place in the tree and may hold new things afterwards.
 */
export class Owners {
  private readonly scopes = new WeakMap<Owner, Scope>()

  /** Puts `child` below `parent`: clearing the parent clears the child too. */
  adopt(parent: Owner, child: Owner): void {
    const scope = this.scopeOf(child)
    if (scope.parent === parent) return
    if (scope.parent) this.scopes.get(scope.parent)?.children.delete(child)
    scope.parent = parent
    this.scopeOf(parent).children.add(child)
  }

  /** Takes `child` out of the tree, so that its former parent no longer keeps it alive. */
  release(child: Owner): void {
    const scope = this.scopes.get(child)
    if (!scope?.parent) return
    this.scopes.get(scope.parent)?.children.delete(child)
    scope.parent = null
  }

  /** Calls `end` once when the owner is cleared; the answer takes that back. */
  onClear(owner: Owner, end: () => void): () => void {
    const { endings } = this.scopeOf(owner)
    endings.add(end)
    return () => endings.delete(end)
  }

  clear(owner: Owner): void {
    const scope = this.scopes.get(owner)
    if (!scope) return
    const endings = [...scope.endings]
    scope.endings.clear()
    for (const end of endings) end()
    for (const child of [...scope.children]) this.clear(child)
  }

  /** How many things the owner and everything below it still hold. */
  count(owner: Owner): number {
    const scope = this.scopes.get(owner)
    if (!scope) return 0
    let sum = scope.endings.size
    for (const child of scope.children) sum += this.count(child)
    return sum
  }

  private scopeOf(owner: Owner): Scope {
    let scope = this.scopes.get(owner)
    if (!scope) {
      scope = { parent: null, children: new Set(), endings: new Set() }
      this.scopes.set(owner, scope)
    }
    return scope
  }
}
