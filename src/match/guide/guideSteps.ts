import type { Vector3 } from 'three'
import { GuideTalk } from '../../core/names/GuideTalk'
import { PatternType } from '../../core/names/MatchEnums'
import { SoundMgr } from '../../core/SoundMgr'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { engine } from '../../engine/engine'
import type { MState } from '../../entity/memory/MState'
import { revealSoul } from '../../entity/memory/revealSoul'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { kindle } from '../../entity/things/jewelInPedestal'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { MachineState, SelectState } from '../../entity/things/MapObjectState'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GameMgr } from '../GameMgr'
import { KeyMgr } from '../keys/KeyMgr'
import { KeyMode } from '../keys/PlayerSpirit'
import type { CutScenes } from '../setup/CutScenes'
import { filmBeam, filmPedestal } from '../setup/shots'
import { filmGhost } from './filmGhost'
import type { GuideCourse } from './GuideCourse'
import type { Signs } from './GuideSigns'

/** One thing that the player of the first match learns. */
export interface GuideStep {
  readonly name: string
  /** The channel counts who gets through it. */
  readonly code?: string
  /** He does not move meanwhile. */
  readonly isHeld?: boolean
  /** He has his buttons, and does not walk. */
  stands?(course: GuideCourse): boolean
  begin?(course: GuideCourse): void
  /** Each tick. */
  update?(course: GuideCourse): void
  /** What he sees of it now. */
  signs(course: GuideCourse): Signs
  isOver(course: GuideCourse): boolean
  /** What he is shown then. */
  after?(course: GuideCourse): Promise<void>
}

/** The human's clip, and the spirit that it calls. */
const CALL_MS = 5100
const CALL_SOUND_MS = 1650
/** Who ran comes to a stand first. */
const STAND_MS = 400
const GREETING_MS = 2000
/** Who has not found the soul by himself is led to it from then on. */
const ALONE_MS = 10_000
const AT_SOUL = 2
/** The jewel of the freed soul flies to its slot. */
const JEWEL_MS = 2000
/** Ms until the last jewel burns, and until it is looked away from. */
const KINDLING = [1500, 600] as const

const match = () => GameMgr.instance
const player = () => match().roleEntity as RoleEntity
const soul = () => match().treasureMStates[0] as MState<TreasureBoxView>
const lastPedestal = () => match().machines[0] as MachineEntity

const isNear = (place: Vector3, distance: number) => player().sp.position.distanceTo(place) <= distance

function unlock({ record }: MachineEntity): void {
  record.state = SelectState.CanSelect
}

/** To himself, while he looks on. */
const say = (line: string, ms: number) => match().gameViewMgr.setTipsLimitTime(true, line, ms)

/** A scene, and what it shows. */
const film = (scenes: CutScenes, line: string, play: () => Promise<void>) =>
  scenes.play(async () => {
    const { gameViewMgr: hud } = match()
    hud.setTips(true, line)
    await play().finally(() => hud.setTips(false))
  })

/** Who stops at what he was looking for sees it, and himself. */
function lookOn(course: GuideCourse, isThere: boolean, place: Vector3): void {
  const { doings } = course
  const stands = isThere && match().keyBoardInput.rockerPer === 0
  if (stands && !doings.hasStopped) course.lookout.past(place)
  doings.hasStopped = stands
}

/** Words, and the way to the place that they mean. */
const lead = (text: number, place: Vector3) => ({ texts: [text], trail: place, line: place })

