/*
 * Begins six matches through one shared playMatch and checks what setup has left in GameMgr by the
 * start of play. Seeds 1 to 5 take an empty profile and expect 19 to 21 areas with 24 souls; seed
 * 6 takes the profile of a first match and expects exactly 31 areas with 41.
 */
import { expect, test } from 'vitest'
import { DoorState } from '../../src/entity/things/MapObjectState'
import { GameMgr } from '../../src/match/GameMgr'
import { playMatch } from './playMatch'

const first = { guideWinTimes: 3, isplayHideFirst: false }

test('souls, pedestals, doors and roles of a match, and of the first one', async () => {
  const match = await playMatch({ until: 'start' })
  for (const { seed, profile, areas, souls } of [
    ...[1, 2, 3, 4, 5].map((seed) => ({ seed, profile: {}, areas: [19, 21], souls: 24 })),
    { seed: 6, profile: first, areas: [31, 31], souls: 41 },
  ] as const) {
    match.leave()
    await match.begin({ seed, profile, until: 'start' })
    const state = GameMgr.instance
    const { treasureBoxs, allBoxPointDatas, selectedAreas, canControlDoor, machines, portalPos } = state
    expect(treasureBoxs).toHaveLength(souls)
    expect(selectedAreas.length).toBeGreaterThanOrEqual(areas[0])
    expect(selectedAreas.length).toBeLessThanOrEqual(areas[1])
    const groups = treasureBoxs.map(({ enterPointCfg }) =>
      allBoxPointDatas.findIndex(({ data }) => (data as unknown[]).includes(enterPointCfg)),
    )
    // As many different groups as boxes means that no two boxes lie in the same one.
    expect(new Set(groups).size).toBe(souls)
    const open = canControlDoor.filter((door) => door.state === DoorState.open).length
    // Doors all stand open in the first match; in the others at least one is open and at least one
    // is not.
    expect([open === canControlDoor.length, open > 0]).toEqual([profile === first, true])

    for (const { checkPos } of machines) {
      // Without a portal the distance would be 0 and fail here, so a machine also demands a
      // portal.
      expect(checkPos.distanceTo(portalPos ?? checkPos)).toBeGreaterThanOrEqual(25)
      expect(checkPos.distanceTo(portalPos ?? checkPos)).toBeLessThanOrEqual(35)
    }
    const humans = match.humans.map(({ sp, roleData }) => ({ place: sp.position, role: roleData.cfg.id }))
    expect(new Set(humans.map(({ role }) => role)).size).toBe(4)
    for (const { place } of humans) {
      // Each human finds himself at distance 0, so a single entry means nobody else stands within
      // 0.7.
      const near = humans.filter((other) => other.place.distanceTo(place) <= 0.7)
      expect(near).toHaveLength(1)
    }
    const [boss, small] = state.monsterCampEntitys
    expect(boss?.bttree.database.getDataByName('CallEntity')).toBe(small)
  }
})
