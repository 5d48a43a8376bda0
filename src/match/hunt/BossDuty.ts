import { Vector3 } from 'three'
import { POSSESSION_COST } from '../../ai/ghost/possession'
import { GlobalSetting } from '../../core/GlobalSetting'
import { SkillId } from '../../core/names/Ids'
import { GhostStage } from '../../core/names/MatchEnums'
import { RangeDetect } from '../../core/space/RangeDetect'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { forward } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'
import { KeyMgr } from '../keys/KeyMgr'

/** Half the sector in which a human feels the boss, unless his skill says more. */
const REPEL_ANGLE = 30
const REPEL_HEIGHT = 0.25

const axis = new Vector3()

/** Looks after a boss that a bot plays: when humans see it, and whom it may drain and possess. Each tick. */
export class BossDuty {
  private readonly fade = {}
  private isFading = false

  constructor(
    private readonly boss: RoleEntity,
    /** Told in each tick in which humans can see it. */
    private readonly onSeen: () => void,
  ) {
    engine.owners.adopt(GameMgr.instance.match, this.fade)
  }

  update(): void {
    this.updateExposure()
    letBotsRepel(this.boss, this.boss.sp.visible)
    speedUp(this.boss, this.boss.sp.visible)
    this.chooseDrain()
    this.choosePossession()
  }

  // ---- Whether it is seen

  private updateExposure(): void {
    const match = GameMgr.instance
    const { boss } = this
    const { sp, stateSystem } = boss
    match.ghostBossHowTime -= engine.timer.delta
    if (boss.isPhase !== GhostStage.Wraith || boss.isEvolve || GlobalSetting.debug_panel) {
      this.endFade()
      sp.visible = stateSystem.isExposed = true
    } else if (match.isEscapeState) this.endFade()
    else if (stateSystem.isFaker || stateSystem.isStartFaker) return
    // It shows itself as long as it leaps at somebody.
    else if (boss.bttree.database.getDataByName('otherSkill')?.skillCfg.id === SkillId.SneakAttack)
      this.endFade()
    else if (isSpotted(boss)) {
      this.endFade()
      boss.resetVisibility()
      boss.bttree.database.setData('PossessEntity', null)
      sp.visible = true
      stateSystem.isExposed = false
    } else if (!sp.visible) stateSystem.isExposed = false
    else if (!this.isFading && !(match.ghostBossHowTime > 0)) this.startFade()
    if (sp.visible) this.onSeen()
  }

  private startFade(): void {
    const ms = CfgMgr.instance.getGlobalCfg().betrayDisplaceTime.value * 1000
    GameMgr.instance.ghostBossHowTime = ms
    this.isFading = true
    this.boss.tweenVisibility(ms)
    engine.timer.once(ms, this.fade, () => {
      this.isFading = false
      this.boss.sp.visible = this.boss.stateSystem.isExposed = false
    })
  }

  /** It stays in sight. */
  endFade(): void {
    this.isFading = false
    engine.owners.clear(this.fade)
  }

  // ---- What it may do to humans

  /** The first in reach, not the nearest. */
  private chooseDrain(): void {
    const { bttree, isEvolve, isPhase, roleData, skillSystem, sp, stateSystem } = this.boss
    const { database } = bttree
    if (isPhase !== GhostStage.Ghosts || isEvolve) return
    if (stateSystem.isRepelled) database.fill({ MonsterSoulSucking: null, SoulkSkill: null })
    else if (!database.getDataByName('MonsterSoulSucking')) {
      const reach = CfgMgr.instance.getGlobalCfg().appearDistance_absorb.value
      const target = GameMgr.instance.playerCampEntitys.find(
        (human) => human.stateSystem.canBeAttack() && human.sp.position.distanceTo(sp.position) <= reach,
      )
      const { skillID } = roleData.skinCfg
      if (!target || !skillSystem.canPlayOtherSkillByKey(skillID)) return
      const SoulkSkill = skillSystem.getOtherSkillByKey(skillID) ?? null
      database.fill({ SelSkill: null, MonsterSoulSucking: target, SoulkSkill })
    }
  }

  private choosePossession(): void {
    const { bttree, gameInfo, isEvolve, isPhase } = this.boss
    if (isPhase === GhostStage.Wraith || isEvolve || gameInfo.soakUpNum < POSSESSION_COST) return
    if (bttree.database.getDataByName('ChangeRole')) return
    const target = GameMgr.instance.playerCampEntitys.find(({ stateSystem }) => stateSystem.isFall)
    if (target) bttree.database.setData('ChangeRole', target)
  }
}

/** The ripple of a human who stands reaches it, or it is lit. */
export function isSpotted({ betrayExempt, sp, stateSystem }: RoleEntity): boolean {
  if (stateSystem.isConcealed || betrayExempt) return false
  if (stateSystem.isbeLight) return true
  return GameMgr.instance.playerCampEntitys.some((human) => {
    if (!human.stateSystem.canBeAttack()) return false
    const { position } = KeyMgr.instance.getModel(human._index) ?? human.sp
    return position.distanceTo(sp.position) <= (KeyMgr.instance.getDistanceBetray(human._index) ?? 0)
  })
}

/** Bots drive away a ghost that they see in front of them, and always the one that drains them. */
export function letBotsRepel({ sp }: RoleEntity, isSeen: boolean): void {
  if (!isSeen) return
  for (const { bttree, skillSystem, sp: human, stateSystem } of GameMgr.instance.roleAIEntitys) {
    const skill = skillSystem.repelledSkillData
    const { database } = bttree
    if (!skill || !skillSystem.canPlayRepelledSkill() || stateSystem.hasLeft || stateSystem.isFall) continue
    if (database.getDataByName('RepelledSkill')) continue
    const { advanceTiggerDistance, preTriggerAngle, tiggerAnchorExcursionZ, tiggerDistance } = skill.skillCfg
    if (human.position.distanceTo(sp.position) >= advanceTiggerDistance) continue
    if (Math.abs(human.position.y - sp.position.y) >= REPEL_HEIGHT) continue
    const isAhead = RangeDetect.sectorRangeDectect(
      forward(human, axis),
      human.position,
      sp.position,
      tiggerDistance,
      preTriggerAngle || REPEL_ANGLE,
      tiggerAnchorExcursionZ,
    )
    if (stateSystem.isAbsorb || (isAhead && !database.getDataByName('nomordisperse'))) {
      database.setData('RepelledSkill', skill.clone())
    }
  }
}

/** A wraith that is seen runs faster. */
export function speedUp(boss: RoleEntity, isSeen: boolean): void {
  if (!isSeen || boss.isPhase !== GhostStage.Wraith) return
  const [pattern] = boss.skillSystem.SpeedRealease?.buffCfgs ?? []
  if (!pattern || boss.attrSystem.hasBuff(pattern.cfg.id)) return
  const buff = pattern.clone()
  buff.targetEntity = boss
  boss.attrSystem.addBuff(buff)
}
