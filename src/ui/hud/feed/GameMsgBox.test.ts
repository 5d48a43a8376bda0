/*
 * Fills the feed past its three lines and checks that the oldest message disappears whole.
 */
import { expect, test } from 'vitest'
import { startHud } from '../../../../tests/hud'
import { PlayerBehaviorMsg } from '../../../entity/body/PlayerBehaviorMsg'
import { GameMsgBox } from './GameMsgBox'
import type { GameMsgItem } from './GameMsgItem'

test('what no longer fits into the feed goes as a whole: the end of a sentence would say something else', async () => {
  await startHud()
  const feed = new GameMsgBox()
  const say = (desc: string) => feed.addMsg(Object.assign(PlayerBehaviorMsg.create(), { desc }))
  const read = () =>
    (feed.panel.children as GameMsgItem[]).filter(({ shown }) => shown).map(({ desc_txt }) => desc_txt.text)
  // Thirty signs wrap into two lines. With '二' that makes three, which just fit; '三' makes four,
  // so both lines of the first message go.
  say('一'.repeat(30))
  say('二')
  expect(read().length).toBe(2)
  say('三')
  expect(read()).toEqual(['二', '三'])
})
