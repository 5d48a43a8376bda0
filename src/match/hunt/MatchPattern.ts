/*
 * Runs one match of the hunt from setup to result, leaving the rule set, the opening and the
 * handing back of controls to subclasses. startGame resets the counters, builds the helpers of
 * this match, lays out map and roles, starts the world and calls playOpening. While the match is
 * on, events registered on enter are passed to road, puppets and endings. When endings reports
 * back, onMainRoleExitSuccess stops the ticking, and onGameEnd clears the stage and settles the
 * record one frame later. startGame replaces the helpers, so a reference kept from an earlier
 * match is stale.
 */
import { chooseDrain } from '../../ai/ghost/whomToDrain'
import { choosePossession } from '../../ai/ghost/whomToPossess'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { GameState } from '../../core/names/MatchEnums'
import { SoundMgr } from '../../core/SoundMgr'
import { UIMgr } from '../../core/screen/UIMgr'
import { ViewTable } from '../../core/screen/ViewTable'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import type { RoleData } from '../../entity/role/RoleData'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GamePattern } from '../GamePattern'
import { KeyMgr } from '../keys/KeyMgr'
import type { SettlementRecord } from '../SettlementRecord'
import { saveMatch } from '../saveMatch'
import { drawBornPoints } from '../setup/bornPoints'
import { Cheats } from '../setup/Cheats'
import { CutScenes, type Interrupted } from '../setup/CutScenes'
import { makeDoors } from '../setup/makeDoors'
import { makePortal } from '../setup/makePortal'
import { type Casting, makeRoles } from '../setup/makeRoles'
import { Puppets } from '../setup/Puppets'
import { fillPodium } from '../setup/podium'
import { prepareLooks } from '../setup/prepareLooks'
import { replaceSoul } from '../setup/replaceSoul'
import { clearStage, leaveMatch } from '../setup/stopMatch'
import { makeWorldSystems, startWorld } from '../setup/world'
import { BotExposure } from './BotExposure'
import { Endings } from './Endings'
import { EscapeRoad } from './EscapeRoad'
import type { HuntRules } from './HuntRules'
import { layOutPedestals } from './layOutPedestals'
import { layOutSouls } from './layOutSouls'
import { makeRecord } from './makeRecord'
import { TREES } from './trees'

/** Which rules these are, as the channel counts them. */
const RULES = '3'

/** A match between humans and a ghost in the town. Its player is one of the humans, or the ghost. */
export abstract class MatchPattern extends GamePattern implements Interrupted {
  /**
   * Read during setup as well as in play, so a subclass must have it ready before startGame.
   */
  protected abstract readonly rules: HuntRules

  // Of the match that is on
  protected scenes!: CutScenes
  protected road!: EscapeRoad
  protected endings!: Endings
  /** Of a boss that a bot plays. */
  private exposure: BotExposure | null = null
  private puppets!: Puppets
  /** Once it is over. */
  record: SettlementRecord | null = null

  // ---- What only the player of the mode sees and taps

  /** The way into the match, which hands HUD, controls and checks to the player. */
  protected abstract playOpening(): void
  abstract returnControls(): void

  /**
   * The counterpart of returnControls: checks stop first, then movement and camera, then the HUD
   * parts that drive them.
   */
  holdControls(): void {
    const { gameViewMgr: hud } = this.gameMgr
    this.stopCheckObj()
    this.removeRockerControl()
    this.removeCameraControl()
    hud.showRocker(false)
    hud.showBtnBox(false)
  }

  // ---- Beginning

  override enter(): void {
    this.regEvent()
  }

  override exit(): void {
    this.removeEvent()
  }

  override startGame(): void {
    const { gameMgr } = this
    const player = PlayerData.instance
    gameMgr.gameOverLock = false
    gameMgr.propBoxOpened = 0
    gameMgr.jewelProgress = [0, 0, 0, 0, 0]
    player.gameTimes++
    player.curTryRoleSkin = -1
    TrackEvent.trackEvent(this.isPlayerGhost ? 'huntBegins' : 'hideBegins', RULES)

    // Empty until settle fills it, so a result from the previous match can't be taken for this
    // one.
    this.record = null
    this.puppets = new Puppets()
    this.scenes = new CutScenes(this)
    // The road is given the scenes, so they have to be built first.
    this.road = new EscapeRoad(this.rules, this.scenes)
    // Endings calls back twice: once when an ending begins, and once with the winner when the
    // match is to be closed.
    this.endings = new Endings(
      () => this.onMainRoleExitSuccess(),
      (humansWin) => this.onGameEnd(humansWin),
    )
    this.initGameInfo()
    prepareLooks()
    startWorld()
    this.playOpening()
  }

