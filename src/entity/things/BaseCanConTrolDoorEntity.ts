import type { Object3D } from 'three'
import { type ClipRecord, DoorAnimCfg } from '../../core/names/AnimCfg'
import type { GateInfo } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import { Animator } from '../../engine/scene/Animator'
import { MState } from '../memory/MState'
import type { RoleEntity } from '../role/RoleEntity'
import { isOnNavMesh } from './isOnNavMesh'
import { AFTER_CLIP_MS, MapObject } from './MapObject'
import { DoorState, MStateType } from './MapObjectState'
import { freeDoorway, shutDoorway } from './shutDoorway'

/** Parts of the model, by their place among its children. */
const LEFT_LEAF = 0
const RIGHT_LEAF = 1
const WRECK = 2
/** In the way of walkers and of sight while the door is closed. */
const BLOCKER = 4
/** Hangs before the closed door. In an open one it would hang before the camera of who stands outside. */
const CHARM = 5

/** A door that humans open and close, and that ghosts break. */
export class BaseCanConTrolDoorEntity extends MapObject<GateInfo> {
  readonly record: MState<BaseCanConTrolDoorEntity>
  state = DoorState.close
  readonly radius: number
  /** Compared with squared distances although it is no square: the door is used from 1.22 units. */
  readonly radiusSqua: number
  readonly removeOrAddRange: number
  /** It stood on the navigation mesh when last asked. */
  isinnav = true
  /** The bot that opens it, or is on its way there. */
  selectEntity: RoleEntity | null = null
  /** Who opened or closed it last. */
  lastConEntity: RoleEntity | null = null
  animator: Animator | null = null

  constructor(
    /** Counts from 1. */
    readonly _index: number,
    point: GateInfo,
    override sp: Object3D | null,
  ) {
    super(point, point.Range)
    this.record = new MState(this, MStateType.CanConDoor, _index)
    this.radius = this.radiusSqua = point.Range.radius
    this.removeOrAddRange = point.PathFace.radius
    this.initFromSp()
  }

  get isbeSelect(): boolean {
    return this.selectEntity !== null
  }
  get door1(): Object3D | undefined {
    return this.sp?.children[LEFT_LEAF]
  }
  get door2(): Object3D | undefined {
    return this.sp?.children[RIGHT_LEAF]
  }
  get isdestroydoor(): Object3D | undefined {
    return this.sp?.children[WRECK]
  }

  /** Puts the model up as a closed door, whatever the last match has left of it. */
  initFromSp(): void {
    if (!this.sp) return
    this.sp.visible = true
    this.changeShowObj(true)
    this.selectEntity = null
    this.animator = Animator.of(this.sp)
    if (this.animator) this.animator.speed = 1
    this.pose(DoorState.close)
  }

  /** Settles when the door stands open. */
  playOpenAni(): Promise<void> {
    return this.moveTo(DoorState.open)
  }

  playCloseAni(): Promise<void> {
    return this.moveTo(DoorState.close)
  }

  destroyDoor(): Promise<void> {
    return this.moveTo(DoorState.destroy)
  }

  /** The leaves move, and at once the way is free or shut. */
  moveTo(state: DoorState): Promise<void> {
    const { time } = this.pose(state)
    if (state === DoorState.close) shutDoorway(this)
    else freeDoorway(this)
    return engine.timer.wait(time + AFTER_CLIP_MS, this)
  }

  /** Puts the blocker into the doorway or takes it out. */
  changeShowObj(show: boolean): void {
    this.show(BLOCKER, show)
  }

  isInNavs(): boolean {
    const [x, , z] = this.enterPointCfg.position
    this.isinnav = isOnNavMesh(x, z)
    return this.isinnav
  }

  restorecanConTrolAni(): void {
    if (!this.animator) return
    this.animator.enabled = true
    this.state = DoorState.close
  }

  override recover(): void {
    this.initFromSp()
    super.recover()
  }

  private pose(state: DoorState): ClipRecord {
    const clip =
      state === DoorState.close ? DoorAnimCfg.canConTrolDoor_close : DoorAnimCfg.canConTrolDoor_open
    this.animator?.play(clip.name)
    const isWhole = state !== DoorState.destroy
    for (const part of [LEFT_LEAF, RIGHT_LEAF]) this.show(part, isWhole)
    this.show(WRECK, !isWhole)
    this.show(CHARM, state === DoorState.close)
    this.state = state
    return clip
  }

  private show(part: number, show: boolean): void {
    const node = this.sp?.children[part]
    if (node) node.visible = show
  }
}
