/*
 * Builds the record of the match HUD. Small helpers return typed nodes for widgets, hints, jewels
 * and guide lines; constants gather these into groups such as `buttons`, `top` and `hints`, and
 * `gameViewLayout` puts the groups on top of one another. The order of its children decides what
 * covers what. A widget gets its `var`, by which code reaches it, and a `runtime` that names its
 * class. Many parts start hidden and wait for code to show them.
 */
import { FirstHint } from '../../core/names/HudTexts'
import type { LayoutNode, LayoutRecord } from '../../engine/layout/LayoutRecord'
import { finger, type Look, order } from './hints'

/**
 * Spread first in a label, so that a later property can replace part of it, as `fontSize: 28` does
 * in `showtimes`.
 */
const WORDS = { fontSize: 20, color: '#efe6d2', stroke: 2, strokeColor: '#05080b' } as const
/**
 * Hiding a box hides its children too. Widgets in `buttons` carry no flag of their own here, yet
 * none is seen until `box_btns` is shown.
 */
const HIDDEN = { visible: false } as const
const WHOLE = { left: 0, right: 0, top: 0, bottom: 0 } as const

/** A widget of the HUD, by the last part of its key. */
const widget = <const Name extends string, const Class extends string>(
  name: Name,
  of: Class,
  place: Look,
  child: readonly LayoutNode[] = [],
) => ({ type: 'View', props: { ...place, var: name, runtime: `script/component/${of}` }, child }) as const

// The places of buttons under the right thumb, from the corner of their box. No two that show together share one.
const MAIN = { right: 56, bottom: 45 } as const
/**
 * Stands 129 above `MAIN` (174 - 45), which leaves a single pixel between buttons 128 high.
 */
const ABOVE = { right: 52, bottom: 174 } as const
/**
 * A column further left. A button 128 wide at `ABOVE` reaches from 52 to 180, so one that starts
 * at 186 stays clear of it.
 */
const UPPER = { right: 186, bottom: 142 } as const
/**
 * 130 below `UPPER`, and 2 pixels past the left side of a 128 wide button at `MAIN`, which ends at
 * 184.
 */
const LOWER = { right: 186, bottom: 12 } as const

/** A first-time hint: a finger that taps on its host, and words beside it. */
const hint = <const N extends number>(n: N, text: string, place: Look, words: Look, taps = true) =>
  finger(`Tips${n}`, `cAni${n}`, place, { text, wordWrap: true, width: 430, ...words }, taps)
/** Words alone, at something that only tells. */
const remark = <const N extends number>(n: N, text: string, place: Look, words: Look) =>
  hint(n, text, place, words, false)
/**
 * For hints on buttons of the left column, `UPPER` and `LOWER`, with free space to their left.
 * Buttons at `MAIN` and `ABOVE` have that column beside them, so their hints use `FARTHER`, 136
 * further out.
 */
const BESIDE = { right: 70, centerY: 0, align: 'right' } as const
/** Past the button next to it. */
const FARTHER = { ...BESIDE, right: 206 } as const
/**
 * Words above the finger, centred. `hint` spreads the words' look last, so this 480 replaces its
 * default width of 430.
 */
const OVER = { centerX: 0, bottom: 40, width: 480, align: 'center' } as const
/**
 * The middle of a button 128 by 128. The finger of a button's hint goes there, so a host of
 * another size needs another point.
 */
const SEAL = { x: 64, y: 64 } as const

/**
 * The parameter `reach` hides the function of the same name below. `top` passes that function's
 * result for jewels 1 and 5 only: a strip 34 wide at -34, directly outside the jewel. The inner
 * jewels stand about 50 apart and have neighbours on both sides, so such a strip would take
 * touches meant for the next one.
 */
const jewel = <const N extends number>(n: N, centerX: number, reach: readonly LayoutNode[] = []) =>
  widget(`jewel${n}`, 'JewelBox', { y: -12, centerX }, reach)
