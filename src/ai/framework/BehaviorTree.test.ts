/*
 * Drives small trees frame by frame and compares the log of what their actions did, in order.
 * `frame` names the conditions that hold, updates the tree once and joins what its steps logged:
 * `+a` for entering, `a` for executing, `-a` for exiting. The open names and the log are shared,
 * so entries of two trees in one test mix. The last test needs no frames and asks conditions and
 * the blackboard directly.
 */
import { beforeEach, expect, test } from 'vitest'
import type { BTDataName } from '../../core/names/BTDataName'
import { BehaviorTree } from './BehaviorTree'
import { BTAction } from './BTAction'
import { BTLogic, BTStatus } from './BTEnums'
import { BTPrecondition, BTPreconditionGroup, BTValuePrecondition } from './BTPrecondition'
import { BTPrioritySelector } from './BTPrioritySelector'
import { BTSequence } from './BTSequence'

const { Running, Success, Fail } = BTStatus

let log: string[]
beforeEach(() => {
  log = []
})

/** Holds while its name is among the open ones. */
const open = new Set<string>()
class Open extends BTPrecondition {
  constructor(private readonly name: string) {
    super()
  }

  override check(): boolean {
    return open.has(this.name)
  }
}

/**
 * A scripted action: each execution hands out the next result, and `Running` once the list is used
 * up. `onExecute` runs before the name is logged, so whatever it causes stands ahead of the name.
 */
class Step extends BTAction {
  onEnter = () => {}
  onExecute = () => {}

  constructor(
    private readonly name: string,
    private readonly results: BTStatus[] = [],
  ) {
    super(new Open(name))
  }

  override enter(): void {
    log.push(`+${this.name}`)
    this.onEnter()
  }

  override execute(): BTStatus {
    this.onExecute()
    log.push(this.name)
    return this.results.shift() ?? Running
  }

  override exit(): void {
    log.push(`-${this.name}`)
  }
}

function treeOf(...nodes: (Step | BTSequence | BTPrioritySelector)[]): BehaviorTree {
  const tree = new BehaviorTree()
  tree._root = new BTPrioritySelector()
  for (const node of nodes) tree._root.addChild(node)
  // Activation comes last: it reaches only children already added, and a node that is not active
  // never evaluates to true. With `SelfEntity` unfilled, the steps do without the engine.
  tree.activate()
  return tree
}

/** What one frame does. */
function frame(tree: BehaviorTree, ...names: string[]): string {
  open.clear()
  for (const name of names) open.add(name)
  log.length = 0
  tree.update()
  return log.join(' ')
}

test('a branch of higher priority ends the running one in the frame in which it takes over', () => {
  const inner = new BTPrioritySelector(new Open('inner'))
  inner.addChild(new Step('b'))
  const tree = treeOf(new Step('a'), inner, new Step('c'))
  expect(frame(tree, 'c')).toBe('+c c')
  // `c` is left while the selector evaluates, `b` is entered only in the tick that follows, hence
  // `-c` first.
  expect(frame(tree, 'inner', 'b', 'c')).toBe('-c +b b')
  expect(frame(tree, 'a', 'inner', 'b')).toBe('-b +a a')
  expect(frame(tree)).toBe('-a')
  expect(frame(tree)).toBe('')
  expect(frame(tree, 'a')).toBe('+a a')
})

test('an action that ends at once runs anew in every frame in which it may', () => {
  const tree = treeOf(new Step('a', [Success, Fail, Success]))
  for (let i = 0; i < 3; i++) expect(frame(tree, 'a')).toBe('+a a -a')
})

