import { type Vector3, Vector4 } from 'three'
import { GhostStage } from '../../../core/names/MatchEnums'
import { Util3D } from '../../../core/space/Util3D'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { MachineState, TreasureBoxState } from '../../../entity/things/MapObjectState'
import { GameMgr } from '../../GameMgr'

const LINE = '#e9c46a'
const WIDTH = 2

interface Hint {
  /** Cleared by the first tap on its button. */
  flag: keyof PlayerData['MonsterHints']
  forms: readonly GhostStage[]
  /** Where its button would work. */
  places(boss: RoleEntity): Vector3[]
  text: string
}

const standing = () =>
  GameMgr.instance.playerCampEntitys
    .filter(({ stateSystem }) => stateSystem.canBeAttack())
    .map(({ sp }) => sp.position)

/** By the slot of the HUD. */
const HINTS: readonly Hint[] = [
  {
    flag: 'MonsterLookFor',
    forms: [GhostStage.Wraith, GhostStage.Ghosts, GhostStage.GhostKing],
    places: () =>
      GameMgr.instance.treasureMStates
        .filter((record) => !record.hasControls() && record.entity.state !== TreasureBoxState.Opened)
        .map(({ entity }) => entity.checkPos),
    text: '吞噬孤魂，获取恶业',
  },
  { flag: 'Attack1', forms: [GhostStage.Wraith], places: standing, text: '绕到背后，偷袭生人' },
  { flag: 'Attack2', forms: [GhostStage.Ghosts], places: standing, text: '隔空汲取生灵，获取恶业' },
  {
    flag: 'Look',
    forms: [GhostStage.Ghosts, GhostStage.GhostKing],
    places: ({ memorySystem }) =>
      memorySystem.selfMachineMState
        .filter((record) => record?.entity.state === MachineState.triggered)
        .map((record) => record?.entity.checkPos as Vector3),
    text: '取走明珠，熄灭莲台',
  },
  {
    flag: 'LookPeople',
    forms: [GhostStage.Ghosts, GhostStage.GhostKing],
    places: () =>
      GameMgr.instance.playerCampEntitys
        .filter(({ stateSystem }) => stateSystem.isFall && !stateSystem.hasLeft)
        .map(({ sp }) => sp.position),
    text: '附身倒下的人，化为傀儡',
  },
]
/** Only one shows at a time; who can be taken over does not wait. */
const BY_URGENCY = [4, 0, 1, 2, 3]

const point = new Vector4()

/** Leads a player who hunts for the first time to what each of his buttons is for. */
export class GhostHints {
  private shown = -1

  constructor(private readonly boss: RoleEntity) {}

  /** Each tick. */
  update(): void {
    const hud = GameMgr.instance.gameViewMgr
    for (const slot of BY_URGENCY) {
      const place = this.nearest(HINTS[slot] as Hint)
      if (!place) continue
      if (slot !== this.shown) this.hide()
      if (slot !== this.shown) hud.showGuideTextBox(true, slot, (HINTS[slot] as Hint).text)
      this.shown = slot
      this.draw(slot, place)
      return
    }
    this.hide()
  }

  /** The player knows his button now. */
  learn(slot: number): void {
    PlayerData.instance.MonsterHints[(HINTS[slot] as Hint).flag] = false
    if (slot === this.shown) this.hide()
  }

  hide(): void {
    const hud = GameMgr.instance.gameViewMgr
    if (this.shown < 0) return
    hud.setGuideLine(false, this.shown)
    hud.showGuideTextBox(false, this.shown)
    this.shown = -1
  }

  private nearest({ flag, forms, places }: Hint): Vector3 | null {
    const { isEvolve, isPhase, sp } = this.boss
    if (!PlayerData.instance.MonsterHints[flag] || isEvolve || isPhase === null || !forms.includes(isPhase))
      return null
    let least = CfgMgr.instance.getGlobalCfg().cameraVisionRange.value
    let found: Vector3 | null = null
    for (const place of places(this.boss)) {
      const distance = place.distanceTo(sp.position)
      if (distance >= least) continue
      least = distance
      found = place
    }
    return found
  }

  private draw(slot: number, place: Vector3): void {
    const { gameViewMgr: hud, mapMgr } = GameMgr.instance
    const { w, x, y } = Util3D.pointToScreen(place, mapMgr.camera, point)
    hud.setGuideLine(w > 0, slot)
    if (w <= 0) return
    const box = hud.view[`guideTextBox${slot as 0}`]
    const from = box.localToGlobal({ x: box.width / 2, y: box.height })
    hud.drawMonstGuideLine(from.x, from.y, x, y, LINE, WIDTH, slot)
  }
}
