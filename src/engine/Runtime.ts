import { Chance } from './Chance'
import { ClassRegistry } from './ClassRegistry'
import { Fonts } from './display/Fonts'
import { Pictures } from './display/Pictures'
import { Stage } from './display/Stage'
import { setEngine } from './engine'
import { GameTimer } from './GameTimer'
import type { Host } from './Host'
import { Keys } from './Keys'
import { Loader } from './Loader'
import { Owners } from './Owners'
import { Pool } from './Pool'
import { Physics } from './scene/Physics'
import { Poses } from './scene/Poses'
import { Prefabs } from './scene/Prefabs'
import { Scenes } from './scene/Scenes'
import { Tweens } from './Tweens'
import { Waits } from './Waits'
import { WallTimer } from './WallTimer'

/** Everything one running game has of its engine. A new start makes a new one. */
export class Runtime {
  readonly owners: Owners
  readonly timer: GameTimer
  readonly wall: WallTimer
  readonly tweens: Tweens
  /** Chance for the rules of a match: seeded with its roster, drawn only inside ticks. */
  readonly chance = new Chance(1)
  /** Chance for looks, sounds and menus. */
  readonly freeChance: Chance
  readonly pool = new Pool()
  readonly classes = new ClassRegistry()
  readonly keys = new Keys()
  readonly loader: Loader
  readonly pictures = new Pictures()
  readonly fonts = new Fonts()
  readonly stage: Stage
  readonly physics = new Physics()
  readonly scenes = new Scenes()
  readonly poses = new Poses()
  readonly prefabs: Prefabs

  constructor(readonly host: Host) {
    const report = host.reportError.bind(host)
    this.owners = new Owners(report)
    const waits = new Waits(this.owners)
    this.timer = new GameTimer(this.owners, waits, report)
    this.wall = new WallTimer(this.owners, waits, report, () => host.wallNow())
    this.tweens = new Tweens(this.timer, this.owners, waits, report)
    this.freeChance = new Chance(host.wallNow())
    this.loader = new Loader(host, (ms) => this.wall.wait(ms, this))
    this.prefabs = new Prefabs(this.loader)
    setEngine(this)
    this.stage = new Stage()
  }

  /** One tick of the game clock. */
  step(): void {
    // Also while the clock is paused: what is drawn then stands still between two equal poses.
    this.poses.beforeTick()
    this.timer.step(() => this.tweens.step())
  }
}
