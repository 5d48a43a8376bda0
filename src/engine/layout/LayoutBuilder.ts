import { Box } from '../display/Box'
import { Button } from '../display/Button'
import { Circle } from '../display/Circle'
import type { DisplayNode } from '../display/DisplayNode'
import { Image } from '../display/Image'
import { Label } from '../display/Label'
import { List } from '../display/List'
import { Panel } from '../display/Panel'
import { SceneNode } from '../display/SceneNode'
import { Sprite } from '../display/Sprite'
import { TextInput } from '../display/TextInput'
import { View } from '../display/View'
import { engine } from '../engine'
import type { LayoutNode, LayoutRecord, NodeKinds, NodeProps } from './LayoutRecord'
import { Timeline } from './Timeline'

type NodeClass = new () => DisplayNode

/** Properties that say what becomes of a node and are none of its own. */
const NODE_KEYS: ReadonlySet<string> = new Set(['var', 'runtime'])
/** The role in the parent is for the node that embeds a layout to give, not for the layout's root. */
const ROOT_KEYS: ReadonlySet<string> = new Set([...NODE_KEYS, 'renderType'])

const KINDS: { readonly [K in keyof NodeKinds]: new () => NodeKinds[K] } = {
  View,
  Box,
  Image,
  Label,
  Sprite,
  Panel,
  List,
  Circle,
  Button,
  TextInput,
  SceneNode,
}

/** Where the nodes of one record are known besides their place in the tree. */
interface Target {
  owner: DisplayNode
  byId: Map<number, DisplayNode>
}

/** Turns a record into children, members and animations of `view`. Answers the animations. */
export function buildLayout(view: View, record: LayoutRecord): Timeline[] {
  const target: Target = { owner: view, byId: new Map() }
  if (record.compId !== undefined) target.byId.set(record.compId, view)
  setProps(view, record.props, ROOT_KEYS)
  buildChildren(view, record, target)
  return (record.animations ?? []).map((animation) => {
    const timeline = new Timeline(animation, (compId) => target.byId.get(compId))
    setMember(view, animation.name, timeline)
    if (animation.action) timeline.play(0, animation.action === 2)
    return timeline
  })
}

function buildChildren(parent: DisplayNode, record: LayoutNode, target: Target): void {
  for (const child of record.child ?? []) {
    if (parent instanceof List && child.props?.renderType === 'render')
      parent.makeCell = () => makeCell(child)
    else {
      const node = parent.addChild(makeNode(child, NODE_KEYS))
      if (child.compId !== undefined) target.byId.set(child.compId, node)
      if (child.props?.var) setMember(target.owner, child.props.var, node)
      buildChildren(node, child, target)
    }
  }
}

/** A cell of a list. What has a `var` in the template becomes a member of the cell. */
function makeCell(template: LayoutNode): DisplayNode {
  const cell = makeNode(template, ROOT_KEYS)
  buildChildren(cell, template, { owner: cell, byId: new Map() })
  return cell
}

function makeNode(record: LayoutNode, skipped: ReadonlySet<string>): DisplayNode {
  const node = new (classOf(record))()
  setProps(node, record.props, skipped)
  return node
}

function classOf({ type, props }: LayoutNode): NodeClass {
  const made = props?.runtime ? engine.classes.find<NodeClass>(props.runtime) : undefined
  if (made) return made
  if (props?.runtime) console.warn(`No class is registered as "${props.runtime}"; a plain ${type} stands in`)
  const kind = KINDS[type as keyof NodeKinds] ?? engine.classes.find<NodeClass>(type)
  if (!kind) console.warn(`"${type}" is no kind of node; a plain View stands in`)
  return kind ?? View
}

function setProps(node: DisplayNode, props: NodeProps | undefined, skipped: ReadonlySet<string>): void {
  const target = node as unknown as Record<string, unknown>
  for (const key in props) {
    const value = props[key as keyof NodeProps]
    if (skipped.has(key) || value === undefined) continue
    if (value === '' && (key === 'width' || key === 'height')) continue
    if (key in node) target[key] = value
    else console.warn(`${node.constructor.name} has no "${key}" for a layout to set`)
  }
}

function setMember(owner: DisplayNode, name: string, value: object): void {
  if (name in owner)
    throw new Error(`"${name}" of ${owner.constructor.name} is taken; name the layout's member otherwise`)
  ;(owner as unknown as Record<string, unknown>)[name] = value
}
