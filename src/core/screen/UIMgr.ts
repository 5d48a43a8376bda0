import { platform } from '../../data/channel/platform'
import { PlayerData } from '../../data/player/PlayerData'
import { Box } from '../../engine/display/Box'
import { Label } from '../../engine/display/Label'
import { DESIGN_WIDTH } from '../../engine/display/Stage'
import type { View } from '../../engine/display/View'
import { Ease } from '../../engine/Ease'
import { engine } from '../../engine/engine'
import type { Timeline } from '../../engine/layout/Timeline'
import { debugLog } from '../debugLog'
import { Utils } from '../Utils'
import { FloatTip } from './FloatTip'
import { LTween } from './LTween'
import { StageConfig } from './StageConfig'
import { UIBaseView } from './UIBaseView'
import { type ViewEntry, ViewTable } from './ViewTable'

/** A picture that wipes over the whole stage. */
type PageCut = View & { readonly ani1: Timeline }

const FIRST_SCREEN_ORDER = 1000
const TIP_ORDER = 100_000
/** The dark cover and the page cuts lie above everything. */
const COVER_ORDER = TIP_ORDER + 1

/** A cover that fades out is gone this long after its time at the latest. */
const COVER_GRACE_MS = 1000
const SCREEN_TWEEN_MS = 300
/** Frames after which a screen learns that it is the topmost one again. */
const TOP_CHECK_FRAMES = 2

const TIPS = 3
const TIPS_WIDTH = 800
/** The first row of tips stands this much above the middle of the stage, the second below the first. */
const TIPS_RISE = 20
const TIPS_DOWN = 150

/** Place of the native ad that each of these screens shows. */
const AD_SLOTS = new Map<ViewEntry | null, number>([
  [ViewTable.IndexView, 0],
  [ViewTable.ResLoadView, 0],
  [ViewTable.MatchView, 0],
  [ViewTable.SelMonsterView, 1],
  [ViewTable.SelRoleView, 1],
  [ViewTable.FinishView, 2],
])

/** Opens and closes the screens, covers the stage between them, and shows tips over them. */
export class UIMgr {
  /** Open screens; the last one is the topmost. */
  private static _uiArray: UIBaseView[] = []
  private static _zOrder = FIRST_SCREEN_ORDER
  private static _maskBg: Box | null = null
  private static _MaskBox: Box | null = null
  private static _coverText: Label | null = null
  private static _CutA: PageCut | null = null
  private static _CutB: PageCut | null = null
  /** Tips that are free. */
  private static _tipViews: FloatTip[] | null = null
  private static _tipViews2: FloatTip[] | null = null

  /** Forgets what an earlier start had open. */
  static reset(): void {
    UIMgr._uiArray = []
    UIMgr._zOrder = FIRST_SCREEN_ORDER
    UIMgr._maskBg = UIMgr._MaskBox = UIMgr._coverText = UIMgr._CutA = UIMgr._CutB = null
    UIMgr._tipViews = UIMgr._tipViews2 = null
  }

  // ---- Screens

  /** Opens a screen with `data` as its `dataSource`. One that is open already stays as it is. */
  static openUI<Screen extends UIBaseView>(entry: ViewEntry, data?: unknown, visible = true): Screen | null {
    if (UIMgr.findUI(entry)) return null
    const Made = engine.classes.find<new () => UIBaseView>(entry.class)
    if (!(Made?.prototype instanceof UIBaseView)) {
      console.warn(`No screen is registered as "${entry.class}"`)
      return null
    }
    const view = new Made()
    const before = UIMgr.topUI()
    if (data !== undefined) view.dataSource = data
    view.zOrder = UIMgr._zOrder++
    view.visible = visible
    view.$uiConfig = entry
    UIMgr._uiArray.push(view)
    engine.stage.addChild(view)
    UIMgr.CheckIcon()
    UIMgr.checkAndroidTapAD()
    UIMgr.checkMask(view)
    before?.onHide()
    if (entry.tween) UIMgr.showTween(view)
    return view as Screen
  }

  static closeUI(entry: ViewEntry): void {
    const view = UIMgr.findUI(entry)
    if (!view) return
    const wasTop = view === UIMgr.topUI()
    UIMgr.takeOff(view)
    const top = UIMgr.topUI()
    if (wasTop && top) engine.timer.frameOnce(TOP_CHECK_FRAMES, top, UIMgr.checkTop, [top])
  }

  /** Closes every other screen, and opens this one when it is not open. */
  static closeUIWithoutAny(entry: ViewEntry, data?: unknown): UIBaseView | null {
    for (const view of [...UIMgr._uiArray].reverse()) if (view.$uiConfig !== entry) UIMgr.takeOff(view)
    const kept = UIMgr.findUI(entry)
    if (!kept) return UIMgr.openUI(entry, data)
    if (data !== undefined) kept.dataSource = data
    UIMgr.checkTop(kept)
    return kept
  }

