import { BTDataName } from '../../core/names/BTDataName'
import { setTarget } from '../../entity/memory/claims'
import type { GameClickStats } from '../../match/GameClickStats'
import type { GameViewMgr } from '../../ui/hud/GameViewMgr'
import type { MapMgr } from '../../world/MapMgr'
import type { BTDatabase } from './BTDatabase'
import { BTStatus } from './BTEnums'
import { MainRoleAction } from './MainRoleAction'

/** Who is struck lets go of whatever he works at, goes to or was about to do. */
export class HitInterruptAction extends MainRoleAction {
  private gameViewMgr!: GameViewMgr
  private mapMgr!: MapMgr
  private keyBoardInput!: GameClickStats

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.gameViewMgr = database.getDataByName(BTDataName.GameViewMgr)
    this.mapMgr = database.getDataByName(BTDataName.MapMgr)
    this.keyBoardInput = database.getDataByName(BTDataName.KeyBoradInput)
  }

  override enter(): void {
    const { database, entity } = this
    entity.sp.visible = true
    for (const slot of [BTDataName.TargetTreasure, BTDataName.TargetMahine, BTDataName.MonsterSoulSucking]) {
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
    if (this.isMainRole) this.freeControls()
  }

  override execute(): BTStatus {
    return BTStatus.Success
  }

  private freeControls(): void {
    this.keyBoardInput.click_SneakBtn = false
    this.gameViewMgr.setSneakImg(false)
    const { cameraScript } = this.mapMgr
    if (!cameraScript?.isOnlyCam) return
    this.mapMgr.resetCameraMaskAni()
    cameraScript.removeControl()
    cameraScript.resetCamera()
    cameraScript.addControl()
  }
}
