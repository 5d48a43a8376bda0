import { setTarget } from '../../entity/memory/claims'
import { GameMgr } from '../../match/GameMgr'
import { BTStatus } from './BTEnums'
import { MainRoleAction } from './MainRoleAction'

/** Who is struck lets go of whatever he works at, goes to or was about to do. */
export class HitInterruptAction extends MainRoleAction {
  override enter(): void {
    const { database, entity } = this
    entity.sp.visible = true
    for (const slot of ['TargetTreasure', 'TargetMahine', 'MonsterSoulSucking'] as const) {
      setTarget(entity, slot, null)
    }
    database.fill({
      ArriveAtTargetHidePoint: false,
      ArriveAtTargetTreasure: false,
      ArriveAtTargetMachine: false,
      ArriveAtTargetPortal: false,
      TargetHidePoint: null,
      PickProp: null,
      IsOpenDetective: false,
      IsExitDetective: true,
      SelSkill: null,
      nomordisperse: null,
      RepelledSkill: null,
      SoulkSkill: null,
    })
    if (!this.isMainRole) return
    // The blow carries him away from whom he was told to treat. A bot still goes to who calls it.
    setTarget(entity, 'TreatTarget', null)
    this.freeControls()
  }

  override execute(): BTStatus {
    return BTStatus.Success
  }

  private freeControls(): void {
    const { keyBoardInput, gameViewMgr, mapMgr } = GameMgr.instance
    keyBoardInput.click_SneakBtn = false
    gameViewMgr.setSneakImg(false)
    const { cameraScript } = mapMgr
    if (!cameraScript?.isOnlyCam) return
    mapMgr.resetCameraMaskAni()
    cameraScript.removeControl()
    cameraScript.resetCamera()
    cameraScript.addControl()
  }
}
