// What a match holds of rooms that do not stand yet, as far as the match itself looks at it. Each goes when
// the class of that name comes.

/** A running mode, as the opening of its match takes it in hand. */
export interface PlayedMode {
  /** The match has begun: checks wait for it. */
  bossIsEnter: boolean
  startCheckObj(): void
  stopCheckObj(): void
  addRockerControl(): void
  removeRockerControl(): void
  addCameraControl(): void
  removeCameraControl(): void
}

export interface HiderMode extends PlayedMode {
  isShowHideRoleTalk: boolean
  /** Ms until the boss is shown to the humans again. */
  ghostBossHowTime: number
}
