import { debugLog } from '../../core/debugLog'
import { AttrName, EntityType, PatternType } from '../../core/names/MatchEnums'
import { BuffIconDir } from '../../core/names/ResDir'
import { UIMgr } from '../../core/screen/UIMgr'
import { Utils } from '../../core/Utils'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { MonsterCfg, RoleCfg } from '../../data/tables/roles'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { GameMgr } from '../../match/GameMgr'
import { EntitySystem } from '../role/EntitySystem'
import type { RoleEntity } from '../role/RoleEntity'
import type { Buff } from './Buff'

/** What a loss of health passes on its way. */
export enum DamageKind {
  /** The role's defence takes its part. */
  Normal = 1,
  True = 2,
}

/** What something makes of a role's numbers while it lasts. All but `moreSpeed` are factors. */
interface AttrChange {
  readonly attack?: number
  readonly defence?: number
  readonly speed?: number
  /** Units a second. */
  readonly moreSpeed?: number
}
const UNCHANGED: Required<AttrChange> = { attack: 1, defence: 1, speed: 1, moreSpeed: 0 }

/** `buffType` of every shield. */
const SHIELD = 243

const clamp = (value: number, low: number, high: number) => Math.min(Math.max(value, low), high)

/**
 * What becomes of a role's numbers, and the buffs that change them. The numbers stand in the role's record; nobody else
 * changes its health or life tokens.
 */
export class AttrSystem extends EntitySystem {
  /** What changes the role's numbers now, by who does it, and what that makes together. */
  private readonly changes = new Map<object, AttrChange>()
  private change = UNCHANGED
  /** Damage that a shield still takes. */
  Shieldvalue = 0
  /** In the order of their arrival. The list is never changed, only replaced. */
  buffs: readonly Buff[] = []
  /** Those with an icon. */
  private shownBuffs: readonly Buff[] = []

  private readonly deedDecisionCfg = CfgMgr.instance.getDeedDecisionCfg()
  /** A bot's courage, 1 to 100. It grows with time; a ghost's falls whenever a human strikes it. */
  braveIndex = Utils.RandomNum(...this.deedDecisionCfg.initBraveRollSection.value)
  private ticksToBrave = 0
  /** How little a bot cares for calls for help. */
  readonly aloofIndex = Utils.RandomNum(...this.deedDecisionCfg.aloofnessRollSection.value)

  constructor(entity: RoleEntity) {
    super(entity)
    debugLog('勇敢指数', this.braveIndex, '冷漠指数', this.aloofIndex)
  }

  /** The role begins with all its health and life tokens; again when it has evolved. */
  initByCfg({ healthPoint }: Readonly<RoleCfg | MonsterCfg>): void {
    const { roleData } = this.entity
    const { healthPointRatioOfGhost_firstEvilMode: ratio } = CfgMgr.instance.getGlobalCfg()
    this.setMaxHp(this.isFirstBoss() ? healthPoint * ratio.value : healthPoint)
    this.setHp(roleData.MaxHP)
    this.setEnlivener(roleData.maxEnlivenerNum)
  }

  /** The boss that a player plays for the first time is hard to beat. */
  private isFirstBoss(): boolean {
    const { isMainRole, roleData } = this.entity
    if (!isMainRole || roleData.type !== EntityType.Boss) return false
    return PlayerData.instance.IsFinishMonster && PlayerData.instance.firstGhostMatchBoost
  }

  /** With all changes. */
  getData(name: AttrName): number {
    const { cfg, enlivenerNum, HP } = this.entity.roleData
    if (name === AttrName.healthPoint) return HP
    if (name === AttrName.enlivenerNum) return enlivenerNum
    return cfg[name] * (name === AttrName.attackPoint ? this.change.attack : this.change.defence)
  }

  /** Without any change. */
  setData(name: AttrName, value: number): number {
    const { roleData } = this.entity
    if (name === AttrName.healthPoint) roleData.HP = value
    else if (name === AttrName.enlivenerNum) roleData.enlivenerNum = value
    else roleData.cfg[name] = value
    return value
  }

  // ---- Changes for a while. The role's record stays as it is

  /** In place of what the same source has made of the numbers before. */
  layChange(source: object, change: AttrChange): void {
    this.changes.set(source, change)
    this.sumChanges()
  }

