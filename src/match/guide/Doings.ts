import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { Util3D } from '../../core/space/Util3D'
import { engine } from '../../engine/engine'
import { GameMgr } from '../GameMgr'
import { KeyMgr } from '../keys/KeyMgr'

/** Who has just tried a control goes on to be told of it for so long. */
const GET_USED_MS = 1500
const NEVER = Number.POSITIVE_INFINITY
/** Who has not seen the spirit lead for so long has lost it. It hovers a while first. */
const LOST_MS = 2500
/** Nearer it is at his side, and farther away it is behind the next house. */
const AHEAD = [1, 8] as const

/** What the player has done since a step began. */
export class Doings {
  /** He has chosen how the spirit leads him... */
  hasChosenMode = false
  /** ...and tapped a jewel... */
  hasTappedJewel = false
  /** ...and then the view was turned to his way. */
  isShownWay = false
  /** He stands before what he was looking for. */
  hasStopped = false
  hasLostSpirit = false
  private readonly since = engine.timer.now
  private ledAt = this.since
  private lookedAt = NEVER
  private walkedAt = NEVER
  private readonly yaw: number
  private readonly pitch: number

  constructor() {
    const { bodyRtY, cameraRtX } = GameMgr.instance.mapMgr.cameraScript
    this.yaw = bodyRtY
    this.pitch = cameraRtX
    const events = EventMgr.instance
    events.once(EventName.SteerModeChange, this, () => {
      this.hasChosenMode = true
    })
    events.once(EventName.SteerToMachine, this, () => {
      this.hasTappedJewel = true
    })
  }

  /** Once a tick. */
  update(): void {
    const { keyBoardInput, mapMgr } = GameMgr.instance
    const { bodyRtY, cameraRtX } = mapMgr.cameraScript
    const { now } = engine.timer
    if (bodyRtY !== this.yaw || cameraRtX !== this.pitch) this.lookedAt = Math.min(this.lookedAt, now)
    if (keyBoardInput.rockerPer > 0) this.walkedAt = Math.min(this.walkedAt, now)
    if (isSpiritAhead()) this.ledAt = now
    else if (now - this.ledAt > LOST_MS) this.hasLostSpirit = true
  }

  end(): void {
    EventMgr.instance.offAllCaller(this)
  }

  /** Since the step began. */
  get ms(): number {
    return engine.timer.now - this.since
  }

  get hasLooked(): boolean {
    return engine.timer.now >= this.lookedAt + GET_USED_MS
  }

  get hasWalked(): boolean {
    return engine.timer.now >= this.walkedAt + GET_USED_MS
  }
}

/** In the picture, and close before him. */
function isSpiritAhead(): boolean {
  const { mapMgr, roleEntity } = GameMgr.instance
  const spirit = roleEntity && KeyMgr.instance.getModel(roleEntity._index)
  if (!spirit) return false
  const distance = spirit.position.distanceTo(roleEntity.sp.position)
  if (distance < AHEAD[0] || distance > AHEAD[1]) return false
  const { x, w } = Util3D.pointToScreen(spirit.position, mapMgr.camera)
  return w > 0 && x > 0 && x < engine.stage.width
}
