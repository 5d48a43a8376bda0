import { Container, WebGLRenderer as PictureRenderer, Ticker } from 'pixi.js'
import { type Object3D, PerspectiveCamera, type Scene, WebGLRenderer as SceneRenderer } from 'three'
import type { ScenePart } from '../display/Drawing'
import { STAGE_HEIGHT } from '../display/Stage'
import type { Runtime } from '../Runtime'
import { drawEffects } from './EffectLayer'
import { NodeView, type ViewTools } from './NodeView'
import { placeOnlyShown } from './placeOnlyShown'
import { simplifyScreenColours } from './screenColours'
import { skipEmptyBatches } from './skipEmptyBatches'
import { Textures } from './Textures'
import { poseModels, WebPrefab } from './WebPrefab'

/**
 * Draws the display tree, and every 3D scene in its place among the pictures. Both libraries share one
 * canvas: three.js draws the scenes, PixiJS everything else.
 */
export class Renderer implements ViewTools {
  readonly textures: Textures
  textScale = 1
  edition = 1
  /** Scenes drawn in the last frame: while there are any, every frame differs. */
  scenesDrawn = 0

  private readonly screen = new Container()
  private readonly pictures = new PictureRenderer()
  private readonly scenes: SceneRenderer
  private mustDraw = true
  private blend = 1

  static async create(runtime: Runtime, canvas: HTMLCanvasElement): Promise<Renderer> {
    const context = canvas.getContext('webgl2', {
      alpha: false,
      antialias: true,
      depth: true,
      stencil: true,
      powerPreference: 'high-performance',
    })
    if (!context) throw new Error('This browser offers no WebGL 2')
    const renderer = new Renderer(runtime, canvas, context)
    await renderer.pictures.init({ canvas, context, skipExtensionImports: true })
    // Its housekeeping runs with our frames, not in a loop of its own.
    Ticker.system.autoStart = false
    Ticker.system.stop()
    return renderer
  }

  private constructor(
    private readonly runtime: Runtime,
    readonly canvas: HTMLCanvasElement,
    context: WebGL2RenderingContext,
  ) {
    this.textures = new Textures(
      runtime.loader,
      runtime.pictures,
      context.getParameter(context.MAX_TEXTURE_SIZE),
    )
    runtime.loader.onClear = (url, file) => {
      this.textures.free(url)
      if (file instanceof WebPrefab) file.free()
    }
    simplifyScreenColours()
    skipEmptyBatches()
    placeOnlyShown()
    this.scenes = new SceneRenderer({ canvas, context })
    this.scenes.autoClearStencil = false
    runtime.scenes.prepare = (scene) => this.prepare(scene)
    runtime.pictures.prepare = (files) => {
      for (const source of this.textures.keep(files)) this.pictures.texture.initSource(source)
    }
    this.screen.addChild(NodeView.of(runtime.stage, this).container)
    canvas.addEventListener('webglcontextrestored', () => this.redraw())
  }

  /** The device has taken the graphics memory away: nothing is seen until it gives it back. */
  get isLost(): boolean {
    return this.scenes.getContext().isContextLost()
  }

  /** Sizes in device pixels; `textHeight` is the height for which texts are written. */
  resize(width: number, height: number, textHeight: number): void {
    const { canvas, scenes, pictures, screen, runtime } = this
    const textScale = textHeight / STAGE_HEIGHT
    if (width === canvas.width && height === canvas.height && textScale === this.textScale) return
    scenes.setSize(width, height, false)
    pictures.resize(width, height)
    screen.scale.set(width / runtime.stage.width, height / STAGE_HEIGHT)
    if (textScale !== this.textScale) {
      this.textScale = textScale
      this.rewriteTexts()
    }
    this.redraw()
  }

  /** The next frame is drawn, whether or not the display tree has changed. */
  redraw(): void {
    this.mustDraw = true
  }

  rewriteTexts(): void {
    this.edition++
    this.redraw()
  }

  fontFamily(font: string): string {
    return `"${font}", "text", sans-serif`
  }

  /** One frame, `blend` of the way from the last tick but one to the last. Nothing new is not drawn again. */
  draw(blend = this.blend): void {
    const { stage, poses } = this.runtime
    const isChanged = stage.changed !== 0 || stage.changedBelow
    if (!isChanged && !this.mustDraw && this.scenesDrawn === 0) return
    NodeView.of(stage, this).update()
    this.mustDraw = false
    this.scenesDrawn = 0
    this.blend = blend
    Ticker.system.update(performance.now())
    poses.blend(blend)
    this.pictures.render({ container: this.screen, clearColor: stage.bgColor || '#000000' })
    poses.restore()
  }

  drawScene({ scene, camera, width, height }: ScenePart, place: Container): void {
    const { pictures, scenes, canvas } = this
    const { a, d, tx, ty } = place.worldTransform
    const area = [tx, canvas.height - ty - height * d, width * a, height * d] as const
    this.scenesDrawn++
    if (camera instanceof PerspectiveCamera) {
      camera.aspect = width / height
      camera.updateProjectionMatrix()
    }
    camera.updateWorldMatrix(true, false)
    poseModels(scene, camera, this.blend)
    drawEffects(scene, camera, this.blend)

    const target = pictures.renderTarget.getBindState()
    const { stencilMode, stencilReference } = pictures.renderTarget.getGpuRenderTarget(
      pictures.renderTarget.renderTarget,
    )
    scenes.resetState()
    scenes.setViewport(...area)
    scenes.setScissor(...area)
    scenes.setScissorTest(true)
    scenes.autoClearColor = scene.background !== null
    scenes.render(scene, camera)
    scenes.resetState()
    pictures.resetState()
    pictures.renderTarget.bind(target)
    pictures.stencil.setStencilMode(stencilMode, stencilReference)
  }

  /** The next frame covers the one pixel that this takes. */
  private prepare(scene: Scene): void {
    const { pictures, scenes } = this
    const camera = new PerspectiveCamera()
    drawEffects(scene, camera, 1)
    const changed: [Object3D, boolean, boolean][] = []
    scene.traverse((node) => {
      if (node.visible && !node.frustumCulled) return
      changed.push([node, node.visible, node.frustumCulled])
      node.visible = true
      node.frustumCulled = false
    })
    scenes.resetState()
    scenes.setViewport(0, 0, 1, 1)
    scenes.setScissor(0, 0, 1, 1)
    scenes.setScissorTest(true)
    // It would hide what cannot be seen from here.
    const { onBeforeRender } = scene
    scene.onBeforeRender = () => {}
    scenes.render(scene, camera)
    scene.onBeforeRender = onBeforeRender
    scenes.resetState()
    pictures.resetState()
    for (const [node, isVisible, isCulled] of changed) {
      node.visible = isVisible
      node.frustumCulled = isCulled
    }
    this.redraw()
  }
}