  endChange(source: object): void {
    if (this.changes.delete(source)) this.sumChanges()
  }

  private sumChanges(): void {
    const sum = { ...UNCHANGED }
    for (const { attack = 1, defence = 1, speed = 1, moreSpeed = 0 } of this.changes.values()) {
      sum.attack *= attack
      sum.defence *= defence
      sum.speed *= speed
      sum.moreSpeed += moreSpeed
    }
    this.change = sum
  }

  /** Factor of the role's speed. */
  get speedPer(): number {
    return this.change.speed
  }

  /** What is left, or made, of a speed of the role's record. Who moves asks `RoleEntity.getSpeed`. */
  speedOf(speed: number): number {
    return (speed + this.change.moreSpeed) * this.change.speed
  }

  override _update(): void {
    this.updateBuffs()
    this.updateIconPro()
    this.growBraver()
  }

  /** What buffs show on the role goes back with them. */
  override destroy(): void {
    this.removeAllBuff()
  }

  // ---- Health: damage is negative

  /** Changes health; kept between 0 and the highest. */
  countHp(amount: number, kind = DamageKind.Normal): void {
    this.countHpFree(amount, kind)
    this.syncHp()
  }

  /** The same, but a loss does not cut health that was set above the highest. */
  countHpFree(amount: number, kind = DamageKind.Normal): void {
    if (amount > 0) this.addHp(amount)
    else this.reduceHp(amount, kind)
  }

  addHp(amount: number): void {
    this.setHp(Math.min(this.entity.roleData.HP + amount, this.entity.roleData.MaxHP))
  }

  reduceHp(amount: number, kind = DamageKind.Normal): void {
    const defence = this.getData(AttrName.defensePoint)
    const loss = kind === DamageKind.Normal ? Math.min(amount + defence, 0) : amount
    this.setHp(this.entity.roleData.HP + loss)
  }

  reduceHp1(amount: number, _kind = DamageKind.Normal): void {
    this.addHp(amount)
  }

  /** In whole points. */
  setHp(health: number): void {
    this.entity.roleData.HP = Math.max(0, Math.floor(health))
  }

  setHpRatio(share: number): void {
    this.setHp(this.entity.roleData.MaxHP * Math.min(share, 1))
  }

  addMaxHp(amount: number): void {
    this.entity.roleData.MaxHP += amount
  }

  setMaxHp(health: number): void {
    this.entity.roleData.MaxHP = health
  }

  isHpFull(): boolean {
    return this.entity.roleData.HP === this.entity.roleData.MaxHP
  }

  /** True from that share of the maximum on. */
  needAddHp(share: number): boolean {
    return this.entity.roleData.HP >= this.entity.roleData.MaxHP * share
  }

  isDeadForValue(amount: number): boolean {
    return this.entity.roleData.HP + amount <= 0
  }

  /** Cuts what is above the highest. */
  syncHp(): void {
    this.addHp(0)
  }

  // ---- Life tokens

  countEnlivener(amount: number, _kind = DamageKind.Normal): void {
    this.setEnlivener(this.entity.roleData.enlivenerNum + amount)
  }

  addenlivenerNum(amount: number): void {
    this.countEnlivener(amount)
  }

  reduceEnlivener(amount: number, _kind = DamageKind.Normal): void {
    this.countEnlivener(amount)
  }

  setEnlivener(count: number): void {
    const { roleData } = this.entity
    roleData.enlivenerNum = clamp(Math.floor(count), 0, roleData.maxEnlivenerNum)
  }

  setEnlivenerRatio(share: number): void {
    this.setEnlivener(this.entity.roleData.maxEnlivenerNum * Math.min(share, 1))
  }

  isFullenlivenerNum(): boolean {
    return this.entity.roleData.enlivenerNum === this.entity.roleData.maxEnlivenerNum
  }

  nowenlivener(): number {
    return this.entity.roleData.enlivenerNum
  }

  isEnlivenerDepleted(amount: number): boolean {
    return this.entity.roleData.enlivenerNum + amount <= 0
  }

  // ---- Shield

  setShieldvalue(points: number): void {
    this.Shieldvalue = points
  }

  /** A shield that is used up ends. */
  addShield(points: number): void {
    this.Shieldvalue = Math.max(0, this.Shieldvalue + points)
    if (this.Shieldvalue === 0) this.removeShieldBuffs()
  }

