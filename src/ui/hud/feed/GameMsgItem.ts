import { PatternType } from '../../../core/names/MatchEnums'
import { engine } from '../../../engine/engine'
import { layout } from '../../../engine/layout/layout'
import type { PlayerBehaviorMsg } from '../../../entity/body/PlayerBehaviorMsg'
import { GameMgr } from '../../../match/GameMgr'
import { writeWithin } from '../writeWithin'

export const LINE_HEIGHT = 26
const TEXT_SIZE = 20
const FADE_MS = 200

/** A line of the feed. */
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
        left: 20,
        right: 20,
        height: LINE_HEIGHT,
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

  tells(message: PlayerBehaviorMsg): boolean {
    return this.message.id === message.id
  }

  refresh(): void {
    writeWithin(this.desc_txt, this.message.desc, TEXT_SIZE)
  }
}
