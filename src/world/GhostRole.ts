import type { Material, Mesh, Object3D } from 'three'
import { BoneMap } from '../core/space/BoneMap'
import { Ease } from '../engine/Ease'
import { engine } from '../engine/engine'
import { Animator } from '../engine/scene/Animator'
import { bodyOf } from '../entity/role/looks'
import { RimAlphaMaterial, RimColorMaterial } from './looks/materials'

const SHOWN = 0.3
const FADE_MS = 200

/** An afterimage of a role: its model, still, in nothing but a rim of light. */
export class GhostRole {
  readonly roleBone = new BoneMap()
  readonly ghostMat = new RimColorMaterial()
  readonly xRayGhostMat = new RimAlphaMaterial()

  /** Under this name it rests in the pool. */
  constructor(readonly name: string) {}

  get sp(): Object3D {
    return this.roleBone.sp
  }

  bindSprite(model: Object3D): this {
    const animator = Animator.of(model)
    // Another one, which plays nothing, leaves the bones where they are put.
    if (animator) Animator.attach(model, animator.clips)
    this.roleBone.initSp(model)
    this.setMat(1)
    return this
  }

  /** 2 is also seen through walls. */
  setMat(kind = 1): void {
    const skin = this.skin
    if (skin) skin.material = kind === 2 ? this.xRayGhostMat : this.ghostMat
  }

  getCurMat(): Material | undefined {
    return this.skin?.material as Material | undefined
  }

  /** Takes over a role's pose, stands for `holdMs` and fades. */
  async showAndFade(role: BoneMap, holdMs = 1000): Promise<void> {
    const rim =
      this.getCurMat() === this.xRayGhostMat ? this.xRayGhostMat.rimColor : this.ghostMat.rimColorVec
    role.cloneTo(this.roleBone)
    this.sp.visible = true
    rim.w = SHOWN
    await engine.timer.wait(holdMs, this)
    await engine.tweens.run(rim, { w: 0 }, FADE_MS, { ease: Ease.sineOut, owner: this })
    this.recover()
  }

  recover(): void {
    engine.owners.clear(this)
    engine.owners.release(this)
    this.sp.visible = false
    this.sp.removeFromParent()
    engine.pool.give(this.name, this)
  }

  private get skin(): Mesh | undefined {
    return bodyOf(this.sp)
  }
}
