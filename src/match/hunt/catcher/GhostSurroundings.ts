import { type Object3D, Vector3, Vector4 } from 'three'
import { nearestTo } from '../../../combat/inReach'
import { canPassWall } from '../../../combat/WallPass'
import { GhostStage } from '../../../core/names/MatchEnums'
import { RangeDetect } from '../../../core/space/RangeDetect'
import { Util3D } from '../../../core/space/Util3D'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import { forward } from '../../../engine/scene/transform'
import type { MState } from '../../../entity/memory/MState'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import type { BaseCanConTrolDoorEntity } from '../../../entity/things/BaseCanConTrolDoorEntity'
import type { MachineEntity } from '../../../entity/things/MachineEntity'
import { DoorState, MachineState, TreasureBoxState } from '../../../entity/things/MapObjectState'
import type { TreasureBoxView } from '../../../entity/things/TreasureBoxView'
import { GameMgr } from '../../GameMgr'
import { type Check, DOOR_STOREY, findNear, PEDESTAL_STOREY, placeOverDoor } from '../../setup/checks'

/** A soul is in reach from here; squared. */
const SOUL = 1.5
/** A pedestal is from a little farther than for humans; squared. */
const PEDESTAL = 2

/** Ticks from one look at walls and backs to the next. */
const LOOK = 10
/** The button for walls comes when so many looks in a row find one, and stays for at least so long. */
const SURE_LOOKS = 2
const WALL_MS = 1000

/** A human is marked so long after he was seen freeing a soul. */
const MARKED_MS = 10_000
/** Who has neither a mark nor anybody in sight for so long has lost them. */
const LOST_MS = 12_000

const facing = new Vector3()
const point = new Vector4()

function isInPicture({ position }: Object3D): boolean {
  const { x, w } = Util3D.pointToScreen(position, GameMgr.instance.mapMgr.camera, point)
  return w > 0 && x > 0 && x < engine.stage.width
}

/** What is around the player's ghost, and which buttons that gives him in its present form. */
export class GhostSurroundings {
  tempSoulSuckTarget: RoleEntity | null = null
  tempTreasure: MState<TreasureBoxView> | null = null
  tempMachine: MState<MachineEntity> | null = null
  tempCanConDoor: MState<BaseCanConTrolDoorEntity> | null = null

  private readonly markedUntil = new Map<RoleEntity, number>()
  private lostSince: number | undefined
  private ticks = 0
  /** That have found a wall in a row. */
  private wallLooks = 0
  private wallUntil = 0

  constructor(private readonly boss: RoleEntity) {}

  /** A human who stands can be drained... */
  private readonly drain: Check<RoleEntity> = {
    things: () => GameMgr.instance.playerCampEntitys,
    place: ({ sp }) => sp.position,
    reach: () => this.grasp ** 2,
    isFree: ({ stateSystem }) => stateSystem.canBeAttack(),
    isRuledOut: () => !this.isIn(GhostStage.Ghosts) || this.isOrdered('MonsterSoulSucking'),
    show: (human) => {
      this.tempSoulSuckTarget = human
      this.hud.showBiteBackBtn(human !== null)
    },
  }

  /** ...and one who lies possessed, from nearer than the order reaches. */
  private readonly possess: Check<RoleEntity> = {
    things: () => GameMgr.instance.playerCampEntitys,
    place: ({ sp }) => sp.position,
    reach: () => this.grasp ** 2 / 2,
    isFree: ({ stateSystem }) => stateSystem.isFall && !stateSystem.hasLeft,
    isRuledOut: () => this.isIn(GhostStage.Wraith) || this.boss.stateSystem.isPossess,
    show: (human) => this.hud.showChangeRoleBtn(human !== null),
  }

  private readonly soul: Check<MState<TreasureBoxView>> = {
    things: () => GameMgr.instance.treasureMStates,
    place: ({ entity }) => entity.checkPos,
    reach: () => SOUL,
    isFree: (record) => !record.hasControls() && record.entity.state !== TreasureBoxState.Opened,
    isRuledOut: () => this.isOrdered('TargetTreasure'),
    show: (record) => {
      this.tempTreasure = record
      this.hud.showSoakupBtn(record !== null)
    },
  }

  /** The jewel's button takes the place of the attack. */
  private readonly pedestal: Check<MState<MachineEntity>> = {
    things: () => this.boss.memorySystem.selfMachineMState.filter((record) => record !== null),
    place: ({ entity }) => entity.checkPos,
    reach: ({ entity }) => entity.radiusSqua + PEDESTAL,
    storey: PEDESTAL_STOREY,
    isFree: ({ entity }) => entity.state === MachineState.triggered,
    isRuledOut: () =>
      GameMgr.instance.isEscapeState || this.isIn(GhostStage.Wraith) || this.isOrdered('RemoveJewel'),
    show: (record) => {
      this.tempMachine = record
      this.hud.showRemovalBtn(record !== null)
      // A blow would break a drain off, and who grows does not listen.
      const isBusy = this.boss.isEvolve || this.isOrdered('MonsterSoulSucking')
      this.hud.showAttkBtn(record === null && !isBusy)
    },
  }

