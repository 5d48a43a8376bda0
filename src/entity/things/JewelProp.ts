import { Vector3 } from 'three'
import { SourceMat, TintColorMat } from '../../core/MatCache'
import { Utils } from '../../core/Utils'
import { Ease } from '../../engine/Ease'
import { engine } from '../../engine/engine'
import { setWorldPosition } from '../../engine/scene/transform'
import { GameMgr } from '../../match/GameMgr'
import { skinOf, wearLook } from '../role/looks'
import { PropEntity } from './PropEntity'

/** Above the place where it was dropped. */
const HIGH = 1
const LOW = 0.5
const BOB_MS = 2000
const FLY_MS = 5000

/** A jewel or a prop that lies about: it floats up and down until somebody picks it up. */
export class JewelProp extends PropEntity {
  /** Where it floats now. */
  readonly tempPos = new Vector3()

  initFromSp(): void {}

  /** Who hides it stops it too. */
  override setVisible(visible: boolean): void {
    super.setVisible(visible)
    if (!visible) this.stopTween()
  }

  dropAt(place: Vector3): void {
    this.dropHidden(place)
    this.setVisible(true)
    if (this.sp) engine.poses.track(this.sp)
    this.floatTo(HIGH, Utils.RandomNum(800, 2000), () => this.bob(true))
  }

  dropHidden(place: Vector3): void {
    this.setVisible(false)
    this.dropSpot.copy(place)
    this.tempPos.copy(place)
  }

  flyTo({ x, y, z }: Vector3): void {
    this.stopTween()
    this.setVisible(true)
    this.tween({ x, y, z }, FLY_MS)
  }

  /** Half a swing, and then the other half. */
  bob(down: boolean): void {
    this.floatTo(down ? LOW : HIGH, BOB_MS, () => this.bob(!down))
  }

  /** 1 for its own look, anything else for the marked one. */
  setMat(kind: number): void {
    if (this.sp) wearLook(skinOf(this.sp), this.sp.name, kind === 1 ? SourceMat : TintColorMat)
  }

  stopTween(): void {
    engine.owners.clear(this)
    engine.owners.release(this)
  }

  override recover(): void {
    this.stopTween()
    super.recover()
  }

  private floatTo(height: number, ms: number, complete: () => void): void {
    this.tween({ y: this.dropSpot.y + height }, ms, complete)
  }

  private tween(to: Record<string, number>, ms: number, complete?: () => void): void {
    const update = () => {
      if (this.sp) setWorldPosition(this.sp, this.tempPos)
    }
    engine.owners.adopt(GameMgr.instance.match, this)
    engine.tweens.to(this.tempPos, to, ms, { ease: Ease.sineOut, owner: this, update, complete })
  }
}
