/*
 * Wires the buttons of the consent screen: agreeing swaps it for LoadingView, refusing asks the
 * platform to close the app, and two labels open the texts over it.
 */
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { platform } from '../../../data/channel/platform'
import { privacyViewLayout } from '../../layouts/privacyViewLayout'

/** Asks for consent before anything is loaded, on channels that demand it. */
export class PrivacyView extends screen(privacyViewLayout) {
  override onAwake(): void {
    this.fitNarrowStage(this.contentView)
    this.regClick(this.btn_makeSure, this.onAgree)
    this.regClick(this.btn_refuse, () => platform.closeApp())
    // PrivacyDetailView shows the user agreement only for type 1, so 0 gets the policy.
    this.regClick(this.lab_detail, () => UIMgr.openUI(ViewTable.PrivacyView2, { type: 0 }))
    this.regClick(this.lab_detail1, () => UIMgr.openUI(ViewTable.PrivacyView2, { type: 1 }))
  }

  private onAgree(): void {
    UIMgr.closeUI(ViewTable.PrivacyView)
    UIMgr.openUI(ViewTable.LoadingView)
  }
}
