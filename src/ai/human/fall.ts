import { Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { PropKind } from '../../core/names/MatchEnums'
import { engine } from '../../engine/engine'
import { dropTargets } from '../../entity/memory/claims'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { JewelProp } from '../../entity/things/JewelProp'
import type { PropEntity } from '../../entity/things/PropEntity'
import { recoverNode } from '../../entity/things/recoverNode'
import { GameMgr } from '../../match/GameMgr'

/** Props fall so far to a side at most. */
const SCATTER = 0.5
/** Jewels that the match counts as still to be found. */
const MOST_JEWELS = 4

const place = new Vector3()

/** A human goes down, once each time his health runs out. */
export function fall(role: RoleEntity): void {
  const { stateSystem } = role
  if (stateSystem.hasFallen) return
  stateSystem.hasFallen = true
  letGo(role)
  EventMgr.instance.event(EventName.RoleFallDown, role)
}

/** He leaves what he was after to others, and loses what he carries and what strengthens him. A bot keeps its props. */
export function letGo(role: RoleEntity): void {
  const { attrSystem, isMainRole, propSystem, sp, stateSystem } = role
  dropTargets(role)
  if (role.exploreKeepSp) recoverNode(role.exploreKeepSp)
  role.exploreKeepSp = null
  stateSystem.isExploring = stateSystem.isSneak = false
  attrSystem.removeBuffCollapse()
  const { position } = sp
  while (propSystem.jewelNum > 0) drop(propSystem.removeJewel(), position)
  if (!isMainRole) return
  GameMgr.instance.keyBoardInput.click_SneakBtn = false
  GameMgr.instance.gameViewMgr.setSneakImg(false)
  for (let prop = propSystem.removeProp(); prop; prop = propSystem.removeProp()) {
    drop(prop, place.set(position.x + aside(), position.y, position.z + aside()))
  }
  GameMgr.instance.gameViewMgr.updatePropBox(propSystem.suitPropEntitys)
}

const aside = () => (engine.chance.next() * 2 - 1) * SCATTER

/** It lies there for anybody. */
function drop(item: PropEntity | null, spot: Vector3): void {
  if (!item) return
  const match = GameMgr.instance
  const lying = item instanceof JewelProp && item.sp ? item : makeVisible(item)
  lying.unBindOwener()
  if (lying.sp) match.mapMgr.curMap.scene3d.add(lying.sp)
  lying.dropAt(spot)
  if (!match.jewels.includes(lying)) match.jewels.push(lying)
  if (item.type === PropKind.Jewel) match.hasJewNum = Math.min(match.hasJewNum + 1, MOST_JEWELS)
  else match.reduceProp(item.cfg.id, 1)
}

/** What was brought into the match has no body yet. */
function makeVisible(item: PropEntity): JewelProp {
  const { cfg, nomorskillData, skillData, type } = item
  const sp = GameMgr.instance.mapMgr.getPropModel(cfg.id)
  return Object.assign(new JewelProp(), { cfg, nomorskillData, skillData, type, sp })
}
