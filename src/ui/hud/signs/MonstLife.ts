/*
 * Shows a portrait with a name under it, and a pie and a number for the time that is left.
 * `initData` sets the face, the name and the length of the countdown, and `startCountDown` then
 * runs it over that length, so `initData` has to come first.
 */
import { PortraitDir } from '../../../core/names/ResDir'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { Countdown } from '../Countdown'

const MIDDLE = { centerX: 0, centerY: 0 } as const
const TEXT = {
  color: '#f6e1e1',
  stroke: 2,
  strokeColor: '#05080b',
  align: 'center',
  valign: 'middle',
} as const

const monstLifeLayout = {
  type: 'View',
  props: { width: 80, height: 80 },
  child: [
    { type: 'Image', props: { var: 'monstIcon', ...MIDDLE, width: 80, height: 80 } },
    {
      type: 'Image',
      props: { var: 'mbox', ...MIDDLE, width: 78, height: 78, skin: 'game/game_zhehao.png' },
    },
    {
      type: 'Sprite',
      props: {
        var: 'skillMask',
        runtime: 'script/component/Pie',
        radius: 36,
        x: 40,
        y: 40,
        alpha: 0.72,
        visible: false,
      },
    },
    {
      type: 'Label',
      props: { var: 'time_txt', ...MIDDLE, ...TEXT, width: 75, fontSize: 22, visible: false },
    },
    { type: 'Label', props: { var: 'monstName', ...TEXT, y: 84, centerX: 0, fontSize: 20 } },
  ],
} as const satisfies LayoutRecord

/** A ghost and how long it lives. */
export class MonstLife extends layout(monstLifeLayout) {
  /**
   * Made once `super()` has returned, since it takes two nodes of the layout.
   */
  private readonly life = new Countdown(this.skillMask, this.time_txt)

  constructor(x = 0, y = 0) {
    super()
    this.x = x
    this.y = y
  }

  initData(skinId: number, seconds: number): void {
    const { name, headIconGameing } = CfgMgr.instance.getSkinMonsterCfgById(skinId)
    this.monstIcon.skin = PortraitDir + headIconGameing
    this.monstName.text = name
    // Seconds become milliseconds: 20 gives 20000. The countdown itself keeps the length, and
    // `startCountDown` reads it back from there.
    this.life.rest.length = seconds * 1000
  }

  startCountDown(): void {
    // The frame is hidden while time runs; the callback given to `start` shows it again.
    this.mbox.visible = false
    this.life.start(this.life.rest.length, () => {
      this.mbox.visible = true
    })
  }
}
