/*
 * Sets up the real town for tests and puts roles and things into it at given places. `open` has to
 * be used to get a `Town`, because the tables, the map and the models must be loaded before its
 * fields and methods read them. Ghosts and humans are made by `RoleMatch`; `drive` then gives them
 * a place, a path and a behaviour tree, and sets the tree going. Humans from `humanAt` skip that
 * last step and are left to the test.
 */
import type { Vector3 } from 'three'
import type { BTNode } from '../src/ai/framework/BTNode'
import { botBossTree } from '../src/ai/trees/botBossTree'
import { botHumanTree } from '../src/ai/trees/botHumanTree'
import { playerHumanTree } from '../src/ai/trees/playerHumanTree'
import { smallGhostTree } from '../src/ai/trees/smallGhostTree'
import { type ElementType, EntityType, GhostStage, type PatternType } from '../src/core/names/MatchEnums'
import { PlayerData } from '../src/data/player/PlayerData'
import { CfgMgr } from '../src/data/tables/CfgMgr'
import type { GateInfo, PatrolInfo, Placement } from '../src/data/tables/maps'
import { engine } from '../src/engine/engine'
import type { MState } from '../src/entity/memory/MState'
import { revealSoul } from '../src/entity/memory/revealSoul'
import type { RoleEntity } from '../src/entity/role/RoleEntity'
import type { MachineEntity } from '../src/entity/things/MachineEntity'
import { SelectState } from '../src/entity/things/MapObjectState'
import type { TreasureBoxView } from '../src/entity/things/TreasureBoxView'
import { NavMeshMgr } from '../src/ground/NavMeshMgr'
import { GameMgr } from '../src/match/GameMgr'
import { makeSoul } from '../src/match/setup/makeSoul'
import { makePedestal } from '../src/match/setup/pedestals'
import { openMap } from './maps'
import { RoleMatch, startRules } from './roles'

/** Skins of the boss's three forms, the first of which small ghosts wear too. */
const FORMS = [500101, 200201, 300201] as const

/** Open places all over the town, on its ground: x and z. */
export const PLACES: readonly (readonly [number, number])[] = `
  -203.559 42.952  -114.909 -44.655  -103.801 53.934  -190.483 -36.427  -140.478 10.054  -159.736 48.94
  -101.928 11.366  -172.191 -5.51  -134.198 -20.276  -100.448 -18.213  -182.088 22.245  -121.855 32.376
  -159.165 -28.349  -136.75 51.322  -156.397 26.874  -135.016 -41.333  -187.956 -17.483  -103.375 34.875
  -185.844 48.585  -154.503 0.104  -173.826 -36.193  -167.212 9.742  -148.547 -17.696  -129.239 19.226
  -172.299 -19.839  -172.605 44.855  -124.085 -33.575  -183.979 35.396  -125.946 44.462  -113.22 12.192
  -189.759 14.005  -112.189 47.432  -180.823 -26.118  -110.044 -20.694  -128.601 -48.855  -141.872 0.538
  -190.75 25.835  -113.867 -35.339  -132.854 -31.823  -137.747 18.974  -107.122 27.379  -131.586 11.442
  -124.103 -41.626  -104.133 19.103  -156.683 42.033  -159.726 33.539  -179.411 -17.955  -109.625 38.625
  -172.244 -26.93  -174.304 51.73  -196.999 40.5
`
  .trim()
  .split(/\s{2,}/)
  .map((place) => place.split(' ').map(Number) as [number, number])

/** The real town, with ghosts that act and humans who do what the test makes them do. */
export class Town extends RoleMatch {
  /**
   * The order matters: `startRules` fills the tables from which the map and the model addresses
   * are read, and the models are loaded before a ghost needs them.
   */
  static async open(pattern?: PatternType): Promise<Town> {
    await startRules()
    await openMap(101)
    const forms = FORMS.map((skinId) => CfgMgr.instance.getSkinModelUrl(skinId))
    await engine.loader.load(forms.map((url) => ({ url, type: 'prefab' })))
    PlayerData.instance.curGameMonsterSkin = FORMS[GhostStage.Ghosts]
    NavMeshMgr.instance.startOrderLoop()
    return new Town(pattern)
  }

  /**
   * Read while the `Town` is being made, so the tables must be there by then.
   */
  readonly patrol = CfgMgr.instance.getSceneInfoCfgByKey<PatrolInfo>('1_PatrolPointSmall')

