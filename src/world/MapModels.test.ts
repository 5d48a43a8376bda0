/*
 * Checks the models that the map manager hands out for roles, afterimages and props, and how they
 * behave once in use: footsteps, colours, opacity and fading. Several tests build a model by hand,
 * put it into the pool under its skin's model name and then ask for a role, which makes the
 * manager take exactly that node. That shows whether traces of an earlier use are removed. Sounds
 * and warnings are caught by spies, and time passes through run.
 */
import { BufferAttribute, BufferGeometry, type Material, Mesh, MeshBasicMaterial, type Object3D } from 'three'
import { beforeEach, expect, test, vi } from 'vitest'
import { openMap } from '../../tests/maps'
import { RoleMatch, startRules } from '../../tests/roles'
import { EventMgr } from '../core/EventMgr'
import { type MatKind, SourceMat, TintColorMat } from '../core/MatCache'
import { EventName } from '../core/names/EventName'
import { EntityType, GhostStage } from '../core/names/MatchEnums'
import { SoundMgr } from '../core/SoundMgr'
import { CfgMgr } from '../data/tables/CfgMgr'
import { engine } from '../engine/engine'
import { run } from '../engine/node/startNode'
import { Animator } from '../engine/scene/Animator'
import { getScript } from '../engine/scene/Script'
import { RoleData } from '../entity/role/RoleData'
import { SelectState } from '../entity/things/MapObjectState'
import { TreasureBoxView } from '../entity/things/TreasureBoxView'
import { GameMgr } from '../match/GameMgr'
import { smallGhostRecord } from '../match/setup/records'
import { FootstepSoundScript } from './FootstepSoundScript'
import type { MapMgr } from './MapMgr'

let mapMgr: MapMgr

beforeEach(async () => {
  await startRules()
  mapMgr = await openMap(101)
})

/**
 * Makes role data as a match would hold it and loads the model's file first, so that a model can
 * be made at once. The role's table entry is copied, which keeps changes to cfg's own fields out
 * of the shared tables. Fields in `more` win over the defaults.
 */
async function dataOf(skinId: number, more: Partial<RoleData> = {}): Promise<RoleData> {
  const skinCfg = CfgMgr.instance.getSkinRoleCfgById(skinId)
  const cfg = { ...CfgMgr.instance.getRoleCfgById(skinCfg.roleID) }
  const modelUrl = CfgMgr.instance.getSkinModelUrl(skinId)
  await engine.loader.load([{ url: modelUrl, type: 'prefab' }])
  return Object.assign(RoleData.create(), { skinCfg, cfg, modelUrl }, more)
}

test('only the player hears his own steps, in his own shoes, until the match is over', async () => {
  const played: string[] = []
  // Collects the names instead of playing them; the tests empty this same array between phases.
  vi.spyOn(SoundMgr.instance, 'playSoundByName').mockImplementation((name) => void played.push(name))
  const model = mapMgr.createRole(await dataOf(100101, { isMe: true }))
  const animator = Animator.of(model) as Animator
  const length = animator.lengthOf('run') as number
  await run(200)
  animator.play('run')
  // Stops 20 ms short of three full rounds of the animation, so no step of a fourth can slip in.
  // Two steps a round make 6.
  await run(length * 3 - 20)
  expect(played.length).toBe(6)
  expect(played.every((name) => /^seFootsteps1[1-8]$/.test(name))).toBe(true)

  model.position.y = 5.6
  played.length = 0
  await run(length)
  // On this height the wooden floor accounts for half of the sounds, the other half being those of
  // the shoes.
  expect(played.filter((name) => name === 'woodenFloorSound').length).toBe(played.length / 2)
  model.position.y = 2

  // Faster than ten a second nobody hears steps.
  animator.speed = 6
  played.length = 0
  await run(1000)
  expect(played.length).toBeLessThanOrEqual(10)
  animator.speed = 1

  EventMgr.instance.event(EventName.GAME_SOUND_STOP)
  played.length = 0
  await run(length)
  expect(played).toEqual([])

  // The same model again: for a bot, for the player's next match, as a ghost.
  const again = async (more: Partial<RoleData>) => {
    // The name is the pool's key, so createRole must find this very model with whatever the last
    // role left on it.
    engine.pool.give(model.name, model)
    expect(mapMgr.createRole(await dataOf(100101, more))).toBe(model)
    played.length = 0
    await run(length)
    // Cuts off the last character, which for shoes is the varying digit: seFootsteps13 becomes
    // seFootsteps1. A name without a digit loses a letter, hence bossFootstepSoun below.
    return [...new Set(played.map((name) => name.slice(0, -1)))]
  }
  expect(await again({})).toEqual([])
  // For a bot the script itself must be gone from the model, not just silent.
  expect(getScript(model, FootstepSoundScript)).toBeNull()
  expect(await again({ isMe: true })).toEqual(['seFootsteps1'])
  expect(await again({ isMe: true, type: EntityType.Boss })).toEqual(['bossFootstepSoun'])
})

