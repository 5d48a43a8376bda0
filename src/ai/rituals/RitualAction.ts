import type { Vector3 } from 'three'
import type { Slots } from '../../core/names/Slots'
import { SoundMgr } from '../../core/SoundMgr'
import { engine } from '../../engine/engine'
import { setTarget, take } from '../../entity/memory/claims'
import { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { MainRoleAction } from '../framework/MainRoleAction'

/** The slots of things at which roles work. */
type WorkSlot = 'TargetTreasure' | 'TargetMahine' | 'TargetcanConDoor' | 'TreatTarget'

/**
 * A role stands at a thing and works at it. One works at a time; who is broken off leaves the thing to others and
 * has nothing of it.
 */
export abstract class RitualAction<Slot extends WorkSlot> extends MainRoleAction {
  /** What the role works at. */
  protected thing: NonNullable<Slots[Slot]> | null = null

  constructor(
    precondition: BTGuard | null,
    private readonly slot: Slot,
  ) {
    super(precondition)
  }

  protected abstract placeOf(thing: NonNullable<Slots[Slot]>): Vector3
  /** False when there is nothing to do. */
  protected abstract begin(thing: NonNullable<Slots[Slot]>): boolean
  /** Looked at in every tick: nobody has changed the thing meanwhile. */
  protected abstract isReady(thing: NonNullable<Slots[Slot]>): boolean
  /** The work is over, done or not. */
  protected end(_thing: NonNullable<Slots[Slot]>): void {}

  override enter(): void {
    const thing = this.read(this.slot)
    this.entity.stateSystem.moveV0 = this.entity.stateSystem.moveRotationTime = 0
    if (thing && take(this.entity, thing.record) && this.begin(thing)) this.thing = thing
    else this.leave()
  }

  override execute(): BTStatus {
    if (this.thing && !this.isReady(this.thing)) this.leave()
    if (this.thing) this.entity.stateSystem.AiRotationEuler(this.placeOf(this.thing))
    return BTStatus.Running
  }

  override exit(): void {
    this.leave()
  }

  /** The order is over: the guard sees that, and others may have the thing. */
  protected leave(): void {
    const { thing } = this
    this.thing = null
    engine.owners.clear(this)
    setTarget(this.entity, this.slot, null as Slots[Slot])
    if (!thing) return
    this.end(thing)
    this.hideProgress()
  }

  /** A step of the work, so many ms after its beginning. */
  protected after(ms: number, step: () => void): void {
    engine.timer.once(Math.max(0, ms), this, step)
  }

  /** For the player who does it. */
  protected playSound(name: string | undefined): void {
    if (this.isMainRole && name) SoundMgr.instance.playSoundByName(name)
  }
}
