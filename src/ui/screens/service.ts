/*
 * Shows a fixed layout and wires its ok button to close the screen again; it takes no data and
 * keeps no state.
 */
import { screen } from '../../core/UIBaseView'
import { UIMgr } from '../../core/UIMgr'
import { ViewTable } from '../../core/ViewTable'
import { serviceLayout } from '../layouts/serviceLayout'

/** Says how to reach the makers. */
export class service extends screen(serviceLayout) {
  override onAwake(): void {
    this.regClick(this.ok_btn, () => UIMgr.closeUI(ViewTable.service))
  }
}
