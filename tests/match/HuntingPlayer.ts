/*
 * Plays the ghost from the game's own state instead of from what the screen shows. Whenever a way
 * is wanted it picks a goal afresh, asks the nav mesh for a path to it from time to time, and
 * follows the last path that came back. Tapping is decided apart from walking, by which buttons
 * are shown and how near the closest standing human is.
 */
import { Vector3 } from 'three'
import { GhostStage } from '../../src/core/names/MatchEnums'
import type { DisplayNode } from '../../src/engine/display/DisplayNode'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { TreasureBoxState } from '../../src/entity/things/MapObjectState'
import { NavMeshMgr } from '../../src/ground/NavMeshMgr'
import { GameMgr } from '../../src/match/GameMgr'
import type { Picture } from './Eyes'
import { ScreenPlayer } from './ScreenPlayer'

/** What he taps as soon as he sees it, the most urgent first. */
const AT_ONCE = ['changeRole_btn', 'biteBack_btn', 'brokeDoor_Btn', 'call_btn', 'soakup_btn'] as const
/** So near to somebody he strikes. */
const STRIKE = 2.2
const POSSESSION = 10

const RENEWAL_MS = 400
const AT_POINT = 0.5

/** Plays the ghost by thumb and taps. He knows the town and where everybody is, and goes for the next best thing. */
export class HuntingPlayer extends ScreenPlayer {
  private way: Vector3[] = []
  private askAt = 0

  protected override useHand(pad: Picture | undefined): void {
    if (!pad) {
      super.useHand(pad)
      return
    }
    const { view } = GameMgr.instance.gameViewMgr
    const buttons = AT_ONCE.map((name) => view[name]).filter(isShown)
    // With nobody standing the distance is infinite, so the attack button is left alone.
    if (isShown(view.attk_btn) && this.distanceTo(this.nearest(this.standing)) < STRIKE)
      buttons.push(view.attk_btn)
    for (const button of buttons) {
      this.tap(button.localToGlobal({ x: button.width / 2, y: button.height / 2 }))
    }
  }

  protected override chooseWay(): number | undefined {
    const { position } = this.ghost.sp
    const goal = this.chooseGoal()
    if (!goal) return undefined
    if (this.now >= this.askAt) {
      // Set before the request goes out, so that not every tick asks: after 1000 ms the next
      // request is due at 1400. Nothing waits for the answer, and the old way serves until it
      // arrives.
      this.askAt = this.now + RENEWAL_MS
      void this.findWay(goal)
    }
    // Points nearer than 0.5 count as reached. With none left, or before the first path has come,
    // he heads straight for the goal.
    while (this.way[0] && this.way[0].distanceTo(position) < AT_POINT) this.way.shift()
    return this.wayTo(position, this.way[0] ?? goal)
  }

  private async findWay(goal: Vector3): Promise<void> {
    const path = await NavMeshMgr.instance.findPointPathASync(
      this.ghost.sp.position,
      goal,
      this.canBreakDoors,
    )
    // The points are copied before recover() is called, so the way does not depend on what becomes
    // of the path.
    this.way = path.pathPoints.slice(1).map(({ x, y, z }) => new Vector3(x, y, z))
    path.recover()
  }

  private chooseGoal(): Vector3 | null {
    const { gameInfo, isPhase } = this.ghost
    const souls = GameMgr.instance.treasureMStates
      .filter((record) => !record.hasControls() && record.entity.state !== TreasureBoxState.Opened)
      .map(({ entity }) => entity.checkPos)
    if (isPhase === GhostStage.Wraith) return this.nearest(souls)
    const fallen = this.humans.filter(({ stateSystem }) => stateSystem.isFall).map(placeOf)
    // With 9 soaked up he passes by somebody fallen and goes for the nearest who stands; with 10
    // the fallen come first.
    if (gameInfo.soakUpNum >= POSSESSION && fallen.length > 0) return this.nearest(fallen)
    return this.nearest(this.standing) ?? this.nearest(souls)
  }

  private get ghost(): RoleEntity {
    return GameMgr.instance.roleEntity as RoleEntity
  }

  private get canBreakDoors(): boolean {
    return this.ghost.isPhase !== GhostStage.Wraith && this.ghost.gameInfo.soakUpNum > 0
  }

  private get humans(): RoleEntity[] {
    return GameMgr.instance.playerCampEntitys.filter(({ stateSystem }) => !stateSystem.hasLeft)
  }

  private get standing(): Vector3[] {
    return this.humans.filter(({ stateSystem }) => !stateSystem.isFall).map(placeOf)
  }

  private distanceTo(place: Vector3 | null): number {
    return place?.distanceTo(this.ghost.sp.position) ?? Number.POSITIVE_INFINITY
  }

  private nearest(places: readonly Vector3[]): Vector3 | null {
    // sort() reorders the array it is given, so it gets a copy. An empty list gives null.
    return [...places].sort((a, b) => this.distanceTo(a) - this.distanceTo(b))[0] ?? null
  }
}

const placeOf = ({ sp }: RoleEntity) => sp.position

function isShown(node: DisplayNode): boolean {
  // One hidden ancestor is enough to hide a node that is itself shown.
  for (let up: DisplayNode | null = node; up; up = up.parent) if (!up.shown) return false
  return true
}
