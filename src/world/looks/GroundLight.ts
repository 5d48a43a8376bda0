import {
  Box3,
  DataTexture,
  HalfFloatType,
  LinearFilter,
  LinearMipmapLinearFilter,
  type Object3D,
  OrthographicCamera,
  type Texture,
  UnsignedByteType,
  Vector3,
  Vector4,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three'

/** Pixels on a side. */
const SIZE = 256
/** Ground and what is lower than a knee: seen from just above, it hides under no roof. */
const KNEE = 2.4
const DEEP = 3

/** Until there is a town. */
const NOTHING = new DataTexture(new Uint8Array([0, 0, 0, 255]), 1, 1)
NOTHING.needsUpdate = true

/** Beside the town: the light of its sky, and where more of it comes from. */
const SKY = new Vector3(1.15, 1.2, 1.25)
const SKY_SIDE = new Vector3(0.25, 0.3, 0.5)
/** A corner from which no place lies in the picture. */
const AWAY = 1e6

/**
 * The light on the ground of a town, as a picture from above. The town has its light in its colours, so roles that
 * walk through it are lit by what they stand on.
 */
class GroundLight {
  /** For shaders: the picture, the corner of its area and one over its sides; the light beyond it and its side. */
  readonly uniforms = {
    ground: { value: NOTHING as Texture },
    area: { value: new Vector4(AWAY, AWAY, 1, 1) },
    air: { value: SKY.clone() },
    airSide: { value: SKY_SIDE.clone() },
  }
  private town: Object3D | null = null
  private picture: WebGLRenderTarget | null = null
  private isTaken = false

  /** From now on this town is walked through. */
  enter(town: Object3D): void {
    this.town = town
    this.isTaken = false
  }

  /** From now on roles are seen in no town, but in this light, more of which comes from `side`. */
  enterStage(light: Vector3, side: Vector3): void {
    this.town = null
    this.uniforms.area.value.set(AWAY, AWAY, 1, 1)
    this.uniforms.air.value.copy(light)
    this.uniforms.airSide.value.copy(side)
  }

  /** Takes the picture when there is a new town. Called while something is drawn. */
  update(renderer: WebGLRenderer): void {
    const { town } = this
    if (!town || this.isTaken) return
    this.isTaken = true
    this.picture ??= this.makePicture(renderer)
    const { min, max } = new Box3().setFromObject(town)
    const [width, depth] = [max.x - min.x, max.z - min.z]
    const camera = new OrthographicCamera(-width / 2, width / 2, depth / 2, -depth / 2, 0, DEEP)
    camera.position.set((min.x + max.x) / 2, KNEE, (min.z + max.z) / 2)
    camera.rotation.x = -Math.PI / 2

    const former = renderer.getRenderTarget()
    renderer.setRenderTarget(this.picture)
    renderer.state.buffers.depth.setMask(true)
    renderer.render(town, camera)
    renderer.setRenderTarget(former)

    this.uniforms.ground.value = this.picture.texture
    this.uniforms.area.value.set(min.x, min.z, 1 / width, 1 / depth)
    this.uniforms.air.value.copy(SKY)
    this.uniforms.airSide.value.copy(SKY_SIDE)
  }

  private makePicture(renderer: WebGLRenderer): WebGLRenderTarget {
    // It was drawn, not loaded: nobody else brings it back.
    renderer.domElement.addEventListener('webglcontextrestored', () => {
      this.isTaken = false
    })
    return new WebGLRenderTarget(SIZE, SIZE, {
      type: canDrawHalfFloats(renderer) ? HalfFloatType : UnsignedByteType,
      magFilter: LinearFilter,
      minFilter: LinearMipmapLinearFilter,
      generateMipmaps: true,
    })
  }
}

/** Without them dark ground has a few steps of light less. */
function canDrawHalfFloats({ extensions }: WebGLRenderer): boolean {
  return extensions.has('EXT_color_buffer_half_float') || extensions.has('EXT_color_buffer_float')
}

export const groundLight = new GroundLight()