  readonly doors = CfgMgr.instance.getSceneInfoCfgByKey<Record<string, GateInfo>>('1_GatePoint')

  /** One of its open places. */
  place(index: number): Placement {
    // `PLACES` knows only x and z; each place gets the same height of 2 and no turn. An index
    // beyond the list throws here.
    const [x, z] = PLACES[index] as readonly [number, number]
    return { position: [x, 2, z], rotation: [0, 0, 0, 1] }
  }

  async humanAt(place: Vector3): Promise<RoleEntity> {
    const role = await this.human([place.x, place.z])
    // `human` is given only x and z, so the full place, with its height, is copied afterwards.
    role.sp.position.copy(place)
    return role
  }

  /** The player, who obeys orders, when he is the first human; else a bot that plays by itself. */
  async actor(place: Vector3, skinId?: number): Promise<RoleEntity> {
    const role = await this.human([place.x, place.z], skinId)
    // The main role gets the tree that follows the player's orders, any other the tree of a bot.
    return this.drive(role, place, (role.isMainRole ? playerHumanTree : botHumanTree)(role))
  }

  /** A lone soul that everybody who comes near may find. */
  soul({ x, y, z }: Vector3): MState<TreasureBoxView> {
    // The record is made first and then revealed, as two steps; the caller gets the record to
    // watch its state.
    const record = makeSoul({ position: [x, y, z], rotation: [0, 0, 0, 1] }, '')
    revealSoul(record)
    return record
  }

  pedestal(element: ElementType, { x, y, z }: Vector3): MState<MachineEntity> {
    const record = makePedestal(element, { position: [x, y, z], rotation: [0, 0, 0, 1] })
    // Set by hand, so that a test can use the pedestal without first playing up to the moment when
    // it opens.
    record.state = SelectState.CanSelect
    return record
  }

  /**
   * `stage` decides both the skin, as an index into `FORMS`, and the phase. The default tree is
   * made anew for each boss, and a test may pass its own to watch a single behaviour.
   */
  async boss(
    place: Vector3,
    stage = GhostStage.Wraith,
    tree: (role: RoleEntity) => BTNode = () => botBossTree([]),
  ): Promise<RoleEntity> {
    const role = await this.ghost([place.x, place.z], FORMS[stage])
    role.isPhase = stage
    // The boss looks for its targets among the players' camp, so humans have to belong to it to be
    // noticed.
    role.memorySystem.startCheckTarget(GameMgr.instance.playerCampEntitys)
    return this.drive(role, place, tree(role))
  }

  /** A wraith that is seen only while it strikes. */
  async stalker(place: Vector3): Promise<RoleEntity> {
    const role = await this.boss(place)
    const show = () => {
      role.sp.visible = role.bttree.database.getDataByName('otherSkill') !== null
    }
    // Called once right away, since the loop has not run yet and the wraith would otherwise keep
    // the visibility it was made with.
    show()
    engine.timer.frameLoop(1, role, show)
    return role
  }

  /**
   * Without a `patrol` of its own the ghost walks the path from the table; a test can give a
   * shorter one to keep it in one part of the town.
   */
  async smallGhost(
    place: Vector3,
    patrol = this.patrol.PathPoint,
    type = EntityType.Monster,
  ): Promise<RoleEntity> {
    const role = await this.ghost([place.x, place.z], FORMS[0], type)
    // A small ghost has no phase, unlike a boss, though it wears the skin of the first form.
    role.isPhase = null
    role.lifeTime = -1
    return this.drive(role, place, smallGhostTree(role), patrol)
  }

  /**
   * Shared last step for whoever acts by a tree. Place and paths are set before `activate`, so
   * that the tree finds them from its first run.
   */
  private drive(
    role: RoleEntity,
    place: Vector3,
    tree: BTNode,
    PathPoint = this.patrol.PathPoint,
  ): RoleEntity {
    role.sp.position.copy(place)
    // A copy with other points, because `patrol` comes from the tables and writing to it would
    // change the path for the other ghosts. The same way serves for patrol and for escape.
    const way = { ...this.patrol, PathPoint }
    role.bttree.database.fill({ PatrolPathCfg: way, EscapePathCfg: way })
    role.bttree._root = tree
    role.bttree.activate()
    return role
  }
}