  // ---- Buffs

  /** What is already there may refuse the new buff, swallow it, or end. */
  addBuff(buff: Buff): void {
    const { buffs } = this
    const ids = buffs.map(({ cfg }) => cfg.id)
    const { newBuffList } = CfgMgr.instance.resolveBuffStacking(ids, buff.cfg.id)
    const isAdded = newBuffList.length > buffs.length
    const ended = buffs.filter((_, place) => newBuffList[place] === null)
    if (!isAdded && ended.length === 0) return
    const kept = buffs.filter((_, place) => newBuffList[place] !== null)
    this.buffs = isAdded ? [...kept, buff] : kept
    for (const old of ended) old.exit()
    if (isAdded) buff.enter()
    this.updateBuffIconNum()
  }

  /** Each as its origin gives it. */
  addBuffs(patterns: readonly Buff[]): void {
    for (const pattern of patterns) {
      const buff = pattern.clone()
      buff.targetEntity = this.entity
      this.addBuff(buff)
    }
  }

  hasBuff(id: number): boolean {
    for (const buff of this.buffs) if (buff.cfg.id === id) return true
    return false
  }

  removeBuffById(id: number): void {
    this.removeBuffs((buff) => buff.cfg.id === id)
  }

  removeAllBuff(): void {
    this.removeBuffs(() => true)
  }

  /** The role has broken down. */
  removeBuffCollapse(): void {
    this.removeBuffs(({ cfg }) => cfg.isCollapseRemove)
  }

  /** A cleansing. */
  removeBuffOnBuff(): void {
    this.removeBuffs(({ cfg }) => cfg.buffStateType > 0)
  }

  removeShieldBuffs(): void {
    this.removeBuffs(({ cfg }) => cfg.buffType === SHIELD)
    this.tellOfShield('护盾已碎')
  }

  /** The player learns of his own shield, and as the ghost of those in his way. */
  tellOfShield(text: string): void {
    const { isMainRole, inPattern } = this.entity
    if (isMainRole || inPattern === PatternType.CatcherIII) UIMgr.showTips(text)
  }

  private removeBuffs(ends: (buff: Buff) => boolean): void {
    const ended = this.buffs.filter(ends)
    if (ended.length === 0) return
    // What ends may end others.
    this.buffs = this.buffs.filter((buff) => !ended.includes(buff))
    for (const buff of ended) buff.exit()
    this.updateBuffIconNum()
  }

  private updateBuffs(): void {
    for (const buff of this.buffs) {
      if (!this.buffs.includes(buff)) continue
      if (buff.isExpired()) this.removeBuffs((other) => other === buff)
      else buff.update()
    }
  }

  // ---- Buffs of the player's human in the HUD, which counts its places from 1

  private get buffBox() {
    const { isMainRole, inPattern } = this.entity
    return isMainRole && inPattern === PatternType.HiderIII
      ? GameMgr.instance.gameViewMgr?.view.buffBox
      : null
  }

  updateBuffIconNum(): void {
    this.shownBuffs = this.buffs.filter(({ cfg }) => cfg.icon)
    const { buffBox, shownBuffs } = this
    buffBox?.setBuffNum(shownBuffs.length)
    for (const [i, { cfg }] of shownBuffs.entries()) buffBox?.setBuffIcon(i + 1, BuffIconDir + cfg.icon)
  }

  updateIconPro(): void {
    const { buffBox, shownBuffs } = this
    for (let i = 0; buffBox && i < shownBuffs.length; i++) {
      const { curTime, enterTime, durationTime } = shownBuffs[i] as Buff
      buffBox.setBuffMaskPro(i + 1, durationTime > 0 ? (curTime - enterTime) / durationTime : 0)
    }
  }

  // ---- Courage

  reduceBraveIndex(): void {
    this.changeBraveIndex(this.deedDecisionCfg.braveIndex_lessenByAttack.value)
  }

  private growBraver(): void {
    const seconds = this.deedDecisionCfg.braveIndex_basicAddRate.value
    if (++this.ticksToBrave <= seconds * TICKS_A_SECOND) return
    this.ticksToBrave = 0
    this.changeBraveIndex(1)
  }

  private changeBraveIndex(amount: number): void {
    this.braveIndex = clamp(this.braveIndex + amount, 1, 100)
  }
}
