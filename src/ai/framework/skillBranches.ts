/*
 * Builds the parts of a behaviour tree that depend on skill ids. Both exported functions go
 * through leaves, which makes a guarded action for each id whose class is registered. Releases
 * come back as a flat list for the caller to attach, while hit reactions sit under a selector
 * behind a shared interrupt step.
 */
import { engine } from '../../engine/engine'
import type { BTAction } from './BTAction'
import type { BTGuard, BTNode } from './BTNode'
import { BTPrioritySelector } from './BTPrioritySelector'
import { BTSequence } from './BTSequence'
import { HitInterruptAction } from './HitInterruptAction'
import { BeAttackedCondition, BeAttackSkillCondition } from './RoleConditions'
import { SkillSelectCheck } from './SkillSelectCheck'

/** The releases of these skills. Ids that are data only have none. */
export function releaseLeaves(
  ids: readonly number[],
  guardOf: (id: number) => BTGuard = (id) => new SkillSelectCheck(id),
  kind = 'ReleaseSkill',
): BTNode[] {
  return leaves(kind, ids, guardOf)
}

/** What a role does that one of these skills hits. */
export function hitBranch(ids: readonly number[]): BTNode {
  const reactions = new BTPrioritySelector()
  for (const leaf of leaves('BeHitAction', ids, (id) => new BeAttackSkillCondition(id))) {
    reactions.addChild(leaf)
  }
  const branch = new BTSequence(new BeAttackedCondition())
  branch.addChild(new HitInterruptAction())
  branch.addChild(reactions)
  return branch
}

function leaves(prefix: string, ids: readonly number[], guardOf: (id: number) => BTGuard): BTNode[] {
  return ids.flatMap((id) => {
    const Leaf = engine.classes.find<new (guard: BTGuard, skillId: number) => BTAction>(prefix + id)
    // Prefix ReleaseSkill and id 200201 look for ReleaseSkill200201; without such a class the
    // empty array vanishes in flatMap.
    return Leaf ? [new Leaf(guardOf(id), id)] : []
  })
}
