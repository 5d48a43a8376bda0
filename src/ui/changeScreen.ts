import { loadOrAsk } from '../core/screen/loadOrAsk'
import { Notice } from '../core/screen/Notice'
import type { UIBaseView } from '../core/screen/UIBaseView'
import { UIMgr } from '../core/screen/UIMgr'
import { type ViewEntry, ViewTable } from '../core/screen/ViewTable'
import { engine } from '../engine/engine'
import { picturesOf } from './picturesOf'

/** The way out of whatever cannot be loaded. */
export const TO_TITLE = '回标题'

/** Length of a fade and the time before it, in ms. */
type Fade = readonly [ms: number, delay: number]

/** Who waits on the dark stage for longer than this reads how far it is. */
const TELL_MS = 500

interface Change {
  /** The next screen's `dataSource`. */
  data?: unknown
  cover: Fade
  uncover: Fade
  /** What happens while the stage is dark, before the next screen opens. */
  between?: () => void
}

/**
 * Closes a screen and opens the next one while the stage is dark. It stays dark until the next screen has its
 * pictures; large ones of the closed screen are given up.
 */
export function changeScreen(
  from: UIBaseView,
  to: ViewEntry,
  { data, cover, uncover, between }: Change,
): void {
  // Whoever closes it: the stage does not stay dark.
  engine.owners.onClear(from, () => void UIMgr.playDarkPageAni(false, ...uncover))
  engine.timer.sequence(from, async () => {
    let done = 0
    const loaded = loadPictures(to, (share) => {
      done = share
    })
    await engine.timer.when(UIMgr.playDarkPageAni(true, ...cover), from)
    engine.timer.loop(TELL_MS, from, () => {
      const isAsked = engine.stage.children.some((node) => node instanceof Notice)
      UIMgr.writeOnCover(isAsked ? '' : `正在载入，请稍候 ${Math.round(100 * done)}%`)
    })
    const next = await engine.timer.when(loaded, from)
    // They spoke of the old screen.
    UIMgr.hideTips()
    const old = from.$uiConfig
    if (old) UIMgr.closeUI(old)
    between?.()
    UIMgr.openUI(next, next === to ? data : undefined)
    const kept = new Set(picturesOf(next).map(({ url }) => url))
    for (const { url, type } of old ? picturesOf(old) : []) {
      if (type === 'image' && !kept.has(url)) engine.loader.clearRes(url)
    }
  })
}

/** Answers the screen that can be opened: the title, when the player gives up on another one. */
async function loadPictures(to: ViewEntry, progress: (share: number) => void): Promise<ViewEntry> {
  const isTitle = to === ViewTable.EnterView
  const isThere = await loadOrAsk(picturesOf(to), progress, isTitle ? '' : TO_TITLE)
  return isThere ? to : loadPictures(ViewTable.EnterView, progress)
}