test('a sequence goes on after success and failure alike, and asks only the running child', () => {
  // One node at two places has one state and one result list: `Running` and `Fail` are used up at
  // the first place, `Success` at the second, where it is entered anew.
  const twice = new Step('a', [Running, Fail, Success])
  const last = new Step('b', [Running, Fail])
  const sequence = new BTSequence(new Open('sequence'))
  for (const child of [twice, twice, last]) sequence.addChild(child)
  const tree = treeOf(sequence, new Step('idle'))

  expect(frame(tree, 'sequence', 'b', 'idle')).toBe('+idle idle')
  expect(frame(tree, 'sequence', 'a')).toBe('-idle +a a')
  expect(frame(tree, 'sequence', 'a')).toBe('a -a')
  expect(frame(tree, 'sequence', 'a')).toBe('+a a -a')
  expect(frame(tree, 'sequence', 'b')).toBe('+b b')
  expect(frame(tree, 'sequence', 'b', 'idle')).toBe('b -b')
  expect(frame(tree, 'sequence', 'b', 'idle')).toBe('+idle idle')

  // The results of `a` are used up by now, so it keeps running. In the next frame its own
  // condition still holds but the sequence's does not, which is enough to end it.
  frame(tree, 'sequence', 'a')
  expect(frame(tree, 'a', 'idle')).toBe('-a +idle idle')
})

test('a reset waits for the end of its own tree, and of no other', () => {
  const step = new Step('a')
  const other = treeOf(new Step('a'))
  const tree = treeOf(step, new Step('b'))
  frame(other, 'a')

  // A reset of the tree at work is put off to the end of its frame, one of the idle tree happens
  // at once: the first `-a` is the other tree's, the last this one's.
  step.onEnter = () => tree.reset()
  step.onExecute = () => other.reset()
  expect(frame(tree, 'a')).toBe('+a -a a -a')
  step.onEnter = () => {}
  step.onExecute = () => {}
  expect(frame(tree, 'a')).toBe('+a a')
  expect(frame(tree, 'a')).toBe('a')

  tree.reset()
  tree.reset()
  expect(log).toEqual(['a', '-a'])
})

test('an action ended inside its own start goes no further', () => {
  const step = new Step('a')
  const tree = treeOf(step)
  step.onEnter = () => step.clear()
  expect(frame(tree, 'a')).toBe('+a -a')
  step.onEnter = () => {}
  step.onExecute = () => step.clear()
  expect(frame(tree, 'a')).toBe('+a -a a')
})

test('an error in a node does not keep the tree from a reset', () => {
  const step = new Step('a')
  const tree = treeOf(step)
  // The error comes before the name is logged, so there is no `a`; the `finally` in `update` still
  // carries out the reset that is due.
  step.onExecute = () => {
    tree.reset()
    throw new Error('broken')
  }
  expect(() => frame(tree, 'a')).toThrow('broken')
  expect(log).toEqual(['+a', '-a'])
})

test('conditions read a slot that nobody filled as null, which is not false', () => {
  const tree = new BehaviorTree()
  const flag = 'ArriveAtTargetTreasure'
  tree.database.setData(flag, false)
  const holds = (name: BTDataName, value: unknown) => {
    const condition = new BTValuePrecondition(name, value as null)
    condition.activate(tree.database)
    condition.activate(tree.database)
    return condition.tick() === Success
  }
  expect(tree.database.getDataByName('TreatTarget')).toBeNull()
  // The comparison is loose: `false == 0` holds, `null == false` does not.
  expect([
    holds(flag, false),
    holds(flag, 0),
    holds(flag, true),
    holds('PickProp', false),
    holds('PickProp', null),
  ]).toEqual([true, true, false, false, true])
  const group = (logic: BTLogic, ...values: boolean[]) => {
    const members = values.map((value) => new BTValuePrecondition(flag, value))
    const condition = new BTPreconditionGroup(logic, ...members)
    condition.activate(tree.database)
    return condition.check()
  }
  // The flag is false.
  expect([group(BTLogic.And), group(BTLogic.And, false, false), group(BTLogic.And, false, true)]).toEqual([
    true,
    true,
    false,
  ])
  expect([group(BTLogic.Or), group(BTLogic.Or, true, false)]).toEqual([false, true])
  // Reading by name makes no slot, so `TreatTarget` took none: the reset has 0, the flag 1, and
  // `PickProp` got 2 when its condition was activated.
  expect([tree.resetId, tree.database.getDataId(flag), tree.database.getDataId('PickProp')]).toEqual([
    0, 1, 2,
  ])
})
