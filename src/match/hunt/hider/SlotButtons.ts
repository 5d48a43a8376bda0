/*
 * Fills two rows of slots for the player's human, props and instruments, and turns taps on them
 * into orders. `equip` must run before `bind`, since `bind` draws what `equip` has put in. A tap
 * never carries out the effect here: it passes the checks for state, waste, karma and rest, and
 * then leaves a copy of the skill, or the jewel itself, in the database of the human's `bttree`.
 * The tables by id decide what is allowed and said; an id without an entry is refused.
 */
import { PropKind } from '../../../core/names/MatchEnums'
import { UIMgr } from '../../../core/screen/UIMgr'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { CoolDown } from '../../../entity/body/CoolDown'
import { SkillData } from '../../../entity/body/SkillData'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { PropEntity } from '../../../entity/things/PropEntity'
import { GameMgr } from '../../GameMgr'
import { refuse } from '../../setup/tapOrders'

/**
 * Both rows have this many slots, and `equip` reads just as many from the player's bags.
 */
const SLOTS = 3

const FULL_HEALTH = '气血充盈，留着以后再用'
const MASKED = '面具还戴着'
const CALM = '敛息香还没烧完'
const NO_KARMA = '善业不足'
const NOT_YET = '暂未开放'

/** When a prop would be wasted: with full health, or while one of these buffs lasts. */
const WASTED: Readonly<Record<number, readonly [buffs: readonly number[], tip: string]>> = {
  30101: [[], FULL_HEALTH],
  317: [[], FULL_HEALTH],
  30201: [[30201, 31501], MASKED],
  315: [[30201, 31501], MASKED],
  30105: [[30105], CALM],
}

/** What is said as an instrument is used, and for how many ms its slot is covered then. */
const INSTRUMENTS: Readonly<Record<number, readonly [tip: string, ms: number]>> = {
  4001: ['释放技能斩邪剑', 15_000],
  4002: ['释放技能镇煞斩', 15_000],
  4003: ['释放技能镇鬼术', 15_000],
  4004: ['释放技能役鬼术', 25_000],
  4005: ['释放技能护身法', 25_000],
  4006: ['释放技能护身法', 25_000],
  4007: ['释放技能阴蛊咒', 25_000],
  4008: ['', 25_000],
  4009: ['释放技能寻灵术', 30_000],
  4010: ['释放技能回春术', 25_000],
  4011: ['释放技能莲灯引', 25_000],
  4012: ['释放技能同心诀', 25_000],
  4013: ['释放技能伞影步', 1000],
  4014: ['释放技能同心诀', 25_000],
}
/** Those that last, and what is said meanwhile. */
const LASTING: Readonly<Record<number, readonly [buff: number, tip: string]>> = {
  4005: [4005001, '空色空相持续生效中'],
  4006: [4006001, '定魂仍在生效中'],
}

/** The props and instruments that the player's human has brought, and their two rows of slots. */
export class SlotButtons {
  /** While he uses one instrument, all others rest too. */
  private readonly gesture = new CoolDown()

  constructor(private readonly player: RoleEntity) {}

  /** Takes them out of the player's bags: props are counted for the match, and paid back if it is won. */
  equip(): void {
    const { propSystem, skillSystem } = this.player
    const { Magicinstrument, suiProps } = PlayerData.instance
    for (let slot = 0; slot < SLOTS; slot++) {
      // An empty or missing entry parses to NaN, which is falsy just like 0, so no prop is made
      // and the slot stays empty.
      const id = Number.parseInt(suiProps[slot] as string, 10)
      const prop = id && makeProp(id, this.player)
      if (prop) {
        // Reached only once the prop has been made: an id without config or skill costs the player
        // nothing.
        PlayerData.instance.reduceProp(id, 1)
        GameMgr.instance.addTempProp(id, 1)
        propSystem.addPropEntityByIndex(prop, slot)
      }
      // Unlike props, instruments are not used up, so nothing is taken from the player's store.
      const skill = SkillData.build(Number(Magicinstrument[slot]), this.player)
      if (skill) skillSystem.addPropEntityByIndex(skill, slot)
    }
  }

