/*
 * Gathers the resources to be loaded ahead into tables, one for each occasion. Most are built by
 * `prefabs`, which derives the path from the key. `CommonEffectRes` then replaces three of those
 * paths, and its replacements must stay after the spread, since the later entry wins:
 * `er_1002_attack_02` loads `er_1002_attack_01.glb`. Some keys, such as `ef_lotuspod_end_01`,
 * stand in several tables and get the same path in each.
 */
import { Res3DDir } from './ResDir'

/** What a loading screen fetches ahead: resource key to path. */
export type ResTable = Readonly<Record<string, string>>

/**
 * Turns `footprint` into `3d/footprint.glb`. The `const` type parameter keeps the literal keys, so
 * the result has exactly the listed names and a wrong one is a compile error. A key listed twice
 * does no harm, as both entries hold the same path.
 */
function prefabs<const Key extends string>(keys: readonly Key[]): Readonly<Record<Key, string>> {
  // The cast is needed because `Object.fromEntries` forgets the key names and returns a plain
  // string index.
  return Object.fromEntries(keys.map((key) => [key, `${Res3DDir}${key}.glb`])) as Record<Key, string>
}

/**
 * Written out in full from `res/`, whereas the paths from `prefabs` begin one folder lower, at
 * `3d/`.
 */
export const AtlasRes = { game: 'res/atlas/game.atlas', gameiii: 'res/atlas/gameiii.atlas' } as const

/** Effects of every match. */
export const CommonEffectRes = {
  ...prefabs([
    'roleCamera',
    'er_1001_attack_01',
    'er_1001_attack_hit_01',
    'er_1002_attack_02',
    'er_1002_attack_hit_01',
    'er_1003_attack_03',
    'er_1003_attack_hit_03',
    'er_1004_attack_04',
    'er_1004_attack_hit_04',
    'props_ghost01',
    'ef_ghost_dispel_01',
    'ef_ghost_dispel_02',
    'ef_tanling_start',
    'ef_tanling_01',
    'er_2000_upg_01',
    'er_2002_upg_01',
    'er_2000_xihun_01',
    'er_2002_aroundbody_01',
    'er_2000_trail_01',
    'er_2002_attack_01',
    'er_2002_attack_02',
    'er_2002_attack_hit_01',
    'er_2002_attack_hit_02',
    'er_2002_summon_h',
    'er_2002_summon_h_hit',
    'er_2000_ambush',
    'r_2002_attack_01',
    'ef_1000_tiangang_01',
    'ef_1000_tiangang_02',
    'ef_1000_tiangang_03',
    'ef_1000_tiangang_04',
    'ef_1000_tiangang_hit_01',
    'ef_1000_tiangang_hit_02',
    'ef_1000_tiangang_hit_03',
    'ef_1000_tiangang_hit_04',
    // Jewels and props, as they are carried and lie about
    'props_101',
    'props_102',
    'props_103',
    'props_104',
    'props_105',
    'props_30101',
  ]),
  // The file bears another number than the key.
  er_1002_attack_02: `${Res3DDir}er_1002_attack_01.glb`,
  er_1003_attack_03: `${Res3DDir}er_1003_attack_01.glb`,
  er_1004_attack_04: `${Res3DDir}er_1004_attack_01.glb`,
} as const

/** The lotus pedestals and their effects, for every match. */
export const LotusEffectRes = prefabs([
  'props_lotuspod01',
  'props_lotuspod02',
  'props_lotuspod03',
  'props_lotuspod04',
  'props_lotuspod05',
  'props_butterfly_01',
  'props_butterfly_02',
  'props_butterfly_03',
  'props_butterfly_04',
  'props_butterfly_05',
  'ef_2000_attackb_area_01',
  'ef_lotuspod_end_01',
  'ef_lotuspod_end_02',
  'ef_lotuspod_end_03',
  'ef_lotuspod_end_04',
  'ef_lotuspod_end_05',
])

/** Map 100. */
export const GuideMapRes = prefabs([
  'footprint',
  'ef_pattern_end',
  'ef_pattern_start',
  'ef_lotuspod_end_01',
  'ef_lotuspod_end_02',
  'ef_lotuspod_end_03',
  'ef_lotuspod_end_04',
  'ef_lotuspod_end_05',
  'settlement_interface_slot',
  'props_butterfly_01',
  'props_lotuspod01',
  'props_lotuspod02',
  'props_lotuspod03',
  'props_lotuspod04',
  'props_lotuspod05',
  'ef_1000_tiangang_01',
  'ef_1000_tiangang_hit_01',
  'ef_tanling_01',
  'props_ghost01',
  'ef_ghost_dispel_01',
  'ef_ghost_dispel_02',
  'roleCamera',
  'er_2000_upg_01',
])

/** Map 101. */
export const MainMapRes = prefabs([
  'r_2000_born_ef',
  'ef_pattern_end',
  'ef_pattern_start',
  'settlement_interface_slot',
])

// Empty so far. The first two are loaded when the game starts, the others wait for who needs them.
export const CommonImageRes: ResTable = {}
/**
 * Typed as `ResTable`, which accepts any string as key, so the compiler cannot point out a
 * misspelled key as it does for the tables from `prefabs`.
 */
export const StartupImageRes: ResTable = {}
export const MatchImageRes: ResTable = {}
export const MatchTextureRes: ResTable = {}
export const MatchEffectRes: ResTable = {}
export const MatchMap100Res: ResTable = {}
export const MatchMap103Res: ResTable = {}
export const SpareRes: ResTable = {}
