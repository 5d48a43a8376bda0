import type { BTDataName } from '../../core/names/BTDataName'
import { NullCheckType } from '../framework/BTEnums'
import { BTNullCheck } from '../framework/BTPrecondition'

/** Something is ordered. */
export const ordered = (slot: BTDataName) => new BTNullCheck(slot, NullCheckType.NotNull)