  private readonly door: Check<MState<BaseCanConTrolDoorEntity>> = {
    things: () => GameMgr.instance.canControlDoorMStates,
    place: ({ entity }) => entity.checkPos,
    reach: ({ entity }) => entity.radiusSqua,
    storey: DOOR_STOREY,
    isFree: ({ entity }) => entity.state === DoorState.close,
    isRuledOut: () => this.isIn(GhostStage.Wraith) || this.isOrdered('TargetcanConDoor'),
    show: (record) => {
      const place = record && placeOverDoor(record.entity)
      if (place) this.hud.setBrokeDoorBtnPos(place.x, place.y)
      this.tempCanConDoor = place && record
      this.hud.showBrokeDoorBtn(place !== null)
    },
  }

  /** Each tick. */
  update(): void {
    const { isEvolve, isPhase, stateSystem } = this.boss
    const canAct = !isEvolve && !stateSystem.isDead
    this.look(this.drain, canAct)
    this.look(this.possess, canAct)
    this.look(this.soul, canAct)
    this.look(this.pedestal, canAct)
    this.look(this.door, canAct)
    this.hud.showFakerBtn(canAct && isPhase === GhostStage.Wraith)
    this.showKnownPedestals()
    this.getWind()
    this.markHumans()
    if (this.ticks++ % LOOK > 0) return
    this.hud.showThroughWallBtn(canAct && this.isIn(GhostStage.Wraith) && this.isAtWall())
    this.markBacks()
  }

  private isAtWall(): boolean {
    const { now } = engine.timer
    this.wallLooks = canPassWall(this.boss) ? this.wallLooks + 1 : 0
    if (this.wallLooks === SURE_LOOKS) this.wallUntil = now + WALL_MS
    return this.wallLooks >= SURE_LOOKS || now < this.wallUntil
  }

  hide(): void {
    for (const { attackEffect } of GameMgr.instance.playerCampEntitys) {
      if (attackEffect) attackEffect.visible = false
    }
    this.hud.showThroughWallBtn(false)
    this.hud.showPromptEffect_cat(false)
    this.hud.showCheckTime(false)
  }

  private look<Thing>(check: Check<Thing>, canAct: boolean): void {
    check.show(canAct ? findNear(check, this.boss) : null)
  }

  private get hud() {
    return GameMgr.instance.gameViewMgr
  }

  private get grasp(): number {
    return CfgMgr.instance.getGlobalCfg().appearDistance_absorb.value
  }

  private isIn(form: GhostStage): boolean {
    return this.boss.isPhase === form
  }

  private isOrdered(
    slot: 'MonsterSoulSucking' | 'TargetTreasure' | 'TargetcanConDoor' | 'RemoveJewel',
  ): boolean {
    return Boolean(this.boss.bttree.database.getDataByName(slot))
  }

  // ---- What he sees

  /** He knows of pedestals only what the humans knew whom he has turned. */
  private showKnownPedestals(): void {
    const { isEscapeState, machines } = GameMgr.instance
    for (const machine of machines) {
      const isKnown = isEscapeState || Boolean(this.boss.memorySystem.selfMachineMState[machine._index])
      machine.isHide = !isKnown
      if (machine.sp) machine.sp.visible = isKnown
    }
  }

  /** Who has lost all humans gets a mark over the nearest: he would only stray about. */
  private getWind(): void {
    const { now } = engine.timer
    this.lostSince ??= now
    if (now - this.lostSince <= LOST_MS) return
    const humans = GameMgr.instance.playerCampEntitys.filter(({ stateSystem }) => !stateSystem.hasLeft)
    const nearest = nearestTo(this.boss, humans)
    if (nearest) this.markedUntil.set(nearest, now + MARKED_MS)
  }

  /** Who frees a soul gives himself away for a while, and who lies on the ground. */
  private markHumans(): void {
    const { now } = engine.timer
    const range = CfgMgr.instance.getGlobalCfg().cameraVisionRange.value
    const { memorySystem, sp } = this.boss
    for (const human of GameMgr.instance.playerCampEntitys) {
      const { hasLeft, isExorcising, isFall } = human.stateSystem
      const until = this.markedUntil.get(human) ?? 0
      if (isExorcising && until <= now) this.markedUntil.set(human, now + MARKED_MS)
      const isMarked = !hasLeft && (isFall || isExorcising || until > now)
      const isNear = human.sp.position.distanceTo(sp.position) <= range
      const isHidden = memorySystem.isbeOcclusioninhide[human._index] || !isInPicture(human.sp)
      if (isMarked || (!hasLeft && isNear && !isHidden)) this.lostSince = now
      this.hud.setTipIconAlphainBoss(isHidden, this.boss, human, isMarked, isNear)
    }
  }

  /** A mark over each human behind whom the wraith stands. */
  private markBacks(): void {
    const [radius, angle] = CfgMgr.instance.getGlobalCfg().skillBackstabPreviewArea.value
    for (const { attackEffect, sp, stateSystem } of GameMgr.instance.playerCampEntitys) {
      if (!attackEffect) continue
      forward(sp, facing).negate()
      attackEffect.visible =
        this.isIn(GhostStage.Wraith) &&
        stateSystem.canBeAttack() &&
        RangeDetect.sectorRangeDectect(facing, sp.position, this.boss.sp.position, radius, angle / 2, 0)
    }
  }
}