/** Beside the outer ones there is room for a thumb. */
const reach = (side: Look) =>
  [{ type: 'Box', props: { ...side, width: 34, top: 0, bottom: 0, mouseEnabled: true } }] as const

/** A line to something, and the light at its end. */
const guideLine = <const N extends number | ''>(n: N) =>
  [
    { type: 'Sprite', props: { var: `guideLine${n}`, ...HIDDEN } },
    {
      type: 'Image',
      props: { var: `guide_p${n}`, skin: 'game/guide_light_spot.png', anchorX: 0.5, anchorY: 0.5, ...HIDDEN },
    },
  ] as const

/**
 * The suffix ties a text to its line: 3 gives `guide_text3`, which belongs to `guideLine3` and
 * `guide_p3`. The texts are listed in `hints` and the lines in `gameViewLayout`, so a new suffix
 * has to be added in both places.
 */
const guideText = <const N extends number | ''>(n: N) =>
  order(`guide_line${n}`, '', { var: `guide_text${n}` })

/**
 * Offsets count from the lower right corner of this 400 by 400 box, and `mouseThrough` lets
 * touches on its empty parts go on to what lies below. Several widgets share a place, so code must
 * show just one of them at a time. `box_sneak` shares one too, though its numbers differ: 205 + 45
 * = 250 and 31 + 45 = 76 is also the middle of a 128 wide button at `LOWER`, where `treat_btn`
 * stands. `sneak_btn` is anchored in its middle, so scaling it doesn't shift it.
 */
const buttons = {
  type: 'Box',
  props: { var: 'box_btns', width: 400, height: 400, right: 0, bottom: 2, mouseThrough: true, ...HIDDEN },
  child: [
    // Humans
    widget('check_btn', 'CheckBtn', MAIN, [hint(FirstHint.Soul, '点这里度化孤魂', SEAL, FARTHER)]),
    widget('install_btn', 'InstallBtn', MAIN),
    widget('fakeCheck_btn', 'fakeCheckBtn', MAIN),
    widget('detectives_btn', 'DetectivesBtn', ABOVE),
    widget('helpOther_btn', 'helpOther', UPPER, [
      hint(FirstHint.Strike, '用破邪法术，可直接消灭怨灵', SEAL, BESIDE),
    ]),
    widget('treat_btn', 'TreatBtn', LOWER),
    {
      type: 'Box',
      props: { var: 'box_sneak', width: 90, height: 90, right: 205, bottom: 31, ...HIDDEN },
      child: [
        {
          type: 'Box',
          props: { var: 'sneak_btn', width: 90, height: 90, x: 45, y: 45, anchorX: 0.5, anchorY: 0.5 },
          child: [{ type: 'Image', props: { var: 'sneak_img', skin: 'gameiii/game_move_2.png' } }],
        },
      ],
    },
    // Ghosts
    widget('attk_btn', 'AttkBtn', MAIN),
    widget('removal_btn', 'RemovalBtn', MAIN, [hint(12, '点这里取下灵珠', SEAL, FARTHER)]),
    widget('faker_btn', 'SkillCdBtn', ABOVE, [hint(FirstHint.Decoy, '点这里沉入地下', SEAL, FARTHER)]),
    widget('biteBack_btn', 'BiteBackBtn', ABOVE, [hint(11, '点这里隔空汲魂', SEAL, FARTHER)]),
    widget('call_btn', 'CallBtn', ABOVE, [hint(FirstHint.Summon, '点这里召唤伥鬼', SEAL, FARTHER)]),
    widget('soakup_btn', 'SoakupBtn', UPPER, [hint(7, '点这里吞噬孤魂', SEAL, BESIDE)]),
    widget('throughWall_btn', 'ThroughWallBtn', LOWER),
    widget('changeRole_btn', 'ChangeRoleBtnView', LOWER, [hint(13, '点这里把他变成傀儡', SEAL, BESIDE)]),
    // No match of today shows these
    widget('transfer_btn', 'TransferBtn', { right: 260, bottom: 311 }),
    widget('hide_btn', 'HideBtn', { right: 389, bottom: 234 }),
    widget('exhide_btn', 'ExHideBtn', { right: 528, bottom: 66 }),
    widget('skill_btn', 'SkillBtn', { right: 52, bottom: 303 }),
    widget('upgrade_btn', 'UpgradeBtn', { x: -316, y: 2 }),
    widget('breath_btn', 'BreathBtn', ABOVE),
    widget('possessBtn', 'PossessBtn', MAIN),
    widget('exitpossess_btn', 'ExitPossessBtn', MAIN),
  ],
} as const

