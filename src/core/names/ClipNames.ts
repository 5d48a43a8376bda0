/*
 * Lists clip keys as constants whose value equals their own name, so `RoleClip.run_1` gives
 * `'run_1'` and a misspelled one fails to compile.
 */
import { selfNamed } from './selfNamed'

// Keys of the table `action`, which names the clips.

export const RoleClip = selfNamed([
  'idlestand_1',
  'idlehold_1',
  'run_1',
  'hitforward_1',
  'breakdoor_1',
  'climbwall_1',
  'throughhole_1',
  'idlesneak_1',
  'sneak_1',
  'idlefall_1',
  'crawl_1',
  'soulabsorb_1',
  'soulabsorbing_1',
  'turning_1',
  'spiritexplor_stand_1',
  'spiritexplor_start_1',
  'spiritexplor_run_1',
  'exorcise_loop_1',
  'exorcise_end_1',
  'pick_1',
  'drawritual_1',
  'seal_1',
  'usetaosword_1',
  'useqiankunbag_1',
])

/** Small ghosts and puppets. */
export const GhostClip = selfNamed(['ghostidlestand_1', 'ghostshamble_1', 'ghostattack_1'])

/**
 * The last three names lack the ending `_2`, so a key cannot be made by adding it to any clip
 * name.
 */
export const GhostKingClip = selfNamed([
  'idlestand_2',
  'idleshow_2',
  'walk_2',
  'appear_2',
  'elevation_2',
  'taunt_2',
  'absorb_2',
  'summon_2',
  'ambush_2',
  'exorcise_loop_2',
  'exorcise_end_2',
  'wallcross',
  'hit',
  'beici',
])
