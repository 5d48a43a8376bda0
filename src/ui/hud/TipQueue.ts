import { engine } from '../../engine/engine'
import type { GameView } from './GameView'
import { writeWithin } from './writeWithin'

interface Tip {
  readonly text: string | undefined
  readonly ms: number
  readonly rank: 'news' | 'warning' | 'onceWarning'
}

const SIZE = 28
/** For less than that no warning comes back. */
const READABLE_MS = 500

/** The words over the match. Warnings come first, and those that come once in a match are read to their end. */
export class TipQueue {
  /** That stands there for a while, and what is said after it. */
  private tip: Tip | null = null
  private ends = 0
  private next: Tip | null = null

  constructor(private readonly view: Pick<GameView, 'tipsBox' | 'labTips'>) {}

  /** It waits while a warning is read. */
  tell(text: string | undefined, ms: number): void {
    const tip = { text, ms, rank: 'news' } as const
    if (!this.isWarned) this.say(tip)
    else if (this.next?.rank !== 'onceWarning') this.next = tip
  }

  /** What he must know now. One that comes `once` in a match comes back when another has broken it off. */
  warn(text: string, ms: number, once: boolean): void {
    const { next, tip } = this
    const left = this.ends - engine.timer.now
    this.say({ text, ms, rank: once ? 'onceWarning' : 'warning' })
    this.next = tip?.rank === 'onceWarning' && left >= READABLE_MS ? { ...tip, ms: left } : next
  }

  get isWarned(): boolean {
    return this.tip !== null && this.tip.rank !== 'news'
  }

  /** Until something else is said. */
  hold(text: string | undefined): void {
    this.clear()
    this.view.tipsBox.visible = true
    if (text) writeWithin(this.view.labTips, text, SIZE)
  }

  clear(): void {
    engine.timer.clear(this, this.goOn)
    this.tip = this.next = null
    this.view.tipsBox.visible = false
  }

  /** The next one, or none. */
  goOn(): void {
    const { next } = this
    this.clear()
    if (next) this.say(next)
  }

  private say(tip: Tip): void {
    this.hold(tip.text)
    this.tip = tip
    this.ends = engine.timer.now + tip.ms
    engine.timer.once(tip.ms, this, this.goOn)
  }
}