/** Buttons that stand where their thing is seen. */
const atThings = {
  type: 'Box',
  props: { var: 'box_door', width: 1, height: 1, mouseThrough: true, ...HIDDEN },
  child: [
    widget('pick_btn', 'PickBtn', {}),
    widget('openDoor', 'DoorBtn', {}),
    widget('brokeDoor_Btn', 'BrokeDoorBtn', {}),
  ],
} as const

/**
 * Life ring, portrait and hint all use the point 100, 46, and must move together. The panel's size
 * doesn't bound its content: the name ends at 90 + 24 = 114, below the height of 100, and
 * `callBox` reaches to x 354 and y 191. The hint is a child, so it can't be seen while the panel
 * is hidden.
 */
const bossPanel = {
  type: 'Box',
  props: { var: 'bossHeadIcon', width: 200, height: 100, left: 10, top: 52, ...HIDDEN },
  child: [
    widget('bossLife', 'LifeRing', { x: 100, y: 46, scaleX: 1.2, scaleY: 1.2 }),
    {
      type: 'Image',
      props: {
        var: 'img_bossHead',
        skin: 'headIconiii/rc_2002.png',
        width: 75,
        height: 75,
        x: 100,
        y: 46,
        anchorX: 0.5,
        anchorY: 0.5,
      },
    },
    {
      type: 'Label',
      props: { var: 'bossname', ...WORDS, width: 200, height: 24, y: 90, align: 'center', valign: 'middle' },
    },
    { type: 'Box', props: { var: 'callBox', width: 314, height: 145, x: 40, y: 46 } },
    remark(
      FirstHint.BossGrows,
      '怨灵升级厉鬼，不可力敌，快激活法阵',
      { x: 100, y: 46 },
      // Clear of the tip that comes at the same moment, and of the signs of being seen and heard.
      { right: 60, top: 130, width: 330, align: 'right' },
    ),
  ],
} as const

/**
 * Spread straight into the content box, so these places count from the screen's upper edge and
 * middle. `jewelBox` and `jewelBoxCatcher` have the same size and place and would cover each other
 * if both were shown. The small map is a window of 133 by 143 onto a box of 4096 by 4096; the
 * marker for oneself is its sibling, so it stays in the middle when the map box moves.
 */
