import { strikeRange } from '../../../ai/ghost/stalking'
import { News } from '../../../core/names/HudTexts'
import { GhostStage } from '../../../core/names/MatchEnums'
import type { RoleCfg } from '../../../data/tables/roles'
import { engine } from '../../../engine/engine'
import type { MState } from '../../../entity/memory/MState'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import type { BaseCanConTrolDoorEntity } from '../../../entity/things/BaseCanConTrolDoorEntity'
import type { MachineEntity } from '../../../entity/things/MachineEntity'
import { DoorState, MachineState, SelectState, TreasureBoxState } from '../../../entity/things/MapObjectState'
import type { PropEntity } from '../../../entity/things/PropEntity'
import type { TreasureBoxView } from '../../../entity/things/TreasureBoxView'
import { GameMgr } from '../../GameMgr'
import { type Check, DOOR_STOREY, findNear, PEDESTAL_STOREY } from '../../setup/checks'
import { DoorPlace } from '../../setup/DoorPlace'
import type { Reach } from '../../setup/HandButtons'

/** From here a soul is sent home, and an ally is helped up. */
const ARM = 1.5

/** From one warning of a ghost to the next. */
const SAID_AGAIN_MS = 10_000

/** The portal counts as reached from a little farther than its radius; squared. */
const AT_PORTAL = 0.5

/** What he may find, and the button that it gives him. */
type Offer = readonly [Check<MState>, 'treat_btn' | 'check_btn' | 'install_btn' | 'openDoor']

/** What is around the player's human, and which buttons that gives him. */
export class Surroundings implements Reach {
  tempTreatRole: MState<RoleEntity> | null = null
  tempTreasure: MState<TreasureBoxView> | null = null
  tempMachine: MState<MachineEntity> | null = null
  tempCanConDoor: MState<BaseCanConTrolDoorEntity> | null = null
  tempCanConDoor1: MState<BaseCanConTrolDoorEntity> | null = null
  tempPickProp: PropEntity | null = null

  private readonly doorPlace = new DoorPlace()
  private saidGhostAt = Number.NEGATIVE_INFINITY

  constructor(private readonly player: RoleEntity) {}

  private readonly treat: Check<MState<RoleEntity>> = {
    things: () => GameMgr.instance.roleMStates,
    place: ({ entity }) => entity.sp.position,
    reach: () => ARM ** 2,
    isFree: (record) =>
      record.entity !== this.player && record.entity.stateSystem.isFall && !record.hasControls(),
    isRuledOut: () => !this.canAct || this.isOrdered('TreatTarget'),
    show: (record) => {
      this.tempTreatRole = record
      this.hud.showTreatBtn(record !== null)
    },
  }

  private readonly soul: Check<MState<TreasureBoxView>> = {
    things: () => GameMgr.instance.treasureMStates,
    place: ({ entity }) => entity.checkPos,
    reach: () => ARM ** 2,
    isFree: (record) => {
      const { enable, state } = record.entity
      const isOpen = record.state === SelectState.CanSelect && !record.hasControls()
      return enable && isOpen && state !== TreasureBoxState.Opened
    },
    isRuledOut: () => !this.canAct || this.isOrdered('TargetTreasure'),
    show: (record) => {
      this.tempTreasure = record
      this.hud.showCheckBtn(record !== null)
    },
  }

  private readonly pedestal: Check<MState<MachineEntity>> = {
    things: () => GameMgr.instance.machineMStates,
    place: ({ entity }) => entity.checkPos,
    reach: ({ entity }) => entity.radiusSqua,
    storey: PEDESTAL_STOREY,
    isFree: ({ entity }) => !entity.isHide && entity.state === MachineState.StandBy,
    isRuledOut: () =>
      GameMgr.instance.isEscapeState || !this.canAct || this.hasButton || this.isOrdered('TargetMahine'),
    show: (record) => {
      this.tempMachine = record
      this.hud.showInstallBtn(record !== null)
    },
  }

  private readonly door: Check<MState<BaseCanConTrolDoorEntity>> = {
    things: () => GameMgr.instance.canControlDoorMStates,
    place: ({ entity }) => entity.checkPos,
    reach: ({ entity }) => entity.radiusSqua,
    storey: DOOR_STOREY,
    isFree: ({ entity }) => entity.state !== DoorState.destroy,
    isRuledOut: () => !this.canAct || this.hasButton || this.isOrdered('TargetcanConDoor'),
    show: (record) => {
      const place = this.doorPlace.follow(record?.entity ?? null, this.player)
      if (place) this.hud.setOpenDoorBtnPos(place.x, place.y)
      const isSeen = place !== null
      const isClosed = record?.entity.state === DoorState.close
      this.tempCanConDoor = isSeen && isClosed ? record : null
      this.tempCanConDoor1 = isSeen && !isClosed ? record : null
      this.hud.showOpenDoorBtn(isSeen, Number(isClosed))
    },
  }

