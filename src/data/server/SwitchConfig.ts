/*
 * Asks the back office for switches and, on Quire, for the pause between advertisements, and
 * writes the answers into GlobalSetting and GameMgr. init starts the requests without waiting for
 * them, so values already in place hold until a usable answer arrives. The gift request stands
 * apart and only logs what it brings.
 */
import { z } from 'zod'
import { GlobalSetting } from '../../core/GlobalSetting'
import { GameMgr } from '../../match/GameMgr'
import { platform } from '../channel/platform'
import { BgHttp } from './BgHttp'
import { officeUrl } from './serverTable'

const GIFT = 800

const switchAnswer = z.object({
  success: z.literal(true),
  switchList: z.array(z.object({ switchName: z.string(), switchStatus: z.unknown() })).default([]),
})

/** What the back office switches on and off while the game is out. Each start asks anew. */
export class SwitchConfig {
  static init(): void {
    if (!GlobalSetting.Host) return
    const { BackStageID: appid } = platform
    BgHttp.request(GlobalSetting.Host + officeUrl.switches, { appid }, SwitchConfig.switchBack)
    SwitchConfig.getInterval()
  }

  static readonly switchBack = (answer: unknown): void => {
    // An answer whose success is not true gives no data and changes nothing; a missing switchList
    // counts as an empty one.
    const { data } = switchAnswer.safeParse(answer)
    if (!data) return
    console.info('开关信息获取成功:', JSON.stringify(data.switchList))
    for (const { switchName, switchStatus } of data.switchList) {
      GlobalSetting.switchArr[switchName] = switchStatus
    }
  }

  /** The pause between two advertisements. */
  static getInterval(): void {
    if (!platform.isQuire) return
    BgHttp.request(GlobalSetting.Host + officeUrl.interval, {}, (answer) => {
      // Both 30 and the text 30 give 30. With 0, or a text that does not begin with a number, the
      // old pause stays.
      const seconds = Number.parseInt(String((answer as { interval?: unknown }).interval), 10)
      if (seconds > 0) GameMgr.instance.insertIntervalSec = seconds
      else console.info('The back office sets no pause between advertisements')
    })
  }

  static requestGift(): void {
    BgHttp.request(GlobalSetting.Host + officeUrl.gift, { giftid: GIFT }, (answer) => {
      const { rewwards } = answer as { rewwards?: unknown }
      if (rewwards) console.info(rewwards)
    })
  }
}
