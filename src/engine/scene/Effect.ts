import type { Object3D } from 'three'
export class Effect {
  static restart(_node: Object3D): void {}
}
