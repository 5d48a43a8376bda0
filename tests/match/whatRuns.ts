import type { BTNode } from '../../src/ai/framework/BTNode'
import { BTComposite } from '../../src/ai/framework/BTNode'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'

/** The leaf of its tree that the role carries out now; "" for none. */
export function whatRuns({ bttree }: RoleEntity): string {
  let node: BTNode | null = bttree._root
  while (node instanceof BTComposite) node = node.getActiveChild()
  return node?.constructor.name ?? ''
}
