/*
 * Plays small matches on the node engine to see that updating and tearing down roles hold when
 * something happens in the middle of a tick. Probes added to the roles let a test act from inside
 * `EntityMgr._update`, where they log, remove a role, throw or end the match. The first test reads
 * from the log who still had a turn. The second plays three matches in a row over the same pools
 * and compares what is left after each.
 */
import type { Object3D } from 'three'
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { BTAction } from '../../ai/framework/BTAction'
import { EventMgr } from '../../core/EventMgr'
import { EntityType } from '../../core/names/MatchEnums'
import { engine } from '../../engine/engine'
import { run } from '../../engine/node/startNode'
import { GameMgr } from '../../match/GameMgr'
import type { SkillData } from '../body/SkillData'
import { EntityMgr } from './EntityMgr'
import { EntitySystem } from './EntitySystem'
import type { RoleEntity } from './RoleEntity'

/** Runs what a test gives it, every tick. */
class Probe extends EntitySystem {
  run = () => {}
  override _update(): void {
    this.run()
  }
}

/** An action that leaves a timer behind. */
class Careless extends BTAction {
  override exit(): void {
    engine.timer.loop(100, this, () => {})
  }
}

/**
 * `addSystem` refuses a second system of the same class, so this works once for a role.
 */
const probe = (role: RoleEntity, run: () => void) => {
  role.sysMgr.addSystem(Probe).run = run
}

test('roles act in the order of their creation; who pauses, goes or fails keeps nobody else from it', async () => {
  const errors: unknown[] = []
  await startRules({ onError: (error) => errors.push(error) })
  const match = new RoleMatch()
  const roles: RoleEntity[] = []
  for (let i = 0; i < 5; i++) roles.push(await match.human([i * 3, 0]))
  const [first, second, third, fourth] = roles as [RoleEntity, RoleEntity, RoleEntity, RoleEntity]
  const log: number[] = []
  for (const [i, role] of roles.entries()) probe(role, () => log.push(i))
  match.start()
  await run(16)
  expect(log.splice(0)).toEqual([0, 1, 2, 3, 4])

  second.setPause(true)
  const { sysMgr } = first
  const probeOf = sysMgr.getSystem(Probe) as Probe
  probeOf.run = () => {
    log.push(0)
    EntityMgr.instance.removeEntityAt(3)
    probeOf.run = () => {
      throw new Error('lost')
    }
  }
  // Two ticks. In the first, 1 is paused and 3 has just been removed, which leaves 0, 2, 4; in the
  // second, 0 throws before it logs, which leaves 2, 4.
  await run(33)
  expect(log).toEqual([0, 2, 4, 2, 4])
  expect(errors).toEqual([new Error('lost')])
  expect(() => third.sysMgr.addSystem(Probe)).toThrow('Probe')
  expect(third.sysMgr.systems.filter((system) => system instanceof Probe)).toHaveLength(1)
  // It is out of the list, but only `destroy` gives back its model and ends what it owns.
  fourth.destroy()
})

test('two matches in a row leave nothing, also when a role ends them in the middle of a tick', async () => {
  await startRules()
  const { pool, owners } = engine
  const { match: matchOwner } = GameMgr.instance
  const signs = [
    'SkillData',
    'GameInfo',
    'RoleData',
    'BornPosData',
    'ObserveOrder',
    'Vec3',
    'r_1001',
    'r_2002',
  ]
  const rests: number[][] = []
  let lastId = -1

  for (const round of [1, 2, 3]) {
    const match = new RoleMatch()
    const human = await match.human([0, 0])
    const bot = await match.human([3, 0])
    const boss = await match.ghost([1.5, 0])
    const small = await match.ghost([1, 1], 500101, EntityType.Monster)
    expect(human.id, 'ids go on').toBe(lastId + 1)
    lastId = small.id
    expect([human.roleData.HP, human.isPause, human.sp.visible]).toEqual([human.roleData.MaxHP, false, true])
    expect(human.stateSystem.haveRedFlags).toBe(false)
    const mark = boss.sp.getObjectByName('checkbox') as Object3D
    // The mark is part of the model, and models are pooled: it is shown below, so `destroy` must
    // hide it before the next round.
    expect(mark.visible).toBe(false)
    boss.checkSp = mark
    mark.visible = true
    bot.bttree._root = new Careless()
    bot.bttree.activate()
    match.start()
    boss.skillSystem.isAutoSelSkill = true
    for (const victim of [human, bot]) {
      victim.skillSystem.beAttack(boss.skillSystem.getAttkSkill() as SkillData)
      void victim.playAniByName('run', true, 0, 0, true)
    }
    await run(500)
    expect(owners.count(matchOwner)).toBeGreaterThan(0)

    if (round === 2) {
      let ends = 0
      // The human was made first, so the other roles still wait for their turn of this tick when
      // the match ends.
      probe(human, () => {
        ends++
        match.end()
      })
      await run(50)
      expect(ends).toBe(1)
    } else match.end()

    await run(3000)
    expect(owners.count(matchOwner)).toBe(0)
    expect([EntityMgr.instance.entitys.length, GameMgr.instance.allEntitys.length]).toEqual([0, 0])
    expect(EventMgr.instance).toEqual(new EventMgr())
    rests.push(signs.map((sign) => pool.count(sign)))
  }
  // The second match ended inside a tick, the other two outside: both ways must leave the same
  // counts in the pools.
  expect(rests[1]).toEqual(rests[0])
  expect(rests[2]).toEqual(rests[0])
})
