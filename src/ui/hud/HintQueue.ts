import type { DisplayNode } from '../../engine/display/DisplayNode'
import { engine } from '../../engine/engine'
import type { Timeline } from '../../engine/layout/Timeline'
import { showHint } from '../showHint'

interface Hint {
  readonly box: DisplayNode
  readonly finger: { readonly ani1: Timeline }
  /** Ms for which it is still to be read. */
  left: number
}

/**
 * First-time hints, one after the other: one that lasts a while goes before those that stay until he has done what
 * they say. Whose button is not there waits.
 */
export class HintQueue {
  private readonly asked: Hint[] = []
  private shown: Hint | null = null

  ask(box: DisplayNode, finger: Hint['finger'], ms = Number.POSITIVE_INFINITY): void {
    const known = this.asked.find((hint) => hint.box === box)
    if (known) known.left = ms
    else this.asked.push({ box, finger, left: ms })
    engine.timer.frameLoop(1, this, this.update, [], 'hud')
    this.choose()
  }

  drop(box: DisplayNode | undefined): void {
    const place = this.asked.findIndex((hint) => hint.box === box)
    if (place < 0) return
    this.asked.splice(place, 1)
    this.choose()
  }

  clear(): void {
    this.asked.length = 0
    this.choose()
  }

  private update(): void {
    if (this.shown) this.shown.left -= engine.timer.delta
    if (this.shown && this.shown.left <= 0) this.drop(this.shown.box)
    else this.choose()
  }

  private choose(): void {
    const { asked } = this
    const hint = asked.find((one) => lasts(one) && isOnScreen(one)) ?? asked.find(isOnScreen) ?? null
    if (hint !== this.shown) this.show(hint)
    if (asked.length === 0) engine.timer.clear(this, this.update)
  }

  private show(hint: Hint | null): void {
    if (this.shown) showHint(this.shown.box, this.shown.finger, false)
    this.shown = hint
    if (!hint) return
    showHint(hint.box, hint.finger, true)
    // None that has waited longer breaks it off.
    this.asked.splice(this.asked.indexOf(hint), 1)
    this.asked.unshift(hint)
  }
}

const lasts = ({ left }: Hint) => left < Number.POSITIVE_INFINITY

/** Apart from the hint itself. */
function isOnScreen({ box }: Hint): boolean {
  for (let above = box.parent; above; above = above.parent) if (!above.shown) return false
  return true
}
