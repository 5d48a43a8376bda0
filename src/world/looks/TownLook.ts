import {
  AdditiveBlending,
  BackSide,
  BoxGeometry,
  type BufferGeometry,
  Color,
  DoubleSide,
  Fog,
  type Material,
  Mesh,
  type MeshBasicMaterial,
  type Object3D,
  Points,
  type Scene,
  ShaderMaterial,
  Vector3,
  Vector4,
  type WebGLProgramParametersWithUniforms,
} from 'three'
import { CUTAWAY, cutawayUniforms, DARK, showCutaway } from './cutawayShader'
import { dressGate } from './materials'
import { Sight } from './Sight'
import { TownPart } from './TownPart'

/** What the night hides in. Roles and things fade into it too. */
const MIST = new Color('#2b434b')
const MIST_NEAR = 6
const MIST_FAR = 50
/** Toward the moon, low over the lake, where who lands looks first. */
const MOON = new Vector3(0.66, 0.3, -0.62).normalize()

/** Where mist on the ground begins to be seen. */
const LOW_MIST_NEAR = 5

/** From here on no brush strokes are seen. */
const STROKES_TO = 9

const STREET_Y = 2
const WATER_Y = 0.95
const time = { value: 0 }
const viewport = new Vector4()
const moon = { value: MOON }

/** Where a surface is, and how thick the mist drifts there, for the shaders below. */
const PLACE = /* glsl */ `
  varying vec3 vPlace;
  varying float vDrift;
`
const PLACE_AT = /* glsl */ `
  vPlace = (modelMatrix * vec4(transformed, 1.0)).xyz;
  vDrift = 0.25 + 0.25 * sin(vPlace.x * 0.31 + time * 0.13 + sin(vPlace.z * 0.17)) * sin(vPlace.z * 0.27 - time * 0.09);
`
const NORMAL = /* glsl */ `
  vec3 facing = normalize(cross(dFdx(vPlace), dFdy(vPlace)));
  vec3 seenFrom = normalize(cameraPosition - vPlace);
`

/** Mist shines toward the moon. In the colours of the screen, as fog is mixed. */
const HAZE = /* glsl */ `
  float power4(float x) { x *= x; return x * x; }
  // Much cheaper than pow, which phones feel in every pixel.
  float power24(float x) { x = power4(x * x); return x * x * x; }
  vec3 hazeTo(vec3 way) {
    float near = max(dot(way, moon), 0.0);
    return vec3(0.10, 0.14, 0.145) * (near * near * near) + vec3(0.12, 0.14, 0.13) * power24(near);
  }
`
const FOG = /* glsl */ `
  #ifdef USE_FOG
    // Much of the screen is nearer.
    if (vFogDepth > ${LOW_MIST_NEAR.toFixed(1)}) {
      float misty = smoothstep(fogNear, fogFar, vFogDepth);
      // Thin sheets lie over the water and creep along the ground.
      float low = exp(-1.7 * max(vPlace.y - 1.3, 0.0));
      misty = max(misty, low * vDrift * smoothstep(${LOW_MIST_NEAR.toFixed(1)}, 28.0, vFogDepth));
      vec3 hazy = fogColor + hazeTo(normalize(vPlace - cameraPosition));
      gl_FragColor.rgb = mix(gl_FragColor.rgb, hazy, misty);
    }
  #endif
`

/** On what one walks and swims: a camera that looks through walls sees it before them, too. */
const GROUND: Record<string, string> = {
  town: `lies.y * lies.y > 0.64 * dot(lies, lies) && (abs(vPlace.y - watched.y) < 0.06 || abs(vPlace.y - ${STREET_Y.toFixed(1)}) < 0.06)`,
  water: 'true',
}
const cut = (key: string) => /* glsl */ `
  #ifdef CUTAWAY
    vec3 column = columnOf(vPlace.xz - outlook.xy);
    vec3 lies = cross(dFdx(vPlace), dFdy(vPlace));
    bool isGround = ${GROUND[key] ?? 'false'};
    if (column.x * column.y < 1.0 && !isGround) discard;
  #endif
`
const DIM = /* glsl */ `
  #ifdef CUTAWAY
    // The ground goes on for a few steps.
    float dim = isGround ? 0.5 + 0.5 * smoothstep(2.0, 8.0, column.x) : 1.0;
    gl_FragColor.rgb = mix(gl_FragColor.rgb, ${DARK}, column.z * dim);
  #endif
`

