/** An animation clip as code plays it. */
export interface ClipRecord {
  /** Of the clip in the model's animator. */
  readonly name: string
  /** How long the next step waits, in ms. */
  readonly time: number
  /**
   * Set apart from `time`: a looping clip carries a wait too, so `drink` repeats while its record
   * gives 4000 ms.
   */
  readonly loop: boolean
}

const once = (name: string, time: number): ClipRecord => ({ name, time, loop: false })
const loop = (name: string, time: number): ClipRecord => ({ name, time, loop: true })

/**
 * Code looks a record up by key, but the animator needs its `name`, and the two can differ:
 * `exorcise` plays `exorcise_loop`, and `openDoorHold` plays `openDoor`. Those two door records
 * are separate objects, so a new time for one leaves the other at 1300.
 */
export const HumanAnimCfg = {
  find: once('find', 2000),
  surprised: once('surprised', 1467),
  stand_slip: loop('stand_slip', 1333),
  slip: loop('slip', 800),
  reachedup: loop('reachedup', 467),
  squat: loop('squat', 2600),
  stun: loop('stun', 1333),
  gems_mount: once('gems_mount', 3267),
  hit2: once('hit2', 1000),
  fall: loop('fall', 1333),
  walk_crawl: loop('walk_crawl', 800),
  puppet_walk: loop('puppet_walk', 800),
  puppet_hit: loop('puppet_hit', 2300),
  openDoor: loop('openDoor', 1300),
  /** How long who works at a door is held there. */
  openDoorHold: loop('openDoor', 1300),
  treat_else: loop('treat_else', 3000),
  hitforward: once('hitforward', 1000),
  /** Casting with both hands, shared by several skills. */
  propSkillLoop: loop('propSkillLoop', 1300),
  drink: loop('drink', 4000),
  drink_squat: loop('drink_squat', 4000),

  idlestand: loop('idlestand', 2600),
  idlehold: loop('idlehold', 2600),
  idlesneak: loop('idlesneak', 2600),
  idlefall: loop('idlefall', 2600),
  run: loop('run', 667),
  sneak: loop('sneak', 1067),
  crawl: loop('crawl', 1067),
  breakdoor: once('breakdoor', 1000),
  climbwall: once('climbwall', 1333),
  throughhole: once('throughhole', 1333),
  soulabsorb: once('soulabsorb', 1333),
  soulabsorbing: loop('soulabsorbing', 1333),
  exorcise: loop('exorcise_loop', 1333),
  exorcise_end: once('exorcise_end', 1333),
  pick: once('pick', 1000),
  drawritual: once('drawritual', 11433),
} as const

/**
 * Here each key equals its clip name. `absorb` and `absorb2` both wait 1333 ms, but only the first
 * repeats.
 */
export const GhostAnimCfg = {
  stand: loop('stand', 4000),
  catch: once('catch', 1333),
  relax: loop('relax', 2600),
  taunt: once('taunt', 2900),
  taunt_h: once('taunt_h', 2300),
  absorb2: once('absorb2', 1333),
  attack1: once('attack1', 767),

  idleshow: loop('idleshow', 2600),
  walk: loop('walk', 1000),
  appear: once('appear', 3700),
  elevation: once('elevation', 2000),
  absorb: loop('absorb', 1333),
  summon: once('summon', 2067),
  ambush: once('ambush', 1666),
  wallcross: once('wallcross', 1333),
  hit: once('hit', 1000),
} as const

/**
 * One record shared by boxes and doors: another time here changes the wait for both.
 */
const opening = once('opening', 1667)

/**
 * These keys are not clip names, so a clip must be taken from `name`: `TreasureBox_idle` plays
 * `ef_3d_box01`.
 */
export const TreasureBoxAnimCfg = {
  TreasureBox_idle: loop('ef_3d_box01', 24),
  TreasureBox_open: opening,
  TreasureBox_opened: loop('opened', 3000),
} as const

/**
 * Unlike the box, a door has no record for standing open, only for standing shut and for opening.
 */
export const DoorAnimCfg = {
  canConTrolDoor_close: loop('door_stand', 24),
  canConTrolDoor_open: opening,
} as const