/** The first match, from the landing place to the way out. */
export const GUIDE_STEPS: readonly GuideStep[] = [
  {
    name: 'look, walk',
    code: 'xs25',
    begin() {
      if (engine.stage.hasMouse) match().gameViewMgr.view.guideView.walk_hint.text = '按 W A S D 走一走'
    },
    signs: ({ doings: { hasLooked } }) => ({ texts: [hasLooked ? 2 : 1] }),
    isOver: ({ doings: { hasLooked, hasWalked } }) => hasLooked && hasWalked,
  },
  {
    name: 'call',
    isHeld: true,
    begin(course) {
      player().stateSystem.isCallFlider = true
      engine.timer.once(STAND_MS, course.scenes, () => course.lookout.along(soul().entity.checkPos))
      say('稍等，你正在召唤引路的灵蝶', CALL_MS)
      engine.timer.once(CALL_SOUND_MS, course.scenes, () =>
        SoundMgr.instance.playSoundByName('seSkillRitualT'),
      )
    },
    signs: () => ({ texts: [] }),
    isOver: ({ doings }) => doings.ms >= CALL_MS,
  },
  {
    name: 'find',
    begin() {
      const { gameViewMgr: hud } = match()
      KeyMgr.instance.SteerModeChange(KeyMode.Automatic)
      hud.initGuideModeBox()
      hud.view.GuideModeBox.setGray(KeyMode.Automatic)
    },
    signs({ doings: { hasChosenMode, hasLostSpirit, ms } }) {
      const { entity, state } = soul()
      const isLed = state !== SelectState.NotDetected || ms >= ALONE_MS || hasLostSpirit
      if (isLed) return { ...lead(10, entity.checkPos), hasModes: true }
      const { btn1: automatic } = match().gameViewMgr.view.GuideModeBox
      return {
        texts: [hasChosenMode ? 10 : [ms < GREETING_MS ? 18 : 16, automatic]],
        hasModes: true,
      }
    },
    isOver: () => isNear(soul().entity.checkPos, AT_SOUL),
  },
  {
    name: 'free',
    code: 'guideSoul',
    begin() {
      const { gameViewMgr: hud } = match()
      hud.setTopUIByPattern(PatternType.Guide, true)
      hud.showJewelBox(true)
      // He has found it, with the spirit or without.
      revealSoul(soul())
    },
    update: (course) => lookOn(course, course.reach.tempTreasure !== null, soul().entity.checkPos),
    signs: ({ reach }) =>
      reach.tempTreasure
        ? { texts: [], button: 'check' }
        : { ...lead(10, soul().entity.checkPos), hasModes: true },
    isOver: () => soul().state === SelectState.NonSelect,
    async after({ scenes }) {
      const pedestal = lastPedestal()
      say(GuideTalk.RoleTalkTxt3, JEWEL_MS)
      await engine.timer.wait(JEWEL_MS, scenes)
      await film(scenes, '最后一座莲台出现了，去点亮它', () =>
        filmPedestal(scenes, pedestal, () => unlock(pedestal)),
      )
    },
  },
  {
    name: 'light',
    code: 'xs27',
    begin: (course) => course.lookout.along(lastPedestal().checkPos),
    update(course) {
      const { doings, lookout, reach } = course
      const { checkPos } = lastPedestal()
      lookOn(course, reach.tempMachine !== null, checkPos)
      // Wherever he has looked meanwhile: the footprints are spoken of only now.
      if (doings.hasTappedJewel && !doings.isShownWay) lookout.along(checkPos)
      doings.isShownWay = doings.hasTappedJewel
    },
    signs({ reach, doings }) {
      const { checkPos } = lastPedestal()
      if (reach.tempMachine) return { texts: [], button: 'install' }
      return doings.hasTappedJewel
        ? lead(8, checkPos)
        : { texts: [[17, match().gameViewMgr.view.jewel1.proLab]], trail: checkPos }
    },
    isOver: () => lastPedestal().state === MachineState.triggered,
    async after({ scenes }) {
      KeyMgr.instance.SteerModeChange(KeyMode.Follow)
      TrackEvent.timeTrackEvent('all7', ++player().gameInfo.submitJewelNum)
      SoundMgr.instance.playSoundByName('seLotusEnter')
      say(GuideTalk.RoleTalkTxt7, KINDLING[0] + KINDLING[1])
      await engine.timer.when(kindle(lastPedestal(), KINDLING, player()), scenes)
      await film(scenes, '出口开了！就在光柱下的金色法阵里', () => filmBeam(scenes))
      await film(scenes, '厉鬼醒了！别让它抓到你', () =>
        filmGhost(scenes, match().bossMonsterEntitys[0] as RoleEntity),
      )
    },
  },
  {
    name: 'escape',
    code: 'guideSeal',
    begin: ({ wayOut }) => wayOut.begin(),
    stands: ({ wayOut }) => wayOut.stands,
    update: ({ wayOut }) => wayOut.update(),
    signs: ({ wayOut }) => wayOut.signs(),
    isOver: ({ wayOut }) => wayOut.isOver(),
  },
]