/** The file holds the roots of the light that falls on each corner: so eight bits are enough for the dark. */
const LIGHT = /* glsl */ `
  diffuseColor.rgb *= vColor.rgb * vColor.rgb;
`

/** Near the camera one sees the brush with which all was painted. */
const STROKES = /* glsl */ `
  #ifdef USE_FOG
  if (vFogDepth < ${STROKES_TO.toFixed(1)}) {
    vec2 at = vPlace.xz + vec2(0.7, -0.7) * vPlace.y;
    float broad = sin(at.x * 4.3 + 2.1 * sin(at.y * 2.7)) * sin(at.y * 5.1 + 1.7 * sin(at.x * 2.3));
    float fine = sin(at.x * 17.0 + 2.3 * sin(at.y * 9.0)) * sin(at.y * 21.0 + 1.9 * sin(at.x * 11.0));
    outgoingLight *= 1.0 + (0.07 * broad + 0.05 * fine) * (1.0 - vFogDepth / ${STROKES_TO.toFixed(1)});
  }
  #endif
`

type Patch = (shader: WebGLProgramParametersWithUniforms) => void

function patch(material: Material, key: string, change: Patch): void {
  material.onBeforeCompile = (shader) => {
    Object.assign(shader.uniforms, { time, moon }, cutawayUniforms)
    shader.vertexShader = shader.vertexShader
      .replace('#include <common>', `#include <common>\n${PLACE}\nuniform float time;`)
      .replace('#include <project_vertex>', `${PLACE_AT}\n#include <project_vertex>`)
    shader.fragmentShader = shader.fragmentShader.replace(
      '#include <common>',
      `#include <common>\n${PLACE}\nuniform float time;\nuniform vec3 moon;\n${HAZE}\n#ifdef CUTAWAY\n${CUTAWAY}\n#endif`,
    )
    change(shader)
    shader.fragmentShader = shader.fragmentShader
      .replace('#include <color_fragment>', LIGHT)
      .replace('#include <clipping_planes_fragment>', cut(key))
      .replace('#include <fog_fragment>', `${FOG}\n${DIM}`)
  }
  material.customProgramCacheKey = () => `town ${key}`
}

/** Pictures in the water tremble: they are the town once more, upside down below it. */
const TREMBLE = /* glsl */ `
  vec3 town = (modelMatrix * vec4(transformed, 1.0)).xyz;
  if (town.y < ${WATER_Y.toFixed(2)} - 0.02) {
    float deep = ${WATER_Y.toFixed(2)} - town.y;
    transformed.x += sin(town.y * 5.0 + town.z * 1.7 + time * 1.3) * 0.02 * min(deep, 1.5) / length(modelMatrix[0].xyz);
  }
`

/**
 * What hangs free and shines, such as lanterns, shrinks before the camera. An alpha of 14/15 marks it, and its
 * colours tell the way from its middle.
 */
const SMALL = /* glsl */ `
  if (abs(color.a - ${(14 / 15).toFixed(4)}) < 0.02) {
    vec3 out_ = color.rgb - 0.5;
    vec3 middle = (modelMatrix * vec4(transformed, 1.0)).xyz - out_;
    float gone = 1.0 - smoothstep(0.9, 2.3, distance(cameraPosition, middle));
    transformed -= out_ * gone / length(modelMatrix[0].xyz);
    vColor = vec4(1.0);
  }
`

