import { engine } from '../../engine/engine'
import { GameMgr } from '../GameMgr'
import { HandButtons } from '../setup/HandButtons'

/** From so far the ghost runs into the repel before it has him. */
const REPEL_REACH = 4.5
const REPEL_MS = 5000
const READY_TIP_MS = 3000
const REPELLED_TIP_MS = 2000

/** The buttons of the first match forgive who taps too early. */
export class GuideButtons extends HandButtons {
  /** He repels the ghost as soon as it is near. */
  isReady = false
  repelledAt = Number.NEGATIVE_INFINITY

  override bind(): void {
    super.bind()
    const { gameViewMgr: hud } = GameMgr.instance
    hud.setDetectivesBtnClick(() => this.onDetectivesBtn(), REPEL_MS)
    hud.showDetectivesBtn(true)
    hud.showSneakBox(true)
  }

  /** He stands at the soul already. */
  override onCheckBtn(): void {
    super.onCheckBtn()
    const { database } = this.player.bttree
    if (database.getDataByName('TargetTreasure')) database.setData('ArriveAtTargetTreasure', true)
  }

  override onDetectivesBtn(): boolean {
    const { gameViewMgr, isEscapeState } = GameMgr.instance
    this.isReady = isEscapeState && !this.isGhostInReach
    if (this.isReady) gameViewMgr.setTipsLimitTime(true, '稳住，等它扑过来', READY_TIP_MS)
    else if (super.onDetectivesBtn()) this.onRepelled()
    else return false
    return !this.isReady
  }

  /** The ghost comes from behind: who runs does not see it go. */
  private onRepelled(): void {
    const { gameViewMgr, isEscapeState } = GameMgr.instance
    this.repelledAt = engine.timer.now
    if (isEscapeState) gameViewMgr.setTipsLimitTime(true, '它被你逼退了，快跑', REPELLED_TIP_MS)
  }

  /** Each tick. */
  update(): void {
    if (!this.isReady || !this.isGhostInReach) return
    const { view } = GameMgr.instance.gameViewMgr
    if (this.onDetectivesBtn()) view.detectives_btn.startCoolTime()
  }

  /** He has not done it yet, and can. */
  get canRepel(): boolean {
    return !this.isReady && !this.hasRepelled
  }

  get hasRepelled(): boolean {
    return engine.timer.now - this.repelledAt < REPEL_MS
  }

  /** For another try. */
  reset(): void {
    this.isReady = false
    this.repelledAt = Number.NEGATIVE_INFINITY
    const { gameViewMgr: hud, keyBoardInput } = GameMgr.instance
    keyBoardInput.click_SneakBtn = false
    hud.setSneakImg(false)
    hud.view.detectives_btn.clearCoolTime()
  }

  private get isGhostInReach(): boolean {
    const [ghost] = GameMgr.instance.bossMonsterEntitys
    return ghost !== undefined && ghost.sp.position.distanceTo(this.player.sp.position) <= REPEL_REACH
  }
}
