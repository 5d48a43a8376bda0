import {
  AlwaysDepth,
  BackSide,
  type BufferGeometry,
  type Camera,
  DoubleSide,
  FrontSide,
  type GeometryGroup,
  GreaterDepth,
  type Material,
  MeshLambertMaterial,
  type MeshStandardMaterial,
  type Object3D,
  type Scene,
  Vector4,
  type WebGLProgramParametersWithUniforms,
  type WebGLRenderer,
} from 'three'

/** What a look takes over from the model's own material. */
const SURFACE = ['vertexColors', 'map', 'emissiveMap', 'emissiveIntensity', 'side'] as const

/** Width of an outline in units of the world. */
const OUTLINE = '0.018'

/**
 * The surface of roles and things at night, with an edge of light. `defines` choose between its kinds:
 * ONLY_RIM leaves the edge alone, TINT covers the surface with the colour, OUTLINE is nothing but colour.
 */
function addRim(this: RimMaterial, shader: WebGLProgramParametersWithUniforms): void {
  Object.assign(shader.uniforms, this.uniforms)
  shader.vertexShader = shader.vertexShader.replace(
    '#include <begin_vertex>',
    `#include <begin_vertex>
    #ifdef OUTLINE
      transformed += objectNormal * ${OUTLINE};
    #endif`,
  )
  shader.fragmentShader = shader.fragmentShader
    .replace('#include <common>', '#include <common>\nuniform vec4 rimColor;')
    .replace(
      '#include <opaque_fragment>',
      `float edge = 1.0 - saturate(dot(normal, normalize(vViewPosition)));
      #if defined(OUTLINE)
        outgoingLight = rimColor.rgb;
        diffuseColor.a = rimColor.a;
      #elif defined(ONLY_RIM)
        outgoingLight = rimColor.rgb;
        diffuseColor.a *= rimColor.a * (0.1 + 0.9 * edge * edge);
      #elif defined(TINT)
        outgoingLight = mix(outgoingLight, rimColor.rgb, 0.25 * rimColor.a) + rimColor.rgb * rimColor.a * edge;
      #else
        float moon = 1.0;
        #if NUM_DIR_LIGHTS > 0
          moon = saturate(0.35 + dot(normal, directionalLights[0].direction));
        #endif
        outgoingLight += rimColor.rgb * (rimColor.a * moon * edge * edge * edge);
      #endif
      #include <opaque_fragment>`,
    )
}

/** Every look of this file. Its colour may be changed in place; the fourth number is its strength. */
abstract class RimMaterial extends MeshLambertMaterial {
  /** Lantern light, until it gets another colour. */
  readonly uniforms = { rimColor: { value: new Vector4(1, 0.7, 0.4, 1) } }
  override onBeforeCompile = addRim
  /** Drawn first, with the same model. */
  protected readonly under: Material | null = null

  /** A look of a model takes over the surface of the model's own material. */
  constructor(own?: Material) {
    super()
    if (!own) return
    const from = own as MeshStandardMaterial
    for (const key of SURFACE) if (from[key] !== undefined) Object.assign(this, { [key]: from[key] })
    this.color.copy(from.color)
    if (from.emissive) this.emissive.copy(from.emissive)
  }

  override onBeforeRender(
    renderer: WebGLRenderer,
    scene: Scene,
    camera: Camera,
    geometry: BufferGeometry,
    object: Object3D,
    group: unknown,
  ): void {
    const { under } = this
    if (under) renderer.renderBufferDirect(camera, scene, geometry, under, object, group as GeometryGroup)
  }

  protected get edge(): Vector4 {
    return this.uniforms.rimColor.value
  }
  protected set edge(color: Vector4) {
    this.uniforms.rimColor.value = color
  }
}

/** The edge of light on a model's own surface: of the moon on roles, of another colour on things that are marked. */
export class RimBlinnPhongMaterial extends RimMaterial {
  get rimColorVec(): Vector4 {
    return this.edge
  }
  set rimColorVec(color: Vector4) {
    this.edge = color
  }
  get rimColorA(): number {
    return this.edge.w
  }
  set rimColorA(alpha: number) {
    this.edge.w = alpha
  }
}

/** Nothing but the edge: an afterimage. */
export class RimColorMaterial extends RimBlinnPhongMaterial {
  override defines = { ONLY_RIM: '' }
  override transparent = true
}

/** The same, also seen through walls. */
export class RimAlphaMaterial extends RimMaterial {
  override defines = { ONLY_RIM: '' }
  override transparent = true
  override depthWrite = false
  override depthFunc = AlwaysDepth

  get rimColor(): Vector4 {
    return this.edge
  }
  set rimColor(color: Vector4) {
    this.edge = color
  }
  get rimAlpha(): number {
    return this.edge.w
  }
  set rimAlpha(alpha: number) {
    this.edge.w = alpha
  }
}

/** Covers the model with a colour. */
export class TintColorMaterial extends RimMaterial {
  override defines = { TINT: '' }

  get pColor(): Vector4 {
    return this.edge
  }
  set pColor(color: Vector4) {
    this.edge = color
  }
}

class Line extends RimMaterial {
  override defines = { OUTLINE: '' }
  override transparent = true
  override depthWrite = false
  override side = BackSide
}

/** Draws a line around the model, which is seen through walls or only where the model is. */
export class OutlineMaterial extends RimMaterial {
  protected override readonly under = new Line()

  constructor(throughWalls = true, own?: Material) {
    super(own)
    if (throughWalls) this.under.depthFunc = AlwaysDepth
    this.outlineTint = this.edge
  }

  get outlineTint(): Vector4 {
    return this.under.uniforms.rimColor.value
  }
  set outlineTint(color: Vector4) {
    this.under.uniforms.rimColor.value = color
  }
}

/** Where a wall hides the model. */
class Hidden extends RimMaterial {
  override defines = { ONLY_RIM: '' }
  override transparent = true
  override depthWrite = false
  override depthFunc = GreaterDepth
}

export enum PerspectiveMode {
  Opaque = 0,
  Cutout = 1,
  Transparent = 2,
  /** Leaves everything as it is. */
  Custom = 3,
}

/** The model also shows through the walls that hide it. */
export class PerspectiveMaterial extends RimMaterial {
  protected override readonly under = new Hidden()

  set renderMode(mode: PerspectiveMode) {
    if (!(mode in PerspectiveMode)) throw new Error(`A see-through material has no render mode ${mode}`)
    if (mode === PerspectiveMode.Custom) return
    this.transparent = mode === PerspectiveMode.Transparent
    this.depthWrite = !this.transparent
    this.alphaTest = mode === PerspectiveMode.Cutout ? 0.5 : 0
    this.side = mode === PerspectiveMode.Opaque ? FrontSide : DoubleSide
    this.needsUpdate = true
  }
}
