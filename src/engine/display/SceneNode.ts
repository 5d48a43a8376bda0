/*
 * Adds a 3D scene, seen through a camera, to the parts that a box gives the drawer. Setting either
 * one marks the content as changed, even when the value is the same.
 */
import type { Camera, Scene } from 'three'
import { Box } from './Box'
import { Changed, type DrawPart } from './Drawing'

/** A 3D scene shown inside a screen, in its place among the pictures. */
export class SceneNode extends Box {
  #scene: Scene | null = null
  #camera: Camera | null = null

  get scene(): Scene | null {
    return this.#scene
  }
  set scene(value: Scene | null) {
    this.#scene = value
    this.mark(Changed.content)
  }

  get camera(): Camera | null {
    return this.#camera
  }
  set camera(value: Camera | null) {
    this.#camera = value
    this.mark(Changed.content)
  }

  /**
   * The scene comes after the box's own parts, and only once both scene and camera are set.
   */
  override drawParts(): readonly DrawPart[] {
    const { scene, camera, width, height } = this
    return scene && camera
      ? [...super.drawParts(), { kind: 'scene', scene, camera, width, height }]
      : super.drawParts()
  }
}
