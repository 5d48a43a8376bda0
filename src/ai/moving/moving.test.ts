/*
 * Lets roles move through a running match and checks where they end up, which clip they show and
 * what their walks report. Before each test a new match and two courts joined by a passage are set
 * up. `drive` gives a role its tree, `run` lets time pass, and `GoTo` logs how its walk turned
 * out. Tests steer meanwhile by changing the input, the role's position or the `place` of a
 * `GoTo`.
 */
import { MathUtils, Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { layGround } from '../../../tests/layGround'
import { RoleMatch, startRules } from '../../../tests/roles'
import { Town } from '../../../tests/town'
import { run } from '../../engine/node/startNode'
import { localEuler } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import { GameMgr } from '../../match/GameMgr'
import type { BTNode } from '../framework/BTNode'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { JoystickIdleCondition, JoystickInputCondition } from './JoystickConditions'
import { JoystickMoveAction } from './JoystickMoveAction'
import { StandAction } from './StandAction'
import { RENEWAL, WalkAction, type WalkSettings } from './WalkAction'

let match: RoleMatch

beforeEach(async () => {
  await startRules()
  match = new RoleMatch()
  // Two courts of 20 by 20, with a passage of 1 by 2 between them.
  layGround(
    [
      [-21, -10],
      [-1, -10],
      [-1, -0.5],
      [-1, 0.5],
      [-1, 10],
      [-21, 10],
      [1, -10],
      [21, -10],
      [21, 10],
      [1, 10],
      [1, 0.5],
      [1, -0.5],
    ],
    [
      [0, 1, 2],
      [0, 2, 3],
      [0, 3, 5],
      [3, 4, 5],
      [2, 11, 10],
      [2, 10, 3],
      [6, 7, 11],
      [7, 10, 11],
      [7, 8, 10],
      [8, 9, 10],
    ],
  )
})

function drive(role: RoleEntity, ...nodes: BTNode[]): void {
  const { bttree } = role
  // Has to be there before `bttree.activate()`: `StandAction` fetches it while it is activated,
  // under this very spelling.
  bttree.database.setData('KeyBoradInput', GameMgr.instance.keyBoardInput)
  bttree._root = new BTPrioritySelector()
  for (const node of nodes) bttree._root.addChild(node)
  bttree.activate()
}

/**
 * Level position only, rounded to hundredths so that `toEqual` can compare it.
 */
const placeOf = ({ sp }: RoleEntity) =>
  [sp.position.x, sp.position.z].map((value) => Number(value.toFixed(2)))

/**
 * `place` may be changed during a walk: `findTarget` reads it at every request, so the next path
 * leads to the new place.
 */
class GoTo extends WalkAction {
  readonly log: string[] = []

  constructor(
    public place: [x: number, z: number],
    settings?: WalkSettings,
  ) {
    super(null, settings)
  }

  protected override findTarget(out: Vector3): boolean {
    out.set(this.place[0], 0, this.place[1])
    return true
  }
  protected override onArrive(): void {
    this.log.push('arrived')
  }
  protected override onLost(): void {
    this.log.push('lost')
  }
}

test('the thumb steers as the camera sees it, and the role runs out when it lets go', async () => {
  const input = GameMgr.instance.keyBoardInput
  const role = await match.human([5, 0])
  // Turned away from where it will go: the direction has to come from the camera and the thumb.
  role.sp.rotation.y = (350 * Math.PI) / 180
  drive(
    role,
    new JoystickMoveAction(new JoystickInputCondition()),
    new StandAction(new JoystickIdleCondition()),
  )
  match.start()
  const push = (rockerDeg: number, rockerPer = 1) => Object.assign(input, { rockerDeg, rockerPer })

  // The camera looks along +x: its right is +z.
  input.cameraRtY = -90
  push(90)
  await run(1000)
  const { walkSpeed, walkAddSpeed, stopAddSpeed } = role.roleData.cfg
  // Ground lost while gaining speed. With a speed of 4 and a gain of 8, half a second covers 1 and
  // the other half 2: 3 in all, which is 4 - 16 / 16.
  const speedUp = walkSpeed ** 2 / (2 * walkAddSpeed)
  expect(role.sp.position.x).toBeCloseTo(5, 1)
  expect(role.sp.position.z).toBeCloseTo(walkSpeed - speedUp, 0)
  expect([role.stateSystem.moveV0, role.stateSystem.isMove]).toEqual([walkSpeed, true])

  const before = role.sp.position.z
  push(90, 0)
  await run(1000)
  // The same formula for slowing down: from a speed of 4, losing 8 a second, the role still slides
  // 1.
  expect(role.sp.position.z - before).toBeCloseTo(walkSpeed ** 2 / (2 * stopAddSpeed), 1)
  expect([role.stateSystem.moveV0, role.stateSystem.isMove, role.curAniName]).toEqual([0, false, 'idlestand'])

  // Into a wall at 45 degrees: 0.71 of the speed are left; straight into it, nothing.
  role.sp.position.set(5, 0, 10)
  push(135)
  await run(1000)
  // Measured from here, so that gaining speed and turning in the first second do not count.
  const along = role.sp.position.x
  await run(1000)
  expect((role.sp.position.x - along) / walkSpeed).toBeCloseTo(Math.SQRT1_2, 2)
  // He looks where he goes.
  expect(MathUtils.euclideanModulo(localEuler(role.sp, new Vector3()).y, 360)).toBeCloseTo(90, 0)
  push(90)
  await run(1000)
  const stopped = placeOf(role)
  await run(1000)
  expect([placeOf(role), role.curAniName]).toEqual([stopped, 'idlestand'])

  // Who works at a door stays there, and does not slide on afterwards.
  role.stateSystem.isControlDoors = true
  // Away from the wall, where the way is free: only the flag can hold the role.
  push(270)
  await run(500)
  // Let go before the flag is cleared, so that any speed gathered meanwhile would show as a slide.
  push(270, 0)
  role.stateSystem.isControlDoors = false
  await run(500)
  expect(placeOf(role)).toEqual(stopped)
})

test('who runs into the frame of a door gets through, who runs into a wall does not', async () => {
  const role = await match.human([-5, 0])
  drive(role, new JoystickMoveAction(new JoystickInputCondition()))
  match.start()
  Object.assign(GameMgr.instance.keyBoardInput, { rockerDeg: 90, rockerPer: 1, cameraRtY: 0 })
  // Start z and the x to get past, or to stop at if negative. The passage is open from z -0.5 to
  // 0.5: 0.9 meets its frame, 1.5 the wall at x -1.
  for (const [z, end] of [
    [0, 3],
    [0.9, 3],
    [-0.9, 3],
    [1.5, -1],
  ] as const) {
    role.sp.position.set(-5, 0, z)
    await run(2500)
    expect(role.sp.position.x, `from ${z}`)[end > 0 ? 'toBeGreaterThan' : 'toBeCloseTo'](end)
  }
})

test('walkers meet in a narrow passage, around one who stands there, and all get through', async () => {
  const left = await match.human([-5, 0])
  const right = await match.human([5, 0])
  // Stands halfway through the passage, which is only 1 wide, so both walkers have to squeeze by.
  await match.human([0, 0.1])
  const ways = [new GoTo([8, 3]), new GoTo([-8, -3])] as const
  drive(left, ways[0])
  drive(right, ways[1])
  match.start()
  await run(6000)
  expect([placeOf(left), placeOf(right)]).toEqual([
    [8, 3],
    [-8, -3],
  ])
  // Once each: without radius or renewal, a walk reports only at the end of its path.
  expect(ways.map(({ log }) => log)).toEqual([['arrived'], ['arrived']])
})

test('two whose ways cross get past each other, wherever they touch', async () => {
  const [one, other] = [await match.human([9, 0]), await match.human([13, 0])]
  const ways = [new GoTo([18, 0], { renewal: RENEWAL }), new GoTo([0, 0], { renewal: RENEWAL })] as const
  drive(one, ways[0])
  drive(other, ways[1])
  match.start()
  const late: string[] = []
  for (const angle of [60, 80, 100, 260, 280, 300]) {
    for (const touch of [30, 50, 70, 290, 310, 330]) {
      // A point on a circle around (11, 0). A negative `way` gives the opposite side, so -0.36 and
      // 0.36 put the two 0.72 apart, with the centre between them.
      const at = (degrees: number, way: number) =>
        [
          11 + way * Math.cos(degrees * MathUtils.DEG2RAD),
          way * Math.sin(degrees * MathUtils.DEG2RAD),
        ] as const
      for (const [role, side] of [
        [one, -0.36],
        [other, 0.36],
      ] as const) {
        const [x, z] = at(touch, side)
        role.sp.position.set(x, 0, z)
      }
      ways[1].place = [...at(angle, 7)]
      // Earlier rounds have left entries, as a renewed walk arrives again and again; only this
      // round may count.
      for (const { log } of ways) log.length = 0
      await run(4000)
      // Collected instead of checked at once, so that a failure names each pair of angles
      // concerned.
      if (ways.some(({ log }) => log.length === 0)) late.push(`${angle} ${touch}`)
    }
  }
  expect(late).toEqual([])
})

test.each([
  ['on the other side', [-137.4, -7.6], [-137.86, -7.33], [-143, -6.4]],
  ['past him in a narrow gap', [-169, 31.39], [-168.37, 31.75], [-157.86, 34.42]],
] as const)('who is hemmed in between somebody and a wall gets out %s', async (_, [x, z], stands, goal) => {
  const town = await Town.open()
  const role = await town.humanAt(new Vector3(x, 2, z))
  await town.humanAt(new Vector3(stands[0], 2, stands[1]))
  class GoThere extends GoTo {
    protected override findTarget(out: Vector3): boolean {
      super.findTarget(out)
      // The path's end is compared with the target in height too: at 0 it would be 2 off, more
      // than the reach of 1, and the walk would be given up.
      out.y = 2
      return true
    }
  }
  const walk = new GoThere([...goal], { renewal: RENEWAL })
  drive(role, walk)
  town.start()
  await run(5500)
  expect([placeOf(role), walk.log[0]]).toEqual([goal, 'arrived'])
})

test('only who is near his target has arrived; a target without a way is given up', async () => {
  const role = await match.human([-10, 0])
  const near = new GoTo([-5, 0], { radius: 1.5 })
  drive(role, near)
  match.start()
  await run(2000)
  // Only the first entry is looked at: within the radius, every tick reports the arrival anew.
  expect(near.log[0]).toBe('arrived')
  expect(role.sp.position.x).toBeCloseTo(-6.5, 1)
  // Arriving does not make a role stand; the clip stays until something else plays one.
  expect(role.curAniName).toBe('run')

  // Given up at the fourth failure: the first request and three retries, 20 ticks apart, so about
  // 60 ticks after the start.
  const far = new GoTo([500, 0], { retries: 3 })
  role.bttree.reset()
  drive(role, far)
  await run(1000)
  expect(far.log).toEqual([])
  await run(1000)
  expect([far.log, role.curAniName]).toEqual([['lost'], 'idlestand'])
})

test('a target beside the ground is given up where the ground ends', async () => {
  const role = await match.human([-10, 0])
  class GoBeside extends GoTo {
    protected override requestPath() {
      return NavMeshMgr.instance.findDynamicStartPathASync(this.entity.sp, this.target)
    }
  }
  const walk = new GoBeside([-10, 12])
  drive(role, walk)
  match.start()
  await run(3000)
  // The ground ends at z 10, 2 short of the target. That is more than the 1 allowed at a path's
  // end, so the walk is lost there.
  expect([placeOf(role), walk.log]).toEqual([[-10, 10], ['lost']])
})

test('who follows somebody goes on following, also after a request that failed', async () => {
  const role = await match.human([-10, 0])
  const walk = new GoTo([500, 0], { renewal: 30, retries: 3 })
  drive(role, walk)
  match.start()
  await run(700)
  // The renewal asks every 30 ticks whether or not the last request failed, and so finds the new
  // place without being told.
  walk.place[0] = -5
  await run(2500)
  expect(placeOf(role)).toEqual([-5, 0])
  walk.place[1] = 5
  await run(2500)
  expect(placeOf(role)).toEqual([-5, 5])
})

test('who has come off his way, behind a wall, finds another one', async () => {
  const role = await match.human([5, 0])
  const walk = new GoTo([15, 5])
  drive(role, walk)
  match.start()
  await run(500)
  // Into the other court, while the path still leads on from the first. There is no renewal here:
  // only being held up for more than 10 ticks makes the walk ask again.
  role.sp.position.set(-5, 0, 5)
  await run(8000)
  expect([placeOf(role), walk.log]).toEqual([[15, 5], ['arrived']])
})
