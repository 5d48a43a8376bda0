/*
 * Stages a seeded fight in the map that is open and counts what goes wrong in it. begin() gathers
 * the roles, gives each a Fighter unless there is peace, and starts the match. From then on
 * update() has to follow each tick: it changes the boss's form when its time is up, lets the
 * fighters act, and then looks at walks, orders and attributes. end() stops the match first and
 * counts afterwards, so that whatever is still there has really been left behind.
 */
import { ReleaseSkill } from '../../src/combat/releases/ReleaseSkill'
import { SkillFamily } from '../../src/core/names/Ids'
import { AttrName, EntityType, GhostStage } from '../../src/core/names/MatchEnums'
import { Chance } from '../../src/engine/Chance'
import { engine } from '../../src/engine/engine'
import { TICKS_A_SECOND } from '../../src/engine/GameTimer'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { NavMeshMgr } from '../../src/ground/NavMeshMgr'
import { GameMgr } from '../../src/match/GameMgr'
import { leafOf, WalkCheck } from '../match/WalkCheck'
import { RoleMatch } from '../RoleMatch'
import { Fighter, ORDERS, type Repertoire } from './Fighter'
import { FightLog } from './FightLog'

const { blows, drains, instruments, repels, strikes } = SkillFamily
const PROPS = [...SkillFamily.props, 9002]
const GHOST_HITS = [...repels, ...instruments, ...strikes]

/** The square at the landing place of the town. */
const SQUARE = [-105.3, 1.99, 35.9] as const
/**
 * The length matters too: humans join `fighters` first, so changeForm finds the boss at index 4.
 */
const HUMANS = [100101, 100201, 100301, 100401]
const PUPPET = 900101
const SMALL_GHOST = 500101

/** The boss takes one after the other, and again. */
const FORMS = [
  { skin: 500101, stage: GhostStage.Wraith, skills: [8001, 8002, 8003], drains: [], seconds: 15 },
  { skin: 200201, stage: GhostStage.Ghosts, skills: [200201], drains, seconds: 30 },
  { skin: 300201, stage: GhostStage.GhostKing, skills: [300201], drains: [], seconds: 10 },
]

/**
 * An order is counted when its stored count equals this number, not when it exceeds it, so one
 * that hangs for the rest of the fight adds 1 and no more.
 */
const STUCK_TICKS = 180

/** In the real town, four humans, a boss, a small ghost and a puppet use every skill there is on each other. */
export class Fight {
  readonly log = new FightLog()
  private readonly walks = new WalkCheck()
  private readonly match = new RoleMatch()
  /**
   * Taken while the fight is constructed, before any role is made, so that end() can subtract what
   * the map itself had.
   */
  private readonly nodes = GameMgr.instance.mapMgr.curMap.scene3d.children.length
  private readonly fighters: Fighter[] = []
  /**
   * By role and slot: the order object seen last, and for how many looks it has stood there
   * unchanged.
   */
  private readonly waiting = new Map<string, [order: object, ticks: number]>()
  private forms = 0
  /**
   * Zero makes the very first update() put the boss into its first form, which also gives it its
   * first skills.
   */
  private ticksInForm = 0
  private stuckOrders = 0
  private notRestored = 0

  private constructor(private readonly isGhost: boolean) {}

  /** The player is one of the humans, or the boss. The town must be there. */
  static async begin(seed: number, { isGhost = seed % 2 === 0, smallGhosts = 1, isPeace = false } = {}) {
    // Comes before anyone is made, so that draws during the gathering repeat as well. The fighters
    // get a Chance of their own with the same seed, so their choices do not shift when the engine
    // draws more or fewer numbers.
    engine.chance.seed(seed)
    const fight = new Fight(isGhost)
    await fight.gather(smallGhosts)
    if (!isPeace) fight.start(new Chance(seed))
    NavMeshMgr.instance.startOrderLoop()
    fight.match.start()
    return fight
  }

  private async gather(smallGhosts: number): Promise<void> {
    const { match } = this
    for (const skin of HUMANS) await match.human([0, 0], skin)
    // The boss has to be the first ghost made, because changeForm counts on it standing right
    // behind the humans.
    const boss = await match.ghost([0, 0], FORMS[0]?.skin)
    await match.ghost([0, 0], PUPPET, EntityType.Puppet)
    for (let i = 0; i < smallGhosts; i++) {
      const ghost = await match.ghost([0, 0], SMALL_GHOST, EntityType.Monster)
      // It stays for the whole fight.
      ghost.lifeTime = -1
    }
    const { allEntitys } = GameMgr.instance
    // Must happen before start(), which picks the slot for repels by isMainRole.
    if (this.isGhost) for (const role of allEntitys) makePlayer(role, boss)
    // Spreads them evenly on a circle of radius 2.5 around the square. Of seven, the first stands
    // at angle 0, that is at z + 2.5, and the next about 51 degrees further.
    for (const [i, { sp }] of allEntitys.entries()) {
      const [x, y, z] = SQUARE
      const angle = (i / allEntitys.length) * 2 * Math.PI
      sp.position.set(x + 2.5 * Math.sin(angle), y, z + 2.5 * Math.cos(angle))
    }
  }

