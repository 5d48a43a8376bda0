import { Vector3 } from 'three'
import { forward } from '../../engine/scene/transform'
import { Slide } from '../Slide'
import { ReleaseSkill } from './ReleaseSkill'

const ahead = new Vector3()

/** A skill with which its role leaps forward. */
export abstract class LungeSkill extends ReleaseSkill {
  private readonly slide = new Slide()

  /** From now on, as the skill's row says. */
  protected lunge(): void {
    const cfg = this.skill.skillCfg
    this.slide.start(
      { speed: cfg.slideSpeed, gain: cfg.slideDeceleration, seconds: cfg.slideSpeedResetTime },
      { speed: cfg.slideResetSpeed, gain: cfg.slideResetDeceleration, seconds: cfg.resetSlidieKeepTime },
    )
  }

  protected override update(): void {
    this.slide.update(this.entity, forward(this.entity.sp, ahead).negate())
  }

  protected override end(): void {
    this.slide.start()
  }
}