const top = [
  {
    type: 'Image',
    props: { var: 'jewelBoxBack', skin: 'gameiii/game_element_floor.png', centerX: 0, y: 21, ...HIDDEN },
  },
  {
    type: 'Box',
    props: { var: 'jewelBox', width: 461, height: 66, centerX: 0, y: 21, ...HIDDEN },
    child: [
      jewel(1, -100, reach({ left: -34 })),
      jewel(2, -51),
      jewel(3, 0),
      jewel(4, 50),
      jewel(5, 100, reach({ right: -34 })),
    ],
  },
  // Nothing fills these two today.
  {
    type: 'Box',
    props: { var: 'jewelBoxCatcher', width: 461, height: 66, centerX: 0, y: 21, ...HIDDEN },
    child: [-100, -50, 0, 50, 100].map((centerX) => ({
      type: 'Image',
      props: { skin: 'gameiii/game_skill_bad_floor.png', width: 52, height: 52, centerX, centerY: 0 },
    })),
  },
  {
    type: 'Panel',
    props: { var: 'box_miniMap', width: 133, height: 143, right: 21, top: 18, ...HIDDEN },
    child: [
      { type: 'Box', props: { var: 'boxMap', width: 4096, height: 4096, bottom: -230 } },
      {
        type: 'Image',
        props: { var: 'img_mapSelf', skin: 'gameiii/wodeweizhi_icon2.png', centerX: 0, centerY: 0 },
      },
    ],
  },
  {
    type: 'Image',
    props: { var: 'img_tips', skin: 'gameiii/game_tips.png', centerX: 0, y: 106, ...HIDDEN },
    child: [
      {
        type: 'Label',
        props: { var: 'labTips', ...WORDS, width: 560, height: 64, x: 16, align: 'center', valign: 'middle' },
      },
    ],
  },
  {
    type: 'Box',
    props: { var: 'box_openTime', width: 120, height: 44, centerX: 0, y: 284, ...HIDDEN },
    child: [
      { type: 'Image', props: { skin: 'gameiii/game_open_icon.png' } },
      {
        type: 'Label',
        props: { var: 'showtimes', ...WORDS, fontSize: 28, bold: true, x: 54, height: 44, valign: 'middle' },
      },
      remark(FirstHint.Exposed, '你现形了，数到零才会隐去', { x: 22, y: 22 }, { left: 130, centerY: 0 }),
    ],
  },
  {
    type: 'View',
    props: {
      var: 'roleIndication',
      runtime: 'script/item/RoleindicationView',
      centerX: 0,
      y: 191,
      ...HIDDEN,
    },
  },
] as const

/**
 * Everything here is centred and measured from the lower edge, so the parts stay there whatever
 * the width. In `keyTip` the second label starts at 84 because the four characters before it take
 * about 4 × 20 = 80 pixels; a longer first text or larger type would run into it.
 */
const bottom = [
  widget('soakProgress', 'SoakupProgress', { centerX: 0, bottom: 234 }),
  widget('buffBox', 'BuffIconBox', { centerX: 0, bottom: 1 }),
  widget('soulTip', 'soulTip', { centerX: 0, bottom: 49 }),
  widget('GuideModeBox', 'GuideModeBox', { centerX: 0, bottom: 69 }),
  {
    type: 'Box',
    props: { var: 'keyTip', width: 150, height: 40, centerX: 0, bottom: 74, ...HIDDEN },
    child: [
      { type: 'Label', props: { ...WORDS, text: '灵蝶可以' } },
      { type: 'Label', props: { ...WORDS, text: '寻灵', bold: true, color: '#fd4db0', x: 84 } },
    ],
  },
] as const

/**
 * The 190 on the right keeps both boxes clear of the small map, which takes up 21 to 154 from that
 * edge.
 */
const sides = [
  widget('headIconContainer', 'CircleHeadIconContainer', { left: 40, top: 25, ...HIDDEN }),
  bossPanel,
  widget('msgbox', 'GameMsgBox', { y: 387 }),
  // Beside the counters of summoned ghosts, below the tips.
  widget('skillboxs', 'SkillBoxs', { right: 190, y: 180 }),
  widget('propBox', 'PropBox', { right: 190, y: 280 }),
] as const

/**
 * Covers the whole screen above the buttons, and needs `mouseThrough` so that they can still be
 * pressed. Hints that belong to a single button aren't here but are children of that button, and
 * move and hide with it. The guide texts are here while their lines come early in
 * `gameViewLayout`, so the lines run beneath the HUD and the words stay above it.
 */
const hints = {
  type: 'Box',
  props: { var: 'Tips', ...WHOLE, mouseThrough: true },
  child: [
    // Below the word, which is to be read.
    hint(FirstHint.Spirit, '选「寻灵」，灵蝶带你去找孤魂', { centerX: 78, bottom: 106 }, OVER),
    hint(FirstHint.SpiritLost, '灵蝶在等你，点「跟随」让它回来', { centerX: 2, bottom: 106 }, OVER),
    // What his spirit does can still be read below it.
    hint(
      FirstHint.Karma,
      '度化孤魂得善业，法力随之增长',
      { centerX: 0, bottom: 64 },
      { ...OVER, bottom: 82 },
    ),
    remark(
      FirstHint.Goal,
      '封灵师已开始做法，在五行阵眼全部激活之前消灭他们！',
      { centerX: 0, y: 80 },
      { centerX: 0, top: 100, width: 582, align: 'center' },
    ),
    hint(FirstHint.EvilKarma, '吞噬孤魂得恶业，攒满便能化形', { centerX: 0, bottom: 64 }, OVER),
    guideText(''),
    guideText(0),
    guideText(1),
    guideText(2),
    guideText(3),
    guideText(4),
  ],
} as const

