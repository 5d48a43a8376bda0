import { Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { UIMgr } from '../../core/screen/UIMgr'
import { ViewTable } from '../../core/screen/ViewTable'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { engine } from '../../engine/engine'
import { localEuler, setLocalEuler } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { MapCheckPoint } from '../../entity/things/MapCheckPoint'
import { GameMgr } from '../GameMgr'
import type { GuideButtons } from './GuideButtons'
import type { Signs } from './GuideSigns'
import type { Lookout } from './Lookout'

/** So near, the ghost is to be driven off. It takes him a moment to read so. */
const NEAR = 8
/** At first he is told how, while the ghost still waits. */
const WARNING_MS = 4000
const WARNING = '它扑过来时，点这里逼退它'
const ALARM = '鬼来了！点这里逼退它'
const COVER = [200, 24] as const
const HEAD_START_MS = 3000

/** So long after his tap it flies already. He sees it land, and then his way. */
const FLIGHT_MS = 1000

/** So near the end of its way, the ghost has arrived. */
const AT_END = 1

/** Items of the overlay. */
const STAY_HIDDEN = 13
const COME_OUT = 14
const TO_PORTAL = 15
const REPEL = 19

/** The way past the ghost. Who is caught begins it anew, where he stood then. */
export class GuideEscape {
  /** He may try again. */
  isCaught = false
  /** He sees it come and taps, sees it fly, and then walks on. */
  stands = true
  private since = 0
  private catches = 0
  private readonly wayEnd = new Vector3()
  private readonly place = new Vector3()
  private readonly angles = new Vector3()
  private view = { yaw: 0, pitch: 0 }

  constructor(
    private readonly buttons: GuideButtons,
    private readonly lookout: Lookout,
  ) {}

  private get player(): RoleEntity {
    return GameMgr.instance.roleEntity as RoleEntity
  }
  private get ghost(): RoleEntity {
    return GameMgr.instance.bossMonsterEntitys[0] as RoleEntity
  }
  private get portal(): MapCheckPoint {
    return GameMgr.instance.portal as MapCheckPoint
  }

  begin(): void {
    const match = GameMgr.instance
    match.isEscapeState = true
    this.since = engine.timer.now
    this.lookout.toward(this.ghost.sp.position)
    const { bodyRtY: yaw, cameraRtX: pitch } = match.mapMgr.cameraScript
    this.view = { yaw, pitch }
    const way = this.ghost.bttree.database.getDataByName('PatrolPathCfg')
    this.wayEnd.fromArray(way?.PathPoint.at(-1)?.position ?? [])
    this.place.copy(this.player.sp.position)
    localEuler(this.player.sp, this.angles)
    EventMgr.instance.on(EventName.GuideGhostNotice, this, this.onGuidePlayerCaught)
  }

  end(): void {
    EventMgr.instance.offAllCaller(this)
  }

  signs(): Signs {
    const { buttons, ghost, player, portal } = this
    if (player.stateSystem.isHide) {
      const canComeOut = ghost.bttree.database.getDataByName('MonsterStandBy')
      return { texts: [canComeOut ? COME_OUT : STAY_HIDDEN], canComeOut }
    }
    const isNear = player.sp.position.distanceTo(ghost.sp.position) <= NEAR
    const { detectives_btn, guideView } = GameMgr.instance.gameViewMgr.view
    guideView.repel_hint.text = isNear ? ALARM : WARNING
    const repel = [REPEL, detectives_btn] as const
    if (this.stands) return { texts: buttons.canRepel ? [repel] : [] }
    const { checkPos } = portal
    return { texts: [buttons.canRepel && isNear ? repel : TO_PORTAL], trail: checkPos, line: checkPos }
  }

  /** Each tick. */
  update(): void {
    const { buttons, ghost, isCaught } = this
    const { now } = engine.timer
    buttons.update()
    if (isCaught) return
    const hasLanded = buttons.hasRepelled(FLIGHT_MS) && !ghost.stateSystem.isRepelled
    if (this.stands && (hasLanded || this.player.stateSystem.isHide)) {
      this.stands = false
      this.lookout.along(this.portal.checkPos)
      // Who runs now does not meet it again.
      ghost.setPause(true)
      this.since = now
    }
    if (ghost.sp.position.distanceTo(this.wayEnd) < AT_END) {
      ghost.bttree.database.setData('MonsterStandBy', true)
    }
    // It waits until he is ready, or has read how, and longer for who was caught.
    const isTold = now - this.since >= WARNING_MS + this.catches * HEAD_START_MS
    if (ghost.isPause && (buttons.isReady || isTold)) ghost.setPause(false)
  }

  isOver(): boolean {
    const { position } = this.player.sp
    const { checkPos, radius } = this.portal
    const isLevel = (position.y - checkPos.y) ** 2 < radius
    return !this.isCaught && isLevel && position.distanceTo(checkPos) <= radius
  }

  /** It tells so a moment after it has seen him, and he may be in the portal by then. */
  private onGuidePlayerCaught(): void {
    if (this.isCaught || this.isOver()) return
    const { mapMgr, match } = GameMgr.instance
    this.isCaught = true
    this.catches++
    TrackEvent.trackEvent('guideCaught')
    this.ghost.setPause(true)
    this.ghost.hatredSystem.resetAllHatredValue()
    mapMgr.cameraScript.resetCamera()
    UIMgr.openUI(ViewTable.GuideAgain)
    EventMgr.instance.once(EventName.GUIDE_AGAIN, this, () => {
      engine.timer.sequence(match, () => this.tryAgain())
    })
  }

  private async tryAgain(): Promise<void> {
    const { mapMgr, match } = GameMgr.instance
    const { ghost, player, view } = this
    await engine.timer.when(UIMgr.playDarkPageAni(true, ...COVER), match)
    const { pos, rotation } = ghost.bornPosData
    putBack(ghost, pos, rotation)
    ghost.bttree.database.fill({ lockTarget: null, lockAttkTarget: null, MonsterStandBy: false })
    player.stateSystem.isHide = false
    player.bttree.database.fill({ TargetHidePoint: null, ExTargetHidePoint: null })
    putBack(player, this.place, this.angles)
    ghost.stateSystem.AiPickPropRotationEuler(player.sp.position)
    this.buttons.reset()
    this.stands = true
    mapMgr.cameraScript.setCameraAngles(view.yaw, view.pitch)
    UIMgr.closeUI(ViewTable.GuideAgain)
    this.since = engine.timer.now
    this.isCaught = false
    await engine.timer.when(UIMgr.playDarkPageAni(false, ...COVER), match)
  }
}

function putBack(role: RoleEntity, place: Vector3, { x, y, z }: Vector3): void {
  role.bttree.reset()
  role.skillSystem.forgetHits()
  role.sp.position.copy(place)
  setLocalEuler(role.sp, x, y, z)
  engine.poses.cut(role.sp)
}
