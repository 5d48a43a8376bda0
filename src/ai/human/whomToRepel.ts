import { Vector3 } from 'three'
import { RangeDetect } from '../../core/space/RangeDetect'
import { forward } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'

/** Half the sector in which a human feels the boss, unless his skill says more. */
const REPEL_ANGLE = 30
const REPEL_HEIGHT = 0.25

const axis = new Vector3()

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
