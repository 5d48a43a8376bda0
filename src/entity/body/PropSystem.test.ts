/*
 * Fills one human's row of slots, then empties it in several ways, checking that the very items
 * put in come out and that the rest keep their slots.
 */
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { PropKind } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { PropEntity } from '../things/PropEntity'
import { SkillData } from './SkillData'

test('a row of slots for jewels and props', async () => {
  await startRules()
  const human = await new RoleMatch().human([0, 0])
  const { propSystem: props } = human
  let told = 0
  EventMgr.instance.on(EventName.UpdateHeadIcon, {}, () => told++)
  const jewel = (element: number) =>
    Object.assign(new PropEntity(), { cfg: CfgMgr.instance.getElementRelevantCfgByID(100 + element) })
  const prop = (skillId: number) =>
    Object.assign(new PropEntity(), {
      type: PropKind.Normal,
      cfg: CfgMgr.instance.getPropCfgById(30101),
      skillData: SkillData.build(skillId, human),
    })

  // Must come before initSlots, which reads it: 3 + 1 gives 4 slots.
  props.setSkinPropNum(1)
  props.initSlots()
  const lastProp = prop(30201)
  const things = [jewel(2), prop(30101), jewel(4), lastProp]
  // The fifth item finds no empty slot: it gets -1 and raises no event, so told stays at 4.
  expect([...things, jewel(1)].map((thing) => props.addPropEntity(thing))).toEqual([0, 1, 2, 3, -1])
  expect([props.hasEmpty(), props.jewelNum, told]).toEqual([false, 2, 4])
  props.addSuitPropNum()
  expect(props.addPropEntity(jewel(5))).toBe(4)

  expect([props.hasElementJewel(4), props.hasElementJewel(3)]).toEqual([true, false])
  expect(props.removeElementJewel(4)).toBe(things[2])
  // The lowest slot that fits is emptied: slot 1, though slot 3 holds a prop too.
  expect(props.removeProp()).toBe(things[1])
  expect(props.removeJewel()).toBe(things[0])
  expect([props.jewelNum, props.emptyNum]).toEqual([1, 3])

  // What is released is a clone of the skill that the prop gives.
  const released = (lastProp.skillData as SkillData).clone().clone()
  // A clone of a clone keeps the id of the first record, which the prop's own skillData has.
  expect(props.removePropEntityBySkillData(released)).toBe(lastProp)
  expect(props.removePropEntityBySkillData(released)).toBeNull()
  expect(props.removeProp()).toBeNull()
  // Slots never close up: jewel 100 + 5 is still in slot 4.
  expect(props.suitProps).toEqual([-1, -1, -1, -1, 105])
})
