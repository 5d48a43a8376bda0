import type { DisplayNode } from '../engine/display/DisplayNode'

/** A child that the layout has, by its name. */
export const part = <T extends DisplayNode>(node: DisplayNode, name: string) => node.getChildByName(name) as T
