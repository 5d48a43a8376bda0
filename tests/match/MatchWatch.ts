/*
 * Keeps a record of a match by looking at the game state after each tick. The state is boiled down
 * to a map of named facts, and comparing it with the map of the tick before turns what appeared or
 * vanished into entries of the course. Beside that, it counts the leaves that roles enter in their
 * behaviour trees, and lets separate checks gather figures on walking, fighting and texts. The
 * getters put these together and change nothing.
 */
import type { BTNode } from '../../src/ai/framework/BTNode'
import { AttrName, EntityType, GhostStage } from '../../src/core/names/MatchEnums'
import { engine } from '../../src/engine/engine'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { MachineState, SelectState } from '../../src/entity/things/MapObjectState'
import { GameMgr } from '../../src/match/GameMgr'
import { GuidePattern } from '../../src/match/guide/GuidePattern'
import { GUIDE_STEPS } from '../../src/match/guide/guideSteps'
import { FightCheck } from './FightCheck'
import { TextCheck } from './TextCheck'
import { leafOf, WalkCheck } from './WalkCheck'

/**
 * The last part need not be a person: it can be an element or a guide step, or empty.
 */
type Entry = readonly [second: number, what: string, who: string]

/** Looks on while a match is played, and writes down what happens in it, and how everybody walks and fights. */
export class MatchWatch {
  readonly course: Entry[] = []
  readonly walks = new WalkCheck()
  /** How often somebody began what a leaf of his tree does. Skills and hits have their ids behind them. */
  readonly deeds: Record<string, number> = {}
  private readonly fightCheck = new FightCheck()
  private readonly textCheck = new TextCheck()
  private readonly doing = new Map<RoleEntity, BTNode | null>()
  private readonly since = engine.timer.now
  /** What was true after the last tick. */
  private before = this.look()

  get seconds(): number {
    // Rounded to tenths: 12,345 ms give 12.3.
    return Math.round((engine.timer.now - this.since) / 100) / 10
  }

  /** After each tick. */
  update(): void {
    this.walks.look()
    this.fightCheck.look()
    this.textCheck.look()
    this.countDeeds()
    const now = this.look()
    // Facts are compared by key alone, so one that lasts is told once, when it begins. What was
    // already true when the watch was created is not told as new.
    for (const [fact, who] of now) if (!this.before.has(fact)) this.tell(fact, who)
    for (const [fact, who] of this.before) if (!now.has(fact)) this.tell(`no ${fact}`, who)
    this.before = now
  }

  get roles() {
    return GameMgr.instance.allEntitys.map((role) => {
      const { attrSystem, gameInfo, roleData } = role
      // playerData is taken out so that only the rest of gameInfo gets into the result.
      const { playerData, ...counters } = gameInfo
      const { walked, offMesh, throughWall, longestStuck } = this.walks.of(role)
      return {
        name: nameOf(role),
        camp: roleData.type === EntityType.Player ? 'humans' : 'ghosts',
        state: stateOf(role),
        hp: attrSystem.getData(AttrName.healthPoint),
        ...counters,
        walked: Math.round(walked),
        offMesh,
        throughWall,
        longestStuck: Number(longestStuck.toFixed(2)),
      }
    })
  }

  /** How often humans fled and ghosts struck, and how often in vain. */
  get fights() {
    return this.fightCheck.counts
  }

  /** Seconds for which texts lay on each other or left the screen. */
  get texts() {
    return this.textCheck.faults
  }

  private countDeeds(): void {
    for (const role of GameMgr.instance.allEntitys) {
      const leaf = leafOf(role)
      // A leaf that goes on for many ticks counts once. A tick without a leaf is stored as null,
      // so coming back to the same leaf afterwards counts again.
      if (leaf === this.doing.get(role)) continue
      this.doing.set(role, leaf)
      if (!leaf) continue
      const { skillId } = leaf as BTNode & { skillId?: number }
      // Without a skillId, or with 0, the class name stands alone.
      const name = [leaf.constructor.name, skillId].filter(Boolean).join(' ')
      this.deeds[name] = (this.deeds[name] ?? 0) + 1
    }
  }

  private tell(fact: string, who: string): void {
    // The number only keeps facts of one kind apart, so it is cut off for the lookup: "no lit 4"
    // becomes "no lit" and is told as "remove", while "no open 4" finds nothing and is dropped.
    const what = TOLD[fact.replace(/ \d+$/, '')]
    if (what) this.course.push([this.seconds, what, who])
  }

  /** Everything worth telling that is so now, each under a name of its own. */
  private look(): Map<string, string> {
    const { machineMStates, elementChn, mapMgr, bossMonsterEntitys, monsterEntitys, playerCampEntitys } =
      GameMgr.instance
    const facts = new Map<string, string>()
    const { currentPattern: mode } = GameMgr.instance.patternFsm
    if (mode instanceof GuidePattern) {
      const { step, wayOut } = mode.course
      facts.set(`step ${GUIDE_STEPS.indexOf(step)}`, step.name)
      if (wayOut.isCaught) facts.set('caught', '')
    }
    for (const { entity, state } of machineMStates) {
      const element = elementChn[entity.elementType]
      // Two different states are read here: the record's own for "open", its entity's for "lit".
      // Both facts can hold for one machine.
      if (state !== SelectState.NotDetected) facts.set(`open ${entity._index}`, element)
      if (entity.state === MachineState.triggered) facts.set(`lit ${entity._index}`, element)
    }
    if (mapMgr.curMap.ef_pattern_start.visible) facts.set('beam', '')
    for (const role of bossMonsterEntitys) {
      // The phase is part of the key, so going from one grown phase to another makes a new fact
      // and is told again.
      if (role.isPhase !== GhostStage.Wraith) facts.set(`grown ${role.isPhase}`, nameOf(role))
    }
    for (const role of monsterEntitys) {
      const isPuppet = role.roleData.type === EntityType.Puppet
      // A puppet that can also overlap is noted as a puppet only.
      if (isPuppet || role.canOverlap)
        facts.set(`${isPuppet ? 'puppet' : 'called'} ${role._globalIndex}`, nameOf(role))
    }
    for (const role of playerCampEntitys) {
      const { isAbsorb, isFall, hasLeft } = role.stateSystem
      if (isAbsorb) facts.set(`drained ${role._index}`, nameOf(role))
      // "up" is noted from the start, so it is news only when somebody comes to stand again. Who
      // leaves loses it, and that is not told.
      if (isFall) facts.set(`down ${role._index}`, nameOf(role))
      else if (!hasLeft) facts.set(`up ${role._index}`, nameOf(role))
    }
    return facts
  }
}

/**
 * Works as a filter too: a kind of fact without an entry here never reaches the course. Of the
 * endings, only that of "lit" has one.
 */
const TOLD: Readonly<Record<string, string | undefined>> = {
  step: 'step',
  caught: 'caught',
  open: 'unlock',
  lit: 'light',
  'no lit': 'remove',
  beam: 'beam',
  grown: 'evolve',
  called: 'summon',
  drained: 'drain',
  down: 'down',
  up: 'treat',
  puppet: 'puppet',
}

function stateOf({ stateSystem }: RoleEntity): 'up' | 'down' | 'out' | 'escaped' {
  // The order decides when several flags are set: who is clear counts as escaped, and who is dead
  // as out, even if isFall is still true.
  if (stateSystem.isClear) return 'escaped'
  if (stateSystem.isDead) return 'out'
  return stateSystem.isFall ? 'down' : 'up'
}

const nameOf = ({ roleData }: RoleEntity) => roleData.getName()