  /** Closes every other screen, the topmost first. */
  static closeAllExcept(entry: ViewEntry): void {
    for (const { $uiConfig } of [...UIMgr._uiArray].reverse()) {
      if ($uiConfig && $uiConfig !== entry) UIMgr.closeUI($uiConfig)
    }
  }

  static openOrRaise(entry: ViewEntry, data?: unknown): void {
    if (UIMgr.findUI(entry)) UIMgr.bringToTop(entry)
    else UIMgr.openUI(entry, data)
  }

  static bringToTop(entry: ViewEntry): void {
    const view = UIMgr.findUI(entry)
    if (!view) return
    UIMgr._uiArray = [...UIMgr._uiArray.filter((other) => other !== view), view]
    view.visible = true
    view.zOrder = UIMgr._zOrder++
    UIMgr.checkTop(view)
  }

  static findUI(entry: ViewEntry): UIBaseView | null {
    return UIMgr._uiArray.find((view) => view.$uiConfig === entry) ?? null
  }

  static topUI(): UIBaseView | null {
    return UIMgr._uiArray.at(-1) ?? null
  }

  static getUIArr(): readonly UIBaseView[] {
    return UIMgr._uiArray
  }

  /** Tells a screen that it is the topmost one again, if it still is. */
  static checkTop(view: UIBaseView): void {
    if (view !== UIMgr.topUI()) return
    UIMgr.checkAndroidTapAD()
    UIMgr.checkMask(view)
    view.onShow()
  }

  static onUIClose(view: UIBaseView): void {
    if (view.$uiConfig?.tween) UIMgr.closeTween(view)
    else UIMgr.destroyUI(view)
  }

  private static takeOff(view: UIBaseView): void {
    UIMgr._uiArray = UIMgr._uiArray.filter((other) => other !== view)
    UIMgr.onUIClose(view)
  }

  private static destroyUI(view: UIBaseView): void {
    UIMgr.CheckIcon()
    UIMgr.checkAndroidTapAD()
    LTween.clearAll(view)
    view.destroy()
  }

  // ---- Screens that grow and shrink; the stage takes no taps meanwhile

  private static showTween(view: UIBaseView): void {
    Utils.centre(view)
    view.scaleX = view.scaleY = 0
    UIMgr.scaleTo(view, 1, Ease.backOut, () => {})
  }

  private static closeTween(view: UIBaseView): void {
    Utils.centre(view)
    UIMgr.scaleTo(view, 0, Ease.backIn, () => UIMgr.destroyUI(view))
  }

  private static scaleTo(view: UIBaseView, scale: number, ease: typeof Ease.backIn, done: () => void): void {
    UIMgr.showMaskBg(view)
    engine.stage.mouseEnabled = false
    LTween.getClean(view)
      .to({ scaleX: scale, scaleY: scale }, SCREEN_TWEEN_MS, LTween.turnEase(ease))
      .call(() => {
        UIMgr.hideMaskBg()
        engine.stage.mouseEnabled = undefined
        done()
      })
  }

  // ---- What is dimmed below a screen

  static showMaskBg(view: UIBaseView): void {
    UIMgr._maskBg ??= makeSheet('#000000')
    const mask = UIMgr._maskBg.removeSelf()
    mask.alpha = 0.7
    mask.zOrder = view.zOrder
    engine.stage.addChildAt(mask, engine.stage.getChildIndex(view))
  }

  static hideMaskBg(): void {
    UIMgr._maskBg?.removeSelf()
  }

  static checkMask(view: UIBaseView): void {
    if (view.$uiConfig?.mask) UIMgr.showMaskBg(view)
    else UIMgr.hideMaskBg()
  }

  // ---- Covers between screens

  static initPageAni(): void {
    if (UIMgr._MaskBox) return
    const cover = makeSheet(StageConfig.bgColor)
    cover.on('click', UIMgr, debugLog, ['A tap on the dark cover'])
    cover.zOrder = COVER_ORDER
    cover.visible = false
    UIMgr._coverText = cover.addChild(makeCoverText())
    UIMgr._MaskBox = engine.stage.addChild(cover)
  }

  /** For who waits on the dark stage. It is gone when the stage grows dark again. */
  static writeOnCover(text: string): void {
    if (UIMgr._coverText) UIMgr._coverText.text = text
  }

  /**
   * Covers the stage, or uncovers it. Settles when that is done, or at once when another fade cuts in. A
   * screen waits through `engine.timer.when`, so that it does not go on once it is closed.
   */
  static playDarkPageAni(show: boolean, ms = 300, delay = 100): Promise<void> {
    const cover = UIMgr._MaskBox
    if (!cover) {
      console.warn('The stage has no dark cover yet')
      return Promise.resolve()
    }
    engine.timer.clearAll(cover)
    // It goes on from the darkness that is there.
    if (!cover.visible) {
      cover.alpha = show ? 0 : 1
      UIMgr.writeOnCover('')
    }
    cover.visible = true
    return new Promise((resolve) => {
      const end = () => {
        if (!show) cover.visible = false
        engine.timer.clearAll(cover)
      }
      engine.owners.onClear(cover, resolve)
      engine.tweens.to(cover, { alpha: show ? 1 : 0 }, ms, { delay, ease: Ease.sineInOut, complete: end })
      if (!show) engine.timer.once(ms + COVER_GRACE_MS, cover, end)
    })
  }

