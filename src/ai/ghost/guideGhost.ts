import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { engine } from '../../engine/engine'
import { BTAction } from '../framework/BTAction'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { MoveClips } from '../moving/MoveClips'
import { playClip } from './playClip'

const NOTICE = 'catch'
const TELL_MS = 1000

/** The tutorial's ghost has the player close before it, or had him a moment ago. */
export class GuideGhostSeeTargetCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { target, visionHatreds } = this.entity.hatredSystem
    return Boolean(this.read('lockTarget') || (target && visionHatreds.targetInAttkCheckRange[target._index]))
  }
}

/** It catches him, and the lesson begins again. */
export class GuideGhostNoticeAction extends BTAction {
  override enter(): void {
    const { entity } = this
    this.write('lockTarget', entity.hatredSystem.target)
    engine.timer.once(TELL_MS, this, () => EventMgr.instance.event(EventName.GuideGhostNotice))
    engine.timer.once(playClip(entity, NOTICE), this, () => this.write('lockTarget', null))
  }

  override exit(): void {
    this.write('lockTarget', null)
  }
}

/** The lesson holds it. */
export class GuideGhostIdleAction extends BTAction {
  override enter(): void {
    new MoveClips(this.entity).stand()
  }
}
