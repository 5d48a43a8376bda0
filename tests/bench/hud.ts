/*
 * Times the match's HUD at rest, then with its effects and cooldowns running, and at last its
 * clearing by hideAll. All three use one HUD, so the order matters: what is switched on for the
 * second figure would spoil the first.
 */
import { reach, states } from '../../content/gallery/states/states'
import { GhostStage } from '../../src/core/names/MatchEnums'
import { run } from '../../src/engine/node/startNode'
import { GameMgr } from '../../src/match/GameMgr'
import { startStates } from '../hud'
import { measure } from './measure'

const game = await startStates()
const runtime = game.engine
const { gameViewMgr: hud } = GameMgr.instance
const between = () => run(1)

const state = states.find(({ name }) => name === 'hud: ghost king summons')
if (!state) throw new Error('This state is no more')
await reach(state, (ms) => game.wait(ms))
// Lets whatever reaching the state has set off run on for a while before the HUD counts as
// resting.
await game.wait(25_000)
await measure('tick of a HUD at rest', () => runtime.step(), { between })

const LONG = 1e7
const { view } = hud
const coolers = [view.attk_btn, view.call_btn, view.soakup_btn, view.biteBack_btn, view.faker_btn]
for (const button of [...coolers, view.throughWall_btn, view.detectives_btn, view.helpOther_btn]) {
  button.showBtn(true)
  button.setHitCoolTime(LONG, true)
}
const { playerCampEntitys: humans, bossMonsterEntitys } = GameMgr.instance
for (const boss of bossMonsterEntitys) boss.isPhase = GhostStage.Ghosts
for (const slot of [0, 1, 2, 3, 4]) hud.jewelBoxDrawMaskSp(slot, 50)
view.propBoxPro.playProAni_new(LONG)
for (let n = 0; n < 20; n++) hud.SetFirstHintsVisible(n, true)
for (const index of [1, 2, 3]) hud.addCallMonsterItem(index, 0, LONG)
const blows = () => {
  for (const { roleData } of humans) roleData.HP = roleData.MaxHP * Math.random()
  hud.showRedScreenEffect(true)
  hud.showPromptEffect(true)
}
// Hung on the runtime's own timer, so that the changing health and the screen effects fall into
// the ticks that are measured.
runtime.timer.frameLoop(1, humans, blows)
await measure('tick of a HUD in which everything runs', () => runtime.step(), { between })
await measure('make it anew for the next match', () => hud.hideAll(), { rounds: 200 })
