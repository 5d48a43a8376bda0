import type { Object3D } from 'three'
import type { BehaviorTree } from '../../ai/framework/BehaviorTree'
import { GlobalSetting } from '../../core/GlobalSetting'
import type { MatKind } from '../../core/MatCache'
import { SceneId } from '../../core/names/Ids'
import { AttrName, EntityType, GhostStage, type PatternType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Range } from '../../data/tables/columns'
import type { MonsterCfg, RoleCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import { GameMgr } from '../../match/GameMgr'
import type { MapMgr } from '../../world/MapMgr'
import type { AttrSystem } from '../body/AttrSystem'
import type { BuffSystem } from '../body/BuffSystem'
import type { PropSystem } from '../body/PropSystem'
import type { SkillSystem } from '../body/SkillSystem'
import type { SoundSystem } from '../body/SoundSystem'
import type { StateSystem } from '../body/StateSystem'
import type { OrderSystem } from '../crowd/OrderSystem'
import type { OverlapSystem } from '../crowd/OverlapSystem'
import type { HatredSystem } from '../hatred/HatredSystem'
import type { MemorySystem } from '../memory/MemorySystem'
import { MState } from '../memory/MState'
import { isOnNavMesh } from '../things/isOnNavMesh'
import { recoverNode } from '../things/recoverNode'
import { BornPosData } from './BornPosData'
import { EntitySystemMgr } from './EntitySystemMgr'
import type { GameInfo } from './GameInfo'
import { RoleBody } from './RoleBody'
import type { RoleData } from './RoleData'
import { RoleRanges } from './RoleRanges'

/** How a role goes, and the rows of `global` that say how fast its clip plays then. */
const CLIP_RATES = {
  run: 'monsterRun',
  walk: 'roleWalk',
  sneak: 'roleSneak',
  explore: 'roleExplore',
  crawl: 'roleCrawl',
} as const
export type Pace = keyof typeof CLIP_RATES

/** Exploring with the cheat on. */
const CHEAT_SPEED = 5

/**
 * Any character of a match: human or ghost, the player's or a bot. It holds what makes up the role; the
 * systems and the tree do the rest. Whatever they start belongs to the role, and the role to the match.
 */
export class RoleEntity extends RoleBody {
  roleData!: RoleData
  gameInfo!: GameInfo
  bttree!: BehaviorTree
  /** Whether others may help it. */
  readonly record = new MState<RoleEntity>(this)
  readonly sysMgr = new EntitySystemMgr(this)
  readonly bornPosData = BornPosData.create()

  // Systems. The match gives each role those that it needs
  attrSystem!: AttrSystem
  stateSystem!: StateSystem
  skillSystem!: SkillSystem
  propSystem!: PropSystem
  memorySystem!: MemorySystem
  /** Bot humans. */
  buffSystem!: BuffSystem
  /** Ghosts. */
  hatredSystem!: HatredSystem
  /** Puppets. */
  soundSystem!: SoundSystem
  // Systems that all roles of the match share
  visionSystem!: OrderSystem
  overlabSys!: OverlapSystem

  isMainRole = false
  inPattern!: PatternType
  /** Null for humans. */
  isPhase: GhostStage | null = null
  /** Place among all roles of the match. */
  _globalIndex = -1
  /** Place in its camp. */
  _index = -1
  /** Number of a small ghost, from 1. */
  _callIndex = 0

  /** Neither systems nor tree run. */
  isPause = false
  /** On stage: it touches others, and is shown again after a cut-scene. */
  canOverlap = true
  /** Seconds that a summoned ghost stays; -1 for the whole match. */
  lifeTime = -1
  /** It is turning into its next form. */
  isEvolve = false
  /** It stood on the navigation mesh when last asked. */
  isinNav = true
  /** Speed at which a buff drives it, in units a second. */
  beConSpeed = 0
  karmicFireType = 0
  /** The boss is neither spotted nor shown. */
  betrayExempt = false

  /** `_globalIndex` of the roles that touch this one. */
  readonly overlapGroup: number[] = []
  /** Difference of height to the player's role, and distance squared. */
  mainRoleDisY = 0
  mainRoledisquart = 0

  // Effects that hang on its model, and the boss's mark of being seen, which is part of it
  checkSp: Object3D | null = null
  bossSelfSp: Object3D | null = null
  attackEffect: Object3D | null = null
  exploreKeepSp: Object3D | null = null
  karmicFireSp: Object3D | null = null
  private _ranges: RoleRanges | null = null

  constructor(readonly id: number) {
    super()
    engine.owners.adopt(GameMgr.instance.match, this)
  }

  get mapMgr(): MapMgr {
    return GameMgr.instance.mapMgr
  }
  get checkOb(): boolean {
    return this.canOverlap
  }
  /** Others can see it, if nothing stands between them. The player always sees his own ghost: its mark tells. */
  get isShown(): boolean {
    const isOwnGhost = this.isMainRole && this.roleData.type === EntityType.Boss
    return this.sp.visible && (!isOwnGhost || (this.checkSp?.visible ?? true))
  }
  get survivalTime(): number {
    return this.lifeTime
  }

  setRoleData(roleData: RoleData): this {
    this.roleData = roleData
    return this
  }

  setGameInfo(gameInfo: GameInfo): this {
    this.gameInfo = gameInfo
    return this
  }

  /** Before the systems are added: some look into the blackboard at once. */
  setBTTree(tree: BehaviorTree): this {
    this.bttree = tree
    return this
  }

  setPause(paused: boolean): void {
    this.isPause = paused
  }

  /** One tick. */
  update(): void {
    if (this.isPause) return
    this.sysMgr.update()
    // A system may just have taken the role out of play.
    if (!this.isPause) this.bttree.update()
  }

  /** Gives everything back. The match does it when it ends. */
  destroy(): void {
    this.isPause = true
    this.stateSystem?.removeAbsorbEff()
    this.bttree?.reset()
    this.sysMgr.destroy()
    this._ranges?.remove()
    const { attackEffect, bossSelfSp, exploreKeepSp, karmicFireSp } = this
    for (const effect of [attackEffect, bossSelfSp, exploreKeepSp, karmicFireSp]) {
      if (effect) recoverNode(effect)
    }
    // This one stays on the model.
    if (this.checkSp) this.checkSp.visible = false
    this.recoverModel()
    this.bornPosData.recover()
    engine.owners.clear(this)
    engine.owners.release(this)
  }

  // ---- Roles that touch

  addOverLap(globalIndex: number): void {
    if (!this.overlapGroup.includes(globalIndex)) this.overlapGroup.push(globalIndex)
  }

  removeOverLap(globalIndex: number): void {
    const place = this.overlapGroup.indexOf(globalIndex)
    if (place >= 0) this.overlapGroup.splice(place, 1)
  }

  // ---- Speed

  /** The most that the role can do now, in units a second: by what it does, its record and its buffs. */
  getSpeed(): number {
    const { attrSystem, pace, roleData, stateSystem } = this
    if (stateSystem.isPinned) return 0
    if (stateSystem.isbeBuffCon) return this.beConSpeed
    if (pace === 'explore' && GlobalSetting.gua) return CHEAT_SPEED
    return attrSystem.speedOf((roleData.cfg as RoleCfg & MonsterCfg)[`${pace}Speed` as const])
  }

  /** What it gains in a second until then. */
  getAcceleration(): number {
    return (this.roleData.cfg as RoleCfg & MonsterCfg)[`${this.pace}AddSpeed` as const]
  }

  /**
   * Way of this tick along the node's forward, which models face against: never above 0. `frames` are the ticks
   * that the role has walked. Who simply walks goes as fast as `override` says.
   */
  getSpeed_new(frames: number, override = 0): number {
    const reached = this.stateSystem.moveV0 + (this.getAcceleration() * frames) / TICKS_A_SECOND
    const speed = (this.pace === 'walk' && override) || Math.min(this.getSpeed(), reached)
    return -speed / TICKS_A_SECOND
  }

  get pace(): Pace {
    const { isExploring, isSneak } = this.stateSystem
    if (this.roleData.type !== EntityType.Player) return 'run'
    if (isSneak) return 'sneak'
    if (isExploring) return 'explore'
    return this.attrSystem.getData(AttrName.healthPoint) > 0 ? 'walk' : 'crawl'
  }

  /** How fast a clip plays for a speed in units a second. */
  getRoleActAnimatorSpeed(speed: number, sneaking = false, running = false): number {
    if (this.roleData.type !== EntityType.Player) return this.getBossActAnimatorSpeed(speed, running)
    return this.clipRate(speed, sneaking ? 'sneak' : this.pace)
  }

  /** The same for a human who goes in a way of his own. */
  clipRate(speed: number, pace: Pace): number {
    const cfg = CfgMgr.instance.getGlobalCfg()
    const name = CLIP_RATES[pace]
    return Math.abs(toRate(speed, cfg[`speedRateRange_${name}`].value, cfg[`actionRateRange_${name}`].value))
  }

  getBossActAnimatorSpeed(speed: number, running = false): number {
    if (this.roleData.type === EntityType.Puppet) return this.getPuppetAniSpeed(speed)
    const cfg = CfgMgr.instance.getGlobalCfg()
    return running
      ? toRate(speed, cfg.speedRateRange_monsterRun.value, cfg.actionRateRange_monsterRun.value)
      : toRate(speed, cfg.speedRateRange_monsterWalk.value, cfg.actionRateRange_monsterWalk.value)
  }

  getPuppetAniSpeed(speed: number): number {
    const cfg = CfgMgr.instance.getGlobalCfg()
    return toRate(speed, cfg.speedRateRange_puppetWalk.value, cfg.actionRateRange_puppetWalk.value)
  }

  getRoleActAnimatorSpeedArrs(speed: number, speeds: Range, rates: Range): number {
    return toRate(speed, speeds, rates) / TICKS_A_SECOND
  }

  /** False for ghosts, and in the tutorial. Without any ground the last answer stands. */
  isInNavs(): boolean {
    if (this.roleData.type !== EntityType.Player || GameMgr.instance.mapId === SceneId.Guide) return false
    const { x, z } = this.sp.position
    if (NavMeshMgr.instance.lastG.faces.length > 0) this.isinNav = isOnNavMesh(x, z)
    return this.isinNav
  }

  // ---- Looks

  /** The wraith fades as its look changes. */
  changeMat(kind: MatKind): void {
    if (this.roleData.type === EntityType.Boss && this.isPhase === GhostStage.Wraith) {
      this.tweenVisibility(100, 0.11)
    }
    this.wear(this.roleData.skinCfg.model, kind)
  }

  playMatAlphaAni(show: boolean, kind: MatKind, ms = 1000): void {
    this.fadeLook(this.roleData.skinCfg.model, kind, show, ms)
  }

  // ---- Ranges, shown with the debug switch only

  drawDebugRanges(): void {
    if (GlobalSetting.Debug) this.ranges.drawAll()
  }

  setEyePixelLineSp(range?: number): void {
    if (GlobalSetting.Debug) this.ranges.drawSight(range)
  }

  setHearCircleSp(radius?: number): void {
    if (GlobalSetting.Debug) this.ranges.drawHearing(radius)
  }

  private get ranges(): RoleRanges {
    this._ranges ??= new RoleRanges(this)
    return this._ranges
  }
}

/** Maps a speed linearly; beyond the range the line goes on. */
function toRate(speed: number, [slow, fast]: Range, [low, high]: Range): number {
  return ((Math.abs(speed) - slow) * (high - low)) / (fast - slow) + low
}
