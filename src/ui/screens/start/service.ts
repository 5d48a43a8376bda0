/*
 * Adds one thing to its layout: a tap on ok_btn closes the screen by its ViewTable entry.
 */
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { serviceLayout } from '../../layouts/serviceLayout'

/** Says how to reach the makers. */
export class service extends screen(serviceLayout) {
  override onAwake(): void {
    this.regClick(this.ok_btn, () => UIMgr.closeUI(ViewTable.service))
  }
}