  bind(): void {
    const { gameViewMgr: hud } = GameMgr.instance
    hud.setPropGridNum(SLOTS)
    hud.setMagicInstrumentSkillGridNum(SLOTS)
    hud.setBoxClick((slot: number) => this.onPropBtnClick(slot))
    hud.setMagicInstrumentSkillBtnClick((slot: number) => this.onMagicInstrumentSkillBtnClick(slot))
    hud.updatePropBox(this.player.propSystem.suitPropEntitys)
    hud.updateSkillBoxs(this.player.skillSystem.suitPropSkills)
  }

  /**
   * Any one of these states blocks both rows. It is worked out anew at each tap, so nothing has to
   * be reset when a state ends.
   */
  private get isBusy(): boolean {
    const { stateSystem } = this.player
    const { beAttackMove, hasLeft, isAbsorb, isExorcising, isFall, isHide, isLightMachine } = stateSystem
    const isHeld = hasLeft || isFall || isAbsorb || beAttackMove
    return isHeld || isHide || isExorcising || isLightMachine || stateSystem.canBreakSkillBehavior()
  }

  onPropBtnClick(slot: number): void {
    const { attrSystem, bttree, propSystem } = this.player
    const prop = propSystem.suitPropEntitys[slot]
    if (!prop || this.isBusy) return
    const { database } = bttree
    database.setData('IsExitDetective', true)
    // A jewel goes in whole under a key of its own and skips the table of waste, which knows only
    // props used through their skill.
    if (propSystem.isJewel(prop.cfg.id)) {
      database.setData('RoleKarmicFire', prop)
      return
    }
    // A prop without skill data looks up 0, for which there is no rule, and is refused like one
    // not yet open.
    const rule = WASTED[prop.skillData?.skillCfg.id ?? 0]
    if (refuse([!rule, NOT_YET]) || !rule || !prop.skillData) return
    const [buffs, tip] = rule
    // An empty list of buffs means that health decides. For 30201, a running 31501 is enough to
    // refuse it, as both count as the same mask; for 30101 only full health does.
    const isWasted = buffs.length > 0 ? buffs.some((id) => attrSystem.hasBuff(id)) : attrSystem.isHpFull()
    if (!refuse([isWasted, tip])) database.setData('SelSkill', prop.skillData.clone())
  }

  onMagicInstrumentSkillBtnClick(slot: number): void {
    const { attrSystem, bttree, gameInfo, skillSystem } = this.player
    const skill = skillSystem.suitPropSkills[slot]
    if (!skill) return
    // Two rests are asked for: the gesture, shared by the whole row, and the slot's own. They come
    // before `isBusy`, so he is told about the rest even in a state that would block him silently.
    if (!this.gesture.isReady || !skillSystem.canPlaySkillAt(slot)) {
      UIMgr.showTips('法器尚未恢复')
      return
    }
    if (this.isBusy) return
    const { consumeKarma, id, skillActionTime } = skill.skillCfg
    const instrument = INSTRUMENTS[id]
    const [buff, stillThere] = LASTING[id] ?? [0, '']
    // Karma equal to the cost is enough: with a cost of 3 and 3 in hand the test 3 > 3 is false
    // and he may go on.
    if (refuse([consumeKarma > gameInfo.goodKarmaNum, NO_KARMA], [attrSystem.hasBuff(buff), stillThere]))
      return
    if (refuse([!instrument, NOT_YET]) || !instrument) return
    const [tip, ms] = instrument
    const { gameViewMgr: hud } = GameMgr.instance
    if (tip) hud.setTipsLimitTime(true, tip)
    bttree.database.setData('SelSkill', skill.clone())
    // The slot rests for the time in the table, the whole row only for the length of the gesture.
    // After 4001 in slot 0 that slot waits 15,000 ms, while the others are free as soon as
    // `skillActionTime` is over.
    skillSystem.setSkillCd(ms, slot)
    this.gesture.start(skillActionTime)
    // The slots of this row count from 1.
    hud.showWhoMagicInstrumentSkillBtnAllMask(ms, slot + 1, skillActionTime)
  }
}

/**
 * Gives a falsy result when the config or its skill is missing, and `equip` then leaves the slot
 * empty.
 */
function makeProp(id: number, owner: RoleEntity): PropEntity | null {
  const cfg = CfgMgr.instance.getPropCfgById(id)
  const skillData = cfg && SkillData.build(cfg.skillID, owner)
  return skillData && Object.assign(new PropEntity(), { type: PropKind.Normal, cfg, skillData })
}
