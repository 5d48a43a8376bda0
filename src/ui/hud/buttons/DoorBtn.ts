/*
 * Puts two context buttons in one place and forwards showing and binding to them, methods without
 * a number or with 1 going to btn and those with 2 to btn2. Showing either one hides its partner
 * first or last within the same call, so they do not overlap.
 */
import type { Method } from '../../../engine/callSafely'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { SEAL } from './SealBtn'

const doorBtnLayout = {
  type: 'View',
  props: { width: SEAL, height: SEAL },
  child: [
    { type: 'View', props: { var: 'btn', runtime: 'script/component/OpenDoorBtn' } },
    { type: 'View', props: { var: 'btn2', runtime: 'script/component/CloseDoorBtn' } },
  ],
} as const satisfies LayoutRecord

/** What can be done with a door: one opens it, the other closes it. Only one of them shows. */
export class DoorBtn extends layout(doorBtnLayout) {
  /**
   * Hiding leaves btn2 as it is, so showBtn1(false) after showBtn2(true) keeps btn2 in view.
   */
  showBtn1(show: boolean): void {
    this.btn.showBtn(show)
    if (show) this.btn2.showBtn(false)
  }

  showBtn2(show: boolean): void {
    this.btn2.showBtn(show)
    if (show) this.btn.showBtn(false)
  }

  bindClick(handler: Method, caller: object, args?: readonly unknown[]): void {
    this.btn.bindClick(handler, caller, args)
  }

  bindClick2(handler: Method, caller: object, args?: readonly unknown[]): void {
    this.btn2.bindClick(handler, caller, args)
  }

  /**
   * Hides both by name, because showBtn1(false) touches one alone. The handlers stay bound.
   */
  resetBtnState(): void {
    this.btn.showBtn(false)
    this.btn2.showBtn(false)
  }
}
