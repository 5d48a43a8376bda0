/*
 * Puts the imported notice into the layout when the screen opens and wires the close button to
 * take the screen away; it keeps no state of its own.
 */
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { ageTipViewLayout } from '../../layouts/ageTipViewLayout'
import { ageNotice } from './agreements'

/** Says for whom the game is. */
export class AgeTipView extends screen(ageTipViewLayout) {
  override onAwake(): void {
    this.c.text = ageNotice
    this.regClick(this.close_btn, () => UIMgr.closeUI(ViewTable.AgeTipView))
  }
}
