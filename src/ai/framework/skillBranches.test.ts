/*
 * Plays a short match between a human and a ghost to try hitBranch and releaseLeaves together
 * under one priority selector. A stub action logs +id when entered and -id when left, so the log
 * shows how release and reaction follow each other. The human begins a release with three orders
 * on its blackboard, is then struck, and must end with those orders gone and the soul's lock list
 * empty.
 */
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { SkillId } from '../../core/names/Ids'
import { engine } from '../../engine/engine'
import { run } from '../../engine/node/startNode'
import { SkillData } from '../../entity/body/SkillData'
import { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GameMgr } from '../../match/GameMgr'
import { BTAction } from './BTAction'
import type { BTGuard } from './BTNode'
import { BTPrioritySelector } from './BTPrioritySelector'
import { hitBranch, releaseLeaves } from './skillBranches'

test('who is struck lets go of everything and reacts to the skill until the hit is over', async () => {
  await startRules()
  const log: string[] = []
  class Step extends BTAction {
    constructor(
      guard: BTGuard,
      private readonly skillId: number,
    ) {
      super(guard)
    }
    override enter(): void {
      log.push(`+${this.skillId}`)
    }
    override exit(): void {
      log.push(`-${this.skillId}`)
    }
  }
  // Must come before the trees are built, because leaves looks the classes up by these names while
  // building.
  engine.classes.register({ BeHitAction200201: Step, ReleaseSkill200201: Step })

  const match = new RoleMatch()
  const human = await match.human([0, 0])
  const ghost = await match.ghost([2, 0])
  ghost.isMainRole = true
  const soul = new TreasureBoxView(0, { position: [0, 0, 0], rotation: [0, 0, 0, 1] })
  const { record } = soul
  GameMgr.instance.treasureMStates = [record]
  for (const role of [human, ghost]) {
    role.bttree._root = new BTPrioritySelector()
    // The hit branch goes in ahead of the releases, so that a strike can take over from a release
    // already running.
    role.bttree._root.addChild(hitBranch([300201, SkillId.BossAttack]))
    for (const leaf of releaseLeaves([5001, SkillId.BossAttack])) role.bttree._root.addChild(leaf)
    role.bttree.activate()
  }
  match.start()

  record.addLockArr(human._index)
  const strike = SkillData.build(SkillId.BossAttack, ghost) as SkillData
  human.bttree.database.fill({ TargetTreasure: soul, TreatTarget: ghost, nomordisperse: strike })
  await run(17)
  expect(log).toEqual(['+200201'])
  human.skillSystem.beAttack(strike.clone())
  await run(50)
  const { database } = human.bttree
  // In order: the release starts, the strike ends it, the reaction starts.
  expect([log, record.lockArr]).toEqual([['+200201', '-200201', '+200201'], []])
  const orders = ['TargetTreasure', 'TreatTarget', 'nomordisperse'] as const
  expect(orders.filter((slot) => database.getDataByName(slot))).toEqual([])
  await run(1500)
  expect(log.slice(3)).toEqual(['-200201'])
})
