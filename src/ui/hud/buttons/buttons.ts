/*
 * Turns two tables of pictures, sizes and rules into button classes, so that a new button needs a
 * row and no class of its own. classesOf makes a subclass of ContextBtn or CoolDownBtn for each
 * row, and buttons collects them under their 'script/component/' names. The types derived from the
 * same tables tell the layout code which class each of those names yields, so a layout's runtime
 * name and its fields are checked together.
 */
import { GameIconDir } from '../../../core/names/ResDir'
import type { ClassTable } from '../../../engine/ClassRegistry'
import { ContextBtn } from './ContextBtn'
import { CoolDownBtn, type CoolDownRules } from './CoolDownBtn'
import { SEAL } from './SealBtn'

/** Buttons beside the main one are so large. */
const SIDE = 111

/** Picture and size of each button that only shows when there is something to do. */
const CONTEXT = {
  CheckBtn: ['game_icon_exorcise.png', SEAL],
  ExHideBtn: ['game_icon_exhide.png', SEAL],
  HideBtn: ['game_icon_hide.png', SEAL],
  InstallBtn: ['game_qizhen.png', SEAL],
  PickBtn: ['game_icon_collect.png', SEAL],
  TransferBtn: ['game_icon_transform.png', SEAL],
  TreatBtn: ['game_icon_rescue.png', SEAL],
  OpenDoorBtn: ['game_opendoor.png', SEAL],
  CloseDoorBtn: ['game_closedoor.png', SEAL],
  ChangeRoleBtnView: ['game_zhuanhuan.png', SIDE],
} as const

/** The same for those that cool down, with their rules. */
const COOLING = {
  AttkBtn: ['game_gongji_1.png', SEAL, { cools: 'accepted', clicks: true, tells: true }],
  BiteBackBtn: ['game_jiqu.png', SIDE, { cools: 'accepted' }],
  BreathBtn: ['game_bixi_1.png', SIDE, { cools: 'accepted', clicks: true, tells: true }],
  BrokeDoorBtn: ['game_pomen.png', SEAL, { cools: 'accepted', clicks: true, tells: true }],
  // A refused summon cools too.
  CallBtn: ['game_zhaohuan.png', SIDE, { cools: 'tapped', tells: true }],
  DetectivesBtn: ['game_tiangang_1.png', SIDE, { cools: 'accepted' }],
  ExitPossessBtn: ['game_lishen.png', SIDE, { cools: 'accepted', clicks: true, tells: true }],
  SkillCdBtn: ['game_dunxing.png', SIDE, { cools: 'accepted' }],
  fakeCheckBtn: ['game_zhaopo.png', SEAL, { cools: 'accepted', clicks: true, tells: true }],
  helpOther: ['game_shanye_1.png', SIDE, { cools: 'accepted' }],
  PossessBtn: ['game_zhuanhuan.png', SIDE, { cools: 'accepted', clicks: true, tells: true }],
  RemovalBtn: ['game_quzhu.png', SEAL, { cools: 'accepted', tells: true }],
  SkillBtn: ['game_shanye_1.png', SIDE, { cools: 'accepted', clicks: true, tells: true }],
  SoakupBtn: ['game_tunling.png', SEAL, { cools: 'accepted', clicks: true, tells: true }],
  // Whoever passes through the wall says when it begins.
  ThroughWallBtn: ['game_chuanqiang.png', SIDE, { cools: 'told' }],
  UpgradeBtn: ['game_jinhua_1.png', SIDE, { cools: 'accepted', clicks: true, tells: true }],
} as const satisfies Record<string, readonly [string, number, CoolDownRules]>

/**
 * Keys are built just as classesOf builds them; if one prefix changes, the other must too, or the
 * types would promise names that the table lacks.
 */
type Classes<Rows, Made> = { readonly [Name in keyof Rows & string as `script/component/${Name}`]: Made }

/**
 * Merges the names into the layout engine's own interface. This is why DoorBtn can call showBtn on
 * a node that it declares only by its runtime name.
 */
declare module '../../../engine/layout/LayoutRecord' {
  interface RuntimeClasses
    extends Classes<typeof CONTEXT, ContextBtn>,
      Classes<typeof COOLING, CoolDownBtn> {}
}

/**
 * The common shape of both tables; rules is optional because the rows of CONTEXT have none.
 */
type Rows = Readonly<Record<string, readonly [icon: string, size: number, rules?: CoolDownRules]>>

/**
 * The name in the row becomes the key, and icon, size and rules are kept by the closure for each
 * later instance.
 */
const classesOf = (Base: typeof ContextBtn | typeof CoolDownBtn, rows: Rows) =>
  Object.entries(rows).map(([name, [icon, size, rules]]) => {
    // A class cannot extend a union of two constructors, so the cast picks the one that has rules.
    // With ContextBtn as the base this holds only because its rows bring no rules.
    class Btn extends (Base as typeof CoolDownBtn) {
      constructor() {
        super()
        // The size also sets the radius of the cool-down mask: 111 * (0.5 - 0.045) gives about
        // 50.5.
        this.setIcon(GameIconDir + icon, size)
        // Runs after super(), whose field initialiser has already put the default rules in place,
        // so the row's rules win.
        if (rules) this.rules = rules
      }
    }
    return [`script/component/${name}`, Btn] as const
  })

/** A class for each row, as layouts find them. */
export const buttons: ClassTable = Object.fromEntries([
  ...classesOf(ContextBtn, CONTEXT),
  ...classesOf(CoolDownBtn, COOLING),
])