/**
 * Comes last in the view and so lies above everything else, even `mask_black`. `box_debugText`
 * takes no touches; its labels stand 180 apart, and a longer text runs into the next.
 */
const debug = [
  {
    type: 'Box',
    props: { var: 'box_debugText', x: 220, y: 120, mouseEnabled: false, ...HIDDEN },
    child: [
      { type: 'Label', props: { var: 'hatredtext1', ...WORDS } },
      { type: 'Label', props: { var: 'hatredtext2', ...WORDS, x: 180 } },
      { type: 'Label', props: { var: 'hatredtext3', ...WORDS, x: 360 } },
      { type: 'Label', props: { var: 'modelnum', ...WORDS, x: 540 } },
      { type: 'Label', props: { var: 'yuanyang', ...WORDS, x: 720 } },
    ],
  },
  widget('totalDebug_btn', 'TotalDeBugBtn', { x: 480, y: 0 }),
  widget('debugbtn', 'DebugBtn', { x: 620, y: 0, ...HIDDEN }),
  widget('gua', 'DebugCheatBox', { x: 620, y: 110 }),
] as const

/** All that shows over the town during a match, from the lowest to the highest. */
export const gameViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750, mouseThrough: true },
  child: [
    {
      type: 'Box',
      props: { var: 'contentView', left: 0, right: 0, height: 750, centerY: 0, mouseThrough: true },
      child: [
        {
          type: 'Box',
          props: {
            var: 'box_topBar',
            left: 0,
            right: 0,
            height: 324,
            y: -324,
            bgColor: '#000000',
            ...HIDDEN,
          },
        },
        {
          type: 'Box',
          props: {
            var: 'box_bottomBar',
            left: 0,
            right: 0,
            height: 324,
            y: 750,
            bgColor: '#000000',
            ...HIDDEN,
          },
        },
        { type: 'View', props: { var: 'promptView', runtime: 'ui.ani.PromptMaskUI', ...HIDDEN } },
        { type: 'View', props: { var: 'bloodView', runtime: 'ui.ani.PulseMaskUI', ...HIDDEN } },
        ...guideLine(''),
        ...guideLine(0),
        ...guideLine(1),
        ...guideLine(2),
        ...guideLine(3),
        ...guideLine(4),
        widget('rocker', 'Rocker', { left: 45, bottom: 20, ...HIDDEN }),
        ...sides,
        ...top,
        ...bottom,
        atThings,
        buttons,
        widget('targetIndicator', 'TargetIndicator', {}),
        widget('riseKarmaBox', 'RiseKarmaBox', { centerX: 0, centerY: 50 }),
        widget('strugleView', 'StruggleBox', {}),
        widget('failView', 'FailGameView', {}),
        {
          type: 'Box',
          props: { var: 'lindpos1', width: 314, height: 145, anchorX: 0.5, anchorY: 0.5, x: 142, y: 110 },
        },
        {
          type: 'View',
          props: { var: 'startCountdown', runtime: 'ui.ani.StartCountdownUI', centerX: 0, y: 141, ...HIDDEN },
        },
        hints,
        // Whom a word or a button covered, nobody would find.
        widget('TipIconView', 'TipIconindicationView', {}),
        { type: 'View', props: { var: 'guideView', runtime: 'script/GuideView' } },
        {
          type: 'View',
          props: { var: 'mask_black', runtime: 'ui.ani.black_maskUI', centerX: 0, centerY: 0, ...HIDDEN },
        },
        ...debug,
      ],
    },
  ],
} as const satisfies LayoutRecord
