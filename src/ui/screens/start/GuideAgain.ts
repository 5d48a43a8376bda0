/*
 * Waits for one button, then announces GUIDE_AGAIN and tracks the tap; it neither restarts the
 * match nor closes itself, which is left to those who listen for the event.
 */
import { EventMgr } from '../../../core/EventMgr'
import { EventName } from '../../../core/names/EventName'
import { screen } from '../../../core/screen/UIBaseView'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { guideAgainLayout } from '../../layouts/guideAgainLayout'

/** The guide match begins anew where the player was caught. */
export class GuideAgain extends screen(guideAgainLayout) {
  override onAwake(): void {
    this.regClick(this.again_btn, () => {
      EventMgr.instance.event(EventName.GUIDE_AGAIN)
      TrackEvent.trackEvent('xs29')
    })
  }
}