  private start(chance: Chance): void {
    const { monsterCampEntitys: ghosts, playerCampEntitys: humans } = GameMgr.instance
    for (const role of humans) {
      // The player's repels are ordered in another slot than those of the other humans.
      const slot = role.isMainRole ? 'RepelledSkill' : 'nomordisperse'
      const skills: Repertoire = [
        ['SelSkill', [...instruments, ...PROPS]],
        ['nomordisperse', strikes],
        [slot, repels],
      ]
      this.add(new Fighter(role, ghosts, chance)).learn(skills, blows)
    }
    for (const role of ghosts) {
      role.skillSystem.isAutoSelSkill = false
      // The boss learns nothing here; changeForm teaches it in the first update(), before any
      // fighter acts.
      const fighter = this.add(new Fighter(role, humans, chance))
      if (role.roleData.type === EntityType.Monster) fighter.learn([['SelSkill', [8002]]], repels)
      if (role.roleData.type === EntityType.Puppet) fighter.learn([['SelSkill', [200101]]], [])
    }
  }

  private add(fighter: Fighter): Fighter {
    this.fighters.push(fighter)
    return fighter
  }

  /** After each tick. */
  update(): void {
    // Compares before it counts down: a form set to 3 ticks sees 3, 2, 1 and 0, and gives way at
    // the fourth update.
    if (this.ticksInForm-- <= 0) this.changeForm()
    for (const fighter of this.fighters) fighter.update()
    this.walks.look()
    for (const fighter of this.fighters) {
      this.checkOrders(fighter)
      // Counts roles times ticks: one role that stays wrong for 20 ticks adds 20.
      if (!isRestored(fighter.role)) this.notRestored++
    }
  }

  end() {
    const roles = this.fighters.map(({ role }) => role)
    const walks = roles.map((role) => this.walks.of(role))
    const sum = (numbers: readonly number[]) => numbers.reduce((total, each) => total + each, 0)
    const { mute } = this.log
    NavMeshMgr.instance.stopCheck()
    this.match.end()
    // The match of GameMgr, whose owned things are counted below, not the RoleMatch that was ended
    // just now.
    const { mapMgr, match } = GameMgr.instance
    return {
      skills: this.log.skills,
      offMesh: sum(walks.map(({ offMesh }) => offMesh)),
      throughWall: sum(walks.map(({ throughWall }) => throughWall)),
      stuckOrders: this.stuckOrders,
      notRestored: this.notRestored,
      left:
        engine.owners.count(match) +
        sum(roles.map(({ attrSystem }) => attrSystem.buffs.length)) +
        (mapMgr.curMap.scene3d.children.length - this.nodes),
      mute: mute.length,
    }
  }

  private changeForm(): void {
    // The counter only grows and the remainder goes round: the fourth change has 3 % 3 = 0 and
    // brings the first form back.
    const form = FORMS[this.forms++ % FORMS.length] as (typeof FORMS)[number]
    const { drains, seconds, skills, skin, stage } = form
    this.ticksInForm = seconds * TICKS_A_SECOND
    const fighter = this.fighters[HUMANS.length] as Fighter
    const { role } = fighter
    role.roleData.wear(skin)
    role.isPhase = stage
    // Sets the attributes from the record that isRestored compares them with. Left out, the old
    // form's values could count as not restored.
    role.attrSystem.initByCfg(role.roleData.cfg)
    const slot = stage === GhostStage.Wraith && !role.isMainRole ? 'otherSkill' : 'SelSkill'
    fighter.learn(
      [
        ['SoulkSkill', drains],
        [slot, skills],
      ],
      GHOST_HITS,
    )
  }

  private checkOrders({ isDown, role }: Fighter): void {
    for (const slot of ORDERS) {
      const key = `${role._globalIndex} ${slot}`
      const order = role.bttree.database.getDataByName(slot)
      const [before, ticks] = this.waiting.get(key) ?? [null, 0]
      // The count begins again for an empty slot, a new order object, a role that is down, or one
      // that is releasing a skill. For an empty slot the role itself is stored, which is never
      // mistaken for an order.
      if (!order || order !== before || isDown || leafOf(role) instanceof ReleaseSkill)
        this.waiting.set(key, [order ?? role, 0])
      else {
        this.waiting.set(key, [order, ticks + 1])
        if (ticks === STUCK_TICKS) this.stuckOrders++
      }
    }
  }
}

function makePlayer(role: RoleEntity, player: RoleEntity): void {
  role.isMainRole = role === player
  role.bttree.database.setData('MainRoleEntity', player)
  GameMgr.instance.roleEntity = player
}

/** Whom no buff changes any more is as his record says, and nothing holds him. */
function isRestored({ attrSystem, roleData, skillSystem, stateSystem }: RoleEntity): boolean {
  // While a buff lasts, other values are expected, so nothing is judged.
  if (attrSystem.buffs.length > 0) return true
  const { attackPoint, defensePoint } = roleData.cfg
  const { beAttackMove, isAbsorb, isbeBuffCon, isRepelled } = stateSystem
  // Being pushed or repelled is excused as long as the skill that did it is still noted; being
  // absorbed or controlled without a buff is not.
  const isHeld = isAbsorb || isbeBuffCon || ((beAttackMove || isRepelled) && !skillSystem.lastBeAttkSkill)
  return (
    attrSystem.speedOf(1) === 1 &&
    attrSystem.getData(AttrName.attackPoint) === attackPoint &&
    attrSystem.getData(AttrName.defensePoint) === defensePoint &&
    !isHeld
  )
}