test('who takes the model of a puppet that is gone gets a human', async () => {
  const data = await dataOf(100101, { type: EntityType.Puppet })
  // One vertex each, black for the human and white for the puppet. They are told apart by identity
  // below, so the values hardly matter.
  const colours = [0, 1].map((shade) => new BufferAttribute(new Float32Array([shade, shade, shade]), 3))
  const [human, puppet] = colours as [BufferAttribute, BufferAttribute]
  const shape = new BufferGeometry().setAttribute('color', human).setAttribute('color_1', puppet)
  const skin = new Mesh(shape, new MeshBasicMaterial())
  const model = engine.prefabs.make(data.modelUrl) as Object3D
  model.name = data.skinCfg.model
  model.children[1]?.add(skin)
  engine.pool.give(model.name, model)

  expect(mapMgr.createRole(data)).toBe(model)
  // The puppet's colours were stored as color_1 and must now stand in the place that is drawn. The
  // next role has to undo this swap.
  expect(skin.geometry.attributes.color).toBe(puppet)
  engine.pool.give(model.name, model)
  expect(mapMgr.createRoleBySkinId(100101)).toBe(model)
  expect(skin.geometry.attributes.color).toBe(human)
})

test('a wraith is hardly seen, but whoever stepped into a trap is', async () => {
  const { modelUrl, skinCfg } = smallGhostRecord(5001)
  await engine.loader.load([{ url: modelUrl, type: 'prefab' }])
  const model = engine.prefabs.make(modelUrl) as Object3D
  model.name = skinCfg.model
  const body = new Mesh<BufferGeometry, Material>(undefined, new MeshBasicMaterial({ transparent: true }))
  model.children[1]?.add(body)
  // Pooled before the ghost is made, so that the ghost wears the body whose opacity is read here.
  engine.pool.give(model.name, model)
  const wraith = await new RoleMatch().ghost([0, 0], 500101)
  wraith.isPhase = GhostStage.Wraith
  // Reads the material from the mesh anew each time, so the result holds even if the change put
  // another material there.
  const opacityAs = async (kind: MatKind) => {
    wraith.changeMat(kind)
    await run(200)
    return body.material.opacity
  }
  expect(wraith.sp).toBe(model)
  expect(await opacityAs(SourceMat)).toBeLessThan(0.5)
  expect(await opacityAs(TintColorMat)).toBe(1)
  expect(await opacityAs(SourceMat)).toBeLessThan(0.5)
})

test('afterimages take over a pose, fade, and serve again', async () => {
  const role = await new RoleMatch().human([3, 4])
  const copies = [1, 2, 3].map(() => mapMgr.createGhostRole(role.roleData))
  // None has been given back yet, so three requests must yield three different copies.
  expect(new Set(copies).size).toBe(3)
  for (const copy of copies) void copy.showAndFade(role.boneMap, 500)
  expect(copies.map(({ sp }) => [sp.visible, sp.position.x, sp.position.z])).toEqual(
    Array(3).fill([true, 3, 4]),
  )
  // A copy shown for 500 ms is still visible at 650 and gone by 720, so its life is longer than
  // the number passed in.
  await run(650)
  expect(copies[0]?.sp.visible).toBe(true)
  await run(70)
  expect(copies.map(({ sp }) => sp.parent)).toEqual([null, null, null])
  const next = mapMgr.createGhostRole(role.roleData)
  expect(copies).toContain(next)
  void next.showAndFade(role.boneMap)
  // The copy is still fading here; the end of the match must remove it without waiting.
  GameMgr.instance.resetMatch()
  expect(next.sp.parent).toBeNull()
})

test('what is carried has its model, and a prop without one is not seen', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const sizes = [101, 30101, 30417].map((id) => mapMgr.getPropModel(id).children.length)
  // The last prop has no model and comes as an empty node, with one warning, so callers still get
  // something they can attach.
  expect(sizes).toEqual([1, 1, 0])
  expect(warn.mock.calls).toEqual([['There is no model props_30417']])
  warn.mockRestore()
})

test('the player’s senses find lone souls near him, whoever asks', async () => {
  const player = await new RoleMatch().human([0, 0])
  const { gameMgr } = mapMgr
  const spot = (x: number) => ({ position: [x, 0, 0] as const, rotation: [0, 0, 0, 1] as const })
  const boxes = [3, 9].map((x, i) => new TreasureBoxView(i, spot(x)))
  gameMgr.treasureBoxs = boxes
  // The three lists belong together by index: box, its record and its time until it moves.
  gameMgr.treasureMStates = boxes.map(({ record }) => record)
  gameMgr.treasureMoveTimes = [0, 0]
  mapMgr.skillDect(null, 5)
  // Without the skill nothing is found, although the first box is only 3 away and the range is 5.
  expect(gameMgr.treasureMStates.map(({ state }) => state)).toEqual([3, 3])
  player.stateSystem.isuseSkillDetective = true
  mapMgr.skillDect(null, 5)
  // With the skill on, the box at 3 is found and the one at 9 stays as it was.
  expect(gameMgr.treasureMStates.map(({ state }) => state)).toEqual([SelectState.CanSelect, 3])
  expect(boxes.map(({ enable }) => enable)).toEqual([true, false])
  const [least, most] = CfgMgr.instance.getGlobalCfg().treasureMoveTime.value
  const [moves = 0, rests] = gameMgr.treasureMoveTimes
  // The table gives seconds and the manager stores milliseconds. Only the found box received a
  // time; the other keeps its 0.
  expect([moves >= least * 1000, moves <= most * 1000, rests]).toEqual([true, true, 0])
})
