/*
 * Turns the ghost player's taps into entries on the boss's blackboard, which its behaviour tree
 * then carries out. bind connects each HUD button to a handler. A handler marks its hint as learnt
 * where there is one, checks whether the boss can obey, tells the player why not, and otherwise
 * writes the order. Targets come from what GhostSurroundings last found, so the handlers rely on
 * it being updated in each tick. Most skills go through choose, which lets one order through at a
 * time; drain, decoy and the summons write their own entries.
 */
import { POSSESSION_COST } from '../../../ai/ghost/possession'
import { priceOfNextForm } from '../../../combat/priceOfNextForm'
import { GlobalSetting } from '../../../core/GlobalSetting'
import { FirstHint, News } from '../../../core/names/HudTexts'
import { SkillId } from '../../../core/names/Ids'
import { GhostStage } from '../../../core/names/MatchEnums'
import { GameIconDir } from '../../../core/names/ResDir'
import { playTap } from '../../../core/playTap'
import { Music, SoundMgr } from '../../../core/SoundMgr'
import { platform } from '../../../data/channel/platform'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import type { SkinMonsterCfg } from '../../../data/tables/roles'
import { engine } from '../../../engine/engine'
import type { SkillData } from '../../../entity/body/SkillData'
import { isTaken } from '../../../entity/memory/MState'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { SelectState } from '../../../entity/things/MapObjectState'
import { GameMgr } from '../../GameMgr'
import { refuse, sendTo } from '../../setup/tapOrders'
import type { GhostHints } from './GhostHints'
import type { GhostSurroundings } from './GhostSurroundings'

const MOST_SUMMONED = 3
/** From one summon after a video to the next. */
const VIDEO_MS = 4 * 60_000

const NO_EVIL = '恶业不足'

/** What the player's ghost is told by taps. They write orders on its blackboard; its tree does the rest. */
export class GhostButtons {
  /** A skill is chosen at the end of the tick. */
  private isChoosing = false

  constructor(
    private readonly boss: RoleEntity,
    private readonly near: GhostSurroundings,
    private readonly hints: GhostHints,
  ) {}

  bind(): void {
    const hud = this.hud
    const cfg = CfgMgr.instance
    const { roleData, skillSystem } = this.boss
    const { normalAttack } = roleData.skinCfg
    const drain = cfg.getSkinMonsterCfgById(PlayerData.instance.curGameMonsterSkin).skillID
    const icon = (key: 'skill_absorb' | 'skill_exorcise2') => GameIconDir + cfg.getPictrueCfgByKey(key).value
    // For taps that should do nothing, such as those on a button that is still cooling down.
    const none = () => {}

    hud.setAttkBtnClick(() => this.onAttkBtnClick(), skillSystem.normalCd)
    hud.setAttkBtnInCoolClick(none)
    hud.setAttackIcon(cfg.getSkillIconById(normalAttack))
    hud.setSkillBtnClick(() => this.onSkillBtn(), 1500)
    hud.setSkillBtnInCoolClick(none)
    hud.setCallBtnClick(() => this.onCallBtn(), 6000)
    hud.setSkillCdBtnClick(() => this.onFakeBtn(), skillSystem.otherCdOf(SkillId.Ambush))
    hud.setBiteBackBtnClick(() => this.onBiteBackBtn(), skillSystem.otherCdOf(drain))
    hud.setBiteBackBtnInCoolClick(none)
    hud.setBiteBackIcon(icon('skill_absorb'))
    hud.setSoakupBtnClick(() => this.onSoakupBtn())
    hud.setSoakupIcon(icon('skill_exorcise2'))
    hud.setUpgradeBtnClick(() => this.onUpGradeBtn())
    hud.setUpgradeBtnInCoolClick(none)
    hud.setRemovalBtnClick(() => this.onRemoveJewelBtn())
    hud.setThroughWallBtnClick(() => this.onThroughtWallClick(), skillSystem.otherCdOf(SkillId.WallPass))
    hud.setBrokeDoorBtnClick(() => this.onOpenDoorBtn())
    hud.setChangeRoleBtnClick(() => this.OnChangeRoleBtn())
    hud.setTransferBtnClick(none, this)
    hud.setCheckBtnClick(this.onSoakupBtn, this)
    hud.changeCheckBtnImage(GameMgr.instance.patternFsm.currentPattern.type)
  }

  private get hud() {
    return GameMgr.instance.gameViewMgr
  }

  private get blackboard() {
    return this.boss.bttree.database
  }

  /** It does not listen: it changes its form, or lies in somebody's hands. */
  private get isDeaf(): boolean {
    // Checked by the handlers before they write, so that no order waits on the blackboard for a
    // boss that can't carry it out.
    const { isEvolve, isPause, stateSystem } = this.boss
    return isEvolve || isPause || stateSystem.isDead
  }

  // ---- Skills. Some rest from the order on

