/*
 * Builds the list of HUD moments that can be shown one at a time, each on a fresh StillMatch. A
 * row names a function that sets up the match for one side, an optional act that brings the HUD
 * into the wanted state, and an optional wait in ms. begin does what both sides share; asHuman and
 * asGhost add the buttons of their side. Hints and orders are added to the widgets by loops, and
 * at the end all rows become State objects.
 */
import { EventMgr } from '../../../src/core/EventMgr'
import { EventName } from '../../../src/core/names/EventName'
import { GhostStage, PatternType } from '../../../src/core/names/MatchEnums'
import { CfgMgr } from '../../../src/data/tables/CfgMgr'
import type { SkinRoleCfg } from '../../../src/data/tables/roles'
import { PointerMessage } from '../../../src/engine/display/Pointers'
import { engine } from '../../../src/engine/engine'
import { PlayerBehaviorMsg } from '../../../src/entity/body/PlayerBehaviorMsg'
import { SkillData } from '../../../src/entity/body/SkillData'
import type { RoleEntity } from '../../../src/entity/role/RoleEntity'
import { PropEntity } from '../../../src/entity/things/PropEntity'
import { GameMgr } from '../../../src/match/GameMgr'
import type { CoolDownBtn } from '../../../src/ui/hud/buttons/CoolDownBtn'
import type { GameViewMgr } from '../../../src/ui/hud/GameViewMgr'
import { CircleHeadIconContainer1 } from '../../../src/ui/hud/signs/CircleHeadIconContainer'
import { MonstLife } from '../../../src/ui/hud/signs/MonstLife'
import { NAMES, StillMatch } from './StillMatch'
import type { State } from './states'

const { HiderIII, CatcherIII, Guide } = PatternType
const order = () => true
const tap = () => {}

/** Skills that magic instruments give. */
const INSTRUMENTS = [4003, 4006, 4013]
/**
 * The element is added to 100 to find its row, so jewel(3) takes row 103.
 */
const jewel = (element: number) =>
  Object.assign(new PropEntity(), { cfg: CfgMgr.instance.getElementRelevantCfgByID(100 + element) })

/**
 * Goes through the event bus, so the feed gets the line as an event and not by a direct call on
 * the HUD.
 */
const say = (desc: string) =>
  EventMgr.instance.event(
    EventName.UpdatePlayerBehaviorMsg,
    Object.assign(PlayerBehaviorMsg.create(), { desc }),
  )

/** What shows from the hand-over on, whatever the player does. */
function begin(pattern: PatternType): StillMatch {
  // Must come first: the constructor resets the match and hides the whole HUD, which would undo
  // anything shown before it.
  const match = new StillMatch(pattern)
  const { hud, humans, boss } = match
  hud.setheadIconContainerPos(pattern)
  hud.setRockerSkinByPattern(pattern)
  hud.initHeadIcons(humans, pattern)
  hud.setTopUIByPattern(pattern, true)
  hud.showBossHeadIcon(true)
  hud.setBossHeadIcon(boss.roleData.mappingIconUrl)
  hud.setBossName(boss.roleData.getName())
  hud.showHeadContainerWidthAni(true)
  hud.soulTipInit(GameMgr.instance.mapMgr)
  hud.showSoulTip(true, pattern)
  hud.setSoulTip(30, 100)
  hud.showBtnBox(true)
  hud.showRocker(true)
  // No mode drives the match, so the rocker gets a handler that ignores it.
  hud.addRockerControl(tap)
  hud.showMsgBox(true)
  return match
}

function asHuman(): StillMatch {
  const match = begin(HiderIII)
  const { hud, self, boss } = match
  hud.initGuideModeBox()
  hud.showGuideModeBox(true)
  hud.initBossIndicationView(boss)
  hud.showRoleIndicationView(true)
  hud.setSneakBtnClick(tap, match)
  hud.showSneakBox(true)
  // Outside CatcherIII the player is the first human, so his skin has these skills. Each is a
  // list, and the first id picks the icon.
  const { normalAttack, skillID_2 } = self.roleData.skinCfg as SkinRoleCfg
  hud.setDetectivesIcon(CfgMgr.instance.getSkillIconById(skillID_2[0] as number))
  hud.setDetectivesBtnClick(order, 15_000)
  hud.showDetectivesBtn(true)
  hud.setHelpOtherIcon(CfgMgr.instance.getSkillIconById(normalAttack[0] as number))
  hud.setHelpOtherBtnClick(order, 25_000)
  hud.showhelpOtherBtn(true)
  return match
}

