import type { DisplayNode } from '../engine/display/DisplayNode'
import type { Timeline } from '../engine/layout/Timeline'

/** Shows a hint whose finger taps, or hides it. */
export function showHint(hint: DisplayNode, finger: { readonly ani1: Timeline }, on: boolean): void {
  hint.visible = on
  if (on) finger.ani1.play(0, true)
  else finger.ani1.stop()
}
