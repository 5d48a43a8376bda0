import { EventMgr } from '../../../core/EventMgr'
import { EventName } from '../../../core/names/EventName'
import { layout } from '../../../engine/layout/layout'
import type { PlayerBehaviorMsg } from '../../../entity/body/PlayerBehaviorMsg'
import { GameMsgItem, LINE_HEIGHT } from './GameMsgItem'

/** What happens in the match, a line each; the latest are in view. */
export class GameMsgBox extends layout({
  type: 'View',
  props: { width: 507, height: 82, visible: false },
  child: [
    {
      type: 'Panel',
      props: {
        var: 'panel',
        left: 0,
        right: 0,
        bottom: 0,
        // Whole lines: of an older one the feet of its letters would show.
        height: 3 * LINE_HEIGHT,
        direction: 'vertical',
        mouseEnabled: false,
      },
    },
  ],
}) {
  private lines: GameMsgItem[] = []

  override onAwake(): void {
    EventMgr.instance
      .on(EventName.UpdatePlayerBehaviorMsg, this, this.addMsg)
      .on(EventName.RemovePlayerBehaviorMsg, this, this.removeOne)
  }

  override onDestroy(): void {
    EventMgr.instance.offAllCaller(this)
  }

  addMsg(message: PlayerBehaviorMsg): void {
    const known = this.lines.find((line) => line.tells(message))
    if (known) known.refresh()
    else this.lines.push(this.panel.addChild(new GameMsgItem(message)))
    this.arrange()
  }

  removeOne(message: PlayerBehaviorMsg): void {
    const gone = this.lines.find((line) => line.tells(message))
    if (!gone) return
    this.lines = this.lines.filter((line) => line !== gone)
    gone.destroy()
    this.arrange()
  }

  private arrange(): void {
    let y = 0
    for (const line of this.lines) {
      line.y = y
      y += line.height
    }
    // The end of a sentence alone would say something else.
    for (const line of this.lines) line.visible = y - line.y <= this.panel.height
    const { scrollBar } = this.panel
    scrollBar.value = scrollBar.max
  }
}