/** The hunter in one of his forms, with all its buttons. */
function asGhost(phase: GhostStage): StillMatch {
  const match = begin(CatcherIII)
  // In CatcherIII boss and self are the same role.
  const { hud, boss, humans } = match
  // The phase is set on the role before the HUD hears of it below, so that whatever reads the role
  // finds the same form.
  boss.isPhase = phase
  hud.initHideIndicationView(humans)
  hud.setAttkBtnClick(order, 3000)
  hud.setSoakupBtnClick(order)
  hud.setCallBtnClick(order, 6000)
  hud.setSkillCdBtnClick(order, 12_000)
  hud.setThroughWallBtnClick(order, 8000)
  hud.setBiteBackBtnClick(order, 20_000)
  hud.setRemovalBtnClick(order)
  hud.setBrokeDoorBtnClick(order)
  hud.setChangeRoleBtnClick(tap)
  // Called after the buttons have their handlers; the faker button is then added for the wraith
  // alone.
  hud.onBossTypeChange(phase)
  if (phase === GhostStage.Wraith) hud.showFakerBtn(true)
  return match
}

function asWraith(): StillMatch {
  return asGhost(GhostStage.Wraith)
}

/** A point of the stage, by shares of its width and height. */
const at = (x: number, y: number) => [x * GameMgr.instance.gameViewMgr.view.width, y * 750] as const

/** How it begins, what happens then, and how many ms later it is to be looked at. */
type Row = readonly [begin: () => StillMatch, act?: (match: StillMatch) => void, ms?: number]

