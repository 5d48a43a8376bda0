/*
 * Builds the table that gives each prefab name, or `prefab/node`, its list of light and smoke
 * parts. The builders above the table take a colour, some also a size or count, and compose parts
 * from the helpers of the kit, whose defaults give way to the options passed here. `numbered`
 * turns one builder and a list of colours into a family of entries. All of this is evaluated once,
 * when the module loads, so colours and builders must stand above `EFFECTS`. Where two spreads
 * yield the same name, the later one wins.
 */
import type { EffectParts } from '../../src/engine/scene/Effect'
import {
  burst,
  CINNABAR,
  charms,
  ELEMENTS,
  glow,
  INK,
  LANTERN,
  METAL,
  motes,
  part,
  ring,
  SPIRIT,
  seal,
  shine,
  slash,
  smoke,
  TALISMAN,
  trail,
  WOOD,
} from './kit'

/** Whose light is whose: Taoist, monk, night walker, herbalist. */
const HUMANS = [TALISMAN, '#e0954f', WOOD, '#b9a0e8']
/**
 * Shared by the entries of the ghosts: rings, flames, motes and the trail. It is a darker shade of
 * the same hue as `SPIRIT`, and the two are paired: in `er_2000_upg_01` flames and rings have this
 * colour, while the closing glow and burst are in `SPIRIT`. The mist under the roles has colours
 * of its own and does not follow a change made here.
 */
const GHOST = '#5fb8b4'
/**
 * Marks the stronger claws and their hit, the fires around the body, and the seal, ring and glow
 * of `er_2002_upg_01`. The dark red smoke beside it is written out as separate colours in those
 * entries, so a new colour here calls for a look at them as well. The summoning seal uses
 * `CINNABAR` and stays as it is.
 */
const KING = '#ff5a3c'

/** A blow: a crescent sweeps past in front of the role, which looks along z. */
const blow = (color: string): EffectParts => [
  slash(color, 1.9, 2.9, 240, { at: [0, 1, 0.6], turn: 145, spin: 70, lean: 38, delay: 290 }),
  slash('#ffffff', 1.6, 2.5, 180, { at: [0, 1, 0.6], turn: 150, spin: 65, lean: 38, delay: 310, alpha: 0.6 }),
  burst(color, 9, 0.9, 420, { at: [0, 1, 1.1], delay: 400 }),
]

/** What is hit flashes. */
const hit = (color: string): EffectParts => [
  glow(color, 1.9, 260, { fade: [0, 0.9] }),
  part('spark', color, 240, [1.6, 2.6], { fade: [0, 0.7] }),
  part('ring', color, 340, [0.4, 1.9], { fade: [0, 0.8], alpha: 0.8 }),
  burst(color, 12, 1.3, 520),
]

/**
 * Only the mark of the claws scales with `size`: 1.5 gives 1.2 to 1.725, and 2.4 gives 1.92 to
 * 2.76. Smoke and glow keep their measures, so a larger blow does not bring more smoke. The smoke
 * has a delay of 60 and the mark and its glow 120, so the dark comes first and the light shows
 * against it; whoever moves one delay should move the others along. `within: 120` takes the place
 * of the kit's default, which would be the full 620.
 */
const claws = (color: string, size: number): EffectParts => [
  part('claw', color, 300, [size * 0.8, size * 1.15], {
    at: [0, 1.25, 0.9],
    delay: 120,
    turn: -25,
    spin: 18,
    fade: [0.05, 0.6],
  }),
  smoke(INK, 5, 0.35, 0.9, 620, { at: [0, 1, 0.7], delay: 60, within: 120, rise: 0.3 }),
  glow(color, 1.3, 360, { at: [0, 1.2, 0.7], delay: 120, alpha: 0.5 }),
]

