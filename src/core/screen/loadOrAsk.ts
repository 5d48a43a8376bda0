import { engine } from '../../engine/engine'
import type { LoadItem } from '../../engine/Loader'
import { Notice } from './Notice'

/** Also for a file that is gone because the game was renewed meanwhile. */
const MISSING = '有些内容没能载入，请检查网络。\n试了几次还是不行，就重新打开游戏。'

/**
 * Loads what the game cannot go on without. The player hears of files that cannot be had, and has them tried
 * again. With a caption for another way he may also go without them: then the answer is false.
 */
export async function loadOrAsk(
  items: readonly LoadItem[],
  progress?: (share: number) => void,
  otherWay = '',
): Promise<boolean> {
  while (!(await engine.loader.load(items, progress))) if (!(await askToRetry(otherWay))) return false
  return true
}

/** Takes a step without which nothing comes next. When it fails, the player may begin anew. */
export async function goOnOrAsk(owner: object, step: () => unknown): Promise<void> {
  try {
    await step()
  } catch (error) {
    engine.host.reportError(error, owner)
    Notice.show('出了点问题，游戏没能继续', '再试一次', () => engine.host.restart())
  }
}

/** Says that something is missing. False when the player goes the other way instead. */
export function askToRetry(otherWay = ''): Promise<boolean> {
  return new Promise((resolve) => {
    const answer = (again: boolean) => {
      notice.destroy()
      resolve(again)
    }
    const notice = Notice.show(MISSING, '重试', () => answer(true))
    if (otherWay) notice.offer(otherWay, () => answer(false))
  })
}