/** What the player sees in the moments of a match... */
const situations: Record<string, Row> = {
  'human walks': [asHuman],
  'human sneaks, and is near something': [
    asHuman,
    ({ hud }) => {
      hud.setSneakImg(true)
      hud.showPromptEffect(true)
    },
  ],
  'human at a soul': [
    asHuman,
    (match) => {
      match.hud.setCheckBtnClick(tap, match)
      match.hud.showCheckBtn(true)
    },
  ],
  'human frees a soul': [
    asHuman,
    ({ hud }) => {
      hud.view.propBoxPro.setTipType(1)
      hud.view.propBoxPro.playProAni_new(3000)
      hud.playRiseKarmaBoxAni(10, 2000, hud, 2)
      hud.jewelBoxDrawMaskSp(2, 60)
      hud.jewelBoxDrawMaskSp(4, 100)
    },
  ],
  'human at a pedestal': [
    asHuman,
    (match) => {
      match.hud.jewelBoxDrawMaskSp(1, 100)
      match.hud.setInstallBtnClick(tap, match)
      match.hud.showInstallBtn(true)
      match.hud.setTipsLimitTime(true, '木行莲台已现，快去点亮它', 5000)
    },
  ],
  'human at a closed door': [
    asHuman,
    (match) => {
      match.hud.setDoorBtnClick(tap, match)
      // Shares become stage units: the height is taken as 750, so 0.38 gives y = 285, while x
      // follows the width of the view.
      match.hud.setOpenDoorBtnPos(...at(0.42, 0.38))
      match.hud.showOpenDoorBtn(true, 1)
    },
  ],
  'human at an open door': [
    asHuman,
    (match) => {
      match.hud.setDoorBtn2Click(tap, match)
      match.hud.setOpenDoorBtnPos(...at(0.42, 0.38))
      match.hud.showOpenDoorBtn(true, 0)
    },
  ],
  'human is hunted': [
    asHuman,
    ({ hud, boss, self }) => {
      // asHuman leaves the boss's phase alone, so a moment with a hunting ghost sets it itself.
      boss.isPhase = GhostStage.Ghosts
      // Scales what the role has, so 45 percent of its health is left, whatever the full amount
      // is.
      self.roleData.HP *= 0.45
      hud.showRoleHintTip(true, true)
      hud.view.detectives_btn.startCoolTime()
      hud.showPromptEffect(true)
      hud.showRedScreenEffect(true)
      hud.setTipIconAlphainHide(false, self, boss, true, false)
    },
  ],
  'human, another is hunted': [
    asHuman,
    ({ hud, boss, humans }) => {
      boss.isPhase = GhostStage.Ghosts
      // The second human, as the first is the player; the line in the feed carries the same one's
      // name from NAMES.
      if (humans[1]) humans[1].roleData.HP *= 0.2
      hud.showWarnScreenEffect()
      say('封灵师"半碗阳春面"正在化为阴身 40%')
    },
  ],
  'human is drained': [
    asHuman,
    (match) => {
      const { hud, self } = match
      self.stateSystem.toPuppetEnergy = 600
      self.roleData.HP = 0
      // begin has shown the buttons and the rocker, so they are taken away before the struggle
      // view opens.
      hud.showBtnBox(false)
      hud.showRocker(false)
      hud.bindStrugleTaps(tap, match)
      hud.showStrugleView(true)
    },
  ],
  'human beside a fallen friend': [
    asHuman,
    (match) => {
      // Skips the first human, who is the player, and takes the next as the fallen one.
      const [, friend] = match.humans
      if (friend) friend.roleData.HP = 0
      match.hud.setTreatBtnClick(tap, match)
      match.hud.showTreatBtn(true)
    },
  ],
  'human carries things': [
    asHuman,
    ({ hud, self }) => {
      const { view } = hud
      hud.setMagicInstrumentSkillBtnClick(tap)
      hud.setBoxClick(tap)
      // The number of slots is set before the boxes are filled.
      hud.setPropGridNum(3)
      hud.setMagicInstrumentSkillGridNum(3)
      // When build gives nothing for an id, flatMap drops it, and no gap is left among the skills.
      hud.updateSkillBoxs(INSTRUMENTS.flatMap((id) => SkillData.build(id, self) ?? []))
      // The null keeps its place, so the second of the three slots stays empty between two jewels.
      hud.updatePropBox([jewel(3), null, jewel(5)])
      hud.showMagicInstrumentSkillBox(true)
      hud.showPropBox(true)
      hud.showBuffBox(true)
      view.buffBox.setBuffNum(3)
      // The box counts its slots from 1 while entries counts from 0, hence i + 1. The masks get 0,
      // 1/3 and 2/3, so three stages can be seen side by side.
      for (const [i, icon] of ['game_jixing', 'game_huichun', 'game_dingshen'].entries()) {
        view.buffBox.setBuffIcon(i + 1, `gameiii/${icon}.png`)
        view.buffBox.setBuffMaskPro(i + 1, i / 3)
      }
      hud.showWhoMagicInstrumentSkillBtnAllMask(15_000, 1, 1000)
    },
  ],
  'human is out': [
    asHuman,
    (match) => {
      const { hud, self } = match
      // Set beside the empty health: in the row of the fallen friend, health alone is 0 and this
      // flag is left as it was.
      self.stateSystem.isDead = true
      self.roleData.HP = 0
      hud.showBtnBox(false)
      hud.showRocker(false)
      hud.setTips(true, '没有你，出口不会再开')
      hud.setGameFailBtnClick(tap, match)
      hud.showGameFailView(true)
    },
  ],

  'wraith walks': [() => asGhost(GhostStage.Wraith)],
  'wraith at a wall and a soul': [
    () => asGhost(GhostStage.Wraith),
    ({ hud }) => {
      hud.showThroughWallBtn(true)
      hud.showSoakupBtn(true)
    },
  ],
  'wraith is exposed, and knows of two humans': [
    asWraith,
    ({ hud, self, humans }) => {
      hud.showCheckTime(true, 2.4)
      // Leaves out the first two humans, so with four of them the third and fourth are marked.
      for (const human of humans.slice(2)) hud.setTipIconAlphainBoss(false, self, human, true, false)
    },
  ],
  'wraith hears humans around it': [
    asWraith,
    ({ hud, self, humans }) => {
      // The offsets count from where the player stands. The first pair puts a human at the same x
      // and 6 units less in z; the fourth human stays in his place.
      const { x, z } = self.sp.position
      const around = [
        [0, -6],
        [7, -5],
        [-6, -2],
      ] as const
      for (const [i, [right, back]] of around.entries()) {
        humans[i]?.sp.position.set(x + right, 2, z + back)
      }
      const hear = () => {
        for (const i of around.keys()) hud.showTargetIndication(i, self, humans[i] as RoleEntity, true)
      }
      // Handed to the timer's frame loop instead of being called once, so the signs are asked for
      // again as the loop runs. The HUD is given as the caller.
      engine.timer.frameLoop(1, hud, hear, [], 'entities')
    },
  ],
  'ghost hunts': [
    () => asGhost(GhostStage.Ghosts),
    ({ hud }) => {
      hud.showBiteBackBtn(true)
      hud.setAttkHitCoolTime(3000, true)
    },
  ],
  'ghost at a door': [
    () => asGhost(GhostStage.Ghosts),
    ({ hud }) => {
      hud.showBiteBackBtn(true)
      hud.setBrokeDoorBtnPos(...at(0.6, 0.4))
      hud.showBrokeDoorBtn(true)
    },
  ],
  'ghost at a lit pedestal': [
    () => asGhost(GhostStage.Ghosts),
    ({ hud }) => {
      hud.setJewelBoxProgress(1, false)
      hud.setJewelBoxProgress(3, false)
      hud.showRemovalBtn(true)
      hud.showAttkBtn(false)
    },
  ],
  'ghost beside a fallen human': [
    () => asGhost(GhostStage.Ghosts),
    ({ hud, humans }) => {
      if (humans[2]) humans[2].roleData.HP = 0
      hud.showChangeRoleBtn(true)
      hud.showBiteBackBtn(true)
    },
  ],
  'ghost king summons': [
    () => asGhost(GhostStage.GhostKing),
    ({ hud, humans }) => {
      for (const index of [1, 2, 3]) hud.addCallMonsterItem(index, 0, 20)
      hud.view.call_btn.startCoolTime()
      const [first, second] = humans
      // Two different ends, so the row of heads has one human dead, one clear and two still in the
      // match.
      if (first) first.stateSystem.isDead = true
      if (second) second.stateSystem.isClear = true
      hud.cutGoodKarmaAni(3000, CatcherIII, 50)
    },
  ],
  'ghost may devour, drain and possess': [
    () => asGhost(GhostStage.GhostKing),
    ({ hud }) => {
      hud.showSoakupBtn(true)
      hud.showChangeRoleBtn(true)
    },
  ],

  tutorial: [
    () => begin(Guide),
    ({ hud }) => {
      hud.jewelBoxDrawMaskSp(0, 50)
    },
  ],
}

