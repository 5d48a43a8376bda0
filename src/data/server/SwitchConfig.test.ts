/*
 * Runs the game headless against a faked request function and checks what becomes of the back
 * office's answers. Between the checks, run lets the given milliseconds pass, so that retries have
 * time to happen. The first test follows failures that are tried again, the second answers that
 * are final.
 */
import { expect, test, vi } from 'vitest'
import { GlobalSetting } from '../../core/GlobalSetting'
import { ChannelId } from '../../core/names/ChannelId'
import { type HttpRequest, HttpTimeout } from '../../engine/Host'
import { run } from '../../engine/node/startNode'
import { startHeadless } from '../../headless'
import { GameMgr } from '../../match/GameMgr'
import { HttpRequestUtil } from './HttpRequestUtil'

test('switches and the pause between advertisements come from the back office, as soon as it is reached', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {})
  const asked: string[] = []
  const request = async ({ url }: HttpRequest) => {
    asked.push(url)
    // The first request for switches and the first for the interval both fail, so each has to be
    // sent again.
    if (asked.length <= 2) throw new Error('offline')
    // The same name twice, off and then on: the later entry must win.
    const list = [
      { switchName: 'yxcp', switchStatus: false },
      { switchName: 'yxcp', switchStatus: true },
    ]
    return {
      status: 200,
      text: JSON.stringify(
        url.includes('switches') ? { success: true, switchList: list } : { interval: '30' },
      ),
    }
  }
  const settings = { Host: 'https://office.test/' }
  startHeadless({ request, settings, channel: { platType: ChannelId.Quire, BackStageID: '10000001' } })
  await run(1000)
  expect(asked).toEqual(['https://office.test/switches?appid=10000001', 'https://office.test/interval'])
  expect(GlobalSetting.getSwitch('yxcp')).toBe(false)
  await run(10_000)
  expect([GlobalSetting.getSwitch('yxcp'), GameMgr.instance.insertIntervalSec]).toEqual([true, 30])
  await run(30_000)
  // Two failures and two answers make four; half a minute later nothing more has been asked.
  expect(asked.length).toBe(4)
  vi.restoreAllMocks()
})

test('who is not answered in time, or with nonsense, goes without', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {})
  const answers = [
    () => Promise.reject(new HttpTimeout()),
    async () => ({ status: 200, text: '<html>' }),
    async () => ({ status: 200, text: '{"success":false}' }),
  ]
  for (const answer of answers) {
    const request = vi.fn(answer)
    startHeadless({ request, settings: { Host: 'https://office.test/' } })
    await run(20_000)
    // One call for each start: a timeout or an unusable answer is not tried again, and no switch
    // is set.
    expect([request.mock.calls.length, GlobalSetting.switchArr]).toEqual([1, {}])
  }
  const answered = vi.fn()
  startHeadless({ request: () => Promise.reject(new Error('offline')) })
  HttpRequestUtil.requestBGSystemUrl('https://office.test/gift', { giftid: 800 }, answered)
  await run(20_000)
  expect(answered.mock.calls).toEqual([['Error: offline']])
  vi.restoreAllMocks()
})
