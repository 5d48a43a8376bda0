/*
 * Looks each tick at the player's own state and at the targets of the bosses, and passes the
 * result to the HUD. `gameViewMgr` and `roleEntity` have to be set before the first update, which
 * uses both unchecked.
 */
import { EntityType } from '../../core/names/MatchEnums'
import type { GameViewMgr } from '../../ui/hud/GameViewMgr'
import type { RoleEntity } from '../role/RoleEntity'
import { WorldSystem } from './WorldSystem'

/** Tells the player, as a human, whether the boss is after somebody, and when no prop can be used. */
export class HudAlertSystem extends WorldSystem {
  gameViewMgr!: GameViewMgr
  /** The player's. */
  roleEntity!: RoleEntity
  monsterCampEntitys: readonly RoleEntity[] = []
  playerCampEntitys: readonly RoleEntity[] = []

  override update(): void {
    this.checkPropBtnLock()
    this.checkHunt()
  }

  checkPropBtnLock(): void {
    const { stateSystem: state } = this.roleEntity
    this.gameViewMgr.showPropBtnAllMask(
      state.canBreakSkillBehavior() ||
        state.isDead ||
        state.isbeBuffCon ||
        state.isFall ||
        state.isAbsorb ||
        state.beAttackMove ||
        state.isExorcising ||
        state.isLightMachine ||
        state.isControlDoors,
    )
  }

  /**
   * The player outranks other victims: once a boss is found after him, the rest are skipped. A
   * boss without a target leaves an earlier find as it is. The red effect is thus switched on for
   * the player alone, and off when nobody is hunted.
   */
  private checkHunt(): void {
    let hunted: RoleEntity | null = null
    for (const ghost of this.monsterCampEntitys) {
      if (ghost.roleData.type !== EntityType.Boss || hunted === this.roleEntity) continue
      hunted = ghost.hatredSystem.target ?? hunted
    }
    if (hunted && hunted !== this.roleEntity) this.gameViewMgr.showWarnScreenEffect()
    else this.gameViewMgr.showRedScreenEffect(hunted !== null)
  }
}
