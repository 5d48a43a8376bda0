import { Object3D, Vector3 } from 'three'
import { Res3DDir } from '../../core/names/ResDir'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { KeyCfg } from '../../data/tables/match'
import type { SkinRoleCfg } from '../../data/tables/roles'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { forward } from '../../engine/scene/transform'
import type { MState } from '../../entity/memory/MState'
import { revealSoul } from '../../entity/memory/revealSoul'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { MStateType, SelectState } from '../../entity/things/MapObjectState'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import type { MapMgr } from '../../world/MapMgr'
import { GameMgr } from '../GameMgr'
import { Ripple } from './Ripple'
import { type FlightKind, SpiritFlight } from './SpiritFlight'

export type Pedestal = MState<MachineEntity>
export type Soul = MState<TreasureBoxView>

/** To its human, who moves, and to where it leads him. */
const HOMEWARD: FlightKind = { renewal: 41, acceleration: Number.POSITIVE_INFINITY }
const AHEAD: FlightKind = { renewal: Number.POSITIVE_INFINITY, acceleration: 0.02 }

/** Where it comes out, behind its human. */
const BEHIND = 0.8
/** Where it waits beside him, and the share of the way there that it drifts in each tick. */
const ASIDE = 0.7
const DRIFT = 0.06

const target = new Vector3()

/**
 * Hovers beside its human and leads him to pedestals and souls, as fast as he follows. What its ripple touches
 * is found.
 */
export abstract class KeySpirit {
  readonly model: Object3D
  readonly ripple: Ripple
  /** It leads him; else it follows. */
  isSteering = false
  /** Ticks that it hovers where it is before it goes on. */
  protected rest = 0
  /** Where it leads to. */
  protected goal: Pedestal | Soul | null = null
  protected readonly flight: SpiritFlight
  protected readonly cfg: Readonly<KeyCfg>

  constructor(
    readonly human: RoleEntity,
    protected readonly mapMgr: MapMgr,
  ) {
    this.cfg = CfgMgr.instance.getKeyCfgById((human.roleData.skinCfg as SkinRoleCfg).keyID)
    const { keyModel, ef_betrayRipple: ring } = this.cfg
    // Models look along +z, so that forward is behind them.
    const place = forward(human.sp, new Vector3()).multiplyScalar(BEHIND).add(human.sp.position)
    // Bots follow it also when its picture could not be loaded.
    this.model = mapMgr.showEffect(keyModel, place) ?? new Object3D()
    this.model.position.copy(place)
    const url = `${Res3DDir}${ring}.glb`
    this.ripple = new Ripple(
      this.cfg,
      mapMgr.showEffectInRootByName(ring, url, place, this.model, 0, null, false),
    )
    this.flight = new SpiritFlight(this.model)
  }

  /** A pedestal or soul to which it leads its human now. */
  protected abstract chooseGoal(): Pedestal | Soul | null
  /** It begins to lead by itself when it is back with its human. */
  protected abstract readonly isAutomatic: boolean
  /** Its human has stayed too far behind. */
  protected abstract onLeftBehind(): void
  /** The player sees it. */
  protected abstract isInView(): boolean
  /** For the player's eyes only. `isNew`: nobody had found it; `isKnown`: its human had. */
  protected onSoulSensed?(soul: Soul, isNew: boolean, isKnown: boolean): void
  protected onSoulOutOfReach?(soul: Soul): void

  /** One tick. */
  update(mayMove: boolean): void {
    const { stateSystem, gameInfo } = this.human
    if (stateSystem.hasLeft || stateSystem.isFall) {
      this.model.visible = false
      this.ripple.end()
      return
    }
    this.model.visible = this.isInView()
    const { goodKarmaRedeemBetrayRippleRadius: share } = CfgMgr.instance.getGlobalCfg()
    this.ripple.update(share.value * gameInfo.goodKarmaNum)
    if (!mayMove) return
    this.senseSouls()
    if (this.rest > 0) this.rest--
    else if (this.isSteering) this.lead()
    else this.follow()
  }

  /** A door has opened or closed. */
  renewWay(): void {
    this.flight.restart()
  }

  remove(): void {
    this.flight.stop()
    this.mapMgr.recoverEffect(this.ripple.ring)
    this.mapMgr.recoverEffect(this.model)
  }

  /** Souls within its ripple are found, and its human remembers them. */
  private senseSouls(): void {
    const { selfTreasureMState: known } = this.human.memorySystem
    const { treasureMStates } = GameMgr.instance
    for (let i = 0; i < treasureMStates.length; i++) {
      const soul = treasureMStates[i] as Soul
      if (soul.state === SelectState.NonSelect) continue
      const isNew = soul.state === SelectState.NotDetected
      if (this.model.position.distanceTo(soul.entity.checkPos) > this.ripple.radius) {
        if (!isNew) this.onSoulOutOfReach?.(soul)
        continue
      }
      if (isNew) revealSoul(soul)
      const copy = known[i]
      if (!copy) known[i] = soul.clone()
      else if (isNew) copy.state = SelectState.CanSelect
      this.onSoulSensed?.(soul, isNew, Boolean(copy))
    }
  }

  /** Leads its human, or follows him, once it has hovered a while. */
  protected setSteering(on: boolean): void {
    this.isSteering = on
    this.rest = this.cfg.motionChangeStay[on ? 0 : 1] * TICKS_A_SECOND
  }

  /** Its human waits for it: it hovers no longer before it leads him. */
  setOut(): void {
    if (this.isSteering) this.rest = 0
  }

  /** The soul to which it leads, while one waits there. */
  protected get soul(): Soul | null {
    const { goal } = this
    const isWaiting = goal?.type === MStateType.TreasureBox && goal.state !== SelectState.NonSelect
    return isWaiting ? (goal as Soul) : null
  }

  /** It looks for another goal. */
  forget(goal: Pedestal | Soul | undefined): void {
    if (goal === this.goal) this.goal = null
  }

  private lead(): void {
    if (this.isHumanLost) {
      this.onLeftBehind()
      return
    }
    const goal = this.chooseGoal()
    if (!goal) {
      this.flyHome()
      return
    }
    if (goal !== this.goal) this.flight.restart()
    this.goal = goal
    const [speed] = this.cfg.motionSpeed
    this.flight.fly(target.set(...goal.entity.enterPointCfg.position), speed / TICKS_A_SECOND, AHEAD)
  }

  private follow(): void {
    // Some stand where no way leads quite to them.
    const isBack = !this.flyHome() || (this.flight.isOver && !this.isHumanLost)
    if (!isBack) return
    if (this.isAutomatic) this.setSteering(true)
    else this.hover()
  }

  /** At his right hand: behind him it would hide him from the player. */
  private hover(): void {
    const { sp } = this.human
    const { x, z } = forward(sp, target)
    target.set(z, 0, -x).multiplyScalar(ASIDE).add(sp.position)
    this.model.position.lerp(target, DRIFT)
  }

  /** False when it is there. */
  private flyHome(): boolean {
    const isAway = this.awayFromHuman > this.cfg.motionChangeDistance[0]
    if (this.goal || !isAway) this.flight.restart()
    this.goal = null
    const [, speed] = this.cfg.motionSpeed
    if (isAway) this.flight.fly(this.human.sp.position, speed / TICKS_A_SECOND, HOMEWARD)
    return isAway
  }

  protected get isHumanLost(): boolean {
    return this.awayFromHuman >= (this.cfg.motionChangeDistance[1] as number)
  }

  private get awayFromHuman(): number {
    const { x, z } = this.human.sp.position
    return Math.hypot(x - this.model.position.x, z - this.model.position.z)
  }
}
