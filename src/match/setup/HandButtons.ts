/*
 * Turns taps on the player's buttons into orders for his behaviour tree. `bind` connects the
 * buttons once; after that a handler first collects the reasons against the order and stops if one
 * holds, and only then plays its sound, writes to the blackboard and hides the button or starts
 * the rest of the skill. Nothing is paid or claimed before the checks are through. The targets
 * come from a shared `Reach` that is read at the moment of the tap. Skills go onto the blackboard
 * directly, while things and allies to work at go through `sendTo`.
 */
import { FirstHint, News } from '../../core/names/HudTexts'
import { GameIconDir } from '../../core/names/ResDir'
import { playTap } from '../../core/playTap'
import { SoundMgr } from '../../core/SoundMgr'
import { Vec3 } from '../../core/space/Vec3'
import { Utils } from '../../core/Utils'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { PropCfg } from '../../data/tables/goods'
import type { SkinRoleCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'
import { SkillData } from '../../entity/body/SkillData'
import { isTaken, type MState } from '../../entity/memory/MState'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { SelectState } from '../../entity/things/MapObjectState'
import type { PropEntity } from '../../entity/things/PropEntity'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GameMgr } from '../GameMgr'
import { type Refusal, refuse, sendTo } from './tapOrders'

/**
 * Said when a busy human is asked for something that has no more fitting text of its own.
 */
const BUSY = '手头的事还没做完'
const HELPLESS = '现在顾不上这个'
/** Of doors, and of the pedestals, which open the way out. */
const LOCKED = '当前不可解锁大门'

/** What around him a tap would act on. */
export interface Reach {
  /**
   * Each field is null while there is nothing of its kind, so the handlers test for that before
   * they use it.
   */
  tempTreatRole: MState<RoleEntity> | null
  tempTreasure: MState<TreasureBoxView> | null
  tempMachine: MState<MachineEntity> | null
  /** To open, and to close. */
  tempCanConDoor: MState<BaseCanConTrolDoorEntity> | null
  tempCanConDoor1: MState<BaseCanConTrolDoorEntity> | null
  /**
   * This is the thing itself and not a memory of it, so whether another was quicker is asked with
   * `canPick` and not with `isTaken`.
   */
  tempPickProp: PropEntity | null
}

/**
 * What the player's human is told by taps. They write orders on his blackboard and claim what he works at; his
 * tree does the rest.
 */
export class HandButtons {
  /** A skill is chosen at the end of the tick. */
  private isChoosing = false
  /** For so long his repel rests, if not for as long as its row says. */
  protected readonly repelMs: number | undefined

  /**
   * `near` is kept by reference and shared with whoever fills it. A copy would go stale, and
   * `autoPickProp` writes to it too.
   */
  constructor(
    protected readonly player: RoleEntity,
    private readonly near: Reach,
  ) {}

  bind(): void {
    const hud = this.hud
    const { roleData, skillSystem } = this.player
    // The cast asks for a human's skin: these three skill fields are read without a check.
    const { normalAttack, skillID, skillID_2 } = roleData.skinCfg as SkinRoleCfg
    const cfg = CfgMgr.instance
    const none = () => {}

    hud.setSneakBtnClick(this.onSneakBtn, this)
    // A skill without a row gets a rest of 0. The rests given here are read once, at binding.
    hud.setSkillBtnClick(() => this.onSkillBtn(), cfg.getSkillById(skillID)?.cdTime ?? 0)
    // A tap while the skill rests does nothing, not even a refusal.
    hud.setSkillBtnInCoolClick(none)
    hud.setDetectivesBtnClick(() => this.onDetectivesBtn(), skillSystem.repelledCd)
    hud.setDetectivesBtnCoolTimeClick(none)
    hud.setDetectivesIcon(cfg.getSkillIconById(skillID_2))
    hud.setHelpOtherBtnClick(() => this.onHelpOtherBtn(), skillSystem.normalCd)
    hud.setHelpOtherIcon(cfg.getSkillIconById(normalAttack))
    hud.setFakeCheckIcon(GameIconDir + cfg.getPictrueCfgByKey('skill_exorcise1').value)
    hud.setFakerCheckBtnClick(() => this.onFakerCheckBtn())
    hud.setBreathBtnClick(() => this.onBreathBtn())
    hud.setInstallIcon(GameIconDir + cfg.getPictrueCfgByKey('skill_array').value)
    hud.changeCheckBtnImage(GameMgr.instance.patternFsm.currentPattern.type)

    // These methods are passed bare, with `this` beside them as the object to call them on;
    // without it they would not find the player.
    hud.setCheckBtnClick(this.onCheckBtn, this)
    hud.setPickBtnClick(this.onPickPropClickEvent, this)
    hud.setInstallBtnClick(this.onInstallMahine, this)
    hud.setDoorBtnClick(this.onOpenDoorBtn, this)
    hud.setDoorBtn2Click(this.onCloseDoorBtn, this)
    hud.setTreatBtnClick(this.onTreatBtn, this)
  }

