import { GlobalSetting } from '../../core/GlobalSetting'
import { News } from '../../core/names/HudTexts'
import { SoundMgr } from '../../core/SoundMgr'
import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { tellHumans } from '../../entity/memory/tellHumans'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { kindle } from '../../entity/things/jewelInPedestal'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { MachineState, SelectState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../GameMgr'
import type { CutScenes } from '../setup/CutScenes'
import { countUnlit } from '../setup/pedestals'
import { filmBeam, filmPedestal, raise } from '../setup/shots'
import type { HuntRules } from './HuntRules'

/** How the humans come to their way out: pedestals unlock and are lit, until a beam opens the portal. */
export class EscapeRoad {
  private isBeamDue = false
  private isClosed = false

  constructor(
    private readonly rules: HuntRules,
    private readonly scenes: CutScenes,
  ) {}

  /** The player's human is out: nothing more unlocks, and no jewel counts. A way out that is open stays open. */
  close(): void {
    this.isClosed = true
  }

  /** Souls have brought enough light for an element, from 0. */
  unlock(index: number): void {
    const { gameOverLock, machineMStates } = GameMgr.instance
    const record = machineMStates[index]
    if (record?.state !== SelectState.NotDetected || gameOverLock || this.isClosed) return
    const open = () => {
      if (record.state !== SelectState.NotDetected) return
      record.state = SelectState.CanSelect
      tellHumans(record.entity)
    }
    if (!this.rules.showsPedestals) open()
    else if (isDrained()) this.showLater(record.entity, open)
    else this.scenes.play(() => this.showUnlocked(record.entity, open))
  }

  /** Nobody is taken out of his struggle: others may light it already, and he sees it once he is free. */
  private showLater(machine: MachineEntity, open: () => void): void {
    const { match } = GameMgr.instance
    raise(machine)
    open()
    engine.timer.sequence(match, async () => {
      while (isDrained()) await engine.timer.waitFrames(1, match)
      const isNews = machine.state === MachineState.StandBy && !GameMgr.instance.gameOverLock
      if (isNews) await this.scenes.play(() => this.showUnlocked(machine, open))
    })
  }

  submit(role: RoleEntity, machine: MachineEntity): void {
    const match = GameMgr.instance
    if (match.gameOverLock || this.isClosed) return
    role.gameInfo.submitJewelNum++
    SoundMgr.instance.playSoundByName('seLotusEnter')
    const { kindling, showsPedestals } = this.rules
    if (showsPedestals) {
      match.announce(News.PedestalLit, match.elementChn[machine.elementType])
      machine.isHide = false
    }
    engine.timer.sequence(match.match, async () => {
      await kindle(machine, kindling, role, !showsPedestals)
      if (match.gameOverLock) return
      if (countUnlit() === 1) match.announce(showsPedestals ? News.OneLeft : News.OneLeftForGhost)
      if (this.isBeamDue || !(countUnlit() === 0 || GlobalSetting.debug_oneJewelToOpenDoor)) return
      this.isBeamDue = true
      // Before the scene takes the controls: who breaks off gets his back.
      for (const boss of match.bossMonsterEntitys) stopRemoval(boss)
      this.scenes.play(() => this.showBeam())
    })
  }

  private async showUnlocked(machine: MachineEntity, open: () => void): Promise<void> {
    const match = GameMgr.instance
    // Whatever is still being said has no place in the film.
    match.gameViewMgr.setTips(false)
    match.announce(News.PedestalUnlocked, match.elementChn[machine.elementType])
    await filmPedestal(this.scenes, machine, open)
  }

  private async showBeam(): Promise<void> {
    const match = GameMgr.instance
    for (const machine of match.machines) tellHumans(machine)
    match.gameViewMgr.setTips(true, '出口开了，就在光柱下')
    await filmBeam(this.scenes)
    match.gameViewMgr.setTips(false)
    match.isEscapeState = true
    for (const human of match.roleAIEntitys) decideToRush(human)
    // From now on nobody hides.
    for (const ghost of match.monsterCampEntitys) if (ghost.canOverlap) ghost.sp.visible = true
    match.announce(this.rules.showsPedestals ? News.AllPedestalsLit : News.AllPedestalsLitForGhost)
  }
}

/** The player's human is, and may still get free. */
function isDrained(): boolean {
  const { roleEntity } = GameMgr.instance
  if (!roleEntity?.isMainRole) return false
  const { hasLeft, isAbsorb } = roleEntity.stateSystem
  return isAbsorb && !hasLeft
}

/** The jewel that it was taking out stays in. */
function stopRemoval({ bttree }: RoleEntity): void {
  if (!bttree.database.getDataByName('RemoveJewel')) return
  bttree.database.setData('RemoveJewel', null)
  bttree.reset()
}

/** The brave run for the portal at once. */
function decideToRush({ attrSystem, stateSystem }: RoleEntity): void {
  const drawn = Utils.RandomNum(...CfgMgr.instance.getDeedDecisionCfg().deedDecisionRollSection.value)
  if (!stateSystem.hasLeft && drawn <= attrSystem.braveIndex) stateSystem.deedDecided = true
}
