/*
 * Sends tracking codes about the player's own human while a match runs and once it is over.
 * reportCourse subscribes to match events under the mode object, and its handlers pass the human
 * concerned to one filter that drops bots. reportResult subscribes to nothing: it reads the final
 * state from GameMgr, so it must run while the roles are still there.
 */
import { EventMgr } from '../../../core/EventMgr'
import { EventName } from '../../../core/names/EventName'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { GameMgr } from '../../GameMgr'

// What the channel learns of the player's human. Numbered codes are the channel's own.

/** When a ghost has caught him for the first, for the second, and for a later time. */
const CAUGHT = {
  MainRoleBeAbsorb: ['drainedOnce', 'drainedTwice', 'drainedAgain'],
  RoleStruggleSuc: ['freedOnce', 'freedTwice', 'all47'],
  RoleDead: ['outOnce', 'all45', 'outAgain'],
} as const

/** As long as the mode hears events. */
export function reportCourse(mode: object): void {
  const events = EventMgr.instance
  const report = (code: string | undefined, { isMainRole }: RoleEntity, value?: number) => {
    if (isMainRole && code) TrackEvent.trackEvent(code, value?.toString())
  }
  for (const event of Object.keys(CAUGHT) as (keyof typeof CAUGHT)[]) {
    events.on(event, mode, (...[human]) => {
      // The count is capped at the length of the list, so a fifth catch gives 3 and index 2, the
      // code for later times. A count of 0 gives index -1, hence no code, and report sends
      // nothing.
      const times = Math.min(human.roleData.strugleTimes, CAUGHT[event].length)
      report(CAUGHT[event][times - 1], human)
    })
  }
  events.on(EventName.BossAttackHit, mode, (human) => report('struck', human))
  events.on(EventName.RoleFallDown, mode, (human) => report('fallen', human))
  events.on(EventName.RoleDead, mode, (human) => {
    if (human.gameInfo.flag_fallDown) report('outAfterFall', human)
    if (GameMgr.instance.isEscapeState) report('outInEscape', human)
  })
  events.on(EventName.SubmitJewel, mode, (_hand, human) =>
    report('jewelIn', human, human.gameInfo.inlayJewelNum),
  )
  // No human comes with this one, so it goes out without the isMainRole filter.
  events.on(EventName.EndClipOver, mode, () => {
    TrackEvent.trackEvent('sealBegins')
    if (!PlayerData.instance.isplayHideFirst) TrackEvent.onceTrackEvent('firstSeal')
  })
}

export function reportResult(isWin: boolean): void {
  const { playerCampEntitys: humans, roleEntity } = GameMgr.instance
  if (roleEntity?.isMainRole && roleEntity.stateSystem.isFall) TrackEvent.trackEvent('all210')
  if (isWin) {
    const left = humans.filter(({ stateSystem }) => !stateSystem.isDead)
    TrackEvent.trackEvent('all5')
    TrackEvent.trackEvent('all8', String(left.length))
  } else {
    // Jewels of the dead count too.
    const jewels = humans.reduce((sum, { gameInfo }) => sum + gameInfo.submitJewelNum, 0)
    TrackEvent.trackEvent('matchLost', String(jewels))
  }
  if (!PlayerData.instance.isplayHideFirst) TrackEvent.onceTrackEvent(isWin ? 'firstWin' : 'xs18')
}