  private get hud() {
    return GameMgr.instance.gameViewMgr
  }

  /**
   * Asked from the tree at each use, so no handler holds on to an old one.
   */
  private get blackboard() {
    return this.player.bttree.database
  }

  /** Down, out, held or struck. */
  private get isHelpless(): boolean {
    const { beAttackMove, hasLeft, isAbsorb, isActLocked, isFall } = this.player.stateSystem
    return beAttackMove || hasLeft || isAbsorb || isActLocked || isFall
  }

  /** No skill goes now, and he sees why: by what he does himself, or by what is done to him. */
  private get isHindered(): boolean {
    const { stateSystem } = this.player
    const { isExorcising, isHide, isLightMachine } = stateSystem
    const isEngaged = stateSystem.canBreakSkillBehavior() || isHide || isExorcising || isLightMachine
    return this.isHelpless || isEngaged
  }

  // ---- How he moves

  onSneakBtn(): void {
    const { keyBoardInput } = GameMgr.instance
    if (refuse([this.player.isPause || this.player.stateSystem.isAbsorb])) return
    this.blackboard.setData('IsOpenDetective', false)
    // Flipped first, so that the picture below shows the new state.
    keyBoardInput.click_SneakBtn = !keyBoardInput.click_SneakBtn
    this.hud.setSneakImg(keyBoardInput.click_SneakBtn)
  }

  /** Holds his breath, or lets it go. */
  onBreathBtn(): void {
    const { isPause, stateSystem } = this.player
    if (refuse([isPause || stateSystem.isBusy() || stateSystem.isAbsorb])) return
    // One button serves both ways: the present state picks which of the two orders is written, and
    // the tree carries it out.
    this.blackboard.fill({
      IsOpenDetective: false,
      [stateSystem.isBreath ? 'IsExitBreathHolding' : 'IsEnterBreathHolding']: true,
    })
    // Only the start of holding his breath ends the sneaking. The flag and the picture are changed
    // together, or the button would show the wrong state.
    if (stateSystem.isBreath) return
    GameMgr.instance.keyBoardInput.click_SneakBtn = false
    this.hud.setSneakImg(false)
  }

  // ---- Skills. They rest from the order on

  onSkillBtn(): boolean {
    // Returns whether an order was given. The second reason covers the whole time from the tap on:
    // `isChoosing` until the end of the tick, then `SelSkill` for as long as it stays on the
    // blackboard.
    if (
      refuse(
        [this.isHelpless, HELPLESS],
        [this.isChoosing || Boolean(this.blackboard.getDataByName('SelSkill'))],
      )
    ) {
      return false
    }
    // Without this mark, a second tap in the same tick would find `SelSkill` still unset and order
    // another skill.
    this.isChoosing = true
    engine.timer.callLater(this.player, () => {
      // Lowered before the choice is made, so an error in choosing cannot leave the button blocked
      // for good.
      this.isChoosing = false
      this.blackboard.setData('SelSkill', this.player.skillSystem.getRandomOtherSkill())
    })
    return true
  }

