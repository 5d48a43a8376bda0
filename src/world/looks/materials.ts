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
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type MeshStandardMaterial,
  type Object3D,
  type Scene,
  Vector4,
  type WebGLProgramParametersWithUniforms,
  type WebGLRenderer,
} from 'three'
import { Cutaway } from './Cutaway'
import { CUTAWAY, cutawayUniforms } from './cutawayShader'
import { groundLight } from './GroundLight'

/** In the files of the cast and its things. */
const SURFACE_NAME = 'surface'

/** What a look takes over from the model's own material. Only that one fades. */
const SURFACE = [
  'name',
  'vertexColors',
  'map',
  'emissiveMap',
  'emissiveIntensity',
  'side',
  'transparent',
] as const

/** Width of an outline in units of the world. */
const OUTLINE = '0.018'

/** So near to a camera, by its `userData`, one sees through: what is there hides whom the player plays. */
const seeThrough = { value: 0 }
/** 1 when the camera looks through walls: who is behind them with it is not seen. */
const isCut = { value: 0 }

/**
 * Of what is seen through a grain is left, and nothing right before the lens. Of a gate nothing is left at all, as far
 * as the player: its leaf is as broad as the picture.
 */
const GRAIN = /* glsl */ `
  if (isCut > 0.5) {
    vec3 place = cameraPosition - vViewPosition * mat3(viewMatrix);
    vec3 column = columnOf(place.xz - outlook.xy);
    // Who stands at the wall leans into it.
    #ifdef GATE
      float room = 0.0;
    #else
      float room = 1.2;
    #endif
    if (column.x * column.y < 1.0 && distance(place.xz, watched.xz) > room) discard;
  }
  float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584))));
  // A figure fades as a whole, or one would look into it.
  float away = vFigure > 0.0 ? vFigure : length(vViewPosition);
  #ifdef GATE
    float left = smoothstep(seeThrough + 0.4, seeThrough + 0.9, away);
  #else
    float left = mix(0.2 * smoothstep(0.4, 1.2, away), 1.0, smoothstep(seeThrough - 0.5, seeThrough, away));
    // Also of whom a camera meets that follows nobody.
    left *= smoothstep(0.7, 1.3, away);
  #endif
  if (grain > left) discard;
`

/** How the light on the ground reaches who stands there: its colour, and where more of it comes from. */
const GROUND = /* glsl */ `
  uniform sampler2D ground;
  uniform vec4 area;
  uniform vec3 air;
  uniform vec3 airSide;
  varying vec3 vLight;
  varying vec3 vToward;
  varying float vFigure;

  // To somebody as high as a king.
  float distanceTo(vec3 feet) {
    return distance(cameraPosition, vec3(feet.x, clamp(cameraPosition.y, feet.y, feet.y + 2.4), feet.z));
  }

  // The ground is stone of this grey, seen as the town's colours are made.
  vec3 lightOn(vec2 at, float blur) {
    vec3 seen = textureLod(ground, vec2(at.x, 1.0 - at.y), blur).rgb;
    return -log(1.0 - min(seen, 0.97)) / 0.36;
  }
  float brightness(vec3 light) { return dot(light, vec3(0.3, 0.6, 0.1)); }

  void findLight(vec3 place) {
    #ifdef GATE
      vFigure = 0.0;
    #else
      vFigure = distanceTo(place);
    #endif
    vec2 at = (place.xz - area.xy) * area.zw;
    vec2 aside = abs(at - 0.5);
    if (max(aside.x, aside.y) > 0.5) {
      vLight = air;
      vToward = airSide;
      return;
    }
    vLight = lightOn(at, 1.5);
    vec2 reach = 2.0 * area.zw;
    float east = brightness(lightOn(at + vec2(reach.x, 0.0), 2.0)) - brightness(lightOn(at - vec2(reach.x, 0.0), 2.0));
    float south = brightness(lightOn(at + vec2(0.0, reach.y), 2.0)) - brightness(lightOn(at - vec2(0.0, reach.y), 2.0));
    vec2 toward = vec2(east, south) / (brightness(vLight) + 0.15);
    vToward = vec3(toward.x, 0.35, toward.y) * min(1.0, 0.9 / (length(toward) + 0.01));
  }
`

/** Mist takes the colours of roles later than those of the town: they are to be told apart from afar. */
const MIST = /* glsl */ `
  #ifdef USE_FOG
    float misty = smoothstep(fogNear, fogFar, vFogDepth);
    gl_FragColor.rgb = mix(gl_FragColor.rgb, fogColor, misty * misty);
  #endif
`

