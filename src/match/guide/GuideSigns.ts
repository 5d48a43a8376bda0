import { Vector3 } from 'three'
import { Util3D } from '../../core/space/Util3D'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import type { GameViewMgr } from '../../ui/hud/GameViewMgr'
import { GameMgr } from '../GameMgr'
import { FootTrail } from './FootTrail'

/** On the screen, or in the world. */
type Target = DisplayNode | Vector3
/** An item of the overlay; a finger with what it lies on. What is false does not show. */
type Item = false | number | readonly [item: number, target: Target]

/** What the player sees of his way now. */
export interface Signs {
  readonly texts: readonly Item[]
  /** What he can do where he stands. */
  readonly button?: keyof typeof BUTTONS | null
  /** Footprints lead there... */
  readonly trail?: Vector3 | null
  /** ...and a line points at it. */
  readonly line?: Vector3 | null
  /** He can choose how the spirit leads him. */
  readonly hasModes?: boolean
  /** He hides, and the ghost has gone by. */
  readonly canComeOut?: boolean
}

export const NO_SIGNS: Signs = { texts: [] }

/** The finger on a button, and what it says. */
const BUTTON_HINT = 4
const BUTTONS = {
  check: { node: 'check_btn', show: 'showCheckBtn', hint: '点击此处超度孤魂' },
  install: { node: 'install_btn', show: 'showInstallBtn', hint: '点击此处开始启动封灵法阵' },
} as const

/** What moves while an item shows: a number of `ani`, or of the finger `cAni`. */
const MOVES: Readonly<Record<number, { ani?: number; finger?: number }>> = {
  1: { ani: 1 },
  2: { ani: 7 },
  [BUTTON_HINT]: { finger: 2 },
  16: { finger: 5 },
  17: { finger: 6 },
  18: { finger: 7 },
  19: { finger: 8 },
}
const LINE_COLOUR = '#e9c46a'

/** Shows what each moment asks for, and nothing else. */
export class GuideSigns {
  private shown: readonly number[] = []
  private button: keyof typeof BUTTONS | null = null
  private canComeOut = false
  private readonly footsteps = new FootTrail()

  private get hud(): GameViewMgr {
    return GameMgr.instance.gameViewMgr
  }

  /** Once a tick. */
  show({ texts, button = null, trail, line, hasModes = false, canComeOut = false }: Signs): void {
    this.showButton(button)
    if (canComeOut !== this.canComeOut) this.hud.setExitBtnStrongEffect(canComeOut)
    this.canComeOut = canComeOut
    this.hud.showGuideModeBox(hasModes)
    const wanted = texts.filter((text) => text !== false)
    if (button) wanted.push([BUTTON_HINT, this.hud.view[BUTTONS[button].node]])
    const items = wanted.map((text) => (typeof text === 'number' ? text : text[0]))
    for (const item of this.shown) if (!items.includes(item)) this.turn(item, false)
    for (const item of items) if (!this.shown.includes(item)) this.turn(item, true)
    this.shown = items
    for (const text of wanted) if (typeof text !== 'number') this.point(...text)
    const { roleEntity } = GameMgr.instance
    if (roleEntity) this.footsteps.lead(roleEntity.sp.position, trail ?? null)
    this.drawLine(line ?? null)
  }

  private showButton(button: keyof typeof BUTTONS | null): void {
    if (button === this.button) return
    if (this.button) this.hud[BUTTONS[this.button].show](false)
    this.button = button
    // The words lie where it is.
    this.hud.showSneakBox(!button)
    if (!button) return
    this.hud[BUTTONS[button].show](true)
    this.hud.view.guideView.btn_hint.text = BUTTONS[button].hint
  }

  private turn(item: number, on: boolean): void {
    const { ani, finger } = MOVES[item] ?? {}
    this.hud.showGuideTxt(item, on)
    if (ani) this.hud.playGuideAni(ani, on)
    if (finger) this.hud.playGuideCustomAni(finger, on)
  }

  /** Puts a finger onto what it means, wherever that lies on this screen. */
  private point(item: number, target: Target): void {
    const finger = this.hud.view.guideView.item(item)
    if (!finger?.parent) return
    const place =
      target instanceof Vector3
        ? Util3D.pointToScreen(target, GameMgr.instance.mapMgr.camera)
        : target.localToGlobal({ x: target.width / 2, y: target.height / 2 })
    const { x, y } = finger.parent.globalToLocal(place)
    finger.x = x
    finger.y = y
  }

  /** From the words to the place while the camera looks toward it; no farther than the picture's lower edge. */
  private drawLine(target: Vector3 | null): void {
    const { gameViewMgr: hud, mapMgr } = GameMgr.instance
    const end = target && Util3D.pointToScreen(target, mapMgr.camera)
    const isAhead = end !== null && end.w > 0
    hud.showGuideLine(isAhead)
    if (!isAhead) return
    const { contentView, guideView } = hud.view
    const { guide_txt8: words } = guideView
    const start = words.localToGlobal({ x: words.width / 2, y: words.height })
    const edge = contentView.localToGlobal({ x: 0, y: contentView.height })
    const share = Math.min(1, (edge.y - start.y) / Math.max(1, end.y - start.y))
    const [x, y] = [end.x - start.x, end.y - start.y].map((way) => way * share) as [number, number]
    hud.drawGuideLine(start.x, start.y, start.x + x, start.y + y, LINE_COLOUR)
  }
}