  onDetectivesBtn(): boolean {
    const { skillSystem, stateSystem } = this.player
    const skill = skillSystem.repelledSkillData
    if (!skill) return false
    const refusal = `当前无法使用${skill.skillCfg.skillShowName}`
    // Being hindered comes without a text of its own, while being busy names the skill that cannot
    // be used.
    if (refuse([this.isHindered], [stateSystem.isBusy(), refusal])) return false
    // The skill has a sound of its own, a moment later.
    SoundMgr.instance.playBtnClick()
    // The order gets a copy, so the tree does not work on the object that the skill system keeps.
    this.blackboard.setData('RepelledSkill', skill.clone())
    // Only a missing `repelMs` falls back to the row; a value of 0 would count and mean no rest.
    skillSystem.setRepelledSkillCd(this.repelMs ?? skill.skillCfg.cdTime)
    return true
  }

  onHelpOtherBtn(): boolean {
    const { gameInfo, skillSystem, stateSystem } = this.player
    const skill = skillSystem.propSkillData
    if (!skill) return false
    // Having exactly the price is enough: a cost of 5 with 5 in hand passes. The karma is only
    // compared in this method, not taken.
    const isPoor = skill.skillCfg.consumeKarma > gameInfo.goodKarmaNum
    if (refuse([this.isHindered], [isPoor, '善业不足'], [stateSystem.isBusy(), BUSY])) return false
    this.hud.SetFirstHintsVisible(FirstHint.Strike, false)
    playTap('seHelpOther')
    this.blackboard.setData('nomordisperse', skill.clone())
    skillSystem.setnomorSkillCd(skill.skillCfg.cdTime)
    return true
  }

  /** The player alone remembers where the boss is. */
  onFakerCheckBtn(): void {
    const { bossMonsterEntitys, roleAIEntitys } = GameMgr.instance
    const [boss] = bossMonsterEntitys
    // With no boss the tap ends silently, because `refuse` is not reached.
    if (!boss || refuse([this.player.stateSystem.isBusy(), BUSY])) return
    const place = Vec3.create()
    // The place is copied into a vector of its own, so the order keeps pointing to where the boss
    // stood at the tap while he moves on.
    this.blackboard.setData('BossFakerPos', place.copy(boss.sp.position))
    for (const { bttree } of roleAIEntitys) bttree.database.setData('BossFakerPos', null)
    this.hud.showFakerCheckBtn(false)
  }

  // ---- What is around him

  onCheckBtn(): void {
    const { isFirstHints } = PlayerData.instance
    if (isFirstHints.Lirmita) this.hud.SetFirstHintsVisible(FirstHint.Soul, false)
    // The hint is done with after the first tap, even if that tap is then refused.
    isFirstHints.Lirmita = false
    const soul = this.near.tempTreasure
    // `refuse` already stops a missing soul; the second test is there so that the compiler knows
    // it is not null below. The later checks need the soul itself, so they cannot join this call.
    if (refuse([this.isHelpless, HELPLESS], [!soul, '附近没有孤魂']) || !soul) return
    // Compares by order, so every state from `NonSelect` upward counts as gone. A new state in
    // that enum has to be placed with this in mind.
    if (refuse([soul.state >= SelectState.NonSelect, '这里的孤魂已经走了'])) return
    if (refuse([isTaken(soul, this.player), '慢了一步，孤魂野鬼被其他人治退了'])) return
    playTap('seFindItem')
    sendTo(this.player, 'TargetTreasure', soul)
    this.hud.showCheckBtn(false)
  }

