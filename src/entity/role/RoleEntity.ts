import type { Object3D } from 'three'
import type { BehaviorTree } from '../../ai/framework/BehaviorTree'
import { GlobalSetting } from '../../core/GlobalSetting'
import type { MatKind } from '../../core/MatCache'
import { SceneId } from '../../core/names/Ids'
import { EntityType, GhostStage, type PatternType } from '../../core/names/MatchEnums'
import { engine } from '../../engine/engine'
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
import type { RoleData } from './RoleData'
import { RoleRanges } from './RoleRanges'
import { RoleSpeed } from './RoleSpeed'

/**
 * Any character of a match: human or ghost, the player's or a bot. It holds what makes up the role; the
 * systems and the tree do the rest. Whatever they start belongs to the role, and the role to the match.
 */
export class RoleEntity extends RoleSpeed {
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

  // ---- Where it stands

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
