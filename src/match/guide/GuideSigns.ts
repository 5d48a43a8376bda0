import { Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { Util3D } from '../../core/space/Util3D'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import { engine } from '../../engine/engine'
import { worldPosition } from '../../engine/scene/transform'
import { RayCastMgr } from '../../ground/RayCastMgr'
import type { GameViewMgr } from '../../ui/hud/GameViewMgr'
import { GameMgr } from '../GameMgr'
import { FootTrail } from './FootTrail'

/** An item of the overlay; a finger with what it taps. */
type Item = number | readonly [item: number, target: DisplayNode]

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
  check: { node: 'check_btn', show: 'showCheckBtn', hint: '孤魂就在这里，点此超度它' },
  install: { node: 'install_btn', show: 'showInstallBtn', hint: '点击此处开始启动封灵法阵' },
} as const

/** The item beside the joystick. */
const WALK = 2

/** What moves while an item shows: a number of `ani`, or of the finger `cAni`. */
const MOVES: Readonly<Record<number, { ani?: number; finger?: number }>> = {
  1: { ani: 1 },
  [WALK]: { ani: 7 },
  [BUTTON_HINT]: { finger: 2 },
  16: { finger: 5 },
  17: { finger: 6 },
  18: { finger: 7 },
  19: { finger: 8 },
}
const LINE_COLOUR = '#e9c46a'
/** Where a line leaves the box of the words, as a share of its height. */
const UNDER_WORDS = 0.75
/** Share of a button's height at which a finger taps it. */
const RIM = 0.85
/** The hand of a finger reaches so far down. */
const HAND = 76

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
    // One line at a time: he reads what he was just told first.
    const isTold = this.hud.view.tipsBox.visible
    const wanted = texts.filter((text) => !isTold || typeof text !== 'number')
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
    if (item === WALK && on) this.hud.playRockerMoveAni()
  }

  /** Puts a finger onto the lower rim of what it taps, wherever that lies on this screen: above it are its words. */
  private point(item: number, target: DisplayNode): void {
    const finger = this.hud.view.guideView.item(item)
    if (!finger?.parent) return
    const rim = target.localToGlobal({ x: target.width / 2, y: target.height * RIM })
    const { x, y } = finger.parent.globalToLocal(rim)
    finger.x = x
    finger.y = Math.min(y, finger.parent.height - HAND)
  }

  /** From the words to the place that they mean, while he sees both. */
  private drawLine(target: Vector3 | null): void {
    const { gameViewMgr: hud, mapMgr } = GameMgr.instance
    const isShown = target !== null && !hud.view.tipsBox.visible && isSeen(target)
    hud.showGuideLine(isShown)
    if (!isShown) return
    const { guide_txt8: words } = hud.view.guideView
    const start = words.localToGlobal({ x: words.width / 2, y: words.height * UNDER_WORDS })
    const end = Util3D.pointToScreen(target, mapMgr.camera)
    hud.drawGuideLine(start.x, start.y, end.x, end.y, LINE_COLOUR)
  }
}

/** It lies in the picture, with no wall before it. */
function isSeen(place: Vector3): boolean {
  const { camera } = GameMgr.instance.mapMgr
  const { x, y, w } = Util3D.pointToScreen(place, camera)
  const { width, height } = engine.stage
  if (w <= 0 || x < 0 || y < 0 || x > width || y > height) return false
  const top = place.clone().setY(place.y + 1)
  const eye = worldPosition(camera, new Vector3())
  const { AllWall, CameraBlockGroup } = CollisionGroup
  return !RayCastMgr.instance.rayCastFromTo(eye, top, AllWall, CameraBlockGroup).succeeded
}
