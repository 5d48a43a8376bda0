/*
 * Adds doors, the boss's first appearance and the two openings to what the base map does. A door's
 * piece of walkable ground is loaded by number during the setup of the navigation mesh, then
 * joined to the map's zone or taken out of it as the door opens or closes. Walkers are told by an
 * event some ticks later. How an opening runs is left to the object given to the constructor,
 * which receives this map and the mode.
 */
import { Color, type Object3D, type PerspectiveCamera } from 'three'
import { EventMgr } from '../core/EventMgr'
import { EventName } from '../core/names/EventName'
import { MapId } from '../core/names/MatchEnums'
import { MainMapRes } from '../core/names/PreloadRes'
import { Util3D } from '../core/space/Util3D'
import { CfgMgr, DOORS } from '../data/tables/CfgMgr'
import { engine } from '../engine/engine'
import { CORNERS } from '../ground/NavGeometry'
import { NavMeshMgr } from '../ground/NavMeshMgr'
import type { MatchPattern } from '../match/hunt/MatchPattern'
import { BaseMap, cameraOf, nodeOf } from './BaseMap'

/** After a door has moved, walkers think again this many ticks later. */
const THINK_AGAIN = 20
const PASSAGE_LINES = new Color('#ffff00')

/** How a match begins here, in either mode. */
interface Openings {
  playHider(map: Map101, mode: MatchPattern): void
  playCatcher(map: Map101, mode: MatchPattern): void
}

/** The water town, for hiding and for hunting. */
export class Map101 extends BaseMap {
  readonly mapId = 101
  readonly mapType = MapId.MAP_101

  /** The boss shows itself here before the match begins. */
  bossAppearEffect!: Object3D
  bossAppearCamera!: PerspectiveCamera

  constructor(private readonly openings: Openings) {
    super()
  }

  protected override init(): void {
    super.init()
    this.bossAppearEffect = this.putHidden(MainMapRes.r_2000_born_ef)
    this.bossAppearCamera = cameraOf(this.bossAppearEffect)
    this.doorsNode = nodeOf(this.town, 'doors')
    this.navWall.add(this.doorsNode)
  }

  protected override initNavMesh(): void {
    // Doors count from 1. The same number later picks the piece in NavArr and the lines in
    // passageLines.
    for (let door = 1; door <= DOORS; door++) {
      NavMeshMgr.instance.loadDoorMeshJson(CfgMgr.instance.getNavMeshPartUrl(door), door)
    }
    super.initNavMesh()
  }

  override getBossBornEffect(): Object3D {
    return this.bossAppearEffect
  }

  override setNavPartEnabled(door: number, open: boolean): void {
    const zone = CfgMgr.instance.getSceneNavMeshKey(this.mapId)
    if (open) NavMeshMgr.instance.addNavMeshJson(zone, door)
    else NavMeshMgr.instance.removeNavMeshJson(zone, door)
    this.drawPassage(door, open)
    // Sent after closing as well as opening, since either one changes which paths exist.
    engine.timer.frameOnce(THINK_AGAIN, this.mapMgr.gameMgr.match, () =>
      EventMgr.instance.event(EventName.CHANGE_FINDPATH),
    )
  }

  private drawPassage(door: number, open: boolean): void {
    const lines = this.mapMgr.passageLines[door]
    const ground = NavMeshMgr.instance.NavArr[door]
    // The old lines go before the checks, so a door that closes loses its drawing and one opened
    // twice is not drawn double. Without a debug switch there are no line sprites, and nothing is
    // drawn.
    lines?.removeLines()
    if (!lines || !ground || !open) return
    for (const face of ground.faces) {
      const corners = CORNERS.map((corner) => ground.cornerOf(face, corner))
      Util3D.Drawsanjiao(lines, corners, PASSAGE_LINES)
    }
  }

  setTreasureBoxesShown(shown: boolean): void {
    for (const box of this.mapMgr.gameMgr.treasureBoxs) {
      // A box may have no node; its enable flag is set all the same.
      if (box.sp) box.sp.visible = shown
      box.enable = shown
    }
  }

  override playHiderOpening(mode: MatchPattern): void {
    this.openings.playHider(this, mode)
  }

  override playCatcherOpening(mode: MatchPattern): void {
    this.openings.playCatcher(this, mode)
  }
}