  /** The skill is drawn at the end of the tick. */
  private choose(draw: () => SkillData | null, told?: () => void): boolean {
    // Two locks for two moments: isChoosing covers the rest of this tick, and SelSkill the time
    // until the entry is gone from the blackboard.
    if (this.isDeaf || this.isChoosing || this.blackboard.getDataByName('SelSkill')) return false
    this.isChoosing = true
    engine.timer.callLater(this.boss, () => {
      this.isChoosing = false
      // The draw may give nothing. choose has already answered true by then, so true means the tap
      // was accepted, not that a skill was found.
      const skill = draw()
      if (!skill) return
      this.blackboard.setData('SelSkill', skill)
      told?.()
    })
    return true
  }

  onAttkBtnClick(): boolean {
    // Even a refused tap counts as knowing the button, so the hint goes before any check.
    this.hints.learn(1)
    const { roleData, skillSystem, stateSystem } = this.boss
    if (stateSystem.isremoval) return false
    const isChosen = this.choose(
      () => skillSystem.getAttkSkill(),
      () => {
        // A king's hand is heard beside his voice.
        if (this.boss.isPhase === GhostStage.GhostKing) SoundMgr.instance.playSoundByName('seSkillSlap')
        TrackEvent.trackEvent('all33')
      },
    )
    // The rest starts with the order, not with the blow, and not at all if the tap was turned
    // down.
    if (isChosen)
      skillSystem.setnomorSkillCd(CfgMgr.instance.getSkillById(roleData.skinCfg.normalAttack).cdTime)
    return isChosen
  }

  onSkillBtn(): boolean {
    const isBarred = Boolean(this.blackboard.getDataByName('TransferTarget'))
    // refuse takes pairs of a condition and its message; a true answer ends the order here.
    if (refuse([isBarred, '当前无法使用技能'])) return false
    return this.choose(() => this.boss.skillSystem.getRandomOtherSkill())
  }

  onThroughtWallClick(): boolean {
    return this.choose(() => this.boss.skillSystem.getWallSkill())
  }

  onFakeBtn(): boolean {
    const { MonsterHints } = PlayerData.instance
    if (MonsterHints.BeSee) this.hud.SetFirstHintsVisible(FirstHint.Decoy, false)
    MonsterHints.BeSee = false
    const { isPhase, skillSystem, stateSystem } = this.boss
    const ambush = skillSystem.getOtherSkillByKey(SkillId.Ambush)
    // The decoy belongs to the first form. This leaves without a message, also while the ghost is
    // being exorcised or lacks the skill.
    if (this.isDeaf || isPhase !== GhostStage.Wraith || stateSystem.isExorcising || !ambush) return false
    if (this.isChoosing || this.blackboard.getDataByName('SelSkill')) return false
    // Written at once instead of through choose, as there is nothing to draw; the test above still
    // respects a choice under way. The copy keeps the skill system's own object off the
    // blackboard.
    this.blackboard.setData('SelSkill', ambush.clone())
    skillSystem.setOtherCdByKey(ambush.skillCfg.cdTime, SkillId.Ambush)
    return true
  }

  onBiteBackBtn(): boolean {
    this.hints.learn(2)
    const { roleData, skillSystem, stateSystem } = this.boss
    const { skillID } = roleData.skinCfg as SkinMonsterCfg
    const target = this.near.tempSoulSuckTarget
    const skill = skillSystem.getOtherSkillByKey(skillID)
    if (this.isDeaf || stateSystem.isExorcising) return false
    // The player is told only that the skill is still resting. A missing target or skill ends the
    // order quietly.
    if (refuse([!skillSystem.canPlayOtherSkillByKey(skillID), '汲取还没有准备好']) || !target || !skill)
      return false
    // Skill and victim are written together, since one is of no use without the other.
    this.blackboard.fill({ SoulkSkill: skill, MonsterSoulSucking: target })
    playTap('seSkillDrainA')
    const match = GameMgr.instance
    // Reached only once the drain is ordered; a refused tap leaves these entries as they are.
    for (const { bttree } of match.playerCampEntitys) bttree.database.setData('BossFakerPos', null)
    match.controlFakerIndex = -1
    return true
  }

  // ---- Summons

  onCallBtn(): void {
    this.hud.SetFirstHintsVisible(FirstHint.Summon, false)
    if (this.isDeaf) return
    const { now } = engine.wall
    // With the switch on, a video is due at 240,000 ms or more since the last one; at 239,999 the
    // summon is still free.
    const isPaid = GlobalSetting.getSwitch('yxz') && now - PlayerData.instance.lastCallTime >= VIDEO_MS
    if (!isPaid) {
      this.summon()
      return
    }
    platform.createRewardedVideoAd(() => {
      // The match may have ended behind the video.
      if (GameMgr.instance.gameOverLock) return
      this.summon()
      SoundMgr.instance.playBGM(Music.Hunting)
      // Set after a video only, so free summons in between don't push the next video back.
      PlayerData.instance.lastCallTime = engine.wall.now
    })
  }

