import { type Material, type Mesh, Object3D } from 'three'
import { MatCache, type MatKind, SourceMat } from '../../core/MatCache'
import type { ClipRecord } from '../../core/names/AnimCfg'
import { BoneMap } from '../../core/space/BoneMap'
import { Ease } from '../../engine/Ease'
import { engine } from '../../engine/engine'
import { Animator } from '../../engine/scene/Animator'
import { recoverNode } from '../things/recoverNode'
import { bodyOf, wearLook } from './looks'

const EYE = 'eye'
const HAND = 'Bip001 R Finger0'

/** Effects hang here while the role is a puppet. */
const PUPPET_SLOT = 'Slot_puppet_ef'

/** What a clip takes that the model lacks. */
const MISSING_CLIP_MS = 2000

/** Opacity of a role that has faded, once the fade is over: only its outermost surface is seen, so it is faint enough. */
const FADED = 0.38

/** A role as it is seen: its model, the clips that it plays, its look. */
export class RoleBody {
  /** An empty node before the role has a model, and when it is gone. */
  sp = new Object3D()
  /** The eyes: rays of sight begin and end here. */
  visionNode = this.sp
  /** What is thrown starts here. */
  handNode = this.sp
  animator: Animator | null = null
  readonly boneMap = new BoneMap()
  /** Name of the clip that was started last. */
  curAniName = ''

  private readonly clipWait = {}
  private readonly fade = {}

  constructor() {
    engine.owners.adopt(this, this.clipWait)
    engine.owners.adopt(this, this.fade)
  }

  get sp_head(): Object3D {
    return this.visionNode
  }

  /** Also for a ghost that has evolved. */
  setSpriteModel(sp: Object3D): this {
    engine.poses.untrack(this.sp)
    engine.poses.track(sp)
    this.sp = sp
    this.boneMap.initSp(sp)
    this.animator = Animator.of(sp)
    this.visionNode = sp.getObjectByName(EYE) ?? sp
    this.handNode = sp.getObjectByName(HAND) ?? sp
    return this
  }

  // ---- Clips

  /**
   * Plays a clip from `offset` of its length on, unless it plays already. With `waitEnd` the answer settles
   * when the clip is over; a later wait takes the place of this one.
   */
  playAni(
    clip: ClipRecord,
    crossFade: boolean,
    offset = 0,
    waitEnd = false,
    force = false,
    speed = 1,
  ): Promise<void> | undefined {
    // A hidden model always begins anew.
    if (!this.sp.visible) this.resetAniName()
    return this.playAniByName(clip.name, crossFade, clip.time, offset, waitEnd, force, speed)
  }

  /** The time is the model's own, whatever the caller says. */
  playAniByName(
    name: string,
    crossFade = true,
    _time = MISSING_CLIP_MS,
    offset = 0,
    waitEnd = false,
    force = false,
    speed = 1,
  ): Promise<void> | undefined {
    if (!this.animator) return
    this.animator.speed = Math.abs(speed)
    if (this.curAniName === name && !force) return
    this.curAniName = name
    // Of several clips that are asked for in one tick, the last one plays.
    engine.timer.callLater(this, this.startClip, [name, crossFade, offset])
    if (!waitEnd) return
    engine.owners.clear(this.clipWait)
    return engine.timer.wait(this.lengthOf(name), this.clipWait)
  }

  /** The next clip begins anew, even if it is the same. */
  resetAniName(): void {
    this.curAniName = ''
  }

  private startClip(name: string, crossFade: boolean, offset: number): void {
    if (crossFade) this.animator?.crossFade(name, 0.1, offset)
    else this.animator?.play(name, offset)
  }

  /** How long the model takes for a clip, in ms. */
  lengthOf(name: string): number {
    return this.animator?.lengthOf(name) ?? MISSING_CLIP_MS
  }

  // ---- Looks. Without a screen a model has none, and nothing happens

  /** Fades to `target` and then settles at a faint look. */
  tweenVisibility(ms: number, target = 0): void {
    this.tweenVisibilityOwn(ms, target, () => this.resetVisibility())
  }

  tweenVisibilityOwn(ms: number, target = 0, complete?: () => void): void {
    engine.owners.clear(this.fade)
    const look = this.fadingLook
    if (look)
      engine.tweens.to(look, { opacity: target }, ms, { ease: Ease.sineOut, owner: this.fade, complete })
  }

  resetVisibility(): void {
    engine.owners.clear(this.fade)
    const look = this.fadingLook
    if (look) look.opacity = FADED
  }

  /** Shows or hides one look of every model of that name. */
  protected fadeLook(model: string, kind: MatKind, show: boolean, ms: number): void {
    const look = this.skin && MatCache.instance.find(model)?.[kind]
    if (look) engine.tweens.to(look, { opacity: show ? 1 : 0 }, ms, { owner: this.fade })
  }

  protected wear(model: string, kind: MatKind): void {
    wearLook(this.skin, model, kind)
  }

  private get skin(): Mesh | undefined {
    return bodyOf(this.sp)
  }

  /** Only the model's own look fades, and only one that is not solid: who is marked is clearly seen. */
  private get fadingLook(): Material | undefined {
    const look = this.skin && MatCache.instance.find(this.sp.name)?.[SourceMat]
    return look?.transparent ? look : undefined
  }

  /** Gives the model back to its pool, and whatever hangs on it as a puppet. */
  protected recoverModel(): void {
    const { sp } = this
    const slot = sp.children[0]?.children.find((node) => node.name === PUPPET_SLOT)
    for (const effect of [...(slot?.children ?? [])]) recoverNode(effect)
    this.sp = this.visionNode = this.handNode = new Object3D()
    this.animator = null
    recoverNode(sp)
  }
}
