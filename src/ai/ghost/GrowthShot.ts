import { Vector3 } from 'three'
import { engine } from '../../engine/engine'
import { localEuler } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { openSide } from '../../ground/openSide'
import { GameMgr } from '../../match/GameMgr'

const TURN_MS = 900
/** From there a ghost is seen whole, with whatever it wears on its head. */
const DISTANCE = 4.8
const HEIGHT = 1.3
const PITCH = 6
/** Degrees from its front, the best first. */
const SIDES = [20, -20, 50, -50, 80, -80, 110, -110, 140, -140]

/** The picture grows black, stays so around the change, and comes back. */
const DARKEN_MS = 150
const BLACK_MS = 100
const LIGHTEN_MS = 300

const facing = new Vector3()

/** The player's ghost takes its next form: for once the view goes round it, and he sees both forms whole. */
export class GrowthShot {
  /** How far the view was turned. */
  private yaw = 0
  private pitch = 0

  constructor(private readonly boss: RoleEntity) {}

  /** After so many ms the new form stands in place of the old one. */
  begin(changeMs: number): void {
    const { cameraScript } = GameMgr.instance.mapMgr
    const { sp } = this.boss
    const front = localEuler(sp, facing).y
    const sides = SIDES.map((side) => front + side)
    const side = openSide(sp.position, sides, DISTANCE, HEIGHT) ?? front
    this.yaw = cameraScript.wayTo(side)
    this.pitch = PITCH - cameraScript.cameraRtX
    cameraScript.turnBy(this.yaw, this.pitch, TURN_MS)
    // A wraith is faint otherwise.
    this.boss.tweenVisibilityOwn(TURN_MS, 1)
    cameraScript.tweenViewDistance(DISTANCE, HEIGHT, TURN_MS)
    engine.timer.once(changeMs - DARKEN_MS - BLACK_MS / 2, this.boss, blink)
  }

  /** The camera looks at the new form from where it looked at the old one. */
  change(): void {
    const { cameraScript } = GameMgr.instance.mapMgr
    cameraScript.followRole(this.boss.sp, 'boss', false)
    cameraScript.setViewDistance(DISTANCE, HEIGHT)
  }

  /** After so many ms the view is back behind the ghost. */
  end(ms: number): void {
    engine.timer.once(Math.max(0, ms - TURN_MS), this.boss, () => {
      const { cameraScript } = GameMgr.instance.mapMgr
      cameraScript.turnBy(-this.yaw, -this.pitch, TURN_MS)
      cameraScript.followRole(this.boss.sp, 'boss', false, true)
    })
  }
}

/** Black lies over the moment in which the forms change, and over nothing else. */
function blink(): void {
  const { mask_black: mask } = GameMgr.instance.gameViewMgr.view
  mask.alpha = 0
  mask.visible = true
  const light = () => {
    const complete = () => {
      mask.visible = false
    }
    engine.tweens.to(mask, { alpha: 0 }, LIGHTEN_MS, { delay: BLACK_MS, complete })
  }
  engine.tweens.to(mask, { alpha: 1 }, DARKEN_MS, { complete: light })
}
