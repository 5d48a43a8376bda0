/*
 * Plays one role of the fight through its behaviour tree. learn() builds the tree, and update(),
 * called each tick, writes an order into the tree's database once the slots are empty and the
 * rival is near or the wait is over. The tree then releases the skill, while the fighter already
 * picks its next rival. With nothing else to do, the tree falls back to CloseInAction, which reads
 * that rival from the fighter.
 */
import { BTAction } from '../../src/ai/framework/BTAction'
import { BTPrecondition } from '../../src/ai/framework/BTPrecondition'
import { BTPrioritySelector } from '../../src/ai/framework/BTPrioritySelector'
import { RoleDeadCondition } from '../../src/ai/framework/RoleConditions'
import { SlotsCondition } from '../../src/ai/framework/SlotsCondition'
import { hitBranch, releaseLeaves } from '../../src/ai/framework/skillBranches'
import { FollowAction } from '../../src/ai/moving/FollowAction'
import { EntityType } from '../../src/core/names/MatchEnums'
import type { Slots } from '../../src/core/names/Slots'
import type { Chance } from '../../src/engine/Chance'
import { SkillData } from '../../src/entity/body/SkillData'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'

/**
 * Fighter gives no new order while one of these slots is filled, and Fight watches the same slots
 * for orders that hang.
 */
export const ORDERS = ['SelSkill', 'nomordisperse', 'RepelledSkill', 'otherSkill', 'SoulkSkill'] as const
type Order = (typeof ORDERS)[number]

/** What a role may release, and where the order stands. */
export type Repertoire = readonly (readonly [slot: Order, ids: readonly number[]])[]

const KARMA = 30
const NEAR = 1.6
/** It strikes when it is near, or has been on its way for so many ticks. */
const REACH = 2.2
const PATIENCE = 150
/** How long it lies on the ground. */
const REST = 120

/** The order stands in this very slot. */
class Ordered extends BTPrecondition {
  constructor(
    private readonly slot: Order,
    private readonly id: number,
  ) {
    super()
  }

  /**
   * Several skills share a slot, so a filled slot is not enough: the id decides which leaf
   * answers. An empty slot matches none.
   */
  override check(): boolean {
    return this.read(this.slot)?.skillCfg.id === this.id
  }
}

/** A role that goes after a rival and uses on him whatever it has used least. */
export class Fighter {
  private repertoire: Repertoire = []
  private readonly skills = new Map<number, SkillData>()
  /**
   * Outlives learn(), so a form that comes back goes on from its old counts.
   */
  private readonly uses = new Map<number, number>()
  private rival: RoleEntity
  private waited = 0
  private lain = 0

  constructor(
    readonly role: RoleEntity,
    private readonly rivals: readonly RoleEntity[],
    private readonly chance: Chance,
  ) {
    this.rival = this.pick(rivals)
  }

  learn(repertoire: Repertoire, hits: readonly number[]): void {
    const { bttree } = this.role
    this.repertoire = repertoire
    bttree.reset()
    // The order is the priority: death, then hits, then the slots as the repertoire lists them,
    // and walking last. A role that cannot die, or that reacts to no hits, gets null in that
    // place.
    bttree._root = new BTPrioritySelector(
      null,
      this.isMortal ? new BTAction(new RoleDeadCondition()) : null,
      hits.length > 0 ? hitBranch(hits) : null,
      ...repertoire.map(
        ([slot, ids]) =>
          new BTPrioritySelector(
            new SlotsCondition({ [slot]: true }),
            ...releaseLeaves(ids, (id) => new Ordered(slot, id)),
          ),
      ),
      new CloseInAction(this),
    )
    bttree.activate()
  }

  /** Each tick. */
  update(): void {
    const { attrSystem, bttree, sp, stateSystem } = this.role
    if (this.isDown) {
      // From the 121st tick on the ground its health is filled up each tick, until it is no longer
      // down and `lain` starts again.
      if (++this.lain > REST) attrSystem.setHpRatio(1)
      return
    }
    this.lain = 0
    const { database } = bttree
    // The wait pauses here and is not reset, so it goes on from the same number afterwards.
    if (ORDERS.some((slot) => database.getDataByName(slot)) || stateSystem.beAttackMove) return
    const distance = sp.position.distanceTo(this.rival.sp.position)
    // Within reach, the tenth free tick is the earliest for an order; out of reach, it comes at
    // the 150th.
    if (++this.waited < PATIENCE && (this.waited < 10 || distance > REACH)) return
    this.waited = 0
    this.release()
    this.rival = this.pick(this.rivals)
  }

  /** Puppets have no health and need none. */
  private get isMortal(): boolean {
    return this.role.roleData.type !== EntityType.Puppet
  }

  get isDown(): boolean {
    return this.isMortal && this.role.stateSystem.isFall
  }

  get target(): RoleEntity {
    return this.rival
  }

  private release(): void {
    const all = this.repertoire.flatMap(([slot, ids]) => ids.map((id) => [slot, id] as const))
    // With uses of 2, 1 and 1 the least is 1, and chance decides between the last two. The
    // repertoire must hold at least one skill.
    const least = Math.min(...all.map(([, id]) => this.uses.get(id) ?? 0))
    const [slot, id] = this.pick(all.filter(([, each]) => (this.uses.get(each) ?? 0) === least))
    // Counted even if the drain is dropped below, so that a rival who cannot be attacked does not
    // make it try the same skill forever.
    this.uses.set(id, least + 1)
    const skill = this.skills.get(id) ?? (SkillData.build(id, this.role) as SkillData)
    this.skills.set(id, skill)
    const { rival, role } = this
    // Each order gets its own clone, because Fight tells a new order from a waiting one by the
    // object.
    const order: Partial<Slots> = { [slot]: skill.clone() }
    if (slot === 'SoulkSkill') {
      if (!rival.stateSystem.canBeAttack()) return
      order.MonsterSoulSucking = rival
    }
    if (slot === 'otherSkill') order.SneakAttAckRole = rival
    // Or its karma would end a drain at once.
    role.gameInfo.soakUpNum = 0
    role.gameInfo.goodKarmaNum = KARMA
    role.bttree.database.fill(order)
  }

  private pick<T>(list: readonly T[]): T {
    // A draw of 0.6 from four entries gives 2.4, cut to index 2. An empty list would give
    // undefined.
    return list[Math.floor(this.chance.next() * list.length)] as T
  }
}

/**
 * Stops at 1.6, inside the 2.2 from which update() lets a fighter strike.
 */
class CloseInAction extends FollowAction {
  constructor(private readonly fighter: Fighter) {
    super(null, { radius: NEAR })
  }

  protected override findFollowed(): RoleEntity {
    return this.fighter.target
  }

  protected override onArrive(): void {
    this.clips.stand()
    this.entity.stateSystem.AiPickPropRotationEuler(this.fighter.target.sp.position)
  }

  protected override onLost(): void {}
}
