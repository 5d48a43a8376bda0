/*
 * Shows one message of the feed and sizes itself to the wrapped text. The constructor fades the
 * item in and calls refresh, which can run again whenever the same message has changed. GameMsgBox
 * finds the item through tells and stacks the items by the height that refresh leaves behind.
 */
import { PatternType } from '../../../core/names/MatchEnums'
import { engine } from '../../../engine/engine'
import { layout } from '../../../engine/layout/layout'
import type { PlayerBehaviorMsg } from '../../../entity/body/PlayerBehaviorMsg'
import { GameMgr } from '../../../match/GameMgr'

export const LINE_HEIGHT = 26
const TEXT_SIZE = 20
const FADE_MS = 200

/** What is said in the feed, in as many lines as it takes: smaller signs could not be read on a phone. */
export class GameMsgItem extends layout({
  type: 'View',
  props: { width: 500, height: LINE_HEIGHT },
  child: [
    {
      type: 'Image',
      props: { var: 'bg', skin: 'gameiii/game_msg_floor.png', sizeGrid: '0,80,0,20', left: 0, right: 0 },
    },
    {
      type: 'Label',
      props: {
        var: 'desc_txt',
        x: 20,
        width: 460,
        fontSize: TEXT_SIZE,
        wordWrap: true,
        color: '#efe6d2',
        stroke: 2,
        strokeColor: '#05080b',
        valign: 'middle',
      },
    },
  ],
}) {
  constructor(private readonly message: PlayerBehaviorMsg) {
    super()
    // The hunter sees the town behind it.
    this.bg.visible = !GameMgr.instance.isPattern(PatternType.CatcherIII)
    this.alpha = 0.5
    engine.tweens.to(this, { alpha: 1 }, FADE_MS)
    this.refresh()
  }

  /**
   * Compares ids, so another object with the same id counts as the same message. The text still
   * comes from the object given at construction.
   */
  tells(message: PlayerBehaviorMsg): boolean {
    return this.message.id === message.id
  }

  refresh(): void {
    const { bg, desc_txt } = this
    // Leading makes up the difference between the font's own line height and 26, so that lines
    // keep the pitch GameMsgBox reckons with.
    desc_txt.leading = LINE_HEIGHT - engine.fonts.lineHeight(desc_txt.font, TEXT_SIZE)
    desc_txt.text = this.message.desc
    // Must follow the new text, since it counts the wrapped lines: two of them give 52.
    this.height = bg.height = desc_txt.height = desc_txt.lines.length * LINE_HEIGHT
  }
}
