import { engine } from '../../engine/engine'
import type { LoadItem } from '../../engine/Loader'
import { Notice } from './Notice'

/** More names would not fit. */
const MOST_NAMED = 4

/**
 * Loads what the game cannot go on without. Files that cannot be had are named to the player, who has them
 * tried again. With a caption for another way he may also go without them: then the answer is false.
 */
export async function loadOrAsk(
  items: readonly LoadItem[],
  progress?: (share: number) => void,
  otherWay = '',
): Promise<boolean> {
  while (!(await engine.loader.load(items, progress))) {
    const missing = items.filter(({ url }) => !engine.loader.getRes(url)).map(({ url }) => url)
    if (!(await askToRetry(listOf(missing), otherWay))) return false
  }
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

/** Says what is missing. False when the player goes the other way instead. */
export function askToRetry(missing: string, otherWay = ''): Promise<boolean> {
  return new Promise((resolve) => {
    const answer = (again: boolean) => {
      notice.destroy()
      resolve(again)
    }
    const notice = Notice.show(`以下内容没能载入，请检查网络：\n${missing}`, '重试', () => answer(true))
    if (otherWay) notice.offer(otherWay, () => answer(false))
  })
}

function listOf(urls: readonly string[]): string {
  const names = urls.slice(0, MOST_NAMED)
  if (urls.length > names.length) names.push(`…… 共 ${urls.length} 个文件`)
  return names.join('\n')
}