/**
 * The surface of roles and things at night, with an edge of light. `defines` choose between its kinds:
 * ONLY_RIM leaves the edge alone, TINT covers the surface with the colour, OUTLINE is nothing but colour.
 */
function addRim(this: RimMaterial, shader: WebGLProgramParametersWithUniforms): void {
  Object.assign(shader.uniforms, this.uniforms, groundLight.uniforms, cutawayUniforms, { seeThrough, isCut })
  shader.vertexShader = shader.vertexShader
    .replace('#include <common>', `#include <common>\n${GROUND}`)
    .replace(
      '#include <begin_vertex>',
      `#include <begin_vertex>
      findLight(modelMatrix[3].xyz);
      #ifdef OUTLINE
        transformed += objectNormal * ${OUTLINE};
      #endif`,
    )
  shader.fragmentShader = shader.fragmentShader
    .replace(
      '#include <common>',
      `#include <common>
      uniform vec4 rimColor;
      uniform float seeThrough;
      uniform float isCut;
      varying vec3 vLight;
      varying vec3 vToward;
      ${CUTAWAY}`,
    )
    .replace(
      '#include <opaque_fragment>',
      `${GRAIN}
      vec3 facing = inverseTransformDirection(normal, viewMatrix);
      float edge = 1.0 - saturate(dot(normal, normalize(vViewPosition)));
      #if defined(OUTLINE)
        outgoingLight = rimColor.rgb;
        diffuseColor.a *= rimColor.a;
      #elif defined(ONLY_RIM)
        outgoingLight = rimColor.rgb;
        diffuseColor.a *= rimColor.a * (0.1 + 0.9 * edge * edge);
      #else
        // Half of the light comes from everywhere, the rest from the sky and from the side of lamps and moon.
        float side = 0.55 + 0.22 * facing.y + 0.85 * dot(facing, vToward);
        vec3 light = vLight * max(side, 0.1) + vec3(0.19, 0.215, 0.235);
        outgoingLight = 1.0 - exp(-1.75 * diffuseColor.rgb * light) + totalEmissiveRadiance;
        #ifdef TINT
          float bright = 0.3 + dot(outgoingLight, vec3(0.3, 0.6, 0.1));
          outgoingLight = mix(outgoingLight, rimColor.rgb * bright, 0.6 * rimColor.a) + rimColor.rgb * (rimColor.a * edge * 0.7);
        #else
          outgoingLight += rimColor.rgb * (rimColor.a * edge * edge * edge * saturate(0.6 + facing.y));
        #endif
      #endif
      #include <opaque_fragment>`,
    )
    .replace('#include <fog_fragment>', MIST)
    .replace('#include <fog_pars_fragment>', '#include <fog_pars_fragment>\nvarying float vFigure;')
}

/** Drawn before a model that is faint: through its surface one sees the town, and nothing of what is inside. */
const outermost = new MeshBasicMaterial({
  colorWrite: false,
  polygonOffset: true,
  polygonOffsetFactor: 1,
  polygonOffsetUnits: 1,
})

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

  override copy(source: RimMaterial): this {
    super.copy(source)
    this.edge.copy(source.edge)
    return this
  }

  override onBeforeRender(
    renderer: WebGLRenderer,
    scene: Scene,
    camera: Camera,
    geometry: BufferGeometry,
    object: Object3D,
    group: unknown,
  ): void {
    if (this.transparent && this.depthWrite && this.opacity < 1)
      renderer.renderBufferDirect(camera, scene, geometry, outermost, object, group as GeometryGroup)
    groundLight.update(renderer)
    seeThrough.value = camera.userData.seeThrough ?? 0
    isCut.value = Number(Cutaway.of(camera)?.isOpen ?? false)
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

/** What stands open in the player's way. */
export function dressGate(gate: Object3D): void {
  gate.traverse((part) => {
    if (part instanceof Mesh && part.material instanceof RimMaterial) part.material.defines = { GATE: '' }
  })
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

/** Draws a line around the model, soft or solid. */
export class OutlineMaterial extends RimMaterial {
  protected override readonly under = new Line()

  constructor(soft = true, own?: Material) {
    super(own)
    this.under.opacity = soft ? 0.7 : 1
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

enum PerspectiveMode {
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

/** How the cast and its things look at night: the moon draws their edges. */
export function dressSurface(material: Material): Material {
  if (material.name !== SURFACE_NAME) return material
  const surface = new RimBlinnPhongMaterial(material)
  surface.rimColorVec.set(0.62, 0.82, 0.86, 0.5)
  return surface
}
