import { callSafely, type ReportError } from './callSafely'

/** Whatever timers, tweens, waits and listeners belong to: a match, a role, an action, a screen. */
export type Owner = object

/** Something that ends with its owner. */
export interface Holding {
  end(): void
}

interface Scope {
  parent: Owner | null
  /** Those below it that hold something, themselves or below them: who is done is not kept alive. */
  children: Set<Owner>
  holdings: Set<Holding>
}

/**
 * The tree of owners. Clearing an owner ends everything it holds and everything held below it; the
 * owner keeps its place in the tree and may hold new things afterwards.
 */
export class Owners {
  private readonly scopes = new WeakMap<Owner, Scope>()

  constructor(private readonly report: ReportError) {}

  /** Puts `child` below `parent`: clearing the parent clears the child too. */
  adopt(parent: Owner, child: Owner): void {
    for (let above: Owner | null = parent; above; above = this.scopes.get(above)?.parent ?? null) {
      if (above === child) throw new Error('An owner cannot belong to what belongs to it')
    }
    this.release(child)
    this.scopeOf(child).parent = parent
    if (this.isBusy(child)) this.link(child)
  }

  /** Takes `child` out of the tree. */
  release(child: Owner): void {
    const scope = this.scopes.get(child)
    if (!scope?.parent) return
    this.unlink(child, scope.parent)
    scope.parent = null
  }

  hold(owner: Owner, holding: Holding): void {
    this.scopeOf(owner).holdings.add(holding)
    this.link(owner)
  }

  /** For what is over by itself. */
  drop(owner: Owner, holding: Holding): void {
    if (this.scopes.get(owner)?.holdings.delete(holding)) this.leaveIfIdle(owner)
  }

  /** Calls `end` once when the owner is cleared; the answer takes that back. */
  onClear(owner: Owner, end: () => void): () => void {
    const holding = { end }
    this.hold(owner, holding)
    return () => this.drop(owner, holding)
  }

  clear(owner: Owner): void {
    const scope = this.scopes.get(owner)
    if (!scope) return
    // An ending may end other things of the same owner or give it new ones, and those stay.
    for (const holding of [...scope.holdings]) {
      if (scope.holdings.delete(holding)) callSafely(this.report, owner, () => holding.end())
    }
    for (const child of [...scope.children]) {
      if (scope.children.has(child)) this.clear(child)
    }
    this.leaveIfIdle(owner)
  }

  /** How many things the owner and everything below it still hold. */
  count(owner: Owner): number {
    const scope = this.scopes.get(owner)
    if (!scope) return 0
    let sum = scope.holdings.size
    for (const child of scope.children) sum += this.count(child)
    return sum
  }

  private isBusy(owner: Owner): boolean {
    const scope = this.scopes.get(owner)
    return scope !== undefined && scope.holdings.size + scope.children.size > 0
  }

  /** All above learn that there is something to clear. */
  private link(owner: Owner): void {
    const parent = this.scopes.get(owner)?.parent
    if (!parent) return
    const { children } = this.scopeOf(parent)
    if (children.has(owner)) return
    children.add(owner)
    this.link(parent)
  }

  private unlink(owner: Owner, parent: Owner): void {
    if (this.scopes.get(parent)?.children.delete(owner)) this.leaveIfIdle(parent)
  }

  private leaveIfIdle(owner: Owner): void {
    const parent = this.scopes.get(owner)?.parent
    if (parent && !this.isBusy(owner)) this.unlink(owner, parent)
  }

  private scopeOf(owner: Owner): Scope {
    let scope = this.scopes.get(owner)
    if (!scope) {
      scope = { parent: null, children: new Set(), holdings: new Set() }
      this.scopes.set(owner, scope)
    }
    return scope
  }
}
