import { BoxGeometry, Mesh, MeshBasicMaterial, PerspectiveCamera } from 'three'
import type { LayoutNode, LayoutRecord } from '../src/engine/layout/LayoutRecord'
import { layout } from '../src/engine/layout/layout'
import { Scene3D } from '../src/engine/scene/Scenes'
import { startWeb } from '../src/engine/web/startWeb'

const RED = '#ff0000'
const BLUE = '#0000ff'

/** A red frame of 4 around a blue square, 16 by 16. */
const FRAME = 'test/frame.png'
/** Half-transparent green, 16 by 16. */
const GLASS = 'test/glass.png'

const box = (x: number, y: number, width: number, height: number, bgColor: string): LayoutNode => ({
  type: 'Box',
  props: { x, y, width, height, bgColor },
})

const drawingLayout = {
  type: 'View',
  props: { width: 1334, height: 750 },
  child: [
    // Pictures: in their own size, stretched with margins, without colour, see-through, added.
    { type: 'Image', props: { x: 0, y: 0, skin: FRAME } },
    { type: 'Image', props: { x: 100, y: 0, width: 80, height: 80, skin: FRAME, sizeGrid: '4,4,4,4' } },
    { type: 'Image', props: { x: 200, y: 0, width: 80, height: 80, skin: FRAME, gray: true } },
    { type: 'Box', props: { x: 300, y: 0, width: 80, height: 80, bgColor: RED } },
    { type: 'Image', props: { x: 300, y: 0, width: 80, height: 80, skin: GLASS } },
    { type: 'Box', props: { x: 400, y: 0, width: 80, height: 80, bgColor: RED } },
    { type: 'Box', props: { x: 400, y: 0, width: 80, height: 80, bgColor: BLUE, blendMode: 'lighter' } },
    // Turned about its middle and mirrored: blue lies on the right.
    {
      type: 'Box',
      props: {
        x: 540,
        y: 40,
        width: 80,
        height: 80,
        anchorX: 0.5,
        anchorY: 0.5,
        rotation: 180,
        bgColor: RED,
      },
      child: [box(0, 0, 40, 80, BLUE)],
    },
    // Alpha holds for what lies below, once for each node.
    {
      type: 'Box',
      props: { x: 600, y: 0, width: 80, height: 80, alpha: 0.5 },
      child: [{ type: 'Box', props: { width: 80, height: 80, bgColor: RED, alpha: 0.5 } }],
    },

    // Masks: a quarter of a disc, none of it, and a panel that is scrolled by 40 with a masked child in it.
    {
      type: 'Box',
      props: { x: 0, y: 100, width: 80, height: 80, bgColor: RED },
      child: [{ type: 'Sprite', props: { var: 'pie', x: 40, y: 40, renderType: 'mask' } }],
    },
    {
      type: 'Box',
      props: { x: 400, y: 100, width: 80, height: 80, bgColor: RED },
      child: [{ type: 'Sprite', props: { var: 'noPie', x: 40, y: 40, renderType: 'mask' } }],
    },
    {
      type: 'Panel',
      props: { var: 'panel', x: 100, y: 100, width: 80, height: 80, direction: 'vertical' },
      child: [
        box(0, 0, 80, 40, RED),
        {
          type: 'Box',
          props: { y: 40, width: 80, height: 200, bgColor: BLUE },
          child: [{ type: 'Box', props: { width: 40, height: 200, renderType: 'mask' } }],
        },
      ],
    },
    // Seen only after the test has shown it.
    {
      type: 'Box',
      props: { var: 'hidden', x: 200, y: 100, width: 80, height: 80, visible: false },
      child: [{ type: 'Box', props: { var: 'inner', width: 80, height: 80, bgColor: RED } }],
    },
    // The sign fills its line from the baseline up.
    { type: 'Label', props: { var: 'sign', x: 300, y: 100, text: '█', fontSize: 80, color: BLUE } },

    // A 3D scene between two pictures, and a mask around all three that holds for the upper one.
    {
      type: 'Panel',
      props: { x: 0, y: 200, width: 300, height: 300 },
      child: [
        box(0, 0, 300, 300, BLUE),
        { type: 'SceneNode', props: { var: 'world', width: 300, height: 300 } },
        box(200, 100, 300, 100, RED),
      ],
    },
  ],
} as const satisfies LayoutRecord

class DrawingView extends layout(drawingLayout) {
  override onAwake(): void {
    this.pie.graphics.drawPie(0, 0, 40, 0, 90, RED)
    this.noPie.graphics.drawPie(0, 0, 40, 0, 0, RED)
    this.panel.scrollBar.value = 40
    // A green cube that fills the middle third of the scene.
    this.world.scene = new Scene3D()
    this.world.scene.add(new Mesh(new BoxGeometry(), new MeshBasicMaterial({ color: '#00ff00' })))
    const camera = new PerspectiveCamera((Math.atan(0.5) * 360) / Math.PI)
    camera.position.z = 3.5
    this.world.camera = camera
  }
}

const engine = await startWeb(document.getElementById('game') as HTMLElement)
engine.pictures.setTable({ [FRAME]: [16, 16, 'test'], [GLASS]: [16, 16, 'test'] })
const view = engine.stage.addChild(new DrawingView())
Object.assign(window, { view })
