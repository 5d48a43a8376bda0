/*
 * Starts the looping idle clip on entry and leaves everything else to BTAction.
 */
import { RoleClip } from '../../core/names/ClipNames'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { BTAction } from '../framework/BTAction'

/** Waits in place. */
export class PlayClipAction extends BTAction {
  override enter(): void {
    this.entity.playAni(CfgMgr.instance.getActionCfgById(RoleClip.idlestand_1), true)
  }
}
