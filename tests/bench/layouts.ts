/*
 * Times what a large layout costs: building it, stepping with it at rest, fitting it to a new
 * window and finding the node under a point. Building makes screens that are thrown away, while
 * the other three figures share the one screen on the stage.
 */
import type { LayoutNode, LayoutRecord } from '../../src/engine/layout/LayoutRecord'
import { layout } from '../../src/engine/layout/layout'
import { startNode } from '../../src/engine/node/startNode'
import { measure } from './measure'

const runtime = startNode()

// A layout of the size and depth of the match's own screen: 60 buttons, each a layout with 7 nodes and an
// animation, in groups placed by the edges, and 80 nodes around them.
const buttonLayout: LayoutRecord = {
  type: 'View',
  props: { width: 128, height: 128 },
  child: [
    { type: 'Image', compId: 3, props: { var: 'icon', skin: 'gameiii/icon.png', centerX: 0, centerY: 0 } },
    {
      type: 'Image',
      props: { var: 'shade', skin: 'gameiii/shade.png', left: 0, right: 0, top: 0, bottom: 0 },
      child: [{ type: 'Sprite', props: { var: 'pie', renderType: 'mask', rotation: -90 } }],
    },
    {
      type: 'Label',
      props: { var: 'seconds', text: '3.0s', fontSize: 26, stroke: 2, centerX: 0, bottom: 4 },
    },
    {
      type: 'Box',
      child: [{ type: 'Image' }, { type: 'Label', props: { text: '点击这里躲藏', fontSize: 35 } }],
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 30,
      nodes: [
        {
          target: 3,
          keyframes: {
            scaleX: [
              { index: 0, value: 1, tween: true },
              { index: 20, value: 2 },
            ],
          },
        },
      ],
    },
  ],
}
// Must come before the first Screen is built, because its buttons name this class in `runtime`.
runtime.classes.register({ button: layout(buttonLayout) })

const buttons: LayoutNode[] = Array.from({ length: 60 }, (_, i) => ({
  type: 'View',
  props: { var: `button${i}`, runtime: 'button', right: i * 10, bottom: 40, visible: false },
}))
const around: LayoutNode[] = Array.from({ length: 80 }, (_, i) => ({
  type: i % 2 ? 'Image' : 'Box',
  props: { var: `part${i}`, left: i, top: i, width: 100, height: 50 },
}))
const Screen = layout({
  type: 'View',
  props: { width: 1334, height: 750 },
  child: [{ type: 'Box', props: { left: 0, right: 0, height: 750 }, child: [...buttons, ...around] }],
})

// Each of the 60 buttons counts with its 7 inner nodes, which makes 480, and the 80 nodes around
// them make 560.
await measure('build a layout of 560 nodes', () => new Screen(), { rounds: 400 })

const screen = runtime.stage.addChild(new Screen())
// Ties both edges to the stage, so that a resize has to lay the screen out again.
screen.left = screen.right = 0
await measure('tick with a layout of 560 nodes at rest', () => runtime.step(), { calls: 100 })
let width = 1000
const fit = () => {
  // Alternates between two widths, so that each call brings a real change.
  width = width === 1000 ? 1500 : 1000
  runtime.stage.resize(width, 750)
}
await measure('fit it to another window', fit, { rounds: 400 })
// The point lies within the window at either width that the resizing may leave behind.
await measure('find what a finger touches in it', () => runtime.stage.hit({ x: 700, y: 400 }), { calls: 10 })
