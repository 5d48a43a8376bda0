import { MathUtils, type Object3D, type PerspectiveCamera, Vector3 } from 'three'
import { engine } from '../../../engine/engine'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { worldPosition } from '../../../engine/scene/transform'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { GameMgr } from '../../../match/GameMgr'
import { angleTo, placeAbove, placeOnBorder } from './border'
import { clearOfBoxes } from './clearOfBoxes'

/** Its tip points down while it is not turned. */
const arrow = <const Name extends string>(name: Name) =>
  ({
    type: 'View',
    props: { var: name, runtime: 'script/component/HeadSign', skin: 'gameiii/game_arrow.png' },
  }) as const

const targetIndicatorLayout = {
  type: 'View',
  props: { left: 0, right: 0, height: 750, mouseEnabled: false },
  child: [arrow('indicator1'), arrow('indicator2'), arrow('indicator3'), arrow('indicator4')],
} as const satisfies LayoutRecord

/** Who is nearer than this to the camera is not seen by it. */
const TOO_NEAR = 1

const eye = new Vector3()

/** Arrows at the edges, toward the humans whom the player's ghost hears and does not see. */
export class TargetIndicator extends layout(targetIndicatorLayout) {
  private readonly arrows = [this.indicator1, this.indicator2, this.indicator3, this.indicator4]

  override onEnable(): void {
    engine.timer.frameLoop(1, this, this.hideForgotten, [], 'hud')
  }

  /** To be called in each tick in which the target may be heard. */
  updateIndicator(index: number, entity: RoleEntity, target: RoleEntity, inRange: boolean): void {
    const arrow = this.arrows[index]
    if (!arrow) return
    arrow.asked = engine.timer.tick
    arrow.visible = inRange && !target.stateSystem.isDead && !this.isSeen(target.sp)
    if (!arrow.visible) return
    const { width, height } = this
    const angle = angleTo(target.sp, entity.sp, this.camera)
    const place = placeOnBorder(angle, Math.hypot(width, height), this)
    arrow.frame.rotation = -MathUtils.radToDeg(Math.atan2(place.x - width / 2, place.y - height / 2))
    arrow.moveTo(clearOfBoxes(place, this))
    arrow.headicon.skin = target.roleData.gamingIconUrl
  }

  private get camera(): PerspectiveCamera {
    return GameMgr.instance.mapMgr.camera
  }

  private isSeen(target: Object3D): boolean {
    const isAhead = placeAbove(target, 0, this.camera, this) !== null
    return isAhead && worldPosition(this.camera, eye).distanceTo(target.position) >= TOO_NEAR
  }

  /** Nobody takes an arrow back whose human has fallen, or hides. */
  private hideForgotten(): void {
    for (const arrow of this.arrows) if (arrow.asked !== engine.timer.tick) arrow.visible = false
  }
}
