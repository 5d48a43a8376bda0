/*
 * Times the same tick without and with the key spirits, on a map with souls at the first patrol
 * points and some humans among them. The difference of the two figures is what KeyMgr costs, so it
 * must not be started before the first has been taken.
 */
import { CfgMgr } from '../../src/data/tables/CfgMgr'
import type { PatrolInfo } from '../../src/data/tables/maps'
import { TICK_MS } from '../../src/engine/GameTimer'
import { run } from '../../src/engine/node/startNode'
import { TreasureBoxView } from '../../src/entity/things/TreasureBoxView'
import { NavMeshMgr } from '../../src/ground/NavMeshMgr'
import { GameMgr } from '../../src/match/GameMgr'
import { KeyMgr } from '../../src/match/keys/KeyMgr'
import { openMap } from '../maps'
import { RoleMatch, startRules } from '../roles'
import { measure } from './measure'

const SPIRITS = 4
const SOULS = 30

const runtime = await startRules()
const mapMgr = await openMap(101)
const match = new RoleMatch()
const { PathPoint } = CfgMgr.instance.getSceneInfoCfgByKey<PatrolInfo>('1_PatrolPointSmall')
const places = PathPoint.map(({ position }) => position)
// Fewer patrol points than SOULS would simply give fewer souls.
GameMgr.instance.treasureMStates = places
  .slice(0, SOULS)
  .map((position, i) => new TreasureBoxView(i, { position, rotation: [0, 0, 0, 1] }).record)
for (let i = 0; i < SPIRITS; i++) {
  const { sp, memorySystem } = await match.human([0, 0])
  // Each human stands on the point of the soul with the same index, or at the origin if there is
  // none.
  sp.position.set(...(places[i] ?? [0, 0, 0]))
  memorySystem.initTreasureMstate(GameMgr.instance.treasureMStates)
}
NavMeshMgr.instance.startOrderLoop()

const tick = () => runtime.step()
const between = () => run(TICK_MS)
await measure('tick without key spirits', tick, { between })
KeyMgr.instance.Init(GameMgr.instance.playerCampEntitys, mapMgr)
KeyMgr.instance.setChcek(true)
await measure(`tick of ${SPIRITS} key spirits among ${SOULS} souls`, tick, { between })
