import { PatternType } from '../../../core/names/MatchEnums'
import type { HuntRules } from '../HuntRules'
import { MatchPattern } from '../MatchPattern'
import { makeHiderRoster } from '../roster'

/** The player is one of the humans. */
export class HiderPattern extends MatchPattern {
  readonly type = PatternType.HiderIII
  readonly patternCfgId = 1

  protected readonly rules: HuntRules = {
    smallGhosts: 1,
    isFirstMatch: ({ guideWinTimes, isplayHideFirst }) => guideWinTimes >= 3 && !isplayHideFirst,
    hasFixedFirstSouls: true,
    opensDoors: true,
    showsNewSouls: false,
    showsPedestals: true,
    kindling: [1500, 600],
    botWays: 'patrolPointSmallKey',
  }

  override initRoleMsg(): void {
    makeHiderRoster(this.patternCfg, this.rules.smallGhosts)
  }

  protected override playOpening(): void {
    const { mapMgr, roleEntity } = this.gameMgr
    const { cameraScript, curMap } = mapMgr
    const [yaw = 0, pitch = 0] = curMap.sceneCfg.roleInitCameraRtParam
    if (roleEntity) cameraScript.followRole(roleEntity.sp)
    cameraScript.setCameraAngles(yaw, pitch)
    curMap.playHiderOpening(this)
  }

  override holdControls(): void {
    this.stopCheckObj()
    this.removeRockerControl()
    this.removeCameraControl()
  }

  override returnControls(): void {
    this.startCheckObj()
    this.addRockerControl()
    this.addCameraControl()
  }
}
