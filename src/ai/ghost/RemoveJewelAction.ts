import type { Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { GameTip, News, Work } from '../../core/names/HudTexts'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { tellHumans } from '../../entity/memory/tellHumans'
import { takeJewelOut } from '../../entity/things/jewelInPedestal'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { GameMgr } from '../../match/GameMgr'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { MainRoleAction } from '../framework/MainRoleAction'
import { slotsCondition } from '../framework/SlotsCondition'
import { WalkAction } from '../moving/WalkAction'

/** So near to the pedestal a bot stops, and so near it still stands there. */
const REACH = 1.2
const HOLD = 2

const REMOVE_MS = 5000

const priceOfJewel = () => CfgMgr.instance.getGlobalCfg().evilKarmaConsumeByBreakSpell.value

/** The ghost is to take a jewel. Once the way out is open it is too late. */
export class RemoveJewelOrderCondition extends BTEntityPrecondition {
  override check(): boolean {
    return !GameMgr.instance.isEscapeState && this.read('RemoveJewel') !== null
  }
}

/** The same for a bot, which has decided so itself. */
export class DecideRemoveJewelCondition extends RemoveJewelOrderCondition {}

export const MachineNotReachedCondition = slotsCondition({ ArriveAtTargetMachine: false })

/** It can pay. Until then it does something else, wherever that takes it. */
export class CanPayJewelCondition extends BTEntityPrecondition {
  override check(): boolean {
    return this.entity.gameInfo.soakUpNum >= priceOfJewel()
  }
}

/** It stands before the pedestal. */
export class CanBreakSpellCondition extends BTEntityPrecondition {
  override check(): boolean {
    const machine = this.read('RemoveJewel')?.entity
    if (!machine || !this.read('ArriveAtTargetMachine')) return false
    return this.entity.sp.position.distanceTo(machine.checkPos) <= HOLD
  }
}

export class MoveToJewelMachineAction extends WalkAction {
  constructor(precondition: BTGuard) {
    super(precondition, { radius: REACH, retries: 3, passesDoors: true, rests: true })
  }

  protected override findTarget(out: Vector3): boolean {
    const machine = this.read('RemoveJewel')?.entity
    if (machine) out.set(...machine.enterPointCfg.position)
    return machine !== undefined
  }

  protected override onArrive(): void {
    this.write('ArriveAtTargetMachine', true)
  }

  protected override onLost(): void {
    this.write('RemoveJewel', null)
  }
}

/** The ghost takes a jewel out of a pedestal, which can then be lit again. The player pays when he begins. */
export class RemoveJewelAction extends MainRoleAction {
  override enter(): void {
    const { entity } = this
    const machine = this.read('RemoveJewel')?.entity
    if (!machine) return
    entity.stateSystem.AiPickPropRotationEuler(machine.checkPos)
    engine.timer.once(REMOVE_MS, this, () => this.finish(machine))
    if (!this.isMainRole) return
    GameMgr.instance.reducebadKarma(entity, -priceOfJewel())
    this.show(true)
  }

  override exit(): void {
    this.write('RemoveJewel', null)
    this.write('ArriveAtTargetMachine', false)
    if (this.isMainRole) this.show(false)
  }

  private finish(machine: MachineEntity): void {
    const { entity } = this
    const match = GameMgr.instance
    if (!this.isMainRole) match.reducebadKarma(entity, -priceOfJewel())
    takeJewelOut(machine)
    entity.gameInfo.removeinstallnum++
    tellHumans(machine)
    if (this.isMainRole) match.showGameTip(GameTip.JewelTaken)
    else match.announce(News.JewelTaken, match.elementChn[machine.elementType])
    this.write('RemoveJewel', null)
  }

  private show(begins: boolean): void {
    this.entity.stateSystem.isremoval = begins
    EventMgr.instance.event(begins ? EventName.RemoveRockControl : EventName.AddRockControl)
    GameMgr.instance.gameViewMgr.showBtnBox(!begins)
    if (begins) this.showProgress(Work.TakeJewel, REMOVE_MS)
    else this.hideProgress()
  }
}
