/*
 * Tints a camera's whole picture at once or over time; each change first ends a fade still under
 * way, so that one can neither overwrite the new opacity nor hide the sheet later.
 */
import { type Color, Mesh, MeshBasicMaterial, PlaneGeometry } from 'three'
import { Ease } from '../../engine/Ease'
import { engine } from '../../engine/engine'

/** The whole screen, whatever the camera. */
const sheet = new PlaneGeometry(2, 2)
/**
 * The sheet's corners lie at -1 and 1, the edges of clip space, so no camera matrix is needed.
 */
const VERTICES = 'void main() { gl_Position = vec4(position.xy, 0.0, 1.0); }'

/** A sheet of colour over everything that a camera sees. */
export class CameraMask extends Mesh<PlaneGeometry, MeshBasicMaterial> {
  constructor(name: string, color: Color) {
    super(
      sheet,
      new MeshBasicMaterial({
        color,
        transparent: true,
        opacity: 0,
        depthTest: false,
        depthWrite: false,
        fog: false,
      }),
    )
    this.name = name
    this.material.onBeforeCompile = (shader) => {
      shader.vertexShader = VERTICES
    }
    // Its bounds say nothing of where the shader draws it, so culling could drop it.
    this.frustumCulled = false
    this.renderOrder = 1000
    this.visible = false
  }

  /** At once; 0 takes it away. */
  show(opacity: number): void {
    engine.owners.clear(this)
    this.material.opacity = opacity
    this.visible = opacity > 0
  }

  fade(opacity: number, ms: number): void {
    engine.owners.clear(this)
    this.visible = true
    const complete = () => {
      this.visible = opacity > 0
    }
    engine.tweens.to(this.material, { opacity }, ms, { ease: Ease.sineInOut, owner: this, complete })
  }
}
