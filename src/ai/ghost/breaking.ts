/*
 * Two orders of the player's ghost are carried out here, each as an action of its behaviour tree.
 * Breaking a door leaves the approach and timing to the door ritual and supplies the clip, the new
 * state, the price and the burst. Passing a wall hands the movement to a WallPass, which is begun
 * on entering, updated in each tick and ended on leaving.
 */
import { WallPass } from '../../combat/WallPass'
import { GhostAnimCfg } from '../../core/names/AnimCfg'
import { News } from '../../core/names/HudTexts'
import { SkillId } from '../../core/names/Ids'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import { DoorState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../../match/GameMgr'
import { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { MainRoleAction } from '../framework/MainRoleAction'
import { DoorRitualAction } from '../rituals/DoorRitualAction'

// How the player's ghost gets through what is in its way.

const DOOR_PRICE = 1
/** A blow bursts on it, at the height of the bolt. */
const BURST = 'er_2002_attack_hit_01'
const BURST_MS = 1000
const BOLT = 1.1
const PASS_MS = 200

/** Breaks a closed door for good. */
export class BreakDoorAction extends DoorRitualAction {
  constructor(precondition: BTGuard | null = null) {
    super(precondition, {
      clip: GhostAnimCfg.attack1,
      // Only a closed door is destroyed; one in another state, such as open, keeps it.
      next: (state) => (state === DoorState.close ? DoorState.destroy : state),
    })
  }

  protected override onMoved({ checkPos }: BaseCanConTrolDoorEntity): void {
    GameMgr.instance.reducebadKarma(this.entity, -DOOR_PRICE)
    // The position is cloned because setY changes a vector in place; otherwise each blow would
    // lift the door's own checkPos by 1.1.
    void GameMgr.instance.mapMgr.showEffectForTime(BURST, checkPos.clone().setY(checkPos.y + BOLT), BURST_MS)
  }
}

/** Goes straight ahead through a wall, if there is ground behind it. */
export class ThroughWallAction extends MainRoleAction {
  private readonly pass = new WallPass()

  override enter(): void {
    const reach = CfgMgr.instance.getGlobalCfg().WallPierceTriggerMaxDistance.value
    const { cdTime } = CfgMgr.instance.getSkillById(SkillId.WallPass)
    // This is counted before the pass is tried, so attempts that find no ground count too.
    if (this.isMainRole) TrackEvent.trackEvent('wallPass')
    // A refused pass costs no cooldown: the skill is put on cooldown only when begin succeeds.
    if (!this.pass.begin(this.entity, reach, PASS_MS)) GameMgr.instance.announce(News.NoGroundBehindWall)
    else this.entity.skillSystem.setOtherCdByKey(cdTime, SkillId.WallPass)
  }

  override execute(): BTStatus {
    this.pass.update(this.entity)
    // The action reports Running even when the pass is over; clearing the order is what tells the
    // tree that it is done.
    if (this.pass.isOver) this.write('ThroughTheWall', null)
    return BTStatus.Running
  }

  /**
   * Leaving early must also end the pass and drop the order, or the ghost would set out again with
   * a stale one.
   */
  override exit(): void {
    this.pass.end(this.entity)
    this.write('ThroughTheWall', null)
  }
}