/** ...and widgets that none of them shows in all their states. */
const widgets: Record<string, Row> = {
  'jewels: empty, half full, full, lit, taken out': [
    asHuman,
    ({ hud }) => {
      // The slots follow the row's name: 0 is left alone, 1 is half full, 2 stays full, and 3 and
      // 4 are filled first and changed 400 ms later, 3 with false and 4 with true.
      hud.jewelBoxDrawMaskSp(1, 50)
      for (const slot of [2, 3, 4]) hud.jewelBoxDrawMaskSp(slot, 100)
      engine.timer.once(400, hud, () => hud.setJewelBoxProgress(3, false))
      engine.timer.once(400, hud, () => hud.setJewelBoxProgress(4, true))
    },
  ],
  'lines of the feed': [
    asHuman,
    () => {
      for (const name of NAMES) say(`封灵师"${name}"已离开对局`)
    },
  ],
  'karma: gains and losses': [
    asHuman,
    ({ hud }) => {
      hud.playRiseKarmaBoxAni(10, 2000, hud, 0)
      hud.cutGoodKarmaAni(2000, HiderIII, 10)
    },
  ],
  'karma: a tap on the gauge': [
    asHuman,
    ({ hud, self }) => {
      // Set before the tap is sent, and equal to the 30 that begin gave the gauge, so both agree
      // on the number.
      self.gameInfo.goodKarmaNum = 30
      hud.view.soulTip.centre.event('click', new PointerMessage('click', 1, 0, 0, hud.view.soulTip.centre))
    },
  ],
  'seen only': [asHuman, ({ hud }) => hud.showRoleHintTip(true, false)],
  'heard only': [asHuman, ({ hud }) => hud.showRoleHintTip(false, true)],
  'buttons without a match of today: human': [
    asHuman,
    ({ hud }) => {
      // asHuman has shown these two, so they make room for the buttons that it leaves out.
      hud.showSneakBox(false)
      hud.showDetectivesBtn(false)
      hud.showSkillBtn(true)
      hud.showHideBtn(true)
      hud.showExHideBtn(true)
      hud.showFakerCheckBtn(true)
      hud.view.breath_btn.showBtn(true)
      hud.setPickBtnPos(...at(0.4, 0.5))
      hud.showPickBtn(true)
    },
  ],
  'buttons without a match of today: ghost': [
    () => asGhost(GhostStage.Wraith),
    ({ hud }) => {
      // Both belong to the wraith's usual set and are put away first.
      hud.showFakerBtn(false)
      hud.showAttkBtn(false)
      hud.showPossessBtn(true)
      hud.showUpGradeBtn(true)
      hud.showTransferBtn(true)
    },
  ],
  'five seconds to go': [
    asHuman,
    ({ hud }) => {
      hud.view.startCountdown.visible = true
      hud.view.startCountdown.ani1.play()
    },
  ],
  'heads with bars, and the life of a ghost': [
    asHuman,
    ({ hud, humans }) => {
      // These two are made here and added to the view, since the HUD's own methods are not what
      // shows them. The heads get their roles before the panel opens, and the life its data before
      // the countdown starts. The row waits 3000 ms, so the countdown is looked at while it runs.
      const heads = hud.view.contentView.addChild(new CircleHeadIconContainer1())
      const life = hud.view.contentView.addChild(new MonstLife(420, 300))
      heads.x = 1000
      heads.y = 130
      heads.init(humans)
      heads.showPanel()
      life.initData(200201, 5)
      life.startCountDown()
    },
    3000,
  ],
  'for those who make the game': [
    asHuman,
    ({ hud }) => {
      hud.showTotalDebugBtn(true)
      hud.view.gua.visible = hud.view.debugBox.visible = hud.view.debugbtn.visible = true
      for (const id of [2001, 3001, 4001]) hud.showHatredDebugText(id, 10, 20, 30)
    },
  ],
}

