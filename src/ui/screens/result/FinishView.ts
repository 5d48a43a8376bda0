/*
 * Shows the result of a match as a podium in the 3D map with names, grades and badges laid over
 * it. `standsOf` pairs the settled records with the roles on the map and with the slots of the
 * layout, `initSlot` fills in what does not depend on the window, and `showPodium` sets the camera
 * and places the names, again after each resize. The record in `dataSource` feeds it all and is
 * passed on to `PatternSelectView`. On the way there the podium is hidden again.
 */
import { MathUtils, type PerspectiveCamera, Vector3, Vector4 } from 'three'
import { EventName } from '../../../core/names/EventName'
import { GameIconDir } from '../../../core/names/ResDir'
import { SoundMgr } from '../../../core/SoundMgr'
import { screen } from '../../../core/screen/UIBaseView'
import { ViewTable } from '../../../core/screen/ViewTable'
import type { Box } from '../../../engine/display/Box'
import type { DisplayNode } from '../../../engine/display/DisplayNode'
import type { Image } from '../../../engine/display/Image'
import type { Label } from '../../../engine/display/Label'
import type { Point } from '../../../engine/display/PlacedNode'
import { DESIGN_WIDTH } from '../../../engine/display/Stage'
import { engine } from '../../../engine/engine'
import { worldPosition } from '../../../engine/scene/transform'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { GameMgr } from '../../../match/GameMgr'
import { deedsOf, gradeOf } from '../../../match/grades'
import type { SettledBoss, SettledHuman, SettlementRecord } from '../../../match/SettlementRecord'
import { inRow } from '../../../match/setup/podium'
import { cameraOf } from '../../../world/BaseMap'
import { changeScreen } from '../../changeScreen'
import { finishViewLayout } from '../../layouts/finishViewLayout'
import { part } from '../../part'

const VIEW_ANGLE = 45
/** A name floats over the top of a head, as high above the eyes as that is. */
const OVER_EYES = 0.62
/**
 * Also the step between the lines over a head: `out` stands this much above the name, `rating`
 * this much below.
 */
const NAME_HEIGHT = 40

/** In the order in which they are filled, so that the first one stands in the middle. */
const BADGES = ['achievem_1', 'achievem_3', 'achievem_2', 'achievem_4', 'achievem_5']

/** By side and result: what is written over the podium, and what is heard. */
const ENDINGS = {
  ghost: {
    won: { title: 'gameiii/settle_title_7.png', sound: 'seWinGhost' },
    lost: { title: 'gameiii/settle_title_8.png', sound: 'seWinHuman' },
  },
  human: {
    won: { title: 'gameiii/settle_title_1.png', sound: 'seWinHuman' },
    lost: { title: 'gameiii/settle_title_2.png', sound: 'seGhostEscaped' },
  },
} as const

/**
 * Scratch vectors, written anew for each name. Nothing may keep them beyond one call of
 * `placeName`.
 */
const point = new Vector3()
const seen = new Vector4()

/** One who has played, from left to right as they stand. */
interface Stand {
  slot: Box
  settled: SettledHuman | SettledBoss
  /**
   * Missing when GameMgr has no entity at that index. The slot is still filled in, but its name is
   * not moved over a head.
   */
  role: RoleEntity | undefined
}

/** Those who have played stand on the landing, and over each is written what he did. */
export class FinishView extends screen(finishViewLayout) {
  static readonly shows = [
    ENDINGS.human.won.title,
    'gameiii/settle_out.png',
    'gameiii/settle_kill.png',
    'gameiii/settle_achievement_icon_1.png',
    ViewTable.PatternSelectView.class,
  ]

  declare dataSource: SettlementRecord

  override onAwake(): void {
    this.regClick(this.resume_btn, this.onNext)
    this.regEvent(EventName.RefresRankViewUI, () => {
      this.contentView.visible = true
    })
    const { isBossMode, isWin } = this.dataSource
    const { title, sound } = ENDINGS[isBossMode ? 'ghost' : 'human'][isWin ? 'won' : 'lost']
    this.winImg.skin = title
    SoundMgr.instance.playSoundByName(sound)
    const stands = this.standsOf()
    for (const stand of stands) this.initSlot(stand)
    this.fitNarrowStage(this.box_content)
    // The angle of the camera and the places of the names follow from the size of the stage, so
    // both are worked out again on resize. The stands stay the same.
    const show = () => this.showPodium(stands)
    engine.stage.on('resize', this, show)
    show()
  }

  private standsOf(): Stand[] {
    const { isBossMode, bossInfo, playerArray } = this.dataSource
    const { bossMonsterEntitys, playerCampEntitys } = GameMgr.instance
    const boss = { settled: bossInfo, role: bossMonsterEntitys[0] }
    // Record and role are matched by index alone, so `playerArray` and `playerCampEntitys` must
    // keep the same order.
    const humans = playerArray.map((settled, i) => ({ settled, role: playerCampEntitys[i] }))
    const row = inRow(isBossMode, boss, humans)
    // From left to right, which is not the order of their numbers. A row of three fills `player2`,
    // `player3` and `player1`, and hides the other two.
    const slots = [this.player2, this.player3, this.player1, this.player4, this.player5]
    return slots.flatMap((slot, i) => {
      const who = row[i]
      slot.visible = who !== undefined
      return who ? [{ slot, ...who }] : []
    })
  }