const LOOKS: Record<string, (material: MeshBasicMaterial) => void> = {
  /** Walls, roofs and stones. Wet stones mirror the sky at a flat angle, and the moon. */
  town: (material) =>
    patch(material, 'town', (shader) => {
      shader.vertexShader = shader.vertexShader.replace(
        '#include <begin_vertex>',
        `#include <begin_vertex>\n${TREMBLE}`,
      )
      shader.fragmentShader = shader.fragmentShader.replace(
        '#include <opaque_fragment>',
        /* glsl */ `
        ${STROKES}
        float wet = vColor.a;
        if (wet > 0.01) {
          ${NORMAL}
          float flat_ = power4(1.0 - max(dot(facing, seenFrom), 0.0));
          vec3 mirrored = reflect(-seenFrom, facing);
          float glint = power24(max(dot(mirrored, moon), 0.0));
          outgoingLight += wet * (flat_ * vec3(0.055, 0.105, 0.125) + glint * vec3(0.16, 0.22, 0.23) * vColor.g * vColor.g * 3.0);
        }
        #include <opaque_fragment>`,
      )
    }),

  /** Windows, doors and signs. Light comes through what is pale on them, as strong as the corners' alpha says. */
  panes: (material) =>
    patch(material, 'panes', (shader) => {
      shader.vertexShader = shader.vertexShader.replace(
        '#include <begin_vertex>',
        `#include <begin_vertex>\n${SMALL}\n${TREMBLE}`,
      )
      shader.fragmentShader = shader.fragmentShader.replace(
        '#include <color_fragment>',
        /* glsl */ `
        float pale = smoothstep(0.3, 0.6, diffuseColor.r);
        float lit = vColor.a * pale;
        diffuseColor.rgb *= mix(vColor.rgb * vColor.rgb, vec3(1.15, 0.56, 0.19), lit);`,
      )
      shader.fragmentShader = shader.fragmentShader.replace(
        '#include <opaque_fragment>',
        `${STROKES}\n#include <opaque_fragment>`,
      )
    }),

  leaves: (material) => {
    material.side = DoubleSide
    material.alphaToCoverage = true
    patch(material, 'leaves', (shader) => {
      shader.vertexShader = shader.vertexShader.replace(
        '#include <begin_vertex>',
        /* glsl */ `#include <begin_vertex>
        vec3 grown = (modelMatrix * vec4(transformed, 1.0)).xyz;
        // Trunks and poles, which the color's alpha marks, stand still.
        float high = (1.0 - vColor.a) * clamp(grown.y - 2.2, 0.0, 3.0) / length(modelMatrix[0].xyz);
        transformed.x += sin(time * 0.9 + grown.x * 0.7 + grown.z * 0.5) * 0.018 * high;
        transformed.z += sin(time * 1.2 + grown.x * 0.4 - grown.z * 0.8) * 0.014 * high;
        ${TREMBLE}`,
      )
      // Nothing thin covers the player's eyes: near the camera it fades.
      shader.fragmentShader = shader.fragmentShader.replace(
        '#include <opaque_fragment>',
        /* glsl */ `
        diffuseColor.a = smoothstep(2.0, 4.5 - 1.2 * vColor.a, distance(cameraPosition, vPlace));
        if (diffuseColor.a < 0.05) discard;
        #include <opaque_fragment>`,
      )
    })
  },

  /** Still and dark from above, a mirror at a flat angle. */
  water: (material) => {
    material.transparent = true
    material.depthWrite = false
    patch(material, 'water', (shader) => {
      shader.fragmentShader = shader.fragmentShader.replace(
        '#include <opaque_fragment>',
        /* glsl */ `
        vec2 at = vPlace.xz;
        float calm = 1.0 - smoothstep(10.0, 45.0, length(at - cameraPosition.xz));
        vec2 slope = vec2(
          sin(at.x * 2.9 + at.y * 1.3 + time * 0.8) + sin(at.x * 7.3 - at.y * 4.9 - time * 1.4) * calm,
          sin(at.y * 3.7 - at.x * 1.9 - time * 0.7) + sin(at.y * 8.9 + at.x * 3.2 + time * 1.2) * calm
        ) * 0.022;
        vec3 surface = normalize(vec3(slope.x, 1.0, slope.y));
        vec3 toEye = normalize(cameraPosition - vPlace);
        float steep = 1.0 - max(dot(surface, toEye), 0.0);
        float mirror = steep * steep * steep;
        float thrown = max(dot(reflect(-toEye, surface), moon), 0.0);
        float glint = pow(thrown, 420.0) * 0.9 + pow(thrown, 40.0) * 0.05;
        outgoingLight = mix(vec3(0.004, 0.013, 0.017), vec3(0.016, 0.036, 0.043), mirror) + glint * vec3(0.75, 0.9, 0.92);
        diffuseColor.a = clamp(0.86 - 0.62 * mirror + glint, 0.0, 1.0);
        #include <opaque_fragment>`,
      )
    })
  },
}

/** A flame without paper around it has no greater glow. */
const SMALL_GLOW = 0.6

