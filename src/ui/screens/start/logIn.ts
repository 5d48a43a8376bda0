import { GlobalSetting } from '../../../core/GlobalSetting'
import { Notice } from '../../../core/screen/Notice'
import { ServerApi } from '../../../data/server/ServerApi'
import { engine } from '../../../engine/engine'

const TEXT =
  '从现在起，等级、银元、皮肤等进度也会存到我们的服务器，和这台设备的随机编号放在一起。别的什么都不上传，细节写在协议里。'

/** Where players log in, their progress is kept there too. Before the first time they are told. */
export function logIn(): void {
  if (!ServerApi.logsIn) return
  const { storage } = engine.host
  const key = `${GlobalSetting.uniStorageHead}_serverTold`
  if (storage.get(key)) {
    ServerApi.initServerLogin()
    return
  }
  const notice = Notice.show(TEXT, '知道了', () => {
    notice.destroy()
    storage.set(key, '1')
    ServerApi.initServerLogin()
  })
}
