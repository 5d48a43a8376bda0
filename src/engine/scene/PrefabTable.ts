import type { EffectParts } from './Effect'

/** What rules need to know of every prefab, by name: the file's name without folder and ending. */
export type PrefabTable = Record<string, PrefabData>

export interface PrefabData {
  /** A GLB exists. Without one the prefab is its nodes and colliders alone. */
  file: boolean
  root: NodeData
  /** Length of each clip in ms. */
  clips?: Record<string, number>
  /** Clips that stand still at their end; all others begin again. */
  once?: string[]
  /** The clip that a copy plays from its beginning, until it is told another one. */
  plays?: string
}

export interface NodeData {
  name: string
  /** Position, 0,0,0 by default. */
  p?: [number, number, number]
  /** Rotation as x, y, z, w, none by default. */
  r?: [number, number, number, number]
  /** Scale, 1,1,1 by default. */
  s?: [number, number, number]
  /** Starts inactive. */
  off?: true
  /** Url of a prefab that the node is a copy of; it must be loaded by then. */
  prefab?: string
  kids?: NodeData[]
  collider?: ColliderData
  camera?: CameraData
  effect?: EffectParts
}

export interface ColliderData {
  /** The groups that the collider belongs to, as bits. */
  group: number
  /** Centre and full size in the frame of its node. */
  box?: [number, number, number, number, number, number]
  mesh?: TriangleData
}

export interface TriangleData {
  /** x, y, z of each corner in the frame of the node. */
  positions: ArrayLike<number>
  /** Three corners a triangle. */
  indices: ArrayLike<number>
}

interface CameraData {
  /** Height of the view in degrees. */
  fov: number
  near: number
  far: number
}