  private summon(): void {
    const { monsterEntitys } = GameMgr.instance
    // Ghosts with a _callIndex above 0 are the ones that can be called; those that can overlap and
    // aren't paused count as already out.
    const summoned = monsterEntitys.filter(
      ({ _callIndex, canOverlap, isPause }) => _callIndex > 0 && canOverlap && !isPause,
    )
    // Three ghosts out, or no evil karma at all, ends the summon with a message.
    if (refuse([summoned.length >= MOST_SUMMONED, '召唤上限'], [this.boss.gameInfo.soakUpNum <= 0, NO_EVIL]))
      return
    // Takes the first callable ghost that isn't out; if there is none, nothing happens.
    const ghost = monsterEntitys.find(({ _callIndex, canOverlap }) => _callIndex > 0 && !canOverlap)
    if (!ghost) return
    SoundMgr.instance.playBtnClick()
    this.blackboard.setData('CallEntity', ghost)
  }

  onUpGradeBtn(): boolean {
    const { gameInfo, isPhase } = this.boss
    const isGrown = isPhase === GhostStage.GhostKing
    // The last form can't grow further. At a price of 5, karma of 4 is refused and 5 is enough.
    if (this.isDeaf || refuse([isGrown || gameInfo.soakUpNum < priceOfNextForm(this.boss), '现在还不能进化']))
      return false
    this.blackboard.setData('IsStartUpGrade', true)
    return true
  }

  // ---- What is around it

  onSoakupBtn(): boolean {
    this.hints.learn(0)
    const soul = this.near.tempTreasure
    // refuse has already told the player about a missing soul; the second test only lets the
    // compiler know that soul is set from here on.
    if (this.isDeaf || refuse([!soul, '附近没有孤魂']) || !soul) return false
    if (refuse([soul.state === SelectState.NonSelect, '孤魂野鬼已被治退'])) return false
    // Somebody else may have claimed the soul since it was found, so this is asked at the moment
    // of the tap.
    if (refuse([isTaken(soul, this.boss), '慢了一步，孤魂野鬼被其他人治退了'])) return false
    playTap('seSkillSwallow')
    sendTo(this.boss, 'TargetTreasure', soul)
    // Hidden at once, so the same soul isn't ordered twice while the ghost walks there.
    this.hud.showSoakupBtn(false)
    return true
  }

  OnChangeRoleBtn(): void {
    this.hints.learn(4)
    const { gameInfo, isPhase, sp } = this.boss
    // The first form can't possess. The hint is marked as learnt all the same.
    if (this.isDeaf || isPhase === GhostStage.Wraith) return
    if (refuse([gameInfo.soakUpNum < POSSESSION_COST, NO_EVIL])) return
    const reach = CfgMgr.instance.getGlobalCfg().appearDistance_absorb.value
    // Takes the first match in the list, not the nearest: fallen, not gone from the match, and no
    // farther than reach, with the limit itself included.
    const human = GameMgr.instance.playerCampEntitys.find(
      ({ sp: { position }, stateSystem }) =>
        stateSystem.isFall && !stateSystem.hasLeft && position.distanceTo(sp.position) <= reach,
    )
    if (!human) return
    playTap('sePossess')
    this.blackboard.setData('ChangeRole', human)
  }

  onOpenDoorBtn(): boolean {
    const { attrSystem, gameInfo, stateSystem } = this.boss
    const door = this.near.tempCanConDoor
    if (this.isDeaf || refuse([gameInfo.soakUpNum <= 0, NO_EVIL], [!door, '附近无门']) || !door) return false
    // A ghost that is being pushed by a hit, or has no health left, can't break a door.
    const isHelpless = stateSystem.beAttackMove || attrSystem.getData('healthPoint') <= 0
    if (refuse([isTaken(door, this.boss), '有人在门边'], [isHelpless, '当前不可破门'])) return false
    sendTo(this.boss, 'TargetcanConDoor', door)
    this.hud.showBrokeDoorBtn(false)
    return true
  }

  onRemoveJewelBtn(): boolean {
    this.hints.learn(3)
    const { gameInfo, stateSystem } = this.boss
    if (this.isDeaf) return false
    // Karma must exceed the cost: at a cost of 2, having 2 is refused and 3 is enough. GhostHints
    // asks for the cost plus 1, which is the same limit for whole numbers.
    if (gameInfo.soakUpNum <= CfgMgr.instance.getGlobalCfg().evilKarmaConsumeByBreakSpell.value) {
      GameMgr.instance.announce(News.NoEvilKarma)
      return false
    }
    const pedestal = this.near.tempMachine
    // A removal under way or already ordered blocks another, so repeated taps do nothing.
    if (stateSystem.isremoval || !pedestal || this.blackboard.getDataByName('RemoveJewel')) return false
    playTap('seBreakSeal')
    this.blackboard.setData('RemoveJewel', pedestal)
    return true
  }
}
