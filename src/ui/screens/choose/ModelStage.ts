import { type Material, Object3D, PerspectiveCamera, Vector3 } from 'three'
import { UIMgr } from '../../../core/screen/UIMgr'
import type { Box } from '../../../engine/display/Box'
import type { Label } from '../../../engine/display/Label'
import type { PointerMessage } from '../../../engine/display/Pointers'
import { SceneNode } from '../../../engine/display/SceneNode'
import type { Sprite } from '../../../engine/display/Sprite'
import { STAGE_HEIGHT } from '../../../engine/display/Stage'
import { engine } from '../../../engine/engine'
import type { LoadItem } from '../../../engine/Loader'
import { Scene3D } from '../../../engine/scene/Scenes'
import { localEuler, setLocalEuler } from '../../../engine/scene/transform'
import { bodyOf } from '../../../entity/role/looks'
import { groundLight } from '../../../world/looks/GroundLight'

/** As wide as the widest stage. */
const WIDTH = 1800
const VIEW_ANGLE = 50

/** Who could not be had is asked for again after this time: he comes as soon as the network is back. */
const AGAIN_MS = 1000
const GO_MS = 200
const COME_MS = 400
/** Degrees that a pixel of a drag turns. */
const TURN = 0.5
/** Before who was asked for has come, the others wait in the dark. */
const DIM = 0.25
/** How solid the small ghosts are that the match hardly shows. */
const GHOSTLY = 0.85

const PIE = { middle: 32, radius: 40 }

const angles = new Vector3()

/** One stage takes it over from the other: what the device draws it with is made once. */
const SCENE_SIGN = 'ModelStage.scene'
const makeScene = () => new Scene3D()

/** The screen around it. */
interface StageView {
  readonly contentView: Box
  readonly touchBox: Box
  readonly proBox: Box
  readonly sp_progressPie: Sprite
  readonly lab_progress: Label
}

interface StageSettings {
  camera: { readonly place: Vector3; readonly pitch: number; readonly yaw: number }
  /** Where the models of a skin stand. The player turns the first one. */
  places: readonly Vector3[]
  /** The colour of the light, and where it comes from. */
  light: Vector3
  lightSide: Vector3
  files(skinId: number): readonly LoadItem[]
  /** One for each place, in the same order; there may be fewer. */
  make(skinId: number): readonly Object3D[]
  /** They stand there now. */
  shown(skinId: number): void
}

/** The models of a skin on a stage within a screen: they are loaded, fade in and are turned by a finger. */
export class ModelStage {
  private readonly window = new SceneNode()
  private readonly stands: readonly Object3D[]
  private models: readonly Object3D[] = []
  /** What fades at present; ending it leaves the looks as they were. */
  private readonly fading = {}
  private wanted = 0
  private current = 0
  private isChanging = false
  private finger: { id: number; x: number } | null = null

  constructor(
    private readonly view: StageView,
    private readonly settings: StageSettings,
  ) {
    engine.owners.adopt(view, this)
    engine.owners.adopt(this, this.fading)
    const scene = engine.pool.take(SCENE_SIGN, makeScene)
    engine.owners.onClear(this, () => {
      this.recoverModels()
      scene.remove(...this.stands)
      engine.pool.give(SCENE_SIGN, scene)
    })

    this.stands = settings.places.map((place) => {
      const stand = new Object3D()
      stand.position.copy(place)
      scene.add(stand)
      return stand
    })
    const camera = new PerspectiveCamera(VIEW_ANGLE, WIDTH / STAGE_HEIGHT, 0.1, 50)
    camera.position.copy(settings.camera.place)
    setLocalEuler(camera, settings.camera.pitch, settings.camera.yaw, 0)
    Object.assign(this.window, { scene, camera, width: WIDTH, height: STAGE_HEIGHT, centerX: 0, centerY: 0 })
    view.contentView.addChild(this.window)
    this.lit(true)

    view.touchBox.on('mousedown', this, this.onMouseDown)
    view.touchBox.on('mousemove', this, this.onMouseMove)
    view.touchBox.on('mouseup', this, this.onMouseUp)
    view.touchBox.on('mouseout', this, this.onMouseUp)
  }

