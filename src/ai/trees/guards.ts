import type { BTDataName } from '../../core/names/BTDataName'
import { NullCheckType } from '../framework/BTEnums'
import type { BTNode } from '../framework/BTNode'
import { BTNullCheck } from '../framework/BTPrecondition'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import type { BTWatch } from '../framework/BTWatch'

/** Something is ordered. */
export const ordered = (slot: BTDataName) => new BTNullCheck(slot, NullCheckType.NotNull)

/** A branch for as long as the watch before it sees a reason. */
export const during = (watch: BTWatch, ...branch: BTNode[]): BTNode[] => [
  watch,
  new BTPrioritySelector(watch, ...branch),
]
