/*
 * Checks the lookups of CfgMgr against a small set of hand-written tables: load lists, picture and
 * model urls, score ranks, clips, sounds and bot faces. Before each test the tables are started
 * again and the shared cfg is read afresh from CfgMgr.instance. The expected values mix rows found
 * in the tables with the fallbacks given when a row is absent.
 */
import { beforeEach, expect, test } from 'vitest'
import { startWithTables } from '../../../tests/startWithTables'
import { CfgPath } from '../../core/names/CfgPath'
import { CfgMgr } from './CfgMgr'
import type { TableName } from './Tables'

const scene = { resourceName: 'town', navMesh: '1_NavMesh', navMeshWall: '1_NavMeshWall', sceneLight: '' }
/**
 * Rows refer to each other by id, so changing one can alter several expectations. Both mastery
 * sections contain 500 on purpose, to pin down which one wins at the shared edge.
 */
const TABLES: Partial<Record<TableName, object>> = {
  role: { 1001: { name: '桃木道士', choiceIcon: 'role.png' } },
  scene: { 100: { ...scene, machinePointKey: '0_StatuePoint' }, 101: scene },
  skinMonster: {
    200201: { model: 'ghost', evolveSkinID: 300201, monsterSummon: 4001 },
    300201: { model: 'king', evolveSkinID: 0, monsterSummon: 4002 },
    400101: { model: 'small1' },
    400201: { model: 'small2' },
  },
  monster: { 4001: { skinID: [400101] }, 4002: { skinID: [400201] } },
  goods: {
    100101: { goodType: 202, peripheryIcon: 'he_1.png' },
    100102: { goodType: 202, peripheryIcon: 'he_1.png' },
    807: { goodType: 801, peripheryIcon: 'pack.png' },
  },
  numMatchIcon: {
    1: {
      numMatchIcon: [
        [2000, 'heap'],
        [500, 'few'],
        [0, 'one'],
      ],
    },
  },
  mastery: { 1: { scoreSection: [1, 500] }, 2: { scoreSection: [500, 2000] } },
  action: { exorcise_end_2: { value: 'taunt', ifLoop: false }, run_1: { value: 'run', ifLoop: true } },
  soundGeneral: {
    a: { value: 'a.mp3', soundPath: 'mapSounds', isLoad: true },
    b: { value: ['b1.mp3', 'b2.mp3'], soundPath: 'mapSounds', isLoad: true },
    c: { value: 'c.mp3', soundPath: 'mapSounds', isLoad: false },
    d: { value: 'd.mp3', soundPath: 'interfaceSounds', isLoad: true },
  },
}

let cfg: CfgMgr
beforeEach(() => {
  startWithTables(TABLES)
  cfg = CfgMgr.instance
})

test('a table that is not there is an error that names it', () => {
  const { loader } = startWithTables(TABLES)
  // Keeps the original function before it is replaced, so the override can pass other urls on
  // without calling itself.
  const { getRes } = loader
  loader.getRes = (url) => (url === CfgPath.skill || url === CfgPath.karma ? undefined : getRes(url))
  expect(() => cfg.init()).toThrow('skill, karma')
})

test('what a map loads', () => {
  // Part numbers are padded to two digits: i = 8 gives 1_NavMesh_09 and i = 9 gives 1_NavMesh_10.
  const parts = Array.from({ length: 12 }, (_, i) => `1_NavMesh_${i < 9 ? '0' : ''}${i + 1}`)
  const urls = (id: number) => cfg.getSceneLoadList(id).map((item) => item.url)
  expect(urls(100)).toEqual([
    '3d/town.glb',
    'cfg/navMesh/1_NavMesh.json',
    '3d/0_StatuePoint.glb',
    '3d/1_NavMesh.glb',
    '3d/1_NavMeshWall.glb',
  ])
  // Scene 101 has no machinePointKey, and its list gains twelve numbered parts for both the json
  // and the glb of the mesh.
  expect(urls(101)).toEqual([
    '3d/town.glb',
    'cfg/navMesh/1_NavMesh.json',
    ...parts.map((part) => `cfg/navMesh/${part}.json`),
    '3d/1_NavMesh.glb',
    ...parts.map((part) => `3d/${part}.glb`),
    '3d/1_NavMeshWall.glb',
  ])
})

test('pictures and models', () => {
  expect([cfg.getRoleNameById(1001), cfg.getRoleNameById(1999), cfg.getRoleNameById(1002)]).toEqual([
    '桃木道士',
    '鬼王',
    undefined,
  ])
  expect(cfg.getGoodsImageUrlById(1001)).toBe('headIconiii/role.png')
  expect(cfg.getGoodsImageUrlById(100101)).toBe('headIconiii/he_1.png')
  // Both goods rows hold he_1.png, yet this id must give hu_1.png.
  expect(cfg.getGoodsImageUrlById(100102)).toBe('headIconiii/hu_1.png')
  expect(cfg.getGoodsPeripheryIconUrlById(807)).toBe('commercializeiii/pack.png')
  // Thresholds run from high to low and are inclusive: 499 stays 'one', 500 becomes 'few', and -5,
  // below them all, still gets the last icon.
  const money = [-5, 499, 500, 9999].map((amount) => cfg.getMoneyIconByIdUrl(1, amount).split('/')[1])
  expect(money).toEqual(['one', 'one', 'few', 'heap'])
  // The summon comes from the evolved skin: 200201 leads to 300201, then monster 4002, then skin
  // 400201, whose model is small2.
  expect(cfg.getSkinMonsterSummonModelUrl(200201)).toBe('3d/small2.glb')
  expect(cfg.getSkinRoleMappingIconUrl(5)).toBe('')
})

test('ranks, clips and sounds', () => {
  const ranks = [0, 1, 500, 501, 9999].map((score) => cfg.getMasteryCfgByScore(score)?.scoreSection[0])
  // A score of 500 stays in the lower section, 9999 is held in the last one, and 0 has no rank.
  expect(ranks).toEqual([undefined, 1, 1, 500, 500])
  expect(cfg.getActionCfgById('exorcise_end_2')).toEqual({ name: 'taunt', time: 1000, loop: false })
  expect(cfg.getActionCfgById('run_1').loop).toBe(true)
  // With no action row, the id itself serves as the clip name.
  expect(cfg.getActionCfgById('wallcross')).toEqual({ name: 'wallcross', time: 1000, loop: false })
  expect(cfg.getSoundsListByName('mapSounds')).toEqual([
    'mapSounds/a.mp3',
    'mapSounds/b1.mp3',
    'mapSounds/b2.mp3',
  ])
})

test('faces of bots never repeat, however many are asked for', () => {
  const faces = cfg.getRandomBotIconIds(50)
  // Asking for 50 yields just the 20 distinct ids 1001 to 1020; the default text sort works
  // because all have four digits.
  expect(faces.sort()).toEqual(Array.from({ length: 20 }, (_, i) => 1001 + i))
  expect(cfg.getRandomBotIconIds(4)).toHaveLength(4)
})
