/*
 * Plays a whole game from one seed: it taps, drags, resizes the window, puts the game away and
 * kills it at random, and looks after each step whether the player can go on and has what he
 * earned. The storage, the clock and the expected sums outlive a kill, so a new start has to bring
 * the progress back from the save. A wrong sum, or no way on for longer than PATIENCE_MS, ends the
 * run with an error.
 */
import { EventMgr } from '../src/core/EventMgr'
import { UIMgr } from '../src/core/screen/UIMgr'
import { ViewTable } from '../src/core/screen/ViewTable'
import { platform } from '../src/data/channel/platform'
import { PlayerData } from '../src/data/player/PlayerData'
import { CfgMgr } from '../src/data/tables/CfgMgr'
import { Chance } from '../src/engine/Chance'
import type { DisplayNode } from '../src/engine/display/DisplayNode'
import { engine } from '../src/engine/engine'
import { MemoryStorage } from '../src/engine/node/MemoryStorage'
import { isInMatch, wayOn } from './Night'
import { type Game, play } from './play'

const WINDOWS = [
  [1334, 750],
  [844, 390],
  [1024, 768],
  [1680, 700],
] as const
const STEP_MS = 1200
/** So long nobody may have to wait for a way on. */
const PATIENCE_MS = 10_000
const EXP = 60

/** Somebody who taps whatever takes taps, turns his phone, puts it away, and closes the game whenever he likes. */
export class Wanderer {
  private results = 0
  private doubled = 0
  private restarts = 0
  private readonly chance: Chance
  private readonly storage = new MemoryStorage()
  private wallTime = Date.UTC(2025, 0, 6)
  private game!: Game
  /**
   * The result paid for last. A result screen can stay open for several steps, and this keeps it
   * from being counted at each of them.
   */
  private record: unknown = null
  /**
   * Time of the engine's timer when a way on was last seen. Zero means that the wait has not
   * begun, as after each start.
   */
  private wayAt = 0
  /**
   * What the player must own by now. A restart does not clear it.
   */
  private readonly paid = { exp: 0, gold: 0, cap: 0 }
  private readonly trace: string[] = []

  constructor(private readonly seed: number) {
    this.chance = new Chance(seed)
  }

  async wander(ms: number): Promise<void> {
    await this.start()
    try {
      for (const end = this.wallTime + ms; engine.wall.now < end; ) {
        await this.step()
        this.look()
      }
    } catch (error) {
      // The seed and the last twelve actions are enough to find the run again, and the cause keeps
      // the first stack.
      throw new Error(`Seed ${this.seed}, after ${this.trace.slice(-12).join(', ')}`, { cause: error })
    }
  }

  toString(): string {
    return `${this.results} results, ${this.doubled} doubled, ${this.restarts} restarts`
  }

  private async start(): Promise<void> {
    const { storage, wallTime } = this
    this.game = await play({ storage, wallTime })
    this.wayAt = 0
    this.record = null
    // Taken before the method is replaced, as the replacement would otherwise call itself without
    // end.
    const show = platform.createRewardedVideoAd.bind(platform)
    platform.createRewardedVideoAd = (watched) =>
      show((isComplete, message) => {
        if (isComplete && UIMgr.findUI(ViewTable.RankView)) this.pay('double')
        watched(isComplete, message)
      })
  }

  private pick<T>(from: readonly T[]): T | undefined {
    // An empty list gives undefined, since index 0 holds nothing there.
    return from[Math.floor(this.chance.next() * from.length)]
  }

