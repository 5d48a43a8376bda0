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
  protected override readonly repelMs = REPEL_MS

  override bind(): void {
    super.bind()
    const { gameViewMgr: hud } = GameMgr.instance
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

  private onRepelled(): void {
    const { gameViewMgr, isEscapeState } = GameMgr.instance
    if (isEscapeState) gameViewMgr.setTipsLimitTime(true, '它被你逼退了！', REPELLED_TIP_MS)
  }

  /** Each tick. */
  update(): void {
    if (this.isReady && this.isGhostInReach) this.onDetectivesBtn()
  }

  /** He has not done it yet, and can. */
  get canRepel(): boolean {
    return !this.isReady && this.player.skillSystem.canPlayRepelledSkill()
  }

  /** He has driven it off, so many ms ago or more. */
  hasRepelled(ms: number): boolean {
    const { repelledCd } = this.player.skillSystem
    return !repelledCd.isReady && repelledCd.left <= REPEL_MS - ms
  }

  /** For another try. */
  reset(): void {
    this.isReady = false
    const { gameViewMgr: hud, keyBoardInput } = GameMgr.instance
    keyBoardInput.click_SneakBtn = false
    hud.setSneakImg(false)
    this.player.skillSystem.repelledCd.stop()
  }

  private get isGhostInReach(): boolean {
    const [ghost] = GameMgr.instance.bossMonsterEntitys
    return ghost !== undefined && ghost.sp.position.distanceTo(this.player.sp.position) <= REPEL_REACH
  }
}
