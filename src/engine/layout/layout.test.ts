/*
 * Builds layouts from plain records and checks what stands on the stage, along with the members,
 * animations and life-cycle calls of the classes that `layout` makes. Looks are checked in one
 * way: `show` constructs a view and adds it to the stage, `seen` walks it into lines of text, and
 * these are compared with the expected lines. The tests share the global engine, started anew
 * before each of them with small tables of known sizes, so that expected numbers can be worked out
 * by hand. No test here runs a tick: results are read straight after a change.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { DisplayNode } from '../display/DisplayNode'
import { type DrawPart, maskOf } from '../display/Drawing'
import type { Label } from '../display/Label'
import type { List } from '../display/List'
import { engine } from '../engine'
import { startNode } from '../node/startNode'
import type { LayoutNode, LayoutRecord, NodeProps } from './LayoutRecord'
import { layout } from './layout'

const PICTURE = 'a/picture.png'

beforeEach(() => {
  startNode()
  // `startNode` has filled the same tables from `sizes.json`, so these must be set after it.
  // Expected numbers then rest on one picture of 60 by 40.
  engine.pictures.setTable({ [PICTURE]: [60, 40, ''] })
  // Chinese characters are 10 wide here and the other ones 5, so "灯 up" is 10 + 3 * 5 = 25 wide.
  // In the font `title` it is 12 + 15 = 27.
  const text = { size: 10, ascent: 8, descent: 2, widths: {}, wide: 10, other: 5 }
  engine.fonts.setTables({ text, title: { ...text, wide: 12 } })
})

/** Puts a layout with these children on the stage, 400 by 300 at its origin. */
function show(child: readonly LayoutNode[], root: NodeProps = {}, more: Partial<LayoutRecord> = {}) {
  // `root` can replace the size, while `more` is spread last and so replaces whole fields of the
  // record.
  const record: LayoutRecord = { type: 'View', props: { width: 400, height: 300, ...root }, child, ...more }
  // The constructor builds the children, so the tree is complete before it gets onto the stage.
  return engine.stage.addChild(new (layout(record))())
}

/**
 * Two decimals hide the residue of sines and cosines: a turn by 90 degrees gives whole numbers.
 */
const round = (value: number) => Math.round(value * 100) / 100 + 0

/** What is seen of a node, from the lowest to the highest thing, each with its bounds on the stage. */
function seen(node: DisplayNode, alpha = 1): string[] {
  // Returning before the children are visited hides the whole subtree with its node.
  if (!node.shown) return []
  const own = node.drawParts().map((part) => `${describe(part)} ${bounds(node, part)}`)
  const mask = maskOf(node)
  const look = alpha * node.alpha
  // Alpha multiplies on the way down: 0.5 inside 0.5 is written as 0.25. Full opacity is left out,
  // which keeps the other expectations short.
  const all = [...own.map((line) => (look === 1 ? line : `${line} alpha ${round(look)}`))]
  for (const child of node.drawOrder) all.push(...seen(child, look))
  // A mask cuts the node's own parts and everything below it, so its bounds go onto each line
  // gathered so far. With nested masks the inner one is named first.
  return mask
    ? all.map((line) => `${line} under ${bounds(mask, { kind: 'shapes', shapes: mask.maskShapes() })}`)
    : all
}

/**
 * Lines of text are joined by `|`, so that an expectation shows where a text was wrapped.
 */
function describe(part: DrawPart): string {
  if (part.kind === 'picture') return part.grid ? `${part.path} [${part.grid}]` : part.path
  if (part.kind === 'text') return `"${part.lines.map((line) => line.text).join('|')}"`
  return part.kind === 'shapes'
    ? part.shapes.map((shape) => ('fill' in shape ? shape.fill : '')).join()
    : part.kind
}

/** Left, top, right and bottom. */
function bounds(node: DisplayNode, part: DrawPart): string {
  // Pictures and shapes count as filling their node. A text is measured by its lines instead,
  // because a label may be larger than what is written in it.
  let [left, top, right, bottom] = [0, 0, node.width, node.height]
  if (part.kind === 'text') {
    left = Math.min(...part.lines.map((line) => line.x))
    right = Math.max(...part.lines.map((line) => line.x + line.width))
    // The 8 here and the 2 below repeat the ascent and descent of the font table set before each
    // test. They hold for font size 10 only and must change together with that table.
    top = Math.min(...part.lines.map((line) => line.baseline)) - 8
    bottom = Math.max(...part.lines.map((line) => line.baseline)) + 2
  }
  // All four corners are needed, since a rotation or negative scale can make any of them the
  // leftmost or topmost. A box of 100 by 50 at 100,100, turned by 90 degrees, has its width going
  // down and its height going left: 50,100,100,200.
  const corners = [
    [left, top],
    [right, top],
    [right, bottom],
    [left, bottom],
  ].map(([x = 0, y = 0]) => node.localToGlobal({ x, y }))
  const xs = corners.map((corner) => corner.x)
  const ys = corners.map((corner) => corner.y)
  return [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)].map(round).join()
}

