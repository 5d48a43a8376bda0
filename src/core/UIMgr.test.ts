/*
 * Opens stub screens through UIMgr and follows what they are told. The real classes of three table
 * entries are replaced by one that writes its callbacks to a shared `log`, which is emptied before
 * each test together with UIMgr's state.
 */
import { beforeEach, expect, test } from 'vitest'
import { PlayerData } from '../data/PlayerData'
import { DefaultPlatform, installPlatform } from '../data/platform'
import { engine } from '../engine/engine'
import { run, startNode } from '../engine/node/startNode'
import { EventMgr } from './EventMgr'
import { screen } from './UIBaseView'
import { UIMgr } from './UIMgr'
import { ViewTable } from './ViewTable'

const { IndexView, SelRoleView, PatternSelectView } = ViewTable
let log: string[]

/** Says what it hears. */
class TestScreen extends screen({ type: 'UIBaseView', props: { width: 1334, height: 750 } }) {
  override onAwake(): void {
    this.say(`opens with ${this.dataSource}`)
  }
  override onShow(): void {
    this.say('top')
  }
  override onHide(): void {
    this.say('covered')
  }
  override onDestroy(): void {
    this.say('closes')
  }
  private say(what: string): void {
    log.push(`${this.$uiConfig?.class.slice('script/'.length)} ${what}`)
  }
}

beforeEach(() => {
  startNode()
  installPlatform()
  EventMgr.instance = new EventMgr()
  PlayerData.instance = new PlayerData()
  UIMgr.reset()
  UIMgr.initPageAni()
  log = []
  // Must come before a screen is opened, since the entries' class names then lead to TestScreen.
  for (const entry of [IndexView, SelRoleView, PatternSelectView]) {
    engine.classes.register(entry.class, TestScreen)
  }
})

const orders = () => UIMgr.getUIArr().map((view) => view.zOrder)

test('screens stack, and learn when others cover and uncover them', async () => {
  UIMgr.openUI(IndexView, 1)
  UIMgr.openUI(SelRoleView)
  // IndexView is already open, so the request yields null and the open screen keeps its data, 1.
  expect(UIMgr.openUI(IndexView, 2)).toBeNull()
  expect(UIMgr.findUI(IndexView)?.dataSource).toBe(1)
  // The new screen opens before the old one hears that it is covered. Opening alone does not log
  // "top".
  expect(log).toEqual(['IndexView opens with 1', 'SelRoleView opens with undefined', 'IndexView covered'])
  expect(orders()).toEqual([1000, 1001])
})
