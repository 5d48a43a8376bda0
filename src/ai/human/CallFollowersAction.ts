/*
 * Plays the calling clip and, when its length has passed, starts KeyMgr with the humans and the
 * map that were current on entering.
 */
import { RoleClip } from '../../core/names/ClipNames'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { GameMgr } from '../../match/GameMgr'
import { KeyMgr } from '../../match/keys/KeyMgr'
import { BTAction } from '../framework/BTAction'

/** The player's human calls the key spirits. They come, whatever becomes of the call. */
export class CallFollowersAction extends BTAction {
  override enter(): void {
    const { entity } = this
    const { mapMgr, match, playerCampEntitys } = GameMgr.instance
    const clip = CfgMgr.instance.getActionCfgById(RoleClip.seal_1)
    entity.playAni(clip, true)
    // The timer is registered for the match and not for this action, and exit does not cancel it.
    engine.timer.once(entity.lengthOf(clip.name), match, () => {
      entity.stateSystem.isCallFlider = false
      KeyMgr.instance.Init(playerCampEntitys, mapMgr)
      KeyMgr.instance.setChcek(true)
      entity.resetAniName()
    })
  }

  override exit(): void {
    this.entity.stateSystem.isCallFlider = false
  }
}