  /**
   * The order matters: world systems, then the map, then the roles, and last whatever reads the
   * finished entities, such as head icons and the boss's health.
   */
  protected initGameInfo(): void {
    makeWorldSystems()
    this.layOutMap()
    this.initEntitys()
    const { bossMonsterEntitys, gameViewMgr, playerCampEntitys, roleEntity } = this.gameMgr
    if (roleEntity?.isMainRole) Cheats.allow(roleEntity, () => this.endings.begin('sealed'))
    gameViewMgr.initHeadIcons(playerCampEntitys, this.type)
    const [boss] = bossMonsterEntitys
    if (!boss) throw new Error('A match has a boss')
    gameViewMgr.setBossHeadhp(boss.roleData.HP, boss.roleData.MaxHP)
    // A boss played by the player gets no BotExposure, and this null also keeps updateBoss out of
    // the frame loop.
    this.exposure = boss.isMainRole ? null : new BotExposure(boss, () => this.onBossSeen(boss))
  }

  /** In each tick in which humans can see a boss that a bot plays. */
  protected onBossSeen(_boss: RoleEntity): void {}

  private layOutMap(): void {
    const { gameMgr, rules } = this
    const isFirst = rules.isFirstMatch(PlayerData.instance)
    layOutPedestals()
    // Souls are fixed only when both hold: it is a first match and the rules ask for it.
    layOutSouls({ isFirst, isFixed: isFirst && rules.hasFixedFirstSouls })
    makePortal()
    makeDoors()
    if (rules.opensDoors) {
      // Null stands for no restriction, as opposed to an empty set, which would open nothing.
      const doors = isFirst ? null : doorsOf(gameMgr.selectedAreas)
      for (const door of gameMgr.canControlDoor) {
        // With doors {3, 7}, door 3 opens and door 4 stays shut, because has gives false and ??
        // replaces only null or undefined. In a first match doors is null, so each controllable
        // door opens.
        if (doors?.has(door._index) ?? true) void door.playOpenAni()
      }
    }
    drawBornPoints()
  }

  protected initEntitys(): void {
    const { gameMgr, rules } = this
    const { playerDatas, bossDatas, monsterDatas } = gameMgr
    makeRoles([
      ...playerDatas.map((data) => this.cast(data, rules.botWays)),
      ...bossDatas.map((data) => this.cast(data, 'patrolPointBossKey')),
      ...monsterDatas.map((data) => this.cast(data, 'patrolPointSmallKey')),
    ])
    const [boss] = gameMgr.bossMonsterEntitys
    // A bot boss gets its ghost to call here, or null if there are no small ghosts. The player's
    // boss gets the same blackboard entry from its summon button.
    if (boss && !boss.isMainRole) {
      boss.bttree.database.setData('CallEntity', gameMgr.monsterEntitys[0] ?? null)
    }
  }

  /**
   * Picks the behaviour tree by role type and by who plays it, and the patrol points by the scene
   * key passed in.
   */
  private cast(data: RoleData, ways: 'patrolPointSmallKey' | 'patrolPointBossKey'): Casting {
    const tree = TREES[data.type][data.isMe ? 'player' : 'bot']
    return { data, tree, patrolKeys: this.gameMgr.mapMgr.curMap.sceneCfg[ways] }
  }

  // ---- While it is played

  protected regEvent(): void {
    // Handlers look up road, puppets and endings when an event fires, not here. One registration
    // on enter therefore works with the objects that startGame creates later.
    const events = EventMgr.instance
    events.on(EventName.SubmitJewel, this, (_hand, role, machine) => this.road.submit(role, machine))
    events.on(EventName.ArrayEyesActiveAni, this, (index) => this.road.unlock(index))
    events.on(EventName.LoneSoulReappear, this, this.LoneSoulReappear)
    events.on(EventName.RoleBecomePuppet, this, (human) => this.puppets.raise(human))
    events.on(EventName.RoleTreat, this, this.onRoleTreat)
    events.on(EventName.EndClipOver, this, () => this.endings.begin('sealed'))
    // The event carries the player's result, while endings wants to know whether humans won. For a
    // ghost player, won = true gives true !== true, so humans lost; for a human player the value
    // passes unchanged.
    events.on(EventName.GAME_END, this, (won) => this.endings.force(won !== this.isPlayerGhost))
    events.on(EventName.AddRockControl, this, this.addRockerControl)
    events.on(EventName.RemoveRockControl, this, this.removeRockerControl)
    events.on(EventName.FOCUS_BACK_CHECK_CONTROL, this, this.freeRocker)
  }

