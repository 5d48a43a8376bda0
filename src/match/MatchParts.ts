import type { Object3D } from 'three'

// What a match holds of rooms that do not stand yet, as far as the match itself looks at it. Each goes when
// the class of that name comes.

interface Recoverable {
  /** Back to its pool. */
  recover(): void
}

export type MachineEntity = Recoverable
export type MapCheckPoint = Recoverable
/** A jewel or another prop that lies on the map. */
export type JewelProp = Recoverable
export interface TreasureBoxView extends Recoverable {
  sp: Object3D | null
}

export type MState = object
export type BaseCanConTrolDoorEntity = object
export type PatternMgr = object

/** The HUD. */
export interface GameViewMgr {
  showPropBtnAllMask(locked: boolean): void
  showRedScreenEffect(show: boolean): void
  showWarnScreenEffect(): void
  setTipsLimitTime(show: boolean, text?: string, ms?: number): void
  view: {
    buffBox: {
      setBuffNum(count: number): void
      setBuffIcon(place: number, picture: string): void
      setBuffMaskPro(place: number, share: number): void
    }
  }
}

export interface MapMgr {
  recoverEffect(effect: Object3D): void
}
