import { EntityType } from '../../core/names/MatchEnums'
import type { RoleEntity } from '../role/RoleEntity'
import { type MStateType, SelectState } from '../things/MapObjectState'

/** The number under which a role claims things: a human's place in its camp, and for ghosts below 0. */
export function claimantOf({ roleData, _index }: RoleEntity): number {
  return roleData.type === EntityType.Player ? _index : -1 - _index
}

/**
 * What may be done with a thing on the map, and by whom. All roles share its true record; a bot's memory
 * holds copies of it, which say what the bot believes.
 *
 * Who wants the thing claims it, takes it on arrival, and gives both back when done or interrupted.
 */
export class MState<Thing extends object = object> {
  /** Who has chosen it, in that order... */
  readonly lockArr: number[] = []
  /** ...and who works at it: nobody or one. */
  readonly actControls: number[] = []

  constructor(
    /** The thing itself, or the role that may be rescued or drained. */
    readonly entity: Thing,
    /** Null for roles. */
    readonly type: MStateType | null = null,
    /** Place in its list; a door's number, which counts from 1. */
    readonly _index = -1,
    public state = SelectState.CanSelect,
  ) {}

  /** Answers the claimant's place among all who want it. */
  addLockArr(claimant: number): number {
    const place = this.lockArr.indexOf(claimant)
    return place >= 0 ? place : this.lockArr.push(claimant) - 1
  }

  removeLockArr(claimant: number): void {
    remove(this.lockArr, claimant)
  }

  /** False when somebody works at it already. */
  addControls(claimant: number): boolean {
    if (this.hasControls()) return false
    this.actControls.push(claimant)
    return true
  }

  removeControls(claimant: number): void {
    remove(this.actControls, claimant)
  }

  hasControls(): boolean {
    return this.actControls.length > 0
  }

  isControl(claimant: number): boolean {
    return this.actControls.includes(claimant)
  }

  isFirstController(claimant: number): boolean {
    return this.actControls[0] === claimant
  }

  /** For a memory: who works at the thing is not copied. */
  clone(): MState<Thing> {
    const copy = new MState(this.entity, this.type, this._index, this.state)
    copy.lockArr.push(...this.lockArr)
    return copy
  }
}

/** Somebody else works at the thing. */
export function isTaken(record: MState, role: RoleEntity): boolean {
  return record.hasControls() && !record.isControl(claimantOf(role))
}

function remove(list: number[], claimant: number): void {
  const place = list.indexOf(claimant)
  if (place >= 0) list.splice(place, 1)
}
