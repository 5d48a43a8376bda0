import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { ageNotice } from '../../agreements'
import { ageTipViewLayout } from '../../layouts/ageTipViewLayout'

/** Says for whom the game is. */
export class AgeTipView extends screen(ageTipViewLayout) {
  override onAwake(): void {
    this.c.text = ageNotice
    this.regClick(this.close_btn, () => UIMgr.closeUI(ViewTable.AgeTipView))
  }
}