  /** The first ones go before the others. */
  private readonly checks: readonly Offer[] = [
    [this.treat, 'treat_btn'],
    [this.soul, 'check_btn'],
    [this.pedestal, 'install_btn'],
    [this.door, 'openDoor'],
  ]

  /** Each tick. */
  update(): void {
    for (const [check, button] of this.checks) {
      // What he has his finger on is what he taps.
      if (!engine.stage.isPressed(this.hud.view[button])) check.show(findNear(check, this.player))
    }
    this.warn()
    this.pointAtBoss()
    if (GameMgr.instance.isEscapeState) this.lookForPortal()
  }

  /** What he could do here he cannot now. */
  hide(): void {
    for (const [check] of this.checks) check.show(null)
    this.hud.showPickBtn(false)
    this.hud.showPromptEffect(false)
    const [boss] = GameMgr.instance.bossMonsterEntitys
    if (boss) this.hud.setTipIconAlphainHide(false, this.player, boss, false, false)
  }

  private get hud() {
    return GameMgr.instance.gameViewMgr
  }

  private get canMove(): boolean {
    const { isPause, stateSystem } = this.player
    return !isPause && !stateSystem.hasLeft && !stateSystem.isAbsorb
  }

  private get canAct(): boolean {
    return this.canMove && !this.player.stateSystem.isFall
  }

  /** Of a soul or a thing, in whose place no other shows. */
  private get hasButton(): boolean {
    return this.tempTreasure !== null || this.tempPickProp !== null
  }

  private isOrdered(slot: 'TreatTarget' | 'TargetTreasure' | 'TargetMahine' | 'TargetcanConDoor'): boolean {
    return Boolean(this.player.bttree.database.getDataByName(slot))
  }

  /** A ghost is near, or takes somebody who is. */
  private warn(): void {
    const { bossMonsterEntitys, playerCampEntitys } = GameMgr.instance
    const { perceptionRadius } = this.player.roleData.cfg as RoleCfg
    const isNear = ({ sp }: RoleEntity) => sp.position.distanceTo(this.player.sp.position) <= perceptionRadius
    const isWarned =
      this.canAct &&
      (bossMonsterEntitys.some((boss) => !boss.stateSystem.unperceived && isNear(boss)) ||
        playerCampEntitys.some((human) => human.stateSystem.changeTarGetRoleisSelf && isNear(human)))
    this.hud.showPromptEffect(isWarned)
    // Who sneaks must be able to stop it.
    const { click_SneakBtn } = GameMgr.instance.keyBoardInput
    this.hud.hideBreathBtn(isWarned && !click_SneakBtn)
    this.hud.showSneakBox(this.canAct && !this.tempTreatRole && (!isWarned || click_SneakBtn))
    // Once the first one is out, ghosts stand still, and something else is said.
    if (!isWarned || GameMgr.instance.firstOut || engine.timer.now - this.saidGhostAt < SAID_AGAIN_MS) return
    this.saidGhostAt = engine.timer.now
    // Whatever he is warned of now says as much.
    if (!this.hud.isWarned) GameMgr.instance.announce(News.GhostNear)
  }

  private pointAtBoss(): void {
    const [boss] = GameMgr.instance.bossMonsterEntitys
    if (!boss) return
    const { memorySystem, sp } = this.player
    const isShown = boss.isPhase === GhostStage.Wraith && boss.sp.visible
    // Who can strike it sees it.
    const isNear = sp.position.distanceTo(boss.sp.position) <= strikeRange()
    this.hud.setTipIconAlphainHide(memorySystem.isbeOcclusiononboss, this.player, boss, isShown, isNear)
  }

  /** Whoever still can crawls into it. His tree does the rest. */
  private lookForPortal(): void {
    const { patternFsm, portal, portalPos } = GameMgr.instance
    const { database } = this.player.bttree
    if (!portal || !portalPos || !this.canMove || database.getDataByName('ArriveAtTargetPortal')) return
    if (this.player.sp.position.distanceToSquared(portalPos) > portal.radiusSqua + AT_PORTAL) return
    patternFsm.currentPattern.removeRockerControl()
    database.setData('ArriveAtTargetPortal', true)
  }
}