/** Glows around lamps, that mist makes. */
function haloes(geometry: BufferGeometry): Points {
  /** Height of the picture. */
  const pixels = { value: 1 }
  const material = new ShaderMaterial({
    uniforms: { near: { value: MIST_NEAR }, far: { value: MIST_FAR * 1.4 }, pixels, ...cutawayUniforms },
    vertexShader: /* glsl */ `
      #ifdef CUTAWAY
        ${CUTAWAY}
      #endif
      attribute vec4 color;
      uniform float near;
      uniform float far;
      uniform float pixels;
      varying vec3 vGlow;
      varying float vHeart;
      void main() {
        vec4 seen = modelViewMatrix * vec4(position, 1.0);
        float away = -seen.z;
        vGlow = color.rgb * color.rgb * (smoothstep(1.5, 3.0, length(seen)) - smoothstep(near, far, away));
        #ifdef CUTAWAY
          vec3 column = columnOf((modelMatrix * vec4(position, 1.0)).xz - outlook.xy);
          vGlow *= step(1.0, column.x * column.y) * (1.0 - column.z);
        #endif
        gl_Position = projectionMatrix * seen;
        // So far before the lamp that the wall on which it hangs does not cut the glow.
        vec4 before = projectionMatrix * (seen + vec4(0.0, 0.0, min(color.a * 4.0, 0.8 * away), 0.0));
        gl_Position.z = before.z / before.w * gl_Position.w;
        // The color's alpha holds the radius, in eighths of a unit.
        // From afar the glow is all that is seen of a lamp.
        vHeart = max(step(color.a * 8.0, ${SMALL_GLOW.toFixed(2)}), smoothstep(9.0, 20.0, away));
        gl_PointSize = min(color.a * 8.0 * projectionMatrix[1][1] * pixels / max(away, 0.1), 512.0);
      }`,
    fragmentShader: /* glsl */ `
      varying vec3 vGlow;
      varying float vHeart;
      void main() {
        float out_ = length(gl_PointCoord - 0.5) * 2.0;
        // Fades as the power 2.6 does.
        float left = max(1.0 - out_, 0.0);
        // Around a lamp, not over it.
        float around = max(vHeart, 0.1 + 0.9 * smoothstep(0.12, 0.34, out_));
        gl_FragColor = vec4(vGlow * (left * left * (0.18 + 0.32 * left) * around), 1.0);
        #include <colorspace_fragment>
      }`,
    blending: AdditiveBlending,
    transparent: true,
    depthWrite: false,
  })
  const points = new Points(geometry, material)
  points.onBeforeRender = (renderer) => {
    pixels.value = renderer.getCurrentViewport(viewport).w
  }
  points.frustumCulled = false
  return points
}

/** Night over the roofs: mist below, ink above, the moon and a few stars. */
function sky(): Mesh {
  const material = new ShaderMaterial({
    uniforms: { mist: { value: MIST }, moon, ...cutawayUniforms },
    vertexShader: /* glsl */ `
      varying vec3 vWay;
      void main() {
        vWay = position;
        gl_Position = projectionMatrix * vec4(mat3(modelViewMatrix) * position, 1.0);
        gl_Position.z = gl_Position.w * 0.99999;
      }`,
    fragmentShader: /* glsl */ `
      uniform vec3 mist;
      uniform vec3 moon;
      varying vec3 vWay;
      ${HAZE}
      #ifdef CUTAWAY
        ${CUTAWAY}
      #endif
      float chance(vec3 p) { return fract(sin(dot(p, vec3(12.9898, 78.233, 37.719))) * 43758.5453); }
      float cloud(vec2 p) {
        return sin(p.x * 3.1 + sin(p.y * 2.3) * 1.7) * sin(p.y * 4.7 + sin(p.x * 1.9) * 1.3);
      }
      void main() {
        vec3 way = normalize(vWay);
        float up = max(way.y, 0.0);
        vec3 night = mix(mist, vec3(0.0045, 0.0095, 0.014), smoothstep(0.02, 0.75, up));
        float near = dot(way, moon);
        night += vec3(0.10, 0.15, 0.15) * pow(max(near, 0.0), 260.0);
        vec2 flat_ = way.xz / (up + 0.25);
        float veil = smoothstep(0.1, 0.9, cloud(flat_ * 0.8) + 0.4 * cloud(flat_ * 2.1)) * smoothstep(0.05, 0.4, up);
        float disc = smoothstep(0.99905, 0.9992, near);
        vec3 spots = way * 60.0;
        float face = 0.86 + 0.14 * sin(spots.x * 2.1) * sin(spots.y * 2.7 + 1.0);
        night = mix(night, vec3(0.78, 0.86, 0.82) * face, disc);
        vec3 cell = floor(way * 90.0);
        float star = step(0.9975, chance(cell)) * smoothstep(0.12, 0.5, up) * (1.0 - disc);
        night += star * vec3(0.25, 0.3, 0.32) * smoothstep(0.5, 0.0, length(fract(way * 90.0) - 0.5));
        night = mix(night, mist, veil * 0.5);
        gl_FragColor = vec4(night, 1.0);
        #include <colorspace_fragment>
        gl_FragColor.rgb += hazeTo(way) * (1.0 - 0.75 * smoothstep(0.1, 0.8, up));
        #ifdef CUTAWAY
          // Below is what no ground was made for.
          gl_FragColor.rgb = mix(gl_FragColor.rgb, ${DARK}, max(columnOf(way.xz).z, smoothstep(0.0, -0.1, way.y)));
        #endif
      }`,
    side: BackSide,
    depthWrite: false,
    fog: false,
  })
  const dome = new Mesh(new BoxGeometry(2, 2, 2), material)
  dome.frustumCulled = false
  dome.renderOrder = 1
  dome.name = 'sky'
  return dome
}

