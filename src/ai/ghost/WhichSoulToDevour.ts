import { priceOfNextForm } from '../../combat/priceOfNextForm'
import { distanceSquared, nearest } from '../../core/space/nearest'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { setTarget } from '../../entity/memory/claims'
import type { MState } from '../../entity/memory/MState'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { SelectState } from '../../entity/things/MapObjectState'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { BTChoice } from '../framework/BTChoice'
import { slotsCondition } from '../framework/SlotsCondition'

const PICK_MS = 1000
/** So near to a human who wants the same soul, a bot leaves it to him. */
const RIVAL = 5

/** A bot boss that is nearly beaten looks once a second whether it can devour the nearest soul. */
export class WhichSoulToDevour extends BTChoice {
  private pickAt = 0

  protected override choose(): void {
    const chosen = this.read('TargetTreasure')
    if (chosen && !this.hasRival(chosen)) return
    if (chosen) setTarget(this.entity, 'TargetTreasure', null)
    if (engine.timer.now < this.pickAt || !isNearlyBeaten(this.entity)) return
    this.pickAt = engine.timer.now + PICK_MS
    const soul = getNearestTreasureEntity(this.entity)
    if (soul && this.mayHave(soul)) setTarget(this.entity, 'TargetTreasure', soul)
  }

  private hasRival(soul: TreasureBoxView): boolean {
    return this.read('PlayerCampEntitys').some(
      ({ bttree, sp }) =>
        bttree.database.getDataByName('TargetTreasure') === soul &&
        this.entity.sp.position.distanceTo(sp.position) <= RIVAL,
    )
  }

  private mayHave(soul: TreasureBoxView): boolean {
    const { record } = soul
    const isFree = record.state === SelectState.CanSelect || record.state === SelectState.NotDetected
    const isHungry = this.entity.gameInfo.soakUpNum < priceOfNextForm(this.entity)
    return isFree && isHungry && !record.hasControls() && soul.testInNav()
  }
}

/** A boss goes for a soul then, whoever sees it: humans can stop it. */
export function isNearlyBeaten({ attrSystem }: RoleEntity): boolean {
  return !attrSystem.needAddHp(CfgMgr.instance.getGlobalCfg().chooseExorciseFirstBelowHealth.value)
}

/** Of all souls, wherever they are. */
export function getNearestTreasureEntity({ memorySystem, sp }: RoleEntity): TreasureBoxView | null {
  const { randompoint: souls } = memorySystem
  const index = nearest([...souls.keys()], (i) =>
    distanceSquared(sp.position, (souls[i] as MState<TreasureBoxView>).entity.enterPointCfg.position),
  )
  return souls[index]?.entity ?? null
}

export const ChooseTreasureCondition = slotsCondition({ TargetTreasure: true })