/**
 * The fill is a marker, not a real colour: it comes back as the name of the box in the lines of
 * `seen`.
 */
const box = (props: NodeProps): LayoutNode => ({
  type: 'Box',
  props: { width: 100, height: 50, bgColor: 'box', ...props },
})
const image = (props: NodeProps): LayoutNode => ({ type: 'Image', props: { skin: PICTURE, ...props } })
const label = (props: NodeProps): LayoutNode => ({
  type: 'Label',
  props: { fontSize: 10, text: '灯 up', ...props },
})

// Each row holds a name, a node and the lines expected from lowest to highest; a row without lines
// expects nothing to be seen. Edges and centres refer to the view of 400 by 300 and to the size
// after scaling. A box of 100 by 50 at scale 0.5, 2 is seen as 50 by 100, so `centerX: 10` puts
// its middle at 210 and its sides at 185 and 235. Stretched between left 0 and right 0 at scale
// 0.5, it must become 800 wide to be seen as 400.
test.each<[string, LayoutNode, ...string[]]>([
  // Place
  ['a node without a place', box({}), 'box 0,0,100,50'],
  ['x and y', box({ x: 10, y: 20 }), 'box 10,20,110,70'],
  ['pivot in pixels', box({ x: 10, y: 20, pivotX: 10, pivotY: 5 }), 'box 0,15,100,65'],
  ['anchor as a fraction', box({ x: 200, y: 100, anchorX: 0.5, anchorY: 1 }), 'box 150,50,250,100'],
  [
    'scale about the pivot',
    box({ x: 100, y: 100, anchorX: 0.5, anchorY: 0.5, scaleX: 2, scaleY: 0.5 }),
    'box 0,87.5,200,112.5',
  ],
  ['a negative scale mirrors', box({ x: 100, y: 0, scaleX: -1 }), 'box 0,0,100,50'],
  ['rotation is clockwise', box({ x: 100, y: 100, rotation: 90 }), 'box 50,100,100,200'],
  // Place by the parent's edges
  ['left and top', box({ x: 1, y: 1, left: 10, top: 20 }), 'box 10,20,110,70'],
  ['right and bottom', box({ right: 10, bottom: -20 }), 'box 290,270,390,320'],
  [
    'edges are those seen: pivot and scale count',
    box({ right: 0, bottom: 0, anchorX: 0.5, pivotY: 50, scaleX: 2, scaleY: 2 }),
    'box 200,200,400,300',
  ],
  ['edges of a mirrored node', box({ left: 10, scaleX: -1 }), 'box 10,0,110,50'],
  ['two opposite edges stretch', box({ left: 10, right: 30, top: 0, bottom: 0 }), 'box 10,0,370,300'],
  ['they stretch to what is seen', box({ left: 0, right: 0, scaleX: 0.5 }), 'box 0,0,400,50'],
  [
    'centre over x, y and edges',
    box({ x: 7, y: 7, left: 7, centerX: 0, centerY: -10 }),
    'box 150,115,250,165',
  ],
  [
    'centre of a scaled node',
    box({ centerX: 10, centerY: 0, scaleX: 0.5, scaleY: 2, anchorX: 1 }),
    'box 185,100,235,200',
  ],
  // Size
  ['a picture has its own size', image({ x: 5 }), `${PICTURE} 5,0,65,40`],
  ['an empty text as a size sets none', image({ width: '', height: 80 }), `${PICTURE} 0,0,60,80`],
  ['a text has its own size', label({ right: 0, bottom: 0 }), '"灯 up" 375,290,400,300'],
  ['the brush has its own widths', label({ right: 0, font: 'title' }), '"灯 up" 373,0,400,10'],
  // Look
  ['no picture', image({ skin: '' })],
  ['hidden', box({ visible: false })],
  ['not active', box({ active: false })],
  [
    'alpha holds below',
    { ...box({ alpha: 0.5 }), child: [image({ alpha: 0.5 })] },
    'box 0,0,100,50 alpha 0.5',
    `${PICTURE} 0,0,60,40 alpha 0.25`,
  ],
  [
    'margins that keep their size',
    image({ width: 100, sizeGrid: '1,2,3,4' }),
    `${PICTURE} [1,2,3,4] 0,0,100,40`,
  ],
  ['a picture behind a box', box({ bgColor: '', styleSkin: PICTURE }), `${PICTURE} 0,0,100,50`],
  ['a circle', { type: 'Circle', props: { radius: 20, fillColor: 'disc', x: 1 } }, 'disc 1,0,41,40'],
  [
    'a button',
    { type: 'Button', props: { skin: PICTURE, width: 80, height: 40, label: '关', labelSize: 10 } },
    `${PICTURE} 0,0,80,40`,
    '"关" 35,15,45,25',
  ],
  [
    'zOrder, then order of addition',
    {
      type: 'Box',
      child: [
        box({ zOrder: 1, bgColor: 'c' }),
        box({ bgColor: 'a' }),
        box({ bgColor: 'b' }),
        box({ zOrder: -1, bgColor: 'below' }),
      ],
    },
    ...['below', 'a', 'b', 'c'].map((name) => `${name} 0,0,100,50`),
  ],
  [
    'a mask masks its parent',
    { ...image({}), child: [box({ renderType: 'mask', width: 30 })] },
    `${PICTURE} 0,0,60,40 under 0,0,30,50`,
  ],
  // Text
  [
    'align and valign',
    label({ width: 100, height: 40, align: 'right', valign: 'bottom' }),
    '"灯 up" 75,30,100,40',
  ],
  [
    'the middle of both',
    label({ width: 100, height: 40, align: 'center', valign: 'middle' }),
    '"灯 up" 37.5,15,62.5,25',
  ],
  [
    'wordWrap and leading',
    label({ text: '躲在柜子里', width: 35, wordWrap: true, leading: 4 }),
    '"躲在柜|子里" 0,0,30,24',
  ],
  ['no wordWrap', label({ text: '躲在柜子里', width: 35 }), '"躲在柜子里" 0,0,50,10'],
])('%s', (_, node, ...expected) => {
  expect(seen(show([node]))).toEqual(expected)
})