  private initSlot({ slot, settled }: Stand): void {
    const grade = gradeOf(settled)
    if (grade) part<Image>(slot, 'rating').skin = GameIconDir + grade.gradeIcon
    part<Label>(part(slot, 'name'), 'name').text = settled.userName
    // Deeds without a count are dropped before the badges are dealt out, so no gap is left: counts
    // of 2, 0 and 1 fill `achievem_1` with X2 and `achievem_3` with X1. There are five badges, and
    // the cast below relies on no more deeds than that.
    const deeds = deedsOf(settled).filter(({ count }) => count > 0)
    for (const [i, { row, count }] of deeds.entries()) {
      const badge = part(slot, BADGES[i] as string)
      badge.visible = true
      part<Image>(badge, 'icon').skin = GameIconDir + row.badgeIcon
      part<Label>(badge, 'num').text = `X${count}`
      part<Label>(part(badge, 'bg'), 'achieve_text').text = row.badgeText
      this.tellWhilePressed(part(badge, 'icon'), part(badge, 'bg'))
    }

    const seal = slot.getChildByName('seal')
    // A field that tells the two kinds of record apart: `callNum` must stay on bosses alone.
    const isBoss = 'callNum' in settled
    const isSealed = isBoss && !settled.iswin
    if (seal) seal.visible = isSealed
    // The cast relies on a beaten boss standing in a slot that has a seal.
    if (isSealed && this.dataSource.isbossdie)
      part<Image>(seal as DisplayNode, 'bg').skin = 'gameiii/settle_kill.png'
    part(slot, 'out').visible = !isBoss
    if (!isBoss && settled.isDead) part<Image>(part(slot, 'out'), 'bg').skin = 'gameiii/settle_out.png'
  }

  private tellWhilePressed(icon: DisplayNode, text: DisplayNode): void {
    const show = (visible: boolean) => {
      text.visible = visible
    }
    icon.on('mousedown', this, show, [true])
    icon.on('mouseup', this, show, [false])
    // A finger may slide off the icon before it is lifted; without this the text would stay open.
    icon.on('mouseout', this, show, [false])
  }

  /** The stage lies on the map. A narrow window sees it from further away. */
  private showPodium(stands: readonly Stand[]): void {
    const { mapMgr, gameViewMgr } = GameMgr.instance
    const podium = mapMgr.curMap.settlement_interface_slot
    const camera = cameraOf(podium)
    const far = Math.max(1, DESIGN_WIDTH / engine.stage.width)
    // What the camera sees grows with the tangent, not with the angle. At half the design width
    // `far` is 2, the tangent of 22.5° goes from 0.414 to 0.828, and the full angle becomes about
    // 79°. It starts from the constant, so repeated resizes do not add up.
    const half = Math.tan(MathUtils.degToRad(VIEW_ANGLE / 2)) * far
    camera.fov = 2 * MathUtils.radToDeg(Math.atan(half))
    podium.visible = true
    // The bars of the match: the next one shows them again.
    gameViewMgr.view.topBar.visible = gameViewMgr.view.bottomBar.visible = false
    // The lower edge of the title, taken after its picture was set: no name may stand higher.
    const title = this.winImg.localToGlobal({ x: 0, y: this.winImg.height })
    for (const stand of stands) if (stand.role) placeName(stand, stand.role, camera, title)
    mapMgr.curMap.changeToCamera(camera)
  }

  private onNext(): void {
    changeScreen(this, ViewTable.PatternSelectView, {
      data: this.dataSource,
      cover: [300, 100],
      uncover: [200, 100],
      // `onAwake` made the podium visible on the map, which is not part of this screen, so it has
      // to be hidden by hand.
      between: () => {
        GameMgr.instance.mapMgr.curMap.settlement_interface_slot.visible = false
        GameMgr.instance.onBackIndexView()
      },
    })
  }
}

/** Over his head, and below the title. */
function placeName({ slot }: Stand, role: RoleEntity, camera: PerspectiveCamera, title: Point): void {
  const eyes = worldPosition(role.visionNode, point)
  // Eyes more than 1.8 above the role's own position mean a taller figure: the name rises by 0.62
  // * 1.6 = 0.992 instead of 0.62.
  eyes.y += OVER_EYES * (eyes.y - role.sp.position.y > 1.8 ? 1.6 : 1)
  const { x, y } = engine.scenes.project(eyes, camera, seen)
  // Down is positive, so the larger value is the lower place. With the head at 200 and the title's
  // edge at 180, the name goes to 180 rather than 160, `out` to 140 and `rating` to 220.
  const top = Math.max(slot.globalToLocal({ x, y }).y - NAME_HEIGHT, slot.globalToLocal(title).y)
  part(slot, 'name').y = top
  part(slot, 'out').y = top - NAME_HEIGHT
  part(slot, 'rating').y = top + NAME_HEIGHT
}
