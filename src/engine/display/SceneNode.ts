import type { Camera, Scene } from 'three'
import { Box } from './Box'
import { Changed, type DrawPart } from './Drawing'

/** A 3D scene shown inside a screen, in its place among the pictures. */
export class SceneNode extends Box {
  private world: Scene | null = null
  private eye: Camera | null = null

  get scene(): Scene | null {
    return this.world
  }
  set scene(value: Scene | null) {
    this.world = value
    this.mark(Changed.content)
  }

  get camera(): Camera | null {
    return this.eye
  }
  set camera(value: Camera | null) {
    this.eye = value
    this.mark(Changed.content)
  }

  override drawParts(): readonly DrawPart[] {
    const { world: scene, eye: camera, width, height } = this
    return scene && camera
      ? [...super.drawParts(), { kind: 'scene', scene, camera, width, height }]
      : super.drawParts()
  }
}
