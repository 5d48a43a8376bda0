import { UIMgr } from '../../src/core/screen/UIMgr'
import { ViewTable } from '../../src/core/screen/ViewTable'
import { Chance } from '../../src/engine/Chance'
import { engine } from '../../src/engine/engine'
import type { BaseCanConTrolDoorEntity } from '../../src/entity/things/BaseCanConTrolDoorEntity'
import { DoorState } from '../../src/entity/things/MapObjectState'
import { GameMgr } from '../../src/match/GameMgr'
import { type Game, play } from '../play'
import { Thumb } from './Thumb'

const DOOR_MS = 3000
/** Nobody closes a door on somebody. */
const DOORWAY = 2

/**
 * Starts the game, taps through to a match, and goes on by itself: the player walks, and doors open and close.
 * The same seed gives the same match.
 */
export async function startMatch(seed: number): Promise<Game> {
  const game = await play({ settings: { debug_instGame: true } })
  await game.until(() => UIMgr.topUI()?.$uiConfig === ViewTable.EnterView)
  await game.wait(1000)
  engine.freeChance.seed(seed)
  await game.tap('start_btn')
  await game.until(() => GameMgr.instance.roleEntity)

  const chance = new Chance(seed)
  const thumb = new Thumb(chance)
  const { match, canControlDoor } = GameMgr.instance
  engine.timer.frameLoop(1, match, () => thumb.push())
  engine.timer.loop(DOOR_MS, match, () => {
    const door = canControlDoor[Math.floor(chance.next() * canControlDoor.length)]
    if (door) toggle(door)
  })
  return game
}

function toggle(door: BaseCanConTrolDoorEntity): void {
  const { allEntitys, mapMgr } = GameMgr.instance
  const opens = door.state === DoorState.close
  if (!opens && allEntitys.some(({ sp }) => sp.position.distanceTo(door.checkPos) < DOORWAY)) return
  void (opens ? door.playOpenAni() : door.playCloseAni())
  door.changeShowObj(!opens)
  mapMgr.curMap.setNavPartEnabled(door._index, opens)
}