  static initPageCut(): void {
    UIMgr._CutA ??= makeCut('ui.ani.CutToBlackUI')
    UIMgr._CutB ??= makeCut('ui.ani.CutToB_aniUI')
  }

  /** Wipes the stage to black, where it stays; with false it wipes the black away again. */
  static playPageAni(closing: boolean): Promise<void> {
    const [shown, other] = closing ? [UIMgr._CutA, UIMgr._CutB] : [UIMgr._CutB, UIMgr._CutA]
    if (!shown || !other) {
      console.warn('The stage has no page cuts yet')
      return Promise.resolve()
    }
    shown.ani1.play(0, false)
    shown.visible = true
    other.visible = false
    return new Promise((resolve) => {
      shown.ani1.once('complete', shown, () => {
        if (!closing) shown.visible = false
        resolve()
      })
    })
  }

  /** Takes off what covers the stage, the dark after `delay` ms. */
  static uncover(delay?: number): void {
    if (UIMgr._CutA?.visible) void UIMgr.playPageAni(false)
    if (UIMgr._MaskBox?.visible) void UIMgr.playDarkPageAni(false, undefined, delay)
  }

  // ---- Tips

  static showTips(text: string, holdMs?: number): void {
    UIMgr._tipViews ??= makeTips()
    showTip(UIMgr._tipViews, text, 0, holdMs)
  }

  static showTipsDown(text: string, holdMs?: number): void {
    UIMgr._tipViews2 ??= makeTips()
    showTip(UIMgr._tipViews2, text, TIPS_DOWN, holdMs)
  }

  static hideTips(): void {
    for (const { zOrder, children } of engine.stage.children) {
      if (zOrder === TIP_ORDER) for (const tip of children) tip.visible = false
    }
  }

  // ---- Ads that go with the topmost screen

  static CheckIcon(): void {
    const top = UIMgr.topUI()
    if (!top || !platform.isAdBridgeChannel || !(PlayerData.instance.guideWinTimes > 0)) return
    platform.setBannerVisible(top.$uiConfig === ViewTable.ResLoadView)
  }

  static checkAndroidTapAD(): void {
    const top = UIMgr.topUI()
    if (!top || !platform.isCustomAdChannel) return
    const shown = AD_SLOTS.get(top.$uiConfig)
    for (const slot of [0, 1, 2]) platform.setCustomAdVisible(slot === shown, slot)
  }
}

/** A plain sheet over the whole stage, and a little beyond, that lets no taps through. */
function makeSheet(color: string): Box {
  const sheet = new Box()
  sheet.left = sheet.right = sheet.top = sheet.bottom = -10
  sheet.bgColor = color
  sheet.mouseEnabled = true
  return sheet
}

function makeCoverText(): Label {
  const text = new Label()
  return Object.assign(text, { centerX: 0, centerY: 250, fontSize: 28, color: '#efe6d2', alpha: 0.7 })
}

function makeCut(key: string): PageCut {
  const Cut = engine.classes.find<new () => PageCut>(key)
  if (!Cut) throw new Error(`No page cut is registered as "${key}"`)
  const cut = new Cut()
  const adapt = () => {
    cut.scaleX = Math.max(1, engine.stage.width / DESIGN_WIDTH)
  }
  engine.stage.on('resize', cut, adapt)
  adapt()
  cut.on('click', UIMgr, debugLog, ['A tap on a page cut'])
  cut.zOrder = COVER_ORDER
  cut.visible = false
  return engine.stage.addChild(cut)
}

function makeTips(): FloatTip[] {
  const row = engine.stage.addChild(new Box())
  row.width = TIPS_WIDTH
  row.centerX = 0
  row.centerY = -TIPS_RISE
  row.zOrder = TIP_ORDER
  return Array.from({ length: TIPS }, () => {
    const tip = row.addChild(new FloatTip())
    tip.x = TIPS_WIDTH / 2
    tip.visible = false
    return tip
  })
}

/** Covers the tips that stand there already. With all of them in use, the text is left out. */
function showTip(free: FloatTip[], text: string, y: number, holdMs?: number): void {
  const tip = free.pop()
  if (!tip) return
  // Brush strokes alone would let their texts shine through.
  for (const older of tip.parent?.children ?? []) if (older instanceof FloatTip) older.text = ''
  tip.parent?.addChild(tip)
  tip.text = text
  tip.y = y
  tip.visible = true
  tip.play(() => {
    tip.visible = false
    free.push(tip)
  }, holdMs)
}
