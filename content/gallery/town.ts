import { type Object3D, Vector3 } from 'three'
import { GlobalSetting } from '../../src/core/GlobalSetting'
import { CfgPath } from '../../src/core/names/CfgPath'
import { EntityType, MapId } from '../../src/core/names/MatchEnums'
import { CommonEffectRes, GuideMapRes, LotusEffectRes, MainMapRes } from '../../src/core/names/PreloadRes'
import { CfgMgr } from '../../src/data/tables/CfgMgr'
import { engine } from '../../src/engine/engine'
import { TICK_MS } from '../../src/engine/GameTimer'
import type { LoadItem } from '../../src/engine/Loader'
import { Animator } from '../../src/engine/scene/Animator'
import { setLocalEuler } from '../../src/engine/scene/transform'
import { startWeb } from '../../src/engine/web/startWeb'
import { RoleData } from '../../src/entity/role/RoleData'
import { GameMgr } from '../../src/match/GameMgr'
import { makeGame } from '../../src/start/startGame'
import { menuFiles } from './states/menus'
import { StillMatch, stillRoles } from './states/StillMatch'
import { reach, states } from './states/states'

/** Where the first match begins. */
const START = [-105.3, 2, 36] as const

/** What the console and scripts have of the page. */
class Town {
  private readonly mapMgr = GameMgr.instance.mapMgr

  /** Puts a role of that skin somewhere, turned by degrees, playing a clip. */
  async role(
    skinId: number,
    place: readonly number[] = START,
    turn = 0,
    clip = 'idlestand',
  ): Promise<Object3D> {
    const skinCfg = CfgMgr.instance.getSkinCfgById(skinId)
    const modelUrl = CfgMgr.instance.getSkinModelUrl(skinId)
    await engine.loader.load([{ url: modelUrl, type: 'prefab' }])
    const type = 'roleID' in skinCfg ? EntityType.Player : EntityType.Boss
    const cfg = { id: 0 }
    const model = this.mapMgr.createRole(Object.assign(new RoleData(), { skinCfg, modelUrl, type, cfg }))
    model.position.set(...(place as [number, number, number]))
    setLocalEuler(model, 0, turn, 0)
    Animator.of(model)?.play(clip)
    return model
  }

  /** Shows an effect and starts it again as soon as it is over, by default every three seconds. */
  effect(name: string, place: readonly number[], turn = 0, everyMs = 3000): void {
    const at = new Vector3(...place)
    const show = () => void this.mapMgr.showEffectForTime(name, at, everyMs - 100, new Vector3(0, turn, 0))
    show()
    engine.timer.loop(everyMs, at, show)
  }

  /** Looks from one place at another. */
  look(from: readonly number[], at: readonly number[]): void {
    const { camera, cameraScript } = this.mapMgr
    cameraScript.setFixedAni(true)
    camera.parent?.position.set(0, 0, 0)
    if (camera.parent) setLocalEuler(camera.parent, 0, 0, 0)
    camera.position.set(...(from as [number, number, number]))
    camera.lookAt(...(at as [number, number, number]))
  }

  /** Looks at a role as its player does. */
  follow(role: Object3D, yaw = 180): void {
    const { cameraScript } = this.mapMgr
    cameraScript.setFixedAni(false)
    cameraScript.followRole(role)
    cameraScript.setCameraAngles(yaw, 10)
  }
}

async function start(): Promise<void> {
  // Whatever is shown here, the player of this browser keeps what he has.
  GlobalSetting.banDataSave = true
  await startWeb(document.getElementById('game') as HTMLElement)
  makeGame()
  const mapId = new URLSearchParams(location.search).has('guide') ? 100 : 101
  await engine.loader.load(Object.values(CfgPath).map((url) => ({ url, type: 'json' })))
  CfgMgr.instance.init()
  const effects = Object.values({ ...CommonEffectRes, ...LotusEffectRes, ...GuideMapRes, ...MainMapRes })
  const prefabs = effects.map((url): LoadItem => ({ url, type: 'prefab' }))
  await engine.loader.load([
    ...CfgMgr.instance.getSceneLoadList(mapId),
    ...prefabs,
    ...stillRoles(),
    ...menuFiles(),
  ])

  StillMatch.openHud()
  GameMgr.instance.mapMgr.init()
  GameMgr.instance.mapMgr.changeMap(mapId === 100 ? MapId.MAP_100 : MapId.MAP_101)
  const town = new Town()
  // Pictures are taken of a game that stands; in the gallery it goes on.
  const run = async (ms: number) => {
    for (let ticks = ms / TICK_MS; ticks > 0; ticks--) {
      engine.step()
      // Whoever waits for something goes on.
      await null
    }
  }
  let first: Object3D
  const show = async (name: string, stands = false) => {
    first.visible = false
    const state = states.find((other) => other.name === name)
    engine.timer.paused = false
    if (state) await reach(state, run)
    engine.timer.paused = stands
  }
  Object.assign(window, { town, GM: GameMgr.instance, states, show })
  first = await town.role(100101, START, 180)
  town.follow(first)
  document.title = 'ready'
}

void start()