  onInstallMahine(): void {
    const match = GameMgr.instance
    const { gameInfo } = this.player
    const price = CfgMgr.instance.getGlobalCfg().goodKarmaConsumeByActivate.value
    const pedestal = this.near.tempMachine
    // The price comes before the pedestal: a poor player hears about his karma even when no
    // pedestal is near.
    if (gameInfo.goodKarmaNum < price) {
      match.announce(News.NoGoodKarma)
      return
    }
    if (refuse([!pedestal, '附近无机关']) || !pedestal) return
    if (refuse([isTaken(pedestal, this.player), '队友正在点亮莲台，请稍等'], [this.isHelpless, LOCKED]))
      return
    SoundMgr.instance.playSoundByName('seSkillRitual')
    sendTo(this.player, 'TargetMahine', pedestal)
    this.hud.showInstallBtn(false)
    // Paid when the order is given, not when the pedestal is lit. A refused tap has returned
    // before this and costs nothing.
    match.cutGoodKarma(this.player, price)
  }

  onOpenDoorBtn(): void {
    this.moveDoor(this.near.tempCanConDoor, '队友正在开门，请稍等')
  }

  onCloseDoorBtn(): void {
    this.moveDoor(this.near.tempCanConDoor1, '队友正在堵门，请稍等')
  }

  /**
   * Opening and closing share one order, `TargetcanConDoor`; they differ only in the remembered
   * door and in the text for one that is taken.
   */
  private moveDoor(door: MState<BaseCanConTrolDoorEntity> | null, taken: string): void {
    if (refuse([!door, '附近无门']) || !door) return
    if (refuse([isTaken(door, this.player), taken], [this.isHelpless, LOCKED])) return
    sendTo(this.player, 'TargetcanConDoor', door)
    this.hud.showOpenDoorBtn(false)
  }

  onTreatBtn(): void {
    const ally = this.near.tempTreatRole
    if (refuse([!ally, '附近没有倒下的同伴']) || !ally) return
    // Somebody already helping is named apart from the player's own state, so he learns which of
    // the two stands in his way.
    if (refuse([isTaken(ally, this.player), '已经有人在救他了'], [this.isHelpless, HELPLESS])) return
    playTap('seTreat')
    sendTo(this.player, 'TreatTarget', ally)
    this.hud.showTreatBtn(false)
  }

  // ---- What lies about

  onPickPropClickEvent(): void {
    Utils.banClickSound = true
    this.onPickProp()
  }

  /**
   * Goes through the shared field, so the same checks and steps apply as for a tap.
   */
  autoPickProp(prop: PropEntity): void {
    this.near.tempPickProp = prop
    this.onPickProp(true)
  }

  onPickProp(isSilent = false): void {
    const { propSystem } = this.player
    const prop = this.near.tempPickProp
    // The whole list is built before anything is checked, so each entry has to bear a missing
    // prop.
    const reasons: Refusal[] = [
      [!prop, '附近没有可拾取物品'],
      [prop !== null && !prop.canPick(), '该物品已被人捡走了'],
      [!propSystem.hasEmpty(), '身上没有多余位置~'],
      [this.isHelpless, '当前不可拾取物品'],
    ]
    // A silent pick keeps the conditions and drops the texts, so walking over a thing with full
    // hands stops just as a tap would, but without a message.
    if (refuse(...(isSilent ? reasons.map(([holds]): Refusal => [holds]) : reasons)) || !prop) return
    // Whatever he was stooping for is in his hand already.
    const former = this.blackboard.getDataByName('PickProp')
    former?.setVisible(false)
    // The tree is reset before the new order is written at the end, so it drops the former pick
    // and starts on this one.
    if (former) this.player.bttree.reset()
    // A jewel gets no skill; only other props have a row with a `skillID`.
    if (!propSystem.isJewel(prop.cfg.id))
      prop.skillData = SkillData.build((prop.cfg as PropCfg).skillID, this.player)
    // The prop enters the bag with its skill already set, and the bar is drawn after that, so it
    // shows the new prop too.
    propSystem.addPropEntity(prop)
    prop.bindOwener(this.player)
    this.hud.updatePropBox(propSystem.suitPropEntitys)
    this.blackboard.setData('PickProp', prop)
  }
}
