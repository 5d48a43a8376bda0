import { TrackEvent } from '../../data/channel/TrackEvent'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { CutScenes } from '../setup/CutScenes'
import { Doings } from './Doings'
import { GuideButtons } from './GuideButtons'
import { GuideEscape } from './GuideEscape'
import type { GuidePattern } from './GuidePattern'
import { GuideReach } from './GuideReach'
import { GuideSigns, NO_SIGNS } from './GuideSigns'
import { GUIDE_STEPS, type GuideStep } from './guideSteps'
import { Lookout } from './Lookout'

/** Leads the player through the first match, one step after the other. */
export class GuideCourse {
  step = GUIDE_STEPS[0] as GuideStep
  doings = new Doings()
  readonly reach: GuideReach
  readonly wayOut: GuideEscape
  readonly scenes: CutScenes
  readonly lookout: Lookout
  private readonly signs = new GuideSigns()
  /** Told when the player has done the step; null while he is shown something. */
  private onDone: (() => void) | null = null

  constructor(
    private readonly mode: GuidePattern,
    player: RoleEntity,
  ) {
    this.scenes = new CutScenes(mode)
    this.reach = new GuideReach(player)
    const buttons = new GuideButtons(player, this.reach)
    buttons.bind()
    this.lookout = new Lookout(player)
    this.wayOut = new GuideEscape(buttons, this.lookout)
  }

  /** To the portal. */
  async run(): Promise<void> {
    engine.timer.frameLoop(1, this.scenes, () => this.update())
    for (const step of GUIDE_STEPS) {
      this.step = step
      this.doings.end()
      this.doings = new Doings()
      step.begin?.(this)
      await new Promise<void>((resolve) => {
        this.onDone = resolve
      })
      this.onDone = null
      if (step.code) TrackEvent.onceTrackEvent(step.code)
      if (!step.after) continue
      // His thumb keeps the joystick, unless he is shown something.
      this.update()
      await step.after(this)
    }
  }

  /** Wherever he is. */
  end(): void {
    engine.owners.clear(this.scenes)
    this.doings.end()
    this.wayOut.end()
    this.signs.show(NO_SIGNS)
  }

  /** All that the player sees and may do follows from how things stand now. */
  private update(): void {
    const { step, onDone } = this
    this.doings.update()
    this.reach.update()
    step.update?.(this)
    const isFree = onDone !== null && !step.isHeld && !this.reach.isBusy && !this.wayOut.isCaught
    this.mode.setControls(isFree, step.stands?.(this))
    this.signs.show(isFree ? step.signs(this) : NO_SIGNS)
    if (step.isOver(this)) onDone?.()
  }
}