/** The repelling skill: signs light up around the human, and strips of paper fly out. */
const repel = (color: string): EffectParts => [
  seal(color, 4.2, 1500, { fade: [0.12, 0.5], spin: 90 }),
  ring(color, 0.8, 6, 700, { delay: 480, fade: [0.05, 0.8] }),
  ring(color, 0.5, 4.4, 800, { delay: 600, fade: [0.05, 0.8], alpha: 0.6 }),
  charms(color, 8, 0.36, 1100, {
    rim: true,
    radius: 0.7,
    out: 1.6,
    around: 130,
    rise: 0.5,
    at: [0, 0.9, 0],
    fade: [0.2, 0.4],
  }),
  motes(color, 18, 1.5, 1.6, 900, { within: 700 }),
  glow(color, 3.2, 900, { at: [0, 1, 0], alpha: 0.45, delay: 300 }),
]

/** All pedestals are lit: a pillar of light, with petals rising in it. */
const pillar = (color: string): EffectParts => [
  part('glow', color, 1e6, [1.5, 1.5], {
    face: 'upright',
    stretch: 9,
    through: 0.75,
    at: [0, 5.5, 0],
    loop: true,
    fade: [0, 0],
    alpha: 0.75,
    turn: 0,
  }),
  part('glow', '#ffffff', 1e6, [0.45, 0.45], {
    face: 'upright',
    stretch: 26,
    through: 0.75,
    at: [0, 5.2, 0],
    loop: true,
    fade: [0, 0],
    alpha: 0.4,
    turn: 0,
  }),
  part('petal', color, 3200, [0.26, 0.18], {
    count: 14,
    loop: true,
    within: 3200,
    radius: 0.75,
    rise: 5,
    around: 320,
  }),
  ring(color, 1, 3, 2000, { loop: true, count: 2, within: 2000, fade: [0.2, 0.6], alpha: 0.7 }),
]

/** Fires that turn around a body. */
const fires = (color: string, count: number, more: Parameters<typeof part>[4] = {}) =>
  part('flame', color, 1600, [0.34, 0.2], {
    count,
    within: 1600,
    loop: true,
    face: 'upright',
    stretch: 1.5,
    radius: 0.6,
    height: 1.4,
    rise: 0.5,
    around: 120,
    turn: 0,
    ...more,
  })

/** Of butterflies and lotus seeds. */
const SPIRITS = [
  '#7fe0f0',
  '#f2a65a',
  '#b8f08a',
  '#ff9ec0',
  '#c9a6ff',
  '#ffe08a',
  '#8ab8ff',
  '#ff8a6a',
  '#8af0c8',
  '#f4f4ff',
]

/** It hovers above its place. */
const HOVER = 1.1

/**
 * Serves both families of keys, so a butterfly and a lotus seed of the same number share a colour:
 * `props_butterfly_02` and `props_lotusseed_02` are both `#f2a65a`. All three parts must sit at
 * `HOVER`, but they take it differently: light and motes through `at`, the trail as its last
 * argument, since a trail is another type without `at`. `shine` accepts no further options,
 * therefore its `alpha` is laid over the finished part. The negative rise of the motes makes them
 * sink.
 */
const keySpirit = (color: string): EffectParts => [
  // Its wings are to be seen in it.
  { ...shine(color, 1.5, [0, HOVER, 0]), alpha: 0.4 },
  motes(color, 14, 0.1, -0.35, 1300, { at: [0, HOVER, 0], loop: true, left: true }),
  // So long that whoever follows it sees which way it went.
  trail(color, 0.3, 2600, 0.8, HOVER),
]

/**
 * Returns a single part, not a list, so callers wrap it in brackets and can put mist after it.
 * Start and end size are equal, nothing fades and nothing turns, so the end of a round looks like
 * its beginning and the loop shows no jump; a change to one of these would show at each restart.
 * The height of 0.03 keeps it below the seals at 0.05 and the rings at 0.06, which are the
 * defaults of the kit, so that it does not lie in the same plane as they do.
 */
const shadow = (size: number) =>
  part('glow', '#04070a', 1e6, [size, size], {
    face: 'ground',
    at: [0, 0.03, 0],
    loop: true,
    cover: 1,
    fade: [0, 0],
    alpha: 1,
    turn: 0,
  })

