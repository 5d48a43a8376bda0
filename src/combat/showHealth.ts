/*
 * Brings a role's present health to the screen, by an event for a human and directly on the head
 * bar for a boss; other types show nothing.
 */
import { EventMgr } from '../core/EventMgr'
import { EventName } from '../core/names/EventName'
import { EntityType } from '../core/names/MatchEnums'
import type { RoleEntity } from '../entity/role/RoleEntity'
import { GameMgr } from '../match/GameMgr'

export function showHealth(role: RoleEntity): void {
  const { HP, MaxHP, type } = role.roleData
  if (type === EntityType.Player) EventMgr.instance.event(EventName.UpdateHeadIcon, role)
  else if (type === EntityType.Boss) GameMgr.instance.gameViewMgr.setBossHeadhp(HP, MaxHP)
}
