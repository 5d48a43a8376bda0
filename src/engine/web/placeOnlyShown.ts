import { Object3D } from 'three'

/** For each frame three.js finds out where every node of a scene is, also those that are hidden: more than half. */
export function placeOnlyShown(): void {
  const { updateMatrixWorld } = Object3D.prototype
  Object3D.prototype.updateMatrixWorld = function (force) {
    if (this.visible) updateMatrixWorld.call(this, force)
  }
}
