/*
 * Turns a human into a ghost on the boss's side in the middle of a match. The boss first takes
 * over what the human knew of the pedestals; then a new role is built from the human's record and
 * put where he stands. It stays paused until its rising clip has been awaited, and only then does
 * it act.
 */
import { smallGhostTree } from '../../ai/trees/smallGhostTree'
import { playNear } from '../../combat/playNear'
import { GhostClip, RoleClip } from '../../core/names/ClipNames'
import { GameTip } from '../../core/names/HudTexts'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SkinMonsterCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { MachineState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../GameMgr'
import { makeRoles } from './makeRoles'
import { puppetRecord } from './records'

/** Humans whom the boss has taken over rise as ghosts. One match. */
export class Puppets {
  private readonly turned = new Set<RoleEntity>()

  raise(human: RoleEntity): void {
    const { bossMonsterEntitys, mapMgr, monsterDatas } = GameMgr.instance
    const [boss] = bossMonsterEntitys
    // A second call for the same human changes nothing, so he adds to the boss's counters once.
    if (!boss || this.turned.has(human)) return
    this.turned.add(human)
    tellBoss(boss, human)
    boss.gameInfo.changePlayerNum++
    boss.gameInfo.killPlayerNum++

    const data = puppetRecord(human.roleData)
    // With three records already there, push returns 4 and the index is 3: its own place in the
    // list.
    data.index = monsterDatas.push(data) - 1
    const patrolKeys = mapMgr.curMap.sceneCfg.patrolPointSmallKey
    const [puppet] = makeRoles([{ data, tree: smallGhostTree, patrolKeys }]) as [RoleEntity]
    // makeRoles leaves the body at its born position, so this has to come after it.
    puppet.sp.position.copy(human.sp.position)
    engine.poses.cut(puppet.sp)
    puppet.setPause(true)
    engine.timer.sequence(puppet, () => rise(puppet))
    if (human.isMainRole) mapMgr.cameraScript.followRole(puppet.sp)
    if (boss.isMainRole) GameMgr.instance.showGameTip(GameTip.Possessed)
  }
}

/** The ghost learns which pedestals the human knew. */
function tellBoss(boss: RoleEntity, human: RoleEntity): void {
  for (const record of GameMgr.instance.machineMStates) {
    const isSeen = human.isMainRole && record.entity.state === MachineState.triggered
    // A pedestal missing from the human's memory leaves the boss's own entry as it was.
    const known = isSeen ? record : human.memorySystem.selfMachineMState[record._index]
    if (known) boss.memorySystem.selfMachineMState[record._index] = known.clone()
  }
}

async function rise(puppet: RoleEntity): Promise<void> {
  const clip = (key: string) => CfgMgr.instance.getActionCfgById(key)
  playNear(puppet, (puppet.roleData.skinCfg as SkinMonsterCfg).appearanceSound)
  await puppet.playAni(clip(RoleClip.turning_1), true, 0, true, true)
  puppet.playAni(clip(GhostClip.ghostshamble_1), false, 0, false, true)
  puppet.setPause(false)
}
