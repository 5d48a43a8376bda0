import { loadOrAsk } from '../core/screen/loadOrAsk'
import type { UIBaseView } from '../core/screen/UIBaseView'
import { UIMgr } from '../core/screen/UIMgr'
import type { ViewEntry } from '../core/screen/ViewTable'
import { engine } from '../engine/engine'
import { picturesOf } from './picturesOf'

/** Length of a fade and the time before it, in ms. */
type Fade = readonly [ms: number, delay: number]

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
  if (!isBuilt(to)) return
  // Whoever closes it: the stage does not stay dark.
  engine.owners.onClear(from, () => void UIMgr.playDarkPageAni(false, ...uncover))
  engine.timer.sequence(from, async () => {
    const needed = picturesOf(to)
    const loaded = loadOrAsk(needed)
    await engine.timer.when(UIMgr.playDarkPageAni(true, ...cover), from)
    await engine.timer.when(loaded, from)
    const old = from.$uiConfig
    if (old) UIMgr.closeUI(old)
    between?.()
    UIMgr.openUI(to, data)
    const kept = new Set(needed.map(({ url }) => url))
    for (const { url, type } of old ? picturesOf(old) : []) {
      if (type === 'image' && !kept.has(url)) engine.loader.clearRes(url)
    }
  })
}

/** Tells the player where the way leads to a screen that does not exist yet. */
export function isBuilt(entry: ViewEntry): boolean {
  if (engine.classes.find(entry.class)) return true
  UIMgr.showTips('前面的路还没有点灯，改日再来')
  return false
}