  /** The last skin that is asked for is the one that comes to stand there, however long others take. */
  show(skinId: number): void {
    this.wanted = skinId
    if (!this.isChanging) engine.timer.sequence(this, () => this.change())
  }

  /** No finger turns anything any more. */
  freeze(): void {
    this.finger = null
    this.view.touchBox.offAllCaller(this)
  }

  private async change(): Promise<void> {
    this.isChanging = true
    let missed = 0
    while (this.current !== this.wanted) {
      const skin = this.wanted
      const isThere = await engine.timer.when(this.load(skin), this)
      if (skin !== this.wanted) continue
      if (!isThere) {
        if (missed !== skin) UIMgr.showTips('没能请到这一位，请检查网络')
        missed = skin
        await engine.timer.wait(AGAIN_MS, this)
        continue
      }
      await this.clear()
      if (skin === this.wanted) this.enter(skin)
    }
    this.view.proBox.visible = false
    this.lit(true)
    this.isChanging = false
  }

  private async load(skin: number): Promise<boolean> {
    const files = this.settings.files(skin)
    const isLoaded = files.every(({ url }) => engine.loader.getRes(url))
    if (!isLoaded) this.updatePro(skin, 0)
    this.view.proBox.visible = !isLoaded
    this.lit(isLoaded)
    return engine.loader.load(files, (share) => this.updatePro(skin, share))
  }

  private updatePro(skin: number, share: number): void {
    const { sp_progressPie, lab_progress } = this.view
    if (skin !== this.wanted || sp_progressPie.destroyed) return
    const { middle, radius } = PIE
    sp_progressPie.graphics.clear()
    sp_progressPie.graphics.drawPie(middle, middle, radius, 0, 360 * share, '#000000')
    lab_progress.text = `${Math.round(100 * share)}%`
  }

  private enter(skin: number): void {
    this.models = this.settings.make(skin)
    for (const [i, model] of this.models.entries()) this.stands[i]?.add(model)
    this.current = skin
    this.settings.shown(skin)
    void this.fade(0, 1, COME_MS)
  }

  private async clear(): Promise<void> {
    if (this.models.length === 0) return
    const [first] = this.stands
    if (first) setLocalEuler(first, 0, 0, 0)
    await this.fade(1, 0, GO_MS)
    this.recoverModels()
  }

  private recoverModels(): void {
    engine.owners.clear(this.fading)
    for (const model of this.models) engine.pool.give(model.name, model.removeFromParent())
    this.models = []
    this.current = 0
  }

  /** All models of a name share their look, those of the match too: it is lent for the time of the fade. */
  private async fade(from: number, to: number, ms: number): Promise<void> {
    engine.owners.clear(this.fading)
    const looks = new Set(this.models.flatMap((model) => (bodyOf(model)?.material as Material) ?? []))
    const state = { share: from }
    const parts = [...looks].map((look) => {
      const { transparent } = look
      const full = transparent ? GHOSTLY : 1
      engine.owners.onClear(this.fading, () => wear(look, transparent, full))
      return () => wear(look, true, state.share * full)
    })
    const update = () => {
      for (const part of parts) part()
    }
    update()
    await engine.tweens.run(state, { share: to }, ms, { owner: this.fading, update })
    engine.owners.clear(this.fading)
  }

  private lit(on: boolean): void {
    const { light, lightSide } = this.settings
    groundLight.enterStage(angles.copy(light).multiplyScalar(on ? 1 : DIM), lightSide)
  }

  // ---- The finger that turns

  private onMouseDown({ touchId, stageX }: PointerMessage): void {
    this.finger ??= { id: touchId, x: stageX }
  }

  private onMouseMove({ touchId, stageX }: PointerMessage): void {
    const { finger } = this
    const [first] = this.stands
    if (finger?.id !== touchId || !first) return
    setLocalEuler(first, 0, localEuler(first, angles).y + (stageX - finger.x) * TURN, 0)
    finger.x = stageX
  }

  private onMouseUp({ touchId }: PointerMessage): void {
    if (this.finger?.id === touchId) this.finger = null
  }
}

function wear(look: Material, transparent: boolean, opacity: number): void {
  look.opacity = opacity
  if (look.transparent === transparent) return
  look.transparent = transparent
  look.needsUpdate = true
}