  private async step(): Promise<void> {
    const { game, chance } = this
    const { stage, host } = game.engine
    // One draw chooses the action. A draw of 0.1 resizes the window, for example, while 0.7
    // watches if the lab button can be tapped and otherwise falls through to a tap, even during a
    // match.
    const what = chance.next()
    if (what < 0.01) {
      this.trace.push('kill')
      this.restarts++
      // The next game goes on from this moment, so that the end set in wander comes nearer in
      // spite of restarts.
      this.wallTime = engine.wall.now
      await this.start()
    } else if (what < 0.07) {
      this.trace.push('away')
      host.hide(true)
      await game.wait(chance.next() * 5000)
      host.hide(false)
    } else if (what < 0.15) {
      const [width, height] = this.pick(WINDOWS) as (typeof WINDOWS)[number]
      this.trace.push(`${width}x${height}`)
      stage.resize(width, height)
    } else if (what < 0.25) {
      const point = () => ({ x: chance.next() * stage.width, y: chance.next() * stage.height })
      this.trace.push('drag')
      const finger = game.touch(point())
      finger.move(point())
      await game.wait(chance.next() * 300)
      finger.lift()
    } else if (game.canTap('lab_btn') && what < 0.8) {
      this.trace.push('watch')
      await game.wait(PATIENCE_MS / 2)
    } else if (isInMatch() && what < 0.6) {
      this.trace.push('end')
      EventMgr.instance.event('GAME_END', chance.next() < 0.5)
    } else {
      // He sees where it goes on, and often goes there.
      const on = chance.next() < 0.5 && wayOn(game)
      const button = on ? game.find(on) : this.pick(buttonsIn(stage).filter((node) => game.canTap(node)))
      this.trace.push(button ? nameOf(button) : '-')
      if (button) await game.tap(button)
    }
    // Reads the field again, because a kill in this step has replaced the game taken above.
    await this.game.wait(chance.next() * STEP_MS)
  }

  /** What he sees must add up. */
  private look(): void {
    // His save is not read yet.
    if (!UIMgr.findUI(ViewTable.GameView)) return
    const record = UIMgr.findUI(ViewTable.RankView)?.dataSource ?? null
    if (record && record !== this.record) this.pay('match')
    // Keeps the record after its screen has closed, so that the same one shown again is not paid
    // twice.
    this.record = record ?? this.record
    const { gold, cap, playerExp: exp } = PlayerData.instance
    // Compared as text, so the keys must stand in the order in which `paid` declares them.
    const has = JSON.stringify({ exp, gold, cap })
    const due = JSON.stringify(this.paid)
    if (has !== due) throw new Error(`The player has ${has} instead of ${due}`)

    const { now } = engine.timer
    if (isInMatch() || wayOn(this.game) || this.game.canTap('lab_btn')) this.wayAt = now
    // Takes effect only at zero: the first look after a start begins the wait instead of measuring
    // it from time 0.
    this.wayAt ||= now
    if (now - this.wayAt > PATIENCE_MS) {
      throw new Error(`Nothing leads on from ${UIMgr.topUI()?.$uiConfig?.class}`)
    }
  }

  private pay(what: 'match' | 'double'): void {
    const { paid } = this
    if (what === 'match') {
      this.results++
      paid.exp += EXP
    } else this.doubled++
    const levels = Object.values(CfgMgr.instance.getPlayerLevelCfg())
    // The end of a section is exclusive: after two results the 120 points are past a section that
    // ends at 120. A match adds its points first and so is paid by the level it leads to; doubling
    // adds none and pays by the level as it stands. Beyond the last section nothing is paid.
    const level = levels.find(({ scoreSection: [, end] }) => paid.exp < end)
    paid.gold += level?.awardGoodNum2 ?? 0
    paid.cap += level?.awardGoodNum ?? 0
  }
}

function buttonsIn(node: DisplayNode): DisplayNode[] {
  // A hidden node hides its whole subtree, so nothing below it is offered.
  if (!node.shown) return []
  const below = node.drawOrder.flatMap(buttonsIn)
  return node.hasListener('click') ? [node, ...below] : below
}

/**
 * Looks for the nearest ancestor that holds the node in a property and names it by class and
 * property. A node that no ancestor holds directly, for example one kept in an array, gets the
 * name of its own class.
 */
function nameOf(node: DisplayNode): string {
  for (let up = node.parent; up; up = up.parent) {
    const member = Object.entries(up).find(([, value]) => value === node)
    if (member) return `${up.constructor.name}.${member[0]}`
  }
  return node.constructor.name
}
