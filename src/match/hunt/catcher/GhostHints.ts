import { Vector3, Vector4 } from 'three'
import { POSSESSION_COST } from '../../../ai/ghost/possession'
import { CollisionGroup } from '../../../core/names/CollisionGroup'
import { FirstHint } from '../../../core/names/HudTexts'
import { GhostStage } from '../../../core/names/MatchEnums'
import { Util3D } from '../../../core/space/Util3D'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { MachineState, TreasureBoxState } from '../../../entity/things/MapObjectState'
import { RayCastMgr } from '../../../ground/RayCastMgr'
import { GameMgr } from '../../GameMgr'

const GOAL_AFTER_MS = 10_000
const GOAL_MS = 5000

const LINE = '#e9c46a'
const WIDTH = 2

interface Hint {
  /** Cleared by the first tap on its button. */
  flag: keyof PlayerData['MonsterHints']
  forms: readonly GhostStage[]
  /** Evil karma that its button takes. */
  price?(): number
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
  { flag: 'Attack2', forms: [GhostStage.Ghosts], places: standing, text: '隔空汲取生命，获取恶业' },
  {
    flag: 'Look',
    forms: [GhostStage.Ghosts, GhostStage.GhostKing],
    price: () => CfgMgr.instance.getGlobalCfg().evilKarmaConsumeByBreakSpell.value + 1,
    places: ({ memorySystem }) =>
      memorySystem.selfMachineMState
        .filter((record) => record?.entity.state === MachineState.triggered)
        .map((record) => record?.entity.checkPos as Vector3),
    text: '取走明珠，熄灭莲台',
  },
  {
    flag: 'LookPeople',
    forms: [GhostStage.Ghosts, GhostStage.GhostKing],
    price: () => POSSESSION_COST,
    places: () =>
      GameMgr.instance.playerCampEntitys
        .filter(({ stateSystem }) => stateSystem.isFall && !stateSystem.hasLeft)
        .map(({ sp }) => sp.position),
    text: '附身倒下的人，化为傀儡',
  },
]
/** Only one shows at a time; who can be taken over does not wait. */
const BY_URGENCY = [4, 0, 1, 2, 3]

/**
 * What a wall hides, what lies up the stairs, and what is behind the camera, where no line can lead, counts so many
 * times as far: a new player looks for the way with his eyes.
 */
const DETOUR = 2
const EYES = 1.5
const STAIRS = 2

const point = new Vector4()
const from = new Vector3()
const to = new Vector3()

function isHidden(a: Vector3, b: Vector3): boolean {
  from.copy(a).y += EYES
  to.copy(b).y += EYES
  return RayCastMgr.instance.rayCastFromTo(from, to, CollisionGroup.AllWall, CollisionGroup.AllWall).succeeded
}

/** Leads a player who hunts for the first time to what each of his buttons is for. */
export class GhostHints {
  private shown = -1
  private isGoalShown = false

  constructor(private readonly boss: RoleEntity) {}

  /** What the match is about: for a while, unless he gets to work. It stands where the other hints do. */
  tellGoal(): void {
    const { match } = GameMgr.instance
    engine.timer.once(GOAL_AFTER_MS, match, () => {
      const { MonsterHints } = PlayerData.instance
      if (!MonsterHints.StartMonster) return
      MonsterHints.StartMonster = false
      this.showGoal(true)
      engine.timer.once(GOAL_MS, match, () => this.showGoal(false))
    })
  }

  private showGoal(show: boolean): void {
    if (show) this.hide()
    this.isGoalShown = show
    GameMgr.instance.gameViewMgr.SetFirstHintsVisible(FirstHint.Goal, show)
  }

  /** Each tick. */
  update(): void {
    if (this.isGoalShown) {
      // No notice talks into it.
      GameMgr.instance.gameViewMgr.setTips(false)
      return
    }
    // Whoever is seen has other worries, and whoever is being sealed can do nothing.
    const { gameInfo, isEvolve, isPause, isPhase, isShown } = this.boss
    const canSummon = isPhase === GhostStage.GhostKing && !isEvolve && gameInfo.soakUpNum > 0
    if (canSummon) GameMgr.instance.gameViewMgr.hintSummon()
    if (isPause || (isPhase === GhostStage.Wraith && isShown)) {
      this.hide()
      return
    }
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
    if (this.isGoalShown) this.showGoal(false)
    if (slot === this.shown) this.hide()
  }

  hide(): void {
    const hud = GameMgr.instance.gameViewMgr
    if (this.shown < 0) return
    hud.setGuideLine(false, this.shown)
    hud.showGuideTextBox(false, this.shown)
    this.shown = -1
  }

  private nearest({ flag, forms, places, price }: Hint): Vector3 | null {
    const { gameInfo, isEvolve, isPhase, sp } = this.boss
    if (price && gameInfo.soakUpNum < price()) return null
    if (!PlayerData.instance.MonsterHints[flag] || isEvolve || isPhase === null || !forms.includes(isPhase))
      return null
    const range = CfgMgr.instance.getGlobalCfg().cameraVisionRange.value
    let least = Number.POSITIVE_INFINITY
    let found: Vector3 | null = null
    for (const place of places(this.boss)) {
      const distance = place.distanceTo(sp.position)
      if (distance > range || distance >= least) continue
      const detours = [
        isHidden(sp.position, place),
        Math.abs(place.y - sp.position.y) > STAIRS,
        Util3D.pointToScreen(place, GameMgr.instance.mapMgr.camera, point).w <= 0,
      ].filter(Boolean)
      const felt = distance * DETOUR ** detours.length
      if (felt >= least) continue
      least = felt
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
    const start = box.localToGlobal({ x: box.width / 2, y: box.height })
    hud.drawMonstGuideLine(start.x, start.y, x, y, LINE, WIDTH, slot)
  }
}
