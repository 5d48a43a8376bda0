import { selfNamed } from './selfNamed'

/** How a match is played. */
export enum PatternType {
  /** The player is a human. */
  HiderIII = 0,
  /** The player is the ghost boss. */
  CatcherIII = 1,
  /** The tutorial. */
  Guide = 2,
}

/** The ghost boss grows from one stage to the next. */
export enum GhostStage {
  Wraith = 0,
  Ghosts = 1,
  GhostKing = 2,
}

export enum GameState {
  none = 0,
  InGame = 2,
  end = 3,
}

/** What a role is. */
export enum EntityType {
  /** A human, played or bot. */
  Player = 0,
  /** A human whom the ghost has turned. */
  Puppet = 1,
  /** A small ghost. */
  Monster = 2,
  Boss = 3,
}

/** Names under which a role's attributes are kept. */
export const AttrName = selfNamed(['healthPoint', 'attackPoint', 'defensePoint', 'enlivenerNum'])
export type AttrName = keyof typeof AttrName

export enum ElementType {
  Gold = 1,
  Wood = 2,
  Water = 3,
  Fire = 4,
  Land = 5,
}

/** What lies on the map: an element jewel, or any other prop. */
export enum PropKind {
  Jewel = 0,
  Normal = 1,
}

/** Which ends of a path move while it is being looked for. */
export enum PathOrderType {
  Dynamic = 0,
  Static = 1,
  DynamicStart = 2,
}

export enum MapId {
  /** The main map. */
  MAP_101 = 1,
  /** The guide map. */
  MAP_100 = 2,
}