/** Ghosts have no feet. */
const mistOf = (color: string, size: number): EffectParts => [
  part('smoke', color, 2600, [size, size * 1.7], {
    count: 4,
    within: 2600,
    loop: true,
    left: true,
    radius: size * 0.3,
    at: [0, 0.12, 0],
    cover: 0.35,
    alpha: 0.22,
    spin: 30,
    fade: [0.3, 0.6],
  }),
]

/**
 * Makes one entry for each colour and puts its place in the list, counted from 1, where `#`
 * stands: `er_100#_attack_01` with `HUMANS` gives `er_1001_attack_01` to `er_1004_attack_01`. The
 * order of the colours therefore decides who gets which. Only the first `#` is replaced, so names
 * that carry the number twice are built by hand in the table. Nothing is padded: a tenth colour
 * after `0#` would give `010`, which is why the keys use `padStart`. Without a `#` all colours
 * would land on one name and the last would stay.
 */
const numbered = (name: string, colors: readonly string[], make: (color: string) => EffectParts) =>
  Object.fromEntries(colors.map((color, i) => [name.replace('#', String(i + 1)), make(color)]))

/**
 * Light and smoke by the name of the prefab. Where another source makes a model or nodes of that name, they get
 * it; else the prefab is nothing but light. `prefab/node` names a node of it.
 */
