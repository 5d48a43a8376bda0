import { Vector3 } from 'three'
import { GhostKingClip, RoleClip } from '../../core/names/ClipNames'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { setLocalEuler, worldPosition } from '../../engine/scene/transform'
import { GameMgr } from '../GameMgr'

/** A wraith is a thin thing: here it may be looked at. */
const SOLID = 0.9

const place = new Vector3()

/** From left to right: the player always stands in the middle. */
export function inRow<Ghost, Human>(
  isPlayerGhost: boolean,
  ghost: Ghost,
  humans: readonly Human[],
): (Ghost | Human | undefined)[] {
  const [first, second, third, fourth] = humans
  return isPlayerGhost ? [first, second, ghost, third, fourth] : [ghost, second, first, third, fourth]
}

/** Whatever became of them, those who have played stand on the landing as they came. */
export function fillPodium(isPlayerGhost: boolean): void {
  const { bossMonsterEntitys, mapMgr, monsterEntitys, playerCampEntitys } = GameMgr.instance
  const [boss] = bossMonsterEntitys
  for (const ghost of monsterEntitys) ghost.sp.visible = false
  const row = inRow(isPlayerGhost, boss, playerCampEntitys).filter((role) => role !== undefined)
  for (const [i, role] of row.entries()) {
    const spot = mapMgr.curMap.settlement_interface_slot.children[i]
    if (!spot) throw new Error('The podium is too short')
    role.sp.visible = true
    role.sp.position.copy(worldPosition(spot, place))
    setLocalEuler(role.sp, 0, 180, 0)
    engine.poses.cut(role.sp)
    role.changeMat('SourceMat')
    role.tweenVisibilityOwn(0, SOLID)
    const clip = role === boss ? GhostKingClip.idlestand_2 : RoleClip.idlestand_1
    role.playAni(CfgMgr.instance.getActionCfgById(clip), false, 0, false, true)
  }
}
