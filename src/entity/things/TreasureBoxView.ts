import type { Material, Mesh, Vector3 } from 'three'
import { MatCache, type MatKind, SourceMat } from '../../core/MatCache'
import { TreasureBoxAnimCfg } from '../../core/names/AnimCfg'
import type { Placement } from '../../data/tables/maps'
import { Ease } from '../../engine/Ease'
import { engine } from '../../engine/engine'
import { Animator } from '../../engine/scene/Animator'
import { setLocalEuler } from '../../engine/scene/transform'
import { MState } from '../memory/MState'
import { skinOf, wearLook } from '../role/looks'
import { isOnNavMesh } from './isOnNavMesh'
import { AFTER_CLIP_MS, MapObject } from './MapObject'
import { MStateType, SelectState, TreasureBoxState } from './MapObjectState'
import type { PropEntity } from './PropEntity'

/** Place of the soul and its box among the model's children. */
const BODY = 1

const EXORCISE_CLIP = 'exorcise_loop'
const EXORCISED_CLIP = 'exorcise_end'
const END_MS = 100

/** Opacity of a soul that is not quite there, and yet is to be seen. */
const FAINT = 0.4
const FADE_STEP_MS = 500

/** A lone soul on its box: it waits until a human exorcises it or a ghost devours it. */
export class TreasureBoxView extends MapObject {
  readonly record: MState<TreasureBoxView>
  state = TreasureBoxState.StandBy
  /** Found, and may be used. */
  enable = false
  /** Nobody has found it yet. */
  isHide = true
  /** The area of the map in which it stands. */
  block = ''
  /** What lies in it. */
  prop: PropEntity | null = null
  /** It stood on the navigation mesh when last asked. */
  isinNav = true
  /** Of the look that it wears; "" before the first. */
  curMatName: MatKind | '' = ''
  /** Length of the fade that runs, in ms; 0 for none. */
  allTime = 0
  private startTime = 0
  private animator: Animator | null = null
  private readonly flash = {}

  constructor(
    readonly _index: number,
    point: Placement,
  ) {
    super(point)
    this.record = new MState(this, MStateType.TreasureBox, _index, SelectState.NotDetected)
    engine.owners.adopt(this, this.flash)
  }

  /** The look that the model came with. */
  get defaultMterial(): Material | undefined {
    return MatCache.instance.find(this.sp?.name ?? '')?.[SourceMat]
  }

  get isDefaultMat(): boolean {
    return this.curMatName === '' || this.curMatName === SourceMat
  }

  /** Begins hidden, and with nothing left of an earlier use. */
  initFromSp(): void {
    if (!this.sp) return
    this.animator = Animator.of(this.sp)
    this.rest()
    this.changeMat_new(SourceMat)
    this.sp.visible = false
  }

  /** Another soul waits at another place. */
  moveTo(point: Placement, block: string): void {
    this.clearChangeVisibility()
    this.enterPointCfg = point
    this.block = block
    this.checkPos.set(...point.position)
    this.sp?.position.set(...point.position)
    this.sp?.quaternion.set(...point.rotation)
    this.restoreTreasureAni()
  }

  // ---- Exorcising

  /** Settles when the box may be taken for open. */
  playOpenAni(): Promise<void> {
    this.animator?.play(EXORCISE_CLIP)
    this.state = TreasureBoxState.Open
    return engine.timer.wait(TreasureBoxAnimCfg.TreasureBox_open.time + AFTER_CLIP_MS, this)
  }

  playEndAni(): Promise<void> {
    this.animator?.play(EXORCISED_CLIP)
    return engine.timer.wait(END_MS, this)
  }

  /** Nobody has finished the work: the soul waits again. */
  restoreTreasureAni(): void {
    this.rest()
    this.state = TreasureBoxState.StandBy
  }

  private rest(): void {
    if (!this.animator) return
    this.animator.enabled = true
    this.animator.speed = 1
    this.animator.play(TreasureBoxAnimCfg.TreasureBox_idle.name)
  }

  // ---- Looks. Solid ones do not fade

  /** A box that was emptied stays hidden. */
  setBoxVisible(visible: boolean): void {
    if (this.sp && this.state !== TreasureBoxState.Opened) this.sp.visible = visible
  }

  changeMat_new(kind: MatKind): void {
    if (kind === this.curMatName) return
    this.curMatName = kind
    if (kind === SourceMat) this.glimmer()
    else this.wear(this.body, kind)
  }

  /** For models whose mesh hangs one step lower. */
  changeMat(kind: MatKind): void {
    this.wear(skinOf(this.sp?.children[0]?.children[0]), kind)
  }

  private wear(body: Mesh | undefined, kind: MatKind): void {
    if (this.sp) wearLook(body, this.sp.name, kind)
  }

  /** Vanishes, and glimmers a while later. The others share its look and stay: it takes one of its own for that. */
  changeTransparency(): void {
    const { body, flash, look } = this
    if (!body || !look) return
    const own = look.clone()
    body.material = own
    const complete = () => engine.timer.once(1500, flash, () => this.glimmer())
    engine.tweens.to(own, { opacity: 0 }, 1000, { ease: Ease.sineOut, owner: flash, complete })
  }

  /** Lets a soul that waits grow fainter over that time. */
  startFade(ms: number): void {
    if (this.state !== TreasureBoxState.StandBy || this.allTime > 0) return
    this.allTime = ms
    this.startTime = engine.timer.now
    engine.timer.loop(FADE_STEP_MS, this, this.fadeStep)
    engine.timer.once(ms, this, this.clearChangeVisibility)
  }

  private fadeStep(): void {
    const { look, allTime, startTime } = this
    if (look && this.isDefaultMat) look.opacity = FAINT * (1 - (engine.timer.now - startTime) / allTime)
  }

  clearChangeVisibility(): void {
    this.allTime = 0
    engine.timer.clear(this, this.fadeStep)
    engine.timer.clear(this, this.clearChangeVisibility)
    engine.owners.clear(this.flash)
    this.changeMat_new(SourceMat)
    engine.timer.once(500, this, this.glimmer)
  }

  /** In the look that it shares with the others. One that is marked is clearly seen. */
  private glimmer(): void {
    this.wear(this.body, this.curMatName || SourceMat)
    if (this.look && this.isDefaultMat) this.look.opacity = FAINT
  }

  private get body(): Mesh | undefined {
    return skinOf(this.sp?.children[BODY])
  }

  private get look(): Material | null {
    const look = this.body?.material as Material | undefined
    return look?.transparent ? look : null
  }

  // ---- Where it stands

  testInNav(): boolean {
    const [x, , z] = this.enterPointCfg.position
    this.isinNav = isOnNavMesh(x, z)
    return this.isinNav
  }

  /** Faces a role that is turned so. */
  spRotationEuler({ x, y, z }: Vector3): void {
    if (this.sp) setLocalEuler(this.sp, x, y + 180, z)
  }

  override recover(): void {
    this.rest()
    this.enable = false
    super.recover()
  }
}