/**
 * For hints whose button does not show in the plain wraith match: another one is hidden in
 * exchange.
 */
const swap = (gone: CoolDownBtn, shown: CoolDownBtn) => {
  gone.showBtn(false)
  shown.showBtn(true)
}

/** First-time hints, with the buttons that they point at. */
const HINTS: Readonly<Record<number, readonly [() => StillMatch, ((hud: GameViewMgr) => void)?]>> = {
  1: [asHuman],
  2: [asHuman],
  3: [asHuman],
  4: [asHuman],
  5: [asHuman, (hud) => hud.showCheckBtn(true)],
  6: [asWraith],
  7: [asWraith, (hud) => hud.showSoakupBtn(true)],
  8: [asWraith, (hud) => hud.showCheckTime(true, 3)],
  9: [asWraith],
  10: [asWraith],
  11: [asWraith, (hud) => swap(hud.view.faker_btn, hud.view.biteBack_btn)],
  12: [asWraith, (hud) => swap(hud.view.attk_btn, hud.view.removal_btn)],
  13: [asWraith, (hud) => hud.showChangeRoleBtn(true)],
  14: [() => asGhost(GhostStage.GhostKing)],
}
// Object.entries turns the numeric keys into strings, which suits the row's name; Number turns
// them back for the HUD. Entry 5 becomes 'hint 5', shows the check button and then hint number 5.
for (const [n, [begin, prepare]] of Object.entries(HINTS)) {
  widgets[`hint ${n}`] = [
    begin,
    ({ hud }) => {
      // The button is shown before the hint that points at it; hints without a preparation find
      // theirs in the plain match.
      prepare?.(hud)
      hud.SetFirstHintsVisible(Number(n), true)
    },
  ]
}

/** What a new ghost is told, with a line to what is meant. */
const ORDERS = ['去吞噬孤魂', '从背后扑向生人', '隔空汲取他们的魂', '取下莲台上的灵珠', '把倒地的人变成傀儡']
// Gives the rows 'order 0' to 'order 4', one for each text, with the slot also passed to the HUD.
for (const [slot, text] of ORDERS.entries()) {
  widgets[`order ${slot}`] = [
    asWraith,
    ({ hud }) => {
      hud.showGuideTextBox(true, slot, text)
      // Each at spreads into an x and a y, so the line runs from half the width at y = 300 to 0.35
      // of the width at y = 375. The slot ties text, line and visibility together.
      hud.drawMonstGuideLine(...at(0.5, 0.4), ...at(0.35, 0.5), '#ffd58a', 3, slot)
      hud.setGuideLine(true, slot)
    },
  ]
}

/**
 * Evaluated after both loops above, as rows added to widgets later would not be in the list. If a
 * name stood in both records, the widget would replace the situation.
 */
export const hudStates: readonly State[] = Object.entries({ ...situations, ...widgets }).map(
  ([name, [begin, act, ms]]) => {
    // Each state keeps its own match between the two steps. show has to run before act, which
    // hands that match on; calling show again builds a new one.
    let match: StillMatch
    return {
      name: `hud: ${name}`,
      show: () => {
        match = begin()
      },
      // A row without an act is complete after show, so this does nothing for it.
      act: () => act?.(match),
      ms,
    }
  },
)
