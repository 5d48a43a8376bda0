import type { ClaimedSlot } from '../../entity/memory/claims'
import { setTarget, take } from '../../entity/memory/claims'
import type { MState } from '../../entity/memory/MState'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'

/** Why a tap is not obeyed, and what the player is told; nothing when he sees it himself. */
export type Refusal = readonly [holds: boolean, tip?: string]

/** True when a reason holds. He is told the first one. */
export function refuse(...reasons: readonly Refusal[]): boolean {
  const reason = reasons.find(([holds]) => holds)
  if (reason?.[1]) GameMgr.instance.gameViewMgr.showRefusal(reason[1])
  return reason !== undefined
}

/** Sends a role to a thing, which is its own until it is done. */
export function sendTo<Thing extends object>(
  role: RoleEntity,
  slot: ClaimedSlot,
  record: MState<Thing>,
): void {
  take(role, record)
  setTarget(role, slot, record.entity as never)
}
