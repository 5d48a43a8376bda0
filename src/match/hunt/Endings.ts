import { POSSESSION_COST } from '../../ai/ghost/possession'
import { GhostStage } from '../../core/names/MatchEnums'
import { UIMgr } from '../../core/screen/UIMgr'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'
import { playSeal } from '../setup/seal'
import { stopForEnding } from '../setup/stopMatch'

type EndingName = 'bossBeaten' | 'nobodyLeft' | 'sealed' | 'givenUp'

const BEATEN_MS = 500
/** The results stay covered for so long: what has ended the match is read first. */
const READ_MS = 900

/** The player's ghost may take over who lies there. It need not search the whole town for them. */
const SEARCH_MS = 20_000

interface Ending {
  humansWin: boolean
  /** It has come to this; for so many ms no human has stood. Others begin when somebody says so. */
  isDue?(boss: RoleEntity, lyingMs: number): boolean
  play(boss: RoleEntity): Promise<unknown>
  /** Ms that the picture stays black afterwards. */
  rest?: number
}

const ENDINGS: Readonly<Record<EndingName, Ending>> = {
  bossBeaten: {
    humansWin: true,
    isDue: ({ roleData, stateSystem }) => stateSystem.isDead || roleData.HP <= 0,
    play: scatter,
    rest: READ_MS,
  },
  nobodyLeft: { humansWin: false, isDue: isNobodyLeft, play: endHunt },
  /** A human has stood in the portal long enough. */
  sealed: { humansWin: true, play: playSeal },
  /** The player is out, and does not watch the others to the end. */
  givenUp: { humansWin: false, play: () => growDark() },
}

/** How a match ends: the first ending that begins is the only one. */
export class Endings {
  private lastStood = engine.timer.now

  constructor(
    private readonly onBegin: () => void,
    private readonly onOver: (humansWin: boolean) => void,
  ) {
    engine.owners.adopt(GameMgr.instance.match, this)
    engine.timer.frameLoop(1, this, this.watch)
  }

  private watch(): void {
    const { bossIsEnter, bossMonsterEntitys, playerCampEntitys } = GameMgr.instance
    const [boss] = bossMonsterEntitys
    if (!boss || !bossIsEnter) return
    const { now } = engine.timer
    if (playerCampEntitys.some(({ stateSystem }) => !stateSystem.isDead && !stateSystem.isFall))
      this.lastStood = now
    for (const [name, { isDue }] of Object.entries(ENDINGS))
      if (isDue?.(boss, now - this.lastStood)) this.begin(name as EndingName)
  }

  begin(name: EndingName): void {
    const [boss] = GameMgr.instance.bossMonsterEntitys
    if (!boss) return
    // Who is beaten already cannot be sealed.
    const { humansWin, play, rest } = ENDINGS[ENDINGS.bossBeaten.isDue?.(boss, 0) ? 'bossBeaten' : name]
    this.end(humansWin, () => play(boss), rest)
  }

  /** At once, for those who test. */
  force(humansWin: boolean): void {
    this.end(humansWin, async () => {})
  }

  private end(humansWin: boolean, play: () => Promise<unknown>, rest?: number): void {
    const match = GameMgr.instance
    if (match.gameOverLock) return
    match.gameOverLock = true
    engine.timer.clear(this, this.watch)
    engine.timer.sequence(this, async () => {
      try {
        this.onBegin()
        stopForEnding()
        await play()
      } finally {
        this.onOver(humansWin)
        UIMgr.uncover(rest)
      }
    })
  }
}

/** Or all who are lie on the ground, and the boss cannot take them. Who has reached the portal is safe. */
function isNobodyLeft(
  { gameInfo, isEvolve, isMainRole, isPhase, stateSystem }: RoleEntity,
  lyingMs: number,
): boolean {
  const { firstOut, playerCampEntitys } = GameMgr.instance
  if (firstOut) return false
  const left = playerCampEntitys.filter((human) => !human.stateSystem.isDead)
  if (left.length === 0) return true
  if (isEvolve || stateSystem.isPossess || !left.every((human) => human.stateSystem.isFall)) return false
  if (isMainRole) return lyingMs >= SEARCH_MS
  return isPhase === GhostStage.Wraith || gameInfo.soakUpNum < POSSESSION_COST
}

/** The ghost comes apart, and the night with it. */
function scatter(boss: RoleEntity): Promise<unknown> {
  boss.tweenVisibilityOwn(BEATEN_MS)
  void UIMgr.playDarkPageAni(true, BEATEN_MS, 0)
  UIMgr.writeOnCover(boss.isMainRole ? '你被封灵师打散了' : '厉鬼被打散了')
  return engine.timer.wait(BEATEN_MS, GameMgr.instance.match)
}

/** Who has hunted them hears that he has them all. */
function endHunt({ isMainRole }: RoleEntity): Promise<void> {
  if (!isMainRole) return growDark()
  GameMgr.instance.gameViewMgr.setTipsLimitTime(true, '最后一个生人也不见了')
  return growDark(1500)
}

function growDark(delay = 1000): Promise<void> {
  return engine.timer.when(UIMgr.playDarkPageAni(true, 1500, delay), GameMgr.instance.match)
}