  protected removeEvent(): void {
    // Relies on listeners having been registered with this pattern as caller, including those a
    // subclass adds.
    EventMgr.instance.offAllCaller(this)
  }

  protected get isPlayerGhost(): boolean {
    // Compares role data rather than entities, so it already answers at the top of startGame,
    // before any role is made.
    return this.gameMgr.roleData !== null && this.gameMgr.bossDatas.includes(this.gameMgr.roleData)
  }

  protected LoneSoulReappear(index: number): void {
    replaceSoul(index, this.rules.showsNewSouls)
    KeyMgr.instance.clearTargetTreasure(0, index)
  }

  /** Back on his feet: whatever he did on the ground is over. */
  protected onRoleTreat(human: RoleEntity): void {
    human.bttree.reset()
    human.stateSystem.removeAbsorbEff()
    EventMgr.instance.event(EventName.UpdateHeadIcon, human)
  }

  /** What looks around in each tick, from the hand-over on and between scenes. */
  startCheckObj(): void {
    // Runs for a bot boss only; a player's ghost drains and possesses by its buttons instead.
    if (this.exposure) engine.timer.frameLoop(1, this.gameMgr.match, this.updateBoss)
    KeyMgr.instance.setChcek(true)
  }

  stopCheckObj(): void {
    engine.timer.clear(this.gameMgr.match, this.updateBoss)
    KeyMgr.instance.setChcek(false)
  }

  /**
   * Kept as a field so that startCheckObj and stopCheckObj pass the timer the same function; a new
   * arrow at each call could not be cleared.
   */
  private readonly updateBoss = () => {
    const [boss] = this.gameMgr.bossMonsterEntitys as [RoleEntity]
    this.exposure?.update()
    chooseDrain(boss)
    choosePossession(boss)
  }

  /** Something has changed what the player's role can do. Scenes and endings see to it themselves. */
  protected updateControls(): void {
    // Without this test, a change during a scene or after the game-over lock would give the player
    // his controls back too early.
    if (!this.scenes.isPlaying && !this.gameMgr.gameOverLock) this.returnControls()
  }

  // ---- Its end

  /** An ending begins: nothing else goes on. */
  protected onMainRoleExitSuccess(): void {
    engine.owners.clear(this.scenes)
    this.exposure?.endFade()
    this.stopCheckObj()
    this.removeCameraControl()
    this.removeRockerControl()
  }

  /**
   * The phase changes and the stage is cleared at once, but the result waits for the next frame.
   */
  protected onGameEnd(humansWin: boolean): void {
    const { gameMgr } = this
    gameMgr.curPhase.value = GameState.end
    clearStage()
    engine.timer.frameOnce(1, gameMgr.match, () => this.settle(humansWin))
  }

  /** What the channel learns of it, and who has won sees. */
  protected tellEnd(_isWin: boolean): void {}

  private settle(humansWin: boolean): void {
    // Turns the winning side into the player's result: humansWin = false with a ghost player gives
    // false !== true, a win.
    this.tellEnd(humansWin !== this.isPlayerGhost)
    SoundMgr.instance.stopBGM()
    engine.host.sound.stopAllSounds()
    EventMgr.instance.event(EventName.MOVESOUND_END)
    // The record must be stored before the next lines, since the podium reads it and both views
    // are opened with it.
    this.record = saveMatch(makeRecord(humansWin))
    fillPodium(this.record.isBossMode)
    UIMgr.openUI(ViewTable.FinishView, this.record)
    UIMgr.openUI(ViewTable.RankView, this.record)
  }

  override onBackIndexView(): void {
    this.removeEvent()
    this.removeAllControl()
    leaveMatch()
  }
}

/** Numbers of the doors that close these areas off. */
function doorsOf(areas: readonly string[]): Set<number> {
  // Goes from area to box configuration, from there to the gate, and takes the door number from
  // the gate's model name.
  const gates = CfgMgr.instance.getGatePathCfg()
  const numbers = areas.map((area) => {
    const gate = gates[CfgMgr.instance.getBoxCreateCfg()[area]?.gatePathID ?? 0]
    // The last two characters are the number: a model name ending in "07" gives 7. An area without
    // a gate gives NaN, which equals no door number.
    return Number(gate?.gateModel.slice(-2))
  })
  // Areas that share a gate collapse into one entry.
  return new Set(numbers)
}
