/*
 * Buffs that switch something on for a role, mostly flags of its state system, and switch it off
 * again in exit(). Other code reads those flags; the buffs themselves move nobody. Most set their
 * flag once in enter(), while the one that pins ghosts looks around again on each update. Some
 * spare the player's role when isUntouchable() says so.
 */
import { SourceMat, TintColorMat } from '../../core/MatCache'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { TICK_MS } from '../../engine/GameTimer'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { BuffData, isUntouchable } from './BuffData'

/** A shield. It has no end but its last blow. */
export class BuffData4005001 extends BuffData {
  override enter(): void {
    super.enter()
    this.targetEntity.attrSystem.setShieldvalue(Number(this.effectOf(0).effectValue2))
  }

  /**
   * The duration in the row does not count here, so the shield stays until someone else removes
   * the buff.
   */
  override isExpired(): boolean {
    return false
  }
}

/** Ghosts who come near cannot move. */
export class BuffData4006001 extends BuffData {
  /**
   * The ghosts that this very buff holds. The flag on the ghost is shared with other buffs, so it
   * cannot tell who set it.
   */
  private readonly pinned = new Set<RoleEntity>()

  override update(): void {
    super.update()
    const { position } = this.targetEntity.sp
    const radius = this.valueOf(0)
    for (const ghost of GameMgr.instance.monsterCampEntitys) {
      if (ghost.sp.position.distanceTo(position) > radius) this.free(ghost)
      else {
        this.pinned.add(ghost)
        // Set again on each tick, also for ghosts already held: if another buff of this kind lets
        // go and clears the flag, the next update here restores it.
        ghost.stateSystem.isPinned = true
      }
    }
  }

  override exit(): void {
    super.exit()
    // free() deletes from the set while it is walked, which a Set allows.
    for (const ghost of this.pinned) this.free(ghost)
  }

  /** Another one may hold it too. */
  private free(ghost: RoleEntity): void {
    // delete() is true only for a ghost held by this buff, so one that is far from here but pinned
    // by another keeps its flag.
    if (this.pinned.delete(ghost)) ghost.stateSystem.isPinned = false
  }
}

/** The ghost must get away from who gave it this. */
export class ForcedChangeBuff extends BuffData {
  override enter(): void {
    super.enter()
    this.control(true)
  }

  override exit(): void {
    super.exit()
    this.control(false)
  }

  /**
   * The flag and the slot change together, so the tree finds the giver in OtherController just as
   * long as Forcedchange is on.
   */
  private control(on: boolean): void {
    const { bttree, stateSystem } = this.targetEntity
    stateSystem.Forcedchange = on
    bttree.database.setData('OtherController', on ? this.originEntity : null)
  }
}

/** The role glows for everybody. */
export class BuffData4007001 extends BuffData {
  override enter(): void {
    super.enter()
    if (!isUntouchable(this.targetEntity)) this.targetEntity.changeMat(TintColorMat)
  }

  override exit(): void {
    super.exit()
    // Done without asking isUntouchable(), so the material goes back even if that answer has
    // changed since enter().
    this.targetEntity.changeMat(SourceMat)
  }
}

/** Finds lone souls around the role. */
export class BuffData4009001 extends BuffData {
  override enter(): void {
    super.enter()
    if (isUntouchable(this.targetEntity)) return
    const { stateSystem } = this.targetEntity
    stateSystem.isuseSkillDetective = true
    // The duration is in ticks, this time in milliseconds.
    stateSystem.detectiveTime = this.durationTime * TICK_MS
  }

  override update(): void {
    super.update()
    const { tiggerDistance } = CfgMgr.instance.getSkillById(this.cfg.belongsToSkillID)
    GameMgr.instance.mapMgr.skillDect(this.targetEntity, tiggerDistance)
  }

  override exit(): void {
    super.exit()
    this.targetEntity.stateSystem.isuseSkillDetective = false
  }
}

/** The role is slow and uses no skill. */
export class ModelSwapBuff extends BuffData {
  override enter(): void {
    super.enter()
    if (isUntouchable(this.targetEntity)) return
    this.disarm(true)
    this.targetEntity.beConSpeed = Number(this.effectOf(0).effectValue2)
  }

  override exit(): void {
    super.exit()
    this.disarm(false)
  }

  /**
   * Sets two flags as one, so that they cannot come apart between enter() and exit().
   */
  private disarm(on: boolean): void {
    const { stateSystem } = this.targetEntity
    stateSystem.isbeBuffCon = stateSystem.ishasChangSpBuff = on
  }
}
