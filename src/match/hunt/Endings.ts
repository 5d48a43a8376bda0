import { POSSESSION_COST } from '../../ai/ghost/possession'
import { EntityType, GhostStage } from '../../core/names/MatchEnums'
import { UIMgr } from '../../core/screen/UIMgr'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'
import { playSeal } from '../setup/seal'
import { filmTaken } from '../setup/shots'
import { stopForEnding } from '../setup/stopMatch'

type EndingName = 'bossBeaten' | 'nobodyLeft' | 'sealed' | 'givenUp'

const BEATEN_MS = 500
/** Before it grows dark over a won hunt. */
const LAST_LOOK_MS = 2600
/** The results stay covered for so long: what has ended the match is read first. */
const READ_MS = 900

interface Ending {
  humansWin: boolean
  /** It has come to this. Others begin when somebody says so. */
  isDue?(boss: RoleEntity): boolean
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
  constructor(
    private readonly onBegin: () => void,
    private readonly onOver: (humansWin: boolean) => void,
  ) {
    engine.owners.adopt(GameMgr.instance.match, this)
    engine.timer.frameLoop(1, this, this.watch)
  }

  private watch(): void {
    const { bossIsEnter, bossMonsterEntitys } = GameMgr.instance
    const [boss] = bossMonsterEntitys
    if (!boss || !bossIsEnter) return
    for (const [name, { isDue }] of Object.entries(ENDINGS)) if (isDue?.(boss)) this.begin(name as EndingName)
  }

  begin(name: EndingName): void {
    const [boss] = GameMgr.instance.bossMonsterEntitys
    if (!boss) return
    // Who is beaten already cannot be sealed.
    const { humansWin, play, rest } = ENDINGS[ENDINGS.bossBeaten.isDue?.(boss) ? 'bossBeaten' : name]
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

/** Or all who are lie on the ground, and a bot boss cannot take them. Who has reached the portal is safe. */
function isNobodyLeft({ gameInfo, isEvolve, isMainRole, isPhase, stateSystem }: RoleEntity): boolean {
  const { firstOut, playerCampEntitys } = GameMgr.instance
  if (firstOut) return false
  const left = playerCampEntitys.filter((human) => !human.stateSystem.isDead)
  if (left.length === 0) return true
  if (isMainRole || isEvolve || stateSystem.isPossess) return false
  if (!left.every((human) => human.stateSystem.isFall)) return false
  return isPhase === GhostStage.Wraith || gameInfo.soakUpNum < POSSESSION_COST
}

/** The ghost comes apart, and the night with it. */
function scatter(boss: RoleEntity): Promise<unknown> {
  boss.tweenVisibilityOwn(BEATEN_MS)
  void UIMgr.playDarkPageAni(true, BEATEN_MS, 0)
  UIMgr.writeOnCover(boss.isMainRole ? '你被封灵师打散了' : '厉鬼被打散了')
  return engine.timer.wait(BEATEN_MS, GameMgr.instance.match)
}

/** Who has hunted them hears that he has them all, and sees the last one. */
function endHunt(boss: RoleEntity): Promise<void> {
  if (!boss.isMainRole) return growDark()
  GameMgr.instance.gameViewMgr.setTipsLimitTime(true, '最后一个生人也不见了')
  // Whoever rises as a puppet does not lie there, too.
  for (const human of GameMgr.instance.playerCampEntitys) {
    if (human.stateSystem.isDead) human.sp.visible = false
  }
  const last = lastTaken(boss)
  if (last) filmTaken(boss, last)
  return growDark(LAST_LOOK_MS)
}

/** A human whom it has turned, or the nearest one who still lies there. */
function lastTaken({ sp }: RoleEntity): RoleEntity | undefined {
  const { monsterEntitys, playerCampEntitys } = GameMgr.instance
  const away = (human: RoleEntity) => human.sp.position.distanceToSquared(sp.position)
  const [lying] = playerCampEntitys
    .filter(({ stateSystem }) => !stateSystem.isDead)
    .sort((a, b) => away(a) - away(b))
  return lying ?? monsterEntitys.filter(({ roleData }) => roleData.type === EntityType.Puppet).at(-1)
}

function growDark(delay = 1000): Promise<void> {
  return engine.timer.when(UIMgr.playDarkPageAni(true, 1500, delay), GameMgr.instance.match)
}