test('what is placed by edges follows its parent and its own size, until the rule is taken back', () => {
  const view = show([
    { ...box({ right: 0, centerY: 0 }), child: [{ type: 'Box', props: { left: 5, right: 5, height: 10 } }] },
    label({ centerX: 0, text: '' }),
  ])
  const [frame, title] = view.children as [DisplayNode, Label]
  // The view changes after its children were placed, so they have to be placed again: x is 500 -
  // 100 = 400 and y is (100 - 50) / 2 = 25.
  view.width = 500
  view.height = 100
  expect([frame.x, frame.y]).toEqual([400, 25])
  // The label was empty until now. Three characters make it 30 wide, and the centre rule moves it
  // to (500 - 30) / 2 = 235.
  title.text = '十个字'
  expect(title.x).toBe(235)

  // One change works both ways: the frame moves left to 500 - 200 = 300 to keep its right edge,
  // and its child stretches to 200 - 5 - 5 = 190.
  frame.width = 200
  expect([frame.x, frame.children[0]?.width]).toEqual([300, 190])
  // A screen that shrinks its content expects it to stay in the middle.
  frame.scaleY = 0.5
  // Seen at half its height of 50, the frame is 25 high: (100 - 25) / 2 = 37.5.
  expect(frame.y).toBe(37.5)

  frame.right = undefined
  frame.x = 3
  // If the right edge still ruled, this would move the frame to 600 - 200 = 400.
  view.width = 600
  expect(frame.x).toBe(3)
})

/**
 * The root carries a `renderType`, which must have no effect once this layout is embedded in the
 * outer one. Its `icon` shares a name with a label there, to show that each record fills only its
 * own object.
 */
const innerLayout = {
  type: 'View',
  props: { width: 10, height: 10, runtime: 'script/Inner', renderType: 'mask' },
  child: [{ type: 'Image', props: { var: 'icon', skin: PICTURE } }],
} as const satisfies LayoutRecord

/**
 * The animation finds its target by number: 3 is the `compId` of `inner`. Its first keyframe moves
 * x from 5 to 9.
 */
const outerLayout = {
  type: 'View',
  child: [
    {
      type: 'Box',
      props: { var: 'frame' },
      child: [
        { type: 'Inner', compId: 3, props: { var: 'inner', runtime: 'script/Inner', x: 5 } },
        { type: 'Label', props: { var: 'icon', name: 'title', text: 'outer' } },
      ],
    },
    { type: 'Image', props: { var: 'stray', runtime: 'script/Nobody', skin: PICTURE } },
  ],
  animations: [
    { name: 'ani1', frameRate: 30, nodes: [{ target: 3, keyframes: { x: [{ index: 0, value: 9 }] } }] },
  ],
} as const satisfies LayoutRecord

class Inner extends layout(innerLayout) {
  /**
   * Fields of a subclass are set after the base constructor has built the children, so an initial
   * value here would overwrite anything stored in the field during the build.
   */
  taps = 0
  /**
   * This closes a circle of types, as `Outer` in turn has an `Inner` among its members.
   */
  outer: Outer | null = null
}
class Outer extends layout(outerLayout) {}

