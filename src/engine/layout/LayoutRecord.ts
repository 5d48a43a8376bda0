import type { Box } from '../display/Box'
import type { Button } from '../display/Button'
import type { Circle } from '../display/Circle'
import type { Image } from '../display/Image'
import type { Label } from '../display/Label'
import type { List } from '../display/List'
import type { Panel } from '../display/Panel'
import type { SceneNode } from '../display/SceneNode'
import type { Sprite } from '../display/Sprite'
import type { TextInput } from '../display/TextInput'
import type { View } from '../display/View'
import type { Ease } from '../Ease'
import type { Timeline } from './Timeline'

/**
 * The look of a screen, widget or cell: a tree of nodes and the animations that move them. Write one as
 * `export const xLayout = { type: 'View', ... } as const satisfies LayoutRecord`.
 */
export interface LayoutRecord extends LayoutNode {
  animations?: readonly AnimationRecord[]
}

export interface LayoutNode {
  /** Kind of the node, or the name of a layout that is embedded here and found by its `runtime`. */
  type: keyof NodeKinds | (string & {})
  props?: NodeProps
  /** Number by which animations name the node. */
  compId?: number
  child?: readonly LayoutNode[]
}

/** Properties of the node made, beside `var` and `runtime`. What they mean stands with its class. */
export interface NodeProps {
  /** The node becomes a member of the layout object under this name, however deep it lies. */
  readonly var?: string
  /** Key of the class to make, instead of the one of `type`. On a root: who drives the layout. */
  readonly runtime?: string
  readonly name?: string

  readonly x?: number
  readonly y?: number
  /** An empty text leaves the size unset. */
  readonly width?: number | ''
  readonly height?: number | ''
  readonly pivotX?: number
  readonly pivotY?: number
  readonly anchorX?: number
  readonly anchorY?: number
  readonly left?: number
  readonly right?: number
  readonly top?: number
  readonly bottom?: number
  readonly centerX?: number
  readonly centerY?: number
  readonly scaleX?: number
  readonly scaleY?: number
  readonly rotation?: number
  readonly alpha?: number
  readonly visible?: boolean
  readonly active?: boolean
  readonly gray?: boolean
  readonly zOrder?: number
  readonly mouseEnabled?: boolean
  readonly mouseThrough?: boolean
  readonly bgColor?: string
  readonly blendMode?: 'lighter'
  readonly renderType?: 'mask' | 'render'

  readonly skin?: string
  readonly sizeGrid?: string
  readonly styleSkin?: string

  readonly text?: string
  readonly font?: 'text' | 'title'
  readonly fontSize?: number
  readonly color?: string
  readonly bold?: boolean
  readonly align?: 'left' | 'center' | 'right'
  readonly valign?: 'top' | 'middle' | 'bottom'
  readonly stroke?: number
  readonly strokeColor?: string
  readonly wordWrap?: boolean
  readonly leading?: number
  readonly overflow?: 'hidden'
  readonly underline?: boolean
  readonly prompt?: string

  readonly label?: string
  readonly labelSize?: number

  readonly radius?: number
  readonly fillColor?: string

  readonly direction?: 'vertical' | 'horizontal'
  readonly elasticEnabled?: boolean
  readonly repeatX?: number
  readonly repeatY?: number
  readonly spaceX?: number
  readonly spaceY?: number
}

export interface AnimationRecord {
  /** Member of the layout object that plays it. */
  name: string
  frameRate: number
  /** When the layout is built: 0 it rests, 1 it plays once, 2 it plays in a loop. */
  action?: 0 | 1 | 2
  nodes: readonly AnimatedNode[]
}

export interface AnimatedNode {
  /** `compId` of a node of the same record; nothing happens when there is none. */
  target: number
  keyframes: { readonly [K in AnimatedKey]?: readonly Keyframe[] }
}

type AnimatedKey =
  'alpha' | 'scaleX' | 'scaleY' | 'x' | 'y' | 'rotation' | 'visible' | 'skin' | 'anchorX' | 'anchorY'

/** Value at a frame. The first of a list stands at frame 0, the others in rising order. */
export interface Keyframe {
  index: number
  value: number | boolean | string
  /** The value moves from here to the next keyframe; otherwise it holds until then. */
  tween?: boolean
  /** How it moves; linear when not given. */
  tweenMethod?: keyof typeof Ease
}

/** What a `type` makes. */
export interface NodeKinds {
  View: View
  Box: Box
  Image: Image
  Label: Label
  Sprite: Sprite
  Panel: Panel
  List: List
  Circle: Circle
  Button: Button
  TextInput: TextInput
  SceneNode: SceneNode
}

/**
 * What a `runtime` makes, so that members of layouts have the right type. Each class that is registered
 * under a key adds itself where it is defined:
 *
 *     declare module '../engine/layout/LayoutRecord' {
 *       interface RuntimeClasses { 'script/component/Rocker': Rocker }
 *     }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the classes of the game are merged into it
export interface RuntimeClasses {}

type Below<N> = N extends { child: readonly (infer C)[] } ? C | Below<C> : never

type NodeOf<N> = N extends { props: { runtime: infer K extends keyof RuntimeClasses } }
  ? RuntimeClasses[K]
  : N extends { type: infer K extends keyof NodeKinds }
    ? NodeKinds[K]
    : View

type Named<R> = Extract<Below<R>, { props: { var: string } }>

type AnimationsOf<R> = R extends { animations: readonly (infer A extends AnimationRecord)[] } ? A : never

/** The members that a layout object has of its record: nodes with a `var`, and animations. */
export type Members<R> = { readonly [N in Named<R> as N['props']['var']]: NodeOf<N> } & {
  readonly [A in AnimationsOf<R> as A['name']]: Timeline
}
