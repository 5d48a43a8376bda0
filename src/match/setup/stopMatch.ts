import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { GameState } from '../../core/names/MatchEnums'
import { SoundMgr } from '../../core/SoundMgr'
import { UIMgr } from '../../core/screen/UIMgr'
import { ViewTable } from '../../core/screen/ViewTable'
import { engine } from '../../engine/engine'
import { cameraOf } from '../../world/BaseMap'
import { GameMgr } from '../GameMgr'
import { KeyMgr } from '../keys/KeyMgr'
import { endEffects } from './makePortal'
import { stopWorld } from './world'

/** An ending begins: nobody acts any more, what was begun is broken off, and nothing lies over the picture. */
export function stopForEnding(): void {
  const { allEntitys, gameViewMgr, mapMgr } = GameMgr.instance
  UIMgr.closeAllExcept(ViewTable.GameView)
  for (const role of allEntitys) {
    role.attrSystem.removeAllBuff()
    role.bttree.reset()
    role.setPause(true)
  }
  mapMgr.resetCameraMaskAni()
  KeyMgr.instance.clearKeys()
  stopWorld()
  gameViewMgr.hideAll()
}

/** The match is over: its roles rest, its things are put away, and the podium is seen. */
export function clearStage(): void {
  const match = GameMgr.instance
  const { allEntitys, bossMonsterEntitys, canControlDoor, jewels, machines, mapMgr, treasureBoxs } = match
  const { curMap } = mapMgr
  match.gameViewMgr.setTips(false)
  EventMgr.instance.event(EventName.GAME_SOUND_STOP)
  KeyMgr.instance.clearKeys()
  for (const role of allEntitys) {
    role.memorySystem?.stopCheckTarget()
    role.memorySystem?.removeTime()
    role.attrSystem.removeAllBuff()
    role.bttree.reset()
    role.setPause(true)
  }
  for (const boss of bossMonsterEntitys) {
    boss.resetVisibility()
    boss.sp.visible = true
  }
  for (const door of canControlDoor) door.initFromSp()
  for (const { sp } of [...machines, ...jewels, ...treasureBoxs]) if (sp) sp.visible = false
  for (const node of [...endEffects(), curMap.portal, curMap.ef_pattern_start]) node.visible = false
  curMap.changeToCamera(cameraOf(curMap.settlement_interface_slot))
}

/** The player leaves, wherever the match is: nothing of it goes on. */
export function leaveMatch(): void {
  const match = GameMgr.instance
  engine.owners.clear(match.match)
  // With its result the menus' music has begun.
  if (match.curPhase.isValue(GameState.InGame)) {
    match.curPhase.value = GameState.end
    SoundMgr.instance.stopBGM()
  }
  engine.host.sound.stopAllSounds()
  stopWorld()
  match.gameViewMgr.hideAll()
  match.resetMatch()
  match.mapMgr.curMap.removeFromView()
}