/**
 * This only tells the type checker which class a runtime name stands for. The class that gets
 * constructed comes from `engine.classes.register`, and the two must agree.
 */
declare module './LayoutRecord' {
  interface RuntimeClasses {
    'script/Inner': Inner
    'script/Outer': Outer
  }
}

test('members have the class of their runtime, and belong to the layout whose record names them', () => {
  // Registration has to come before `new Outer()`, whose constructor already builds the members.
  engine.classes.register({ 'script/Inner': Inner })
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const outer = new Outer()

  expect(outer.inner).toBeInstanceOf(Inner)
  expect(outer.inner.taps).toBe(0)
  expect(outer.inner.icon.skin).toBe(PICTURE)
  expect(outer.icon.text).toBe('outer')
  expect(outer.frame.getChildByName('title')).toBe(outer.icon)
  // What a layout's root says of its place in a parent is not meant for the parent that embeds it.
  expect(maskOf(outer.frame)).toBeNull()
  // The first keyframe is applied by `play` itself, since no tick passes before x is read.
  outer.ani1.play()
  expect(outer.inner.x).toBe(9)

  // An unknown runtime is told, and its type stands in.
  expect(outer.stray.skin).toBe(PICTURE)
  expect(warn).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('script/Nobody'))
  warn.mockRestore()

  // Nodes already have an `x` of their own, so a member of that name is refused with an error that
  // quotes it.
  expect(() => new (layout({ type: 'View', child: [{ type: 'Box', props: { var: 'x' } }] }))()).toThrow('"x"')
})

test('a screen finds everything below it awake, and leaves nothing behind', async () => {
  const calls: string[] = []
  // Makes a class that logs its life-cycle calls under a name. Only the screen gets a child, so
  // the cell's layout ends the nesting.
  const heard = (name: string) =>
    class extends layout({
      type: 'View',
      child: name === 'screen' ? [{ type: 'X', props: { runtime: 'cell' } }] : [],
    }) {
      override onAwake() {
        calls.push(`${name} awake`)
        // The loop is there to be owned: it is the one thing counted for the screen before it is
        // destroyed.
        engine.timer.loop(10, this, () => calls.push(`${name} ticks`))
      }
      override onEnable() {
        calls.push(`${name} on`)
      }
      override onDisable() {
        calls.push(`${name} off`)
      }
      override onDestroy() {
        calls.push(`${name} gone`)
      }
    }
  engine.classes.register({ cell: heard('cell') })
  const screen = new (heard('screen'))()
  // Construction alone wakes nothing; that waits for the stage.
  expect(calls).toEqual([])

  engine.stage.addChild(screen)
  // `splice(0)` also empties the log, so each check sees only the calls since the one before.
  // Children come before their parent.
  expect(calls.splice(0)).toEqual(['cell awake', 'screen awake', 'cell on', 'screen on'])
  screen.active = false
  screen.active = true
  screen.removeSelf()
  engine.stage.addChild(screen)
  // Switching `active` and leaving the stage give the same pair of calls, and coming back does not
  // wake the cell a second time.
  expect(calls.splice(0).filter((call) => call.startsWith('cell'))).toEqual([
    'cell off',
    'cell on',
    'cell off',
    'cell on',
  ])

  // The count must be taken before `destroy`, to prove that there was something to release.
  const held = engine.owners.count(screen)
  screen.destroy()
  expect(calls.splice(0)).toEqual(['cell off', 'screen off', 'cell gone', 'screen gone'])
  expect([held, engine.owners.count(screen), engine.stage.numChildren]).toEqual([1, 0, 0])
})

test('a list fills cells from its template, row by row, and drops those it no longer needs', () => {
  const view = show([
    {
      type: 'List',
      props: { width: 100, height: 50, repeatX: 2, spaceX: 5, spaceY: 3 },
      child: [
        {
          type: 'Box',
          props: { width: 20, height: 30, renderType: 'render' },
          child: [label({ name: 'title' })],
        },
      ],
    },
  ])
  const list = view.children[0] as List
  list.renderCell = (cell, index) => {
    ;(cell.getChildByName('title') as Label).text = `${cell.dataSource}${index}`
  }
  list.array = ['a', 'b', 'c']
  // Cells of 20 by 30 with gaps of 5 and 3 stand 25 apart in a row and 33 apart between rows, so
  // the third item opens the second row at 0,33. The template itself is not seen.
  expect(seen(view)).toEqual(['"a0" 0,0,10,10', '"b1" 25,0,35,10', '"c2" 0,33,10,43'])
  list.array = ['d']
  expect(seen(view)).toEqual(['"d0" 0,0,10,10'])
})
