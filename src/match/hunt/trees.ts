/*
 * Maps each type of role to the functions that build its behaviour tree, one for the player and
 * one for a bot. Small ghosts and puppets have the same tree in both places.
 */
import type { BTPrioritySelector } from '../../ai/framework/BTPrioritySelector'
import { botBossTree } from '../../ai/trees/botBossTree'
import { botHumanTree } from '../../ai/trees/botHumanTree'
import { playerGhostTree } from '../../ai/trees/playerGhostTree'
import { playerHumanTree } from '../../ai/trees/playerHumanTree'
import { smallGhostTree } from '../../ai/trees/smallGhostTree'
import { EntityType } from '../../core/names/MatchEnums'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'

type Tree = (role: RoleEntity) => BTPrioritySelector

/** Who steers a role chooses its tree. */
export const TREES: Readonly<Record<EntityType, { player: Tree; bot: Tree }>> = {
  [EntityType.Player]: { player: playerHumanTree, bot: botHumanTree },
  [EntityType.Boss]: {
    player: playerGhostTree,
    // The areas are read when the tree is built, not when this module loads. layOutSouls replaces
    // that array, so it has to run first.
    bot: () => botBossTree(GameMgr.instance.boxGroupDatas),
  },
  [EntityType.Monster]: { player: smallGhostTree, bot: smallGhostTree },
  [EntityType.Puppet]: { player: smallGhostTree, bot: smallGhostTree },
}