export const EFFECTS: Readonly<Record<string, EffectParts>> = {
  // ---- Humans
  ...numbered('er_100#_attack_01', HUMANS, blow),
  er_1001_attack_hit_01: hit(HUMANS[0] as string),
  er_1002_attack_hit_01: hit(HUMANS[1] as string),
  er_1003_attack_hit_03: hit(HUMANS[2] as string),
  er_1004_attack_hit_04: hit(HUMANS[3] as string),
  ...numbered('ef_1000_tiangang_0#', HUMANS, repel),
  ...numbered('ef_1000_tiangang_hit_0#', HUMANS, (color) => [
    ...hit(color),
    charms(color, 1, 0.55, 900, { turn: 8, fade: [0.05, 0.5] }),
  ]),

  /** A lone soul is sent home: signs around it, light that rises, and at last the soul itself. */
  ef_ghost_dispel_01: [
    seal(TALISMAN, 2.6, 3000, { loop: true, spin: 120, fade: [0, 0], alpha: 0.85 }),
    motes(TALISMAN, 16, 0.9, 1.7, 1500, { loop: true, around: 140 }),
    charms(TALISMAN, 5, 0.28, 3000, {
      loop: true,
      rim: true,
      radius: 1,
      around: 360,
      at: [0, 0.9, 0],
      fade: [0, 0],
    }),
  ],
  ef_ghost_dispel_02: [
    part('glow', TALISMAN, 1300, [1.2, 0.5], {
      face: 'upright',
      stretch: 7,
      at: [0, 2.4, 0],
      turn: 0,
      fade: [0.1, 0.8],
    }),
    part('petal', '#f6e3b4', 1900, [0.24, 0.14], {
      count: 16,
      within: 500,
      radius: 0.5,
      rise: 3.2,
      around: 260,
    }),
    ring(TALISMAN, 0.6, 3.8, 800, { fade: [0.05, 0.8] }),
    burst('#fff1c9', 12, 1.1, 800, { at: [0, 0.9, 0] }),
  ],
  /** Who looks for souls opens his senses. */
  ef_tanling_start: [
    ring(SPIRIT, 0.3, 3.4, 900, { fade: [0.05, 0.8] }),
    ring(SPIRIT, 0.2, 2.2, 900, { delay: 160, fade: [0.05, 0.8], alpha: 0.6 }),
    motes(SPIRIT, 12, 0.5, 1.4, 900, { within: 400 }),
    glow(SPIRIT, 0.9, 700, { at: [0, 1.1, 0], alpha: 0.6 }),
  ],
  /** A ripple whose radius is the scale of its node. */
  ef_tanling_01: [
    part('ring', SPIRIT, 6000, [2.38, 2.38], {
      face: 'ground',
      loop: true,
      fade: [0, 0],
      alpha: 0.75,
      turn: 0,
      spin: 360,
    }),
    part('ring', SPIRIT, 6000, [1.7, 1.7], {
      face: 'ground',
      loop: true,
      fade: [0, 0],
      alpha: 0.22,
      turn: 90,
      spin: -360,
    }),
  ],
  /** So near a human strikes. */
  ef_2000_attackb_area_01: [
    part('ring', CINNABAR, 4000, [3, 3], {
      face: 'ground',
      at: [0, 0.07, 0],
      loop: true,
      fade: [0, 0],
      alpha: 0.8,
      turn: 0,
      spin: 360,
    }),
    part('glow', CINNABAR, 1200, [2.6, 3], {
      face: 'ground',
      at: [0, 0.06, 0],
      loop: true,
      count: 2,
      within: 1200,
      alpha: 0.35,
      fade: [0.4, 0.4],
    }),
  ],

  // ---- Instruments: light that flies, and what stands in wait
  ef_4001_01: [
    slash(TALISMAN, 2, 2, 900, { loop: true, fade: [0, 0], lean: 25 }),
    part('petal', '#f3b6b0', 900, [0.16, 0.08], {
      count: 8,
      within: 900,
      loop: true,
      left: true,
      radius: 0.6,
      fall: 0.5,
    }),
  ],
  ef_4002_01: [
    slash(METAL, 2.9, 2.9, 900, { loop: true, fade: [0, 0], lean: 25 }),
    slash(CINNABAR, 2.4, 2.4, 900, { at: [0, 0, -0.25], loop: true, fade: [0, 0], lean: 25, alpha: 0.6 }),
    motes(METAL, 8, 0.9, 0.3, 600, { loop: true, left: true }),
  ],
  ef_4003_01: [
    part('spark', '#dfe9ff', 500, [0.5, 0.5], {
      count: 7,
      rim: true,
      radius: 0.22,
      loop: true,
      within: 500,
      around: 360,
      fade: [0, 0],
    }),
    trail('#9fb8ff', 0.3, 260),
  ],
  ef_4004_01: [
    charms(TALISMAN, 1, 0.62, 700, { loop: true, fade: [0, 0] }),
    trail(CINNABAR, 0.42, 340),
    motes(TALISMAN, 6, 0.15, 0.2, 420, { loop: true, left: true }),
  ],
  ef_4007_01: [
    part('smoke', '#6fa052', 2200, [0.7, 1.5], {
      count: 6,
      within: 2200,
      loop: true,
      radius: 0.7,
      rise: 0.5,
      at: [0, 0.2, 0],
      cover: 0.5,
      alpha: 0.5,
      spin: 50,
    }),
    ring('#8fd06a', 2.4, 2.6, 2400, { loop: true, fade: [0.3, 0.3], alpha: 0.6 }),
    motes('#b9f08a', 8, 0.7, 0.9, 1600, { loop: true }),
  ],
  ef_4008_01: [
    part('ring', SPIRIT, 5000, [0.95, 0.95], { at: [0, 1, 0], loop: true, fade: [0, 0], turn: 0, spin: 360 }),
    glow(SPIRIT, 0.9, 2400, {
      at: [0, 1, 0],
      loop: true,
      count: 2,
      within: 2400,
      alpha: 0.5,
      fade: [0.5, 0.5],
    }),
    part('spark', '#ffffff', 1400, [0.3, 0.5], {
      at: [0, 1, 0],
      loop: true,
      count: 2,
      within: 1400,
      radius: 0.3,
      height: 0.4,
      fade: [0.5, 0.5],
    }),
  ],

  // ---- Ghosts
  r_2002_attack_01: claws(SPIRIT, 1.5),
  er_2002_attack_01: claws(LANTERN, 1.8),
  er_2002_attack_02: claws(KING, 2.4),
  er_2002_attack_hit_01: [...hit('#ff8a5c'), smoke(INK, 4, 0.2, 0.9, 600, { within: 60, rise: 0.4 })],
  er_2002_attack_hit_02: [...hit(KING), smoke('#2a0d0a', 7, 0.3, 1.2, 800, { within: 60, rise: 0.6 })],
  er_2002_summon_h: [
    seal(CINNABAR, 3.4, 2500, { spin: -120, fade: [0.15, 0.3] }),
    smoke(INK, 10, 1.2, 1.3, 1100, { within: 1400, rise: 0.8 }),
    fires(CINNABAR, 8, { loop: false, radius: 1.4, height: 0.2, rise: 1.2 }),
  ],
  er_2002_summon_h_hit: [
    smoke('#20303a', 9, 0.4, 1.4, 1000, { within: 160, rise: 0.9, out: 0.5 }),
    ring(GHOST, 0.3, 2.6, 700, { fade: [0.05, 0.8] }),
    motes(GHOST, 12, 0.6, 1.5, 900, { within: 500 }),
  ],
  /** It sinks into its own shadow. */
  er_2000_ambush: [
    part('smoke', INK, 1500, [2.2, 3], {
      face: 'ground',
      at: [0, 0.06, 0],
      loop: true,
      count: 6,
      within: 1500,
      cover: 1,
      alpha: 1,
      spin: 90,
      fade: [0.3, 0.4],
    }),
    ring(GHOST, 0.6, 2.6, 1200, { loop: true, count: 2, within: 1200, alpha: 0.5, fade: [0.1, 0.7] }),
    smoke(INK, 5, 0.7, 0.7, 1100, { loop: true, rise: 0.7 }),
  ],
  /** It drinks a soul. */
  er_2000_xihun_01: [
    part('glow', SPIRIT, 900, [0.22, 0.06], {
      count: 18,
      within: 900,
      loop: true,
      rim: true,
      radius: 1.5,
      out: -1.45,
      around: 160,
      rise: 0.9,
      at: [0, 0.3, 0],
      stretch: 2,
      face: 'way',
      fade: [0.2, 0.1],
    }),
    smoke(INK, 5, 0.6, 1.1, 1300, { loop: true, rise: 0.6 }),
    ring(GHOST, 2.6, 0.5, 1100, { loop: true, fade: [0.3, 0.2], alpha: 0.6 }),
  ],
  /** The air closes behind who goes through a wall. */
  er_2000_blink: [
    part('ring', SPIRIT, 700, [0.5, 1.9], {
      at: [0, 1.1, 0.2],
      count: 5,
      within: 1200,
      left: true,
      fade: [0.1, 0.7],
      alpha: 0.8,
    }),
    motes(SPIRIT, 26, 0.45, 0.9, 700, { within: 1250, left: true, at: [0, 0.2, 0] }),
    smoke('#3d565c', 12, 0.4, 1.1, 800, { within: 1200, left: true, rise: 0.5, alpha: 0.6 }),
  ],
  /** Life flows out of a human, as far as the effect is stretched upward. */
  er_2000_drain: [
    part('glow', SPIRIT, 800, [0.42, 0.14], {
      count: 26,
      within: 800,
      loop: true,
      radius: 0.16,
      rise: 1,
      around: 220,
      face: 'way',
      stretch: 2.6,
      fade: [0.1, 0.15],
    }),
    part('spark', '#ffffff', 700, [0.4, 0.16], { count: 6, within: 700, loop: true, radius: 0.1, rise: 1 }),
    part('glow', CINNABAR, 1100, [0.9, 1.5], {
      count: 2,
      within: 1100,
      loop: true,
      alpha: 0.5,
      fade: [0.4, 0.6],
    }),
  ],
  /** Its rage can be seen. */
  er_2002_aroundbody_01: [
    fires(KING, 7),
    smoke('#1c0f12', 5, 0.45, 1, 1500, { loop: true, rise: 1.1, alpha: 0.45 }),
  ],
  /** By this light the player finds a wraith that hardly anybody sees. */
  er_2000_trail_01: [
    part('glow', SPIRIT, 2400, [1.5, 1.7], {
      at: [0, 1, 0],
      count: 3,
      within: 2400,
      loop: true,
      face: 'upright',
      stretch: 1.4,
      turn: 0,
      alpha: 0.22,
      fade: [0.5, 0.5],
    }),
    ring(SPIRIT, 0.8, 0.9, 2400, { loop: true, count: 2, within: 2400, fade: [0.5, 0.5], alpha: 0.7 }),
    trail(GHOST, 0.5, 520, 0.45),
    smoke('#1a2a30', 6, 0.2, 0.8, 900, { loop: true, left: true, alpha: 0.5, at: [0, 0.5, 0] }),
  ],
  /** From wraith to ghost. */
  er_2000_upg_01: [
    smoke(INK, 16, 1, 1.6, 1300, { within: 1500, rise: 1.6, around: 200 }),
    part('flame', GHOST, 1100, [0.5, 0.3], {
      count: 18,
      within: 1800,
      rim: true,
      radius: 1.5,
      out: -0.9,
      around: 420,
      rise: 2.2,
      face: 'upright',
      stretch: 1.6,
      turn: 0,
    }),
    ring(GHOST, 4, 0.6, 1500, { fade: [0.3, 0.1] }),
    ring(GHOST, 0.6, 7, 700, { delay: 2100, fade: [0, 0.9] }),
    glow(SPIRIT, 4.5, 800, { at: [0, 1.3, 0], delay: 2050, fade: [0.05, 0.9] }),
    burst(SPIRIT, 22, 2.4, 900, { at: [0, 1.2, 0], delay: 2100 }),
  ],
  /** From ghost to king: a hundred lanterns go up. */
  er_2002_upg_01: [
    seal(KING, 5.5, 3000, { spin: -160, fade: [0.15, 0.3] }),
    smoke('#220c0a', 16, 1.3, 2, 1500, { within: 1700, rise: 2, around: 160 }),
    part('flame', LANTERN, 2000, [0.42, 0.3], {
      count: 30,
      within: 1100,
      radius: 2.2,
      rise: 4.4,
      around: 110,
      face: 'upright',
      stretch: 1.3,
      turn: 0,
    }),
    ring(KING, 0.6, 9, 800, { delay: 2100, fade: [0, 0.9] }),
    part('glow', KING, 900, [2.4, 1.4], {
      face: 'upright',
      stretch: 5,
      at: [0, 3.6, 0],
      delay: 2050,
      turn: 0,
      fade: [0.05, 0.9],
    }),
    burst(LANTERN, 28, 3, 1000, { at: [0, 1.4, 0], delay: 2100 }),
  ],

  // ---- The way out
  ...numbered('ef_lotuspod_end_0#', ELEMENTS, pillar),
  // As large as the place that takes humans in: who steps on it is through.
  ef_pattern_start: [
    seal(LANTERN, 5, 8000, { loop: true, spin: 360, fade: [0, 0], alpha: 0.75 }),
    seal(TALISMAN, 3, 6000, { loop: true, spin: -360, fade: [0, 0], at: [0, 0.12, 0], alpha: 0.75 }),
    part('glow', '#ffe9b8', 1e6, [3.4, 3.4], {
      face: 'upright',
      stretch: 8,
      through: 0.8,
      at: [0, 11, 0],
      loop: true,
      fade: [0, 0],
      turn: 0,
    }),
    // Who stands in a lane sees nothing of the light above the roofs.
    part('glow', LANTERN, 1e6, [12, 12], {
      face: 'upright',
      stretch: 4,
      through: 1,
      cover: 0.3,
      alpha: 0.65,
      count: 2,
      at: [0, 3, 0],
      loop: true,
      fade: [0, 0],
      turn: 0,
    }),
    part('petal', '#f6e3b4', 4200, [0.28, 0.18], {
      count: 30,
      within: 4200,
      loop: true,
      radius: 2,
      rise: 9,
      around: 300,
    }),
    ring(TALISMAN, 1, 7, 2600, { loop: true, count: 2, within: 2600, fade: [0.1, 0.7], alpha: 0.7 }),
  ],
  ef_pattern_end: [
    motes(TALISMAN, 14, 1.1, 2.4, 2400, { loop: true, at: [0, 0.2, 0] }),
    glow(TALISMAN, 3, 3000, {
      at: [0, 1.4, 0],
      loop: true,
      count: 2,
      within: 3000,
      alpha: 0.4,
      fade: [0.5, 0.5],
    }),
  ],
  /** Nobody passes here yet: strips of paper across a lane. */
  ef_xinshou_line: [
    ...[-1, -0.5, 0, 0.5, 1].map((x, i) =>
      charms(TALISMAN, 2, 0.34, 2600, {
        at: [x, 1.75 + 0.12 * (i % 2), 0],
        within: 2600,
        loop: true,
        rise: 0.16,
        fade: [0.5, 0.5],
      }),
    ),
    motes(TALISMAN, 10, 1, 1.6, 2200, { loop: true, at: [0, 0.5, 0] }),
  ],
  /** Mist out of which the boss steps. */
  r_2000_born_ef: [
    smoke('#8fb0b6', 14, 2.4, 2.6, 4200, {
      loop: true,
      at: [0, 0.5, -0.5],
      rise: 0.5,
      cover: 0.6,
      alpha: 0.5,
      spin: 25,
    }),
    part('flame', GHOST, 1900, [0.7, 0.45], {
      count: 9,
      rim: true,
      radius: 2,
      around: 40,
      at: [0, 0.35, 0],
      within: 1900,
      loop: true,
      face: 'upright',
      stretch: 1.4,
      turn: 0,
    }),
    ring(GHOST, 1.4, 5, 2600, { loop: true, count: 2, within: 2600, alpha: 0.5, fade: [0.2, 0.7] }),
  ],

  // ---- What glimmers as long as it is there
  ...numbered('props_lotuspod0#/slot_standby', ELEMENTS, (color) => [
    motes(color, 5, 0.35, 0.6, 2400, { at: [0, 0.6, 0], loop: true, alpha: 0.7 }),
  ]),
  ...numbered('props_lotuspod0#/slot_activing', ELEMENTS, (color) => [
    seal(color, 2.6, 5000, { loop: true, spin: 360, fade: [0, 0] }),
    motes(color, 22, 0.9, 1.3, 1200, { rim: true, out: -0.8, around: 260, loop: true }),
    shine(color, 1.8, [0, 0.8, 0]),
  ]),
  ...numbered('props_lotuspod0#/slot_actived', ELEMENTS, (color) => [
    shine(color, 2.6, [0, 0.95, 0]),
    motes(color, 12, 0.3, 1.6, 1900, { at: [0, 0.8, 0], loop: true, around: 120 }),
    ring(color, 1.2, 2.8, 2600, { loop: true, count: 2, within: 2600, alpha: 0.5, fade: [0.2, 0.7] }),
  ]),
  ...Object.fromEntries(
    ELEMENTS.map((color, i) => [`props_lotuspod0${i + 1}/ef_lotuspod_end_0${i + 1}`, pillar(color)]),
  ),
  ...numbered('props_10#', ELEMENTS, (color) => [
    shine(color, 1.4, [0, 0.15, 0]),
    motes(color, 8, 0.25, 0.7, 1600, { loop: true }),
  ]),
  ...Object.fromEntries(
    ['butterfly', 'lotusseed'].flatMap((kind) =>
      SPIRITS.map((color, i) => [`props_${kind}_${String(i + 1).padStart(2, '0')}`, keySpirit(color)]),
    ),
  ),

  // ---- A role darkens the ground on which it stands; ghosts bring their own mist
  ...Object.fromEntries(['r_1001', 'r_1002', 'r_1003', 'r_1004'].map((name) => [name, [shadow(0.95)]])),
  r_5001: [shadow(0.9), ...mistOf('#6d8d96', 0.5)],
  r_2002: [shadow(1.1), ...mistOf('#6d8d96', 0.7)],
  r_3002: [shadow(1.7), ...mistOf('#8d4a3a', 1)],
}
