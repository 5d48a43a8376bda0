import type { Object3D } from 'three'
import { engine } from '../engine'
import { type Component, componentOf } from './components'

/**
 * Sprites that are born, move, change and vanish together. Places and lengths are in the frame of the effect's
 * node, times in ms. What is left out is 0, or as said.
 */
export interface EffectPart {
  /** Left edge, top edge, width and height of its picture, in shares of the sheet. */
  picture: readonly [number, number, number, number]
  /** As `#rrggbb`, and what it turns into. */
  color: string
  toColor?: string
  /** At its strongest; 1 by default. */
  alpha?: number
  /** Shares of a life in which it comes and goes: 0.15 and 0.4 by default. */
  fade?: readonly [number, number]
  /** 0 adds light, as fire does; 1 covers what lies behind, as smoke. */
  cover?: number
  /** Share of it that mist does not hide; 1 for a beacon: from afar not even houses hide it. */
  through?: number

  /** How many there are; 1 by default. */
  count?: number
  /** Life of each. */
  ms: number
  /** All are born within this time, beginning after `delay`. */
  within?: number
  delay?: number
  /** They are born again and again. */
  loop?: boolean

  /** Middle of the place where they are born, and how far around and above it. */
  at?: readonly [number, number, number]
  radius?: number
  height?: number
  /** Only at the rim of that circle. */
  rim?: boolean
  /** Way over a life: up, away from the middle, and around it in degrees. */
  rise?: number
  out?: number
  around?: number
  /** How far it has fallen at its end. */
  fall?: number
  /** They stay where they were born in the world, when the node moves on. */
  left?: boolean

  /** Width at birth and at the end. */
  size: readonly [number, number]
  /** Height in widths; 1 by default. */
  stretch?: number
  /**
   * Toward the eye, by default; flat on the ground; upright, turning toward the eye; or along its own way.
   */
  face?: 'eye' | 'ground' | 'upright' | 'way'
  /** Degrees by which what lies on the ground is raised at its far side, along z. */
  lean?: number
  /** Degrees that it turns over a life, and at birth; any angle when not given. */
  spin?: number
  turn?: number
}

/** A ribbon along the way that the node has come. */
export interface EffectTrail {
  picture: readonly [number, number, number, number]
  color: string
  alpha?: number
  /** How old its end is. */
  trail: number
  /** Width at the node; it ends in a point. */
  width: number
  /** How high above the node it begins. */
  height?: number
}

export type EffectParts = readonly (EffectPart | EffectTrail)[]

/** Light and smoke on a node. It only says what there is and since when: whatever draws the scene does the rest. */
export class Effect implements Component {
  since = engine.timer.now

  constructor(
    readonly node: Object3D,
    readonly parts: EffectParts,
  ) {
    engine.scenes.effects.add(this)
  }

  /** Begins all effects at and below a node anew. */
  static restart(node: Object3D): void {
    node.traverse((each) => {
      const effect = componentOf(each, Effect)
      if (effect) effect.since = engine.timer.now
    })
  }

  onRemove(): void {
    engine.scenes.effects.delete(this)
  }
}
