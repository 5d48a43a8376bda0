import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { engine } from '../../../engine/engine'
import { privacyDetailViewLayout } from '../../layouts/privacyDetailViewLayout'
import { privacyPolicy, privacyPolicyRest, userAgreement } from './agreements'

/** The rest of the policy is long, and nobody reads that far before it is there. */
const REST_MS = 3500

/** Shows the user agreement for the data `{ type: 1 }`, else the privacy policy. */
export class PrivacyDetailView extends screen(privacyDetailViewLayout) {
  override onAwake(): void {
    if ((this.dataSource as { type?: number } | undefined)?.type === 1) this.lab_text.text = userAgreement()
    else this.showPrivacyText()
    this.regClick(this.btn_close, () => {
      UIMgr.showTips('关闭默认代表您同意了我们的协议！')
      this.close()
    })
    this.regClick(this.ty_button_1, this.close)
    this.regClick(this.ty_button_2, () => UIMgr.showTips('不着急，读明白了再点同意'))
  }

  private showPrivacyText(): void {
    this.lab_text.text = privacyPolicy()
    engine.timer.once(REST_MS, this, () => {
      this.lab_text.text += privacyPolicyRest()
    })
  }

  private close(): void {
    UIMgr.closeUI(ViewTable.PrivacyView2)
  }
}