/**
 * Gives a loaded map its night: mist, sky, wet stones, lit windows, still water. Materials are told apart by
 * the names that their file gives them. Without a screen there is nothing to dress.
 */
export function dressTown(scene: Scene, town: Object3D, now: () => number): void {
  scene.fog = new Fog(MIST, MIST_NEAR, MIST_FAR)
  scene.background = MIST
  const points = new Map<string, Points>()
  const tiles = new Map<Material, Mesh[]>()
  for (const node of town.children) {
    if (node instanceof Points) points.set(node.name, node)
    if (!(node instanceof Mesh) || !((node.material as Material).name in LOOKS)) continue
    const material = node.material as MeshBasicMaterial
    const others = tiles.get(material)
    if (others) others.push(node)
    else tiles.set(material, [node])
  }
  const parts: TownPart[] = []
  const looks: Look[] = []
  for (const [material, meshes] of tiles) {
    // The water is a single sheet.
    const [first] = meshes as [Mesh]
    const part = meshes.length > 1 ? new TownPart(meshes) : first
    if (part instanceof TownPart) {
      // Leaves cannot hide what is drawn later, but are hidden by what was drawn before.
      if (material.name === 'leaves') part.renderOrder = 0.5
      town.remove(...meshes)
      town.add(part)
      parts.push(part)
    }
    looks.push(new Look(part, material, LOOKS[material.name] as Dress))
  }
  const lamps = points.get('haloes')
  if (lamps) {
    const glow = haloes(lamps.geometry)
    glow.position.copy(lamps.position)
    glow.scale.copy(lamps.scale)
    lamps.parent?.add(glow)
    lamps.removeFromParent()
    looks.push(new Look(glow, glow.material as Material))
  }
  const seen = points.get('seen')
  seen?.removeFromParent()
  const gates = town.getObjectByName('doors')?.children ?? []
  for (const gate of gates) dressGate(gate)
  const sight = seen && new Sight(seen.geometry, seen.position, parts, [...gates], MIST_FAR - 4)
  if (parts.length === 0) return
  const dome = sky()
  town.add(dome)
  looks.push(new Look(dome, dome.material as Material))
  scene.onBeforeRender = (_renderer, _scene, camera) => {
    time.value = now() / 1000
    const isCut = showCutaway(camera)
    for (const look of looks) look.cut(isCut)
    sight?.update(camera)
  }
}

type Dress = (material: MeshBasicMaterial) => void

/** Something of the town, with a second material for a camera that looks through walls: without one it costs nothing. */
class Look {
  private readonly opened: Material

  constructor(
    private readonly body: Mesh | Points,
    private readonly whole: Material,
    dress?: Dress,
  ) {
    this.opened = whole.clone()
    this.opened.defines = { ...whole.defines, CUTAWAY: '' }
    if (this.opened instanceof ShaderMaterial && whole instanceof ShaderMaterial)
      this.opened.uniforms = whole.uniforms
    dress?.(whole as MeshBasicMaterial)
    dress?.(this.opened as MeshBasicMaterial)
    // Seen only when everything is drawn once before a match, so that the picture does not halt at the first wall.
    const { geometry } = body
    const once = body instanceof Points ? new Points(geometry, this.opened) : new Mesh(geometry, this.opened)
    once.visible = false
    body.parent?.add(once)
  }

  cut(isCut: boolean): void {
    this.body.material = isCut ? this.opened : this.whole
  }
}
