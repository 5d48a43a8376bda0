import { engine } from '../../engine/engine'
import type { LoadItem } from '../../engine/Loader'
import { Notice } from './Notice'

/** More names would not fit. */
const MOST_NAMED = 4

/**
 * Loads what the game cannot go on without. Files that cannot be had are named to the player, who has them
 * tried again; it settles when all are there.
 */
export async function loadOrAsk(
  items: readonly LoadItem[],
  progress?: (share: number) => void,
): Promise<void> {
  while (!(await engine.loader.load(items, progress))) {
    await askToRetry(items.filter(({ url }) => !engine.loader.getRes(url)).map(({ url }) => url))
  }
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

function askToRetry(missing: readonly string[]): Promise<void> {
  const names = missing.slice(0, MOST_NAMED)
  if (missing.length > names.length) names.push(`…… 共 ${missing.length} 个文件`)
  return new Promise((resolve) => {
    const notice = Notice.show(`以下内容没能载入，请检查网络：\n${names.join('\n')}`, '重试', () => {
      notice.destroy()
      resolve()
    })
  })
}
