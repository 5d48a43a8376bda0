/** Something that all roles of a match share, updated every tick after them. */
export abstract class WorldSystem {
  abstract update(): void

  /** The match is over. */
  clear(): void {}
}
