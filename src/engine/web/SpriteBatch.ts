import {
  BufferAttribute,
  type Color,
  DynamicDrawUsage,
  Fog,
  InstancedBufferGeometry,
  InstancedInterleavedBuffer,
  InterleavedBufferAttribute,
  Mesh,
  type Scene,
  ShaderMaterial,
  type Texture,
  TextureLoader,
  Vector2,
  type Vector3,
} from 'three'
import { resourceUrl } from './resourceUrl'

const SHEET = 'effects.webp'

/** Numbers for each sprite, in four groups of four and one for its picture. */
const WIDTH = 20
const GROUPS = ['place', 'across', 'along', 'tone', 'picture']
const FIRST_ROOM = 512
const MOST = 8192

const corners = new Float32Array([-1, -1, 0, 1, -1, 0, 1, 1, 0, -1, 1, 0])

const NO_FOG = 1e6

/** From so far on a beacon begins to be seen, and is seen as a whole; from here on it keeps its size in the picture. */
const BEACON_FROM = '8.0, 20.0'
const BEACON_GROWS = '25.0'

let sheet: Texture | undefined

function loadSheet(): Texture {
  const texture = new TextureLoader().load(resourceUrl(SHEET))
  texture.flipY = false
  return texture
}

/** The sheet's alpha is the shape; where it is white, the light is stronger than its colour. */
const shader = {
  vertexShader: /* glsl */ `
    attribute vec4 place;
    attribute vec4 across;
    attribute vec4 along;
    attribute vec4 tone;
    attribute vec4 picture;
    uniform vec2 fog;
    varying vec2 vAt;
    varying vec4 vTone;
    varying float vCover;
    void main() {
      // A beacon is for who is far, where it seems no smaller, and drawn before all that hides it.
      float beacon = step(1.0, along.w);
      float grown = mix(1.0, max(1.0, distance(cameraPosition, place.xyz) / ${BEACON_GROWS}), beacon);
      vec4 seen = viewMatrix * vec4(place.xyz + grown * (across.xyz * position.x + along.xyz * position.y), 1.0);
      float clear = mix(1.0 - smoothstep(fog.x, fog.y, -seen.z), 1.0, along.w);
      // Nothing flies into the eye.
      clear *= smoothstep(0.35, 1.3, -seen.z);
      clear *= mix(1.0, smoothstep(${BEACON_FROM}, -seen.z), beacon);
      // A little nearer than it is: no sharp edge where it meets the ground.
      seen.xyz *= 1.0 - min(place.w / max(length(seen.xyz), 0.001), 0.5);
      gl_Position = projectionMatrix * seen;
      gl_Position.z = mix(gl_Position.z, -0.99 * gl_Position.w, beacon);
      vAt = picture.xy + picture.zw * (vec2(position.x, -position.y) * 0.5 + 0.5);
      vTone = vec4(tone.rgb, tone.a * clear);
      vCover = across.w;
    }`,
  fragmentShader: /* glsl */ `
    uniform sampler2D sheet;
    varying vec2 vAt;
    varying vec4 vTone;
    varying float vCover;
    void main() {
      vec4 drawn = texture2D(sheet, vAt);
      gl_FragColor = vec4(vTone.rgb + drawn.r * (1.6 * vTone.rgb + 0.12 * (1.0 - vCover)), 1.0);
      #include <colorspace_fragment>
      float strength = drawn.a * vTone.a;
      gl_FragColor = vec4(gl_FragColor.rgb * strength, strength * vCover);
    }`,
}

/** What all sprites of a kind have in common. */
export interface SpriteLook {
  readonly picture: readonly [number, number, number, number]
  /** How much it hides. */
  readonly cover: number
  /** How much of it mist does not hide; 1 for a beacon, which not even houses hide. */
  readonly through: number
}

/** Draws any number of pictures in space at once: light, smoke, shadows. They are written anew for each frame. */
export class SpriteBatch {
  private readonly geometry = new InstancedBufferGeometry()
  private readonly fog = new Vector2(NO_FOG, 2 * NO_FOG)
  /** Stands in the scene. */
  readonly mesh: Mesh
  private data = new Float32Array(0)
  private count = 0

  constructor() {
    const { geometry, fog } = this
    geometry.setAttribute('position', new BufferAttribute(corners, 3))
    geometry.setIndex([0, 1, 2, 0, 2, 3])
    this.makeRoom(FIRST_ROOM)
    sheet ??= loadSheet()
    const material = new ShaderMaterial({
      ...shader,
      uniforms: { sheet: { value: sheet }, fog: { value: fog } },
      transparent: true,
      premultipliedAlpha: true,
      depthWrite: false,
    })
    this.mesh = new Mesh(geometry, material)
    this.mesh.frustumCulled = false
    this.mesh.renderOrder = 1
  }

  begin({ fog }: Scene): void {
    this.count = 0
    if (fog instanceof Fog) this.fog.set(fog.near, fog.far)
  }

  /**
   * A picture whose middle lies at a place, with half its width and half its height as vectors. `nearer` is how far
   * it is drawn toward the eye.
   */
  add(
    place: Vector3,
    across: Vector3,
    along: Vector3,
    color: Color,
    alpha: number,
    { picture, cover, through }: SpriteLook,
    nearer: number,
  ): void {
    if (this.count === MOST) return
    if (this.count * WIDTH === this.data.length) this.makeRoom(this.count * 2)
    const { data } = this
    let at = this.count++ * WIDTH
    data[at++] = place.x
    data[at++] = place.y
    data[at++] = place.z
    data[at++] = nearer
    data[at++] = across.x
    data[at++] = across.y
    data[at++] = across.z
    data[at++] = cover
    data[at++] = along.x
    data[at++] = along.y
    data[at++] = along.z
    data[at++] = through
    data[at++] = color.r
    data[at++] = color.g
    data[at++] = color.b
    data[at++] = alpha
    data[at++] = picture[0]
    data[at++] = picture[1]
    data[at++] = picture[2]
    data[at++] = picture[3]
  }

  end(): void {
    const { geometry, count } = this
    this.mesh.visible = count > 0
    geometry.instanceCount = count
    const { data } = geometry.attributes.place as InterleavedBufferAttribute
    data.clearUpdateRanges()
    data.addUpdateRange(0, count * WIDTH)
    data.needsUpdate = true
  }

  private makeRoom(sprites: number): void {
    const data = new Float32Array(sprites * WIDTH)
    data.set(this.data)
    this.data = data
    this.geometry.dispose()
    const buffer = new InstancedInterleavedBuffer(data, WIDTH)
    buffer.setUsage(DynamicDrawUsage)
    GROUPS.forEach((name, i) => {
      this.geometry.setAttribute(name, new InterleavedBufferAttribute(buffer, 4, i * 4))
    })
  }
}
