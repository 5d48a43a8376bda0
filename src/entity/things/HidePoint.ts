import type { Object3D } from 'three'

/** A place in which a human hides. No map has one yet. */
export interface HidePoint {
  /** Where the boss stands to look into it, and where smaller ghosts do. */
  readonly bossLookPoint: Object3D
  readonly lookPoint: Object3D
  /** Ghosts leave it alone. */
  readonly isSafe: boolean
}
