/*
 * Sets up and runs the match in which the player is the ghost, on top of the shared course of the
 * base class. initEntitys lets the base make the roles, then builds the parts that watch for the
 * player's boss and binds its buttons to the same instances. returnControls starts the checks,
 * after which lookAround updates these parts in each tick until stopCheckObj takes them out and
 * hides what they show. If the boss is not the player's, the list of parts stays empty and only
 * the base's checks run.
 */
import { EventMgr } from '../../../core/EventMgr'
import { EventName } from '../../../core/names/EventName'
import { News } from '../../../core/names/HudTexts'
import { PatternType } from '../../../core/names/MatchEnums'
import { PortraitDir } from '../../../core/names/ResDir'
import { SoundMgr } from '../../../core/SoundMgr'
import { Util3D } from '../../../core/space/Util3D'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import { seenMarkOf } from '../../../entity/role/looks'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import type { HuntRules } from '../HuntRules'
import { MatchPattern } from '../MatchPattern'
import { makeCatcherRoster } from '../roster'
import { Exposure } from './Exposure'
import { GhostButtons } from './GhostButtons'
import { GhostHints } from './GhostHints'
import { GhostSurroundings } from './GhostSurroundings'
import { OwnBody } from './OwnBody'

// Effects that hang on the ghost
const OWN_MARK = 'er_2000_trail_01'
const BACK_MARK = 'ef_2000_attackb_area_01'

/** The player is the ghost. */
export class CatcherPattern extends MatchPattern {
  readonly type = PatternType.CatcherIII
  readonly patternCfgId = 2

  /**
   * With these values the base never asks for fixed souls and skips its door-opening loop, and bot
   * humans walk the boss's patrol points.
   */
  protected readonly rules: HuntRules = {
    smallGhosts: 3,
    // The limit is read at the time of the call. With a limit of 2, players with 0 or 1 passed
    // games count as new, and one with 2 does not.
    isFirstMatch: ({ gamePassTimes }) =>
      gamePassTimes < Number(CfgMgr.instance.getGlobalCfg().boxCreate_areaSelectNumPreviousInnings.value[0]),
    hasFixedFirstSouls: false,
    opensDoors: false,
    showsNewSouls: true,
    showsPedestals: false,
    kindling: [1000, 1000],
    botWays: 'patrolPointBossKey',
  }

  /** What looks around for the player's ghost in each tick; none when only bots play. */
  private watch: { update(): void; hide?(): void }[] = []

  override initRoleMsg(): void {
    makeCatcherRoster(this.patternCfg, this.rules.smallGhosts)
  }

  // ---- Beginning

  protected override initEntitys(): void {
    // Must run first: it makes the boss that everything below depends on.
    super.initEntitys()
    this.watch = []
    const [boss] = this.gameMgr.bossMonsterEntitys
    // Set even for a boss that a bot plays, so that the opening has somebody for the camera to
    // follow.
    this.gameMgr.roleEntity = boss ?? null
    if (!boss?.isMainRole) return
    this.mark(boss)
    const near = new GhostSurroundings(boss)
    const hints = new GhostHints(boss)
    hints.tellGoal()
    // Updated in this order. near and hints are also given to the buttons, which act on what near
    // last found and switch off hints once used.
    this.watch = [near, new Exposure(boss), hints, new OwnBody(boss)]
    new GhostButtons(boss, near, hints).bind()
  }

  private mark(boss: RoleEntity): void {
    const { mapMgr, playerCampEntitys } = this.gameMgr
    boss.checkSp = seenMarkOf(boss.sp)
    // Exposure reads "seen" from the visibility of this mark, so hiding it makes the ghost start
    // unseen.
    if (boss.checkSp) boss.checkSp.visible = false
    // Makes the effect at the origin and hangs it on the model's second child, so it moves with
    // the role. Gives back null if there is no effect.
    const hang = (name: string, role: RoleEntity) => {
      const effect = mapMgr.showEffect(name, Util3D.ZeroV3, null, false)
      if (effect) role.sp.children[1]?.add(effect)
      return effect
    }
    boss.bossSelfSp = hang(OWN_MARK, boss)
    if (boss.bossSelfSp) boss.bossSelfSp.visible = true
    // Each human gets an effect of his own, kept on the entity for later use; unlike the boss's
    // mark, it isn't switched on here.
    for (const human of playerCampEntitys) human.attackEffect = hang(BACK_MARK, human)
  }

  protected override playOpening(): void {
    const { gameViewMgr: hud, mapMgr, roleData, roleEntity } = this.gameMgr
    if (roleEntity) mapMgr.cameraScript.followRole(roleEntity.sp, 'boss')
    const player = PlayerData.instance
    player.initFirstHints(player.IsFinishMonster, true)
    if (roleData) {
      hud.setBossName(roleData.getName())
      hud.setBossHeadIcon(PortraitDir + roleData.skinCfg.headIconGameing)
    }
    this.gameMgr.announce(News.HuntBegins)
    mapMgr.curMap.playCatcherOpening(this)
  }

  // ---- The player's controls

  override returnControls(): void {
    const { gameViewMgr: hud, roleEntity } = this.gameMgr
    // Who is taking a human over goes on with that.
    hud.showBtnBox(!roleEntity?.stateSystem.isPossess)
    hud.showRocker(true)
    this.addRockerControl()
    this.addCameraControl()
    this.startCheckObj()
  }

  override startCheckObj(): void {
    super.startCheckObj()
    // An empty list adds no loop, which is the case when a bot plays the boss.
    if (this.watch.length > 0) engine.timer.frameLoop(1, this.gameMgr.match, this.lookAround)
  }

  override stopCheckObj(): void {
    super.stopCheckObj()
    engine.timer.clear(this.gameMgr.match, this.lookAround)
    // Stopping the loop alone would leave the last guide line and text on screen, as nothing would
    // update them any more. Parts without hide are skipped.
    for (const part of this.watch) part.hide?.()
  }

  /**
   * A field, because the timer needs the same function to start and to clear.
   */
  private readonly lookAround = () => {
    for (const part of this.watch) part.update()
  }

  // ---- What he hears of humans, wherever they are

  protected override regEvent(): void {
    // Adds to the base's listeners; without this call, jewels, endings and the rest would go
    // unheard.
    super.regEvent()
    const events = EventMgr.instance
    events.on(EventName.RoleFallDown, this, this.onRoleFallDown)
    events.on(EventName.RoleDead, this, () => SoundMgr.instance.playSoundByName('seRoleDead'))
  }

  private onRoleFallDown(human: RoleEntity): void {
    this.gameMgr.announce(News.HumanFallen, '', human.roleData.getName())
    EventMgr.instance.event(EventName.UpdateHeadIcon, human)
  }

  // ---- Its end

  protected override tellEnd(isWin: boolean): void {
    // Reports a different number for each result: on a win, the jewels humans had set in spite of
    // it; on a loss, how many humans are not marked clear. Humans with 2, 0 and 1 jewels give "3"
    // on a win.
    const humans = this.gameMgr.playerCampEntitys
    const jewels = humans.reduce((sum, { gameInfo }) => sum + gameInfo.inlayJewelNum, 0)
    const left = humans.filter(({ stateSystem }) => !stateSystem.isClear)
    TrackEvent.trackEvent('all20')
    if (isWin) TrackEvent.trackEvent('huntWon', String(jewels))
    else TrackEvent.trackEvent('huntLost', String(left.length))
  }
}
