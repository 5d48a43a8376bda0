/*
 * Plays the stooping clip for a prop named in the PickProp slot and does the bookkeeping for it on
 * entry. Hiding the prop and emptying the slot are left to two timers started in enter. execute
 * keeps returning Running, so the end is signalled through the slot: by the clip timer, by the
 * player's stick, or by exit.
 */
import { RoleClip } from '../../core/names/ClipNames'
import { News } from '../../core/names/HudTexts'
import { type ElementType, PropKind } from '../../core/names/MatchEnums'
import { SoundMgr } from '../../core/SoundMgr'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import type { PropEntity } from '../../entity/things/PropEntity'
import { GameMgr } from '../../match/GameMgr'
import { BTStatus } from '../framework/BTEnums'
import { MainRoleAction } from '../framework/MainRoleAction'

/** From the beginning until the thing is in the hand, and from the end of the clip until he is free. */
const TAKEN_MS = 800
const AFTER_CLIP_MS = 200
/** From then on the player may run on. */
const LOOSE_MS = 1500

/** A human stoops for something that is his already. */
export class PickPropAction extends MainRoleAction {
  private pickProp: PropEntity | null = null
  private enterTime = 0

  override enter(): void {
    const { entity } = this
    const prop = this.read('PickProp')
    this.pickProp = prop
    this.enterTime = engine.timer.now
    // He must stand still while he stoops, so both movement and turning are zeroed before the clip
    // starts.
    entity.stateSystem.moveV0 = entity.stateSystem.moveRotationTime = 0
    if (this.isMainRole && prop) this.book(prop)
    const clip = CfgMgr.instance.getActionCfgById(RoleClip.pick_1)
    entity.playAni(clip, false)
    // The callback holds prop itself, because exit sets the field to null.
    engine.timer.once(TAKEN_MS, this, () => prop?.setVisible(false))
    engine.timer.once(entity.lengthOf(clip.name) + AFTER_CLIP_MS, this, () => this.write('PickProp', null))
  }

  override execute(): BTStatus {
    const { entity, pickProp } = this
    if (pickProp?.sp) entity.stateSystem.AiRotationEuler(pickProp.sp.position)
    // Only the player's own stick counts; a bot waits for the clip timer.
    const isPushed = this.isMainRole && GameMgr.instance.keyBoardInput.rockerPer > 0
    if (isPushed && engine.timer.now - this.enterTime > LOOSE_MS) this.write('PickProp', null)
    return BTStatus.Running
  }

  override exit(): void {
    this.pickProp?.setVisible(false)
    this.pickProp = null
    this.write('PickProp', null)
  }

  private book({ cfg, elementType, type }: PropEntity): void {
    const match = GameMgr.instance
    if (type !== PropKind.Jewel) {
      // letGo in fall.ts takes this count back through reduceProp.
      match.addTempProp(cfg.id, 1)
      return
    }
    TrackEvent.trackEvent('pickJewel', String(elementType))
    if (PlayerData.instance.isNovice) TrackEvent.onceTrackEvent('xs14')
    // With the switch off, firstJewel stays true and nothing is announced.
    if (match.firstJewel && CfgMgr.instance.getAnnunciationCfgByID(News.FirstJewel).showSwitch) {
      match.firstJewel = false
      match.announce(
        News.FirstJewel,
        match.elementChn[elementType as ElementType],
        this.entity.roleData.getName(),
      )
    }
    SoundMgr.instance.playSoundByName('sePickJewel')
    // Jewels still to be found: 3 becomes 2, and 0 stays 0.
    match.hasJewNum = Math.max(0, match.hasJewNum - 1)
  }
}
