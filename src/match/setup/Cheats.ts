/*
 * Lets a tester steer a running match from the debug panel and the keyboard. `allow` sets up the
 * panel's main button, and only with the `Debug` switch on does it build an instance, bind the
 * other buttons and read the keys on every tick. Buttons and keys end in the same actions, which
 * pass through `use` so that a held key does not fire each tick; flying alone goes around it. The
 * actions write straight to the roles and the match found in `GameMgr`, which is asked anew each
 * time.
 */
import { Vector3 } from 'three'
import { showHealth } from '../../combat/showHealth'
import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { EventName } from '../../core/names/EventName'
import { EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { forward } from '../../engine/scene/transform'
import { DamageKind } from '../../entity/body/AttrSystem'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'
import { KeyMgr } from '../keys/KeyMgr'

/** A key that is held acts once in this time. */
const AGAIN_MS = 500
const FAST = 3
/**
 * Amounts for `countHp` carry their sign: what hurts is negative, what heals is positive.
 */
const HURT = -10
const STRUCK = -42
const BOSS_HURT = -100
const EVIL_KARMA = 50
const HEALED = 1000

/** While W is held, these keys carry the role through everything: along its way, up and down. */
const STEP = 1
const LIFT = 0.2

/**
 * Kept for `fly`, which would otherwise need a new vector on every tick of flight.
 */
const way = new Vector3()

/** For those who make the game: the debug panel, and with the switch `Debug` what its buttons and some keys do. */
export class Cheats {
  static allow(player: RoleEntity, seal: () => void): void {
    const { gameViewMgr: hud } = GameMgr.instance
    hud.showTotalDebugBtn(GlobalSetting.debug_btn_game)
    hud.setTatolDebugBtnClick(() => hud.showTatolDebugBtnChild())
    if (!GlobalSetting.Debug) return
    const cheats = new Cheats(player, seal)
    cheats.bindPanel()
    engine.timer.frameLoop(1, player, () => cheats.update(), [], 'input')
  }

  /**
   * The function itself is the key, so it has to be the same object at each use. The entries of
   * `keys` are made once per instance and meet this. A key and a button for the same action are
   * different functions, and each has its own rest.
   */
  private readonly lastUse = new Map<() => void, number>()
  /**
   * These counters only grow, and each use takes the remainder by the list's present length. With
   * three jewels they give 0, 1, 2, 0; with an empty list the index is NaN, nothing is found, and
   * nobody moves.
   */
  private jewel = 0
  private machine = 0
  private view = 0
  private isFast = false

  private constructor(
    private readonly player: RoleEntity,
    private readonly seal: () => void,
  ) {}

  /**
   * If several are held in one tick, the digits act first, in rising order, and then the letters
   * as they are written here: JavaScript lists integer-like keys first.
   */
  private readonly keys: Readonly<Record<string, () => void>> = {
    I: () => this.hurt(HURT, DamageKind.True),
    H: () => (this.isHuman ? this.heal() : this.hurt(STRUCK, DamageKind.Normal)),
    L: () => this.changeMachine(),
    T: () => this.cycleCameraTarget(),
    B: () => this.onSuperSpeed(),
    M: () => moveTo(GameMgr.instance.roleAIEntitys[0], GameMgr.instance.bossMonsterEntitys[0]),
    N: () => this.getAllai(),
    K: () => moveTo(GameMgr.instance.bossMonsterEntitys[0], this.player),
    J: () => this.seal(),
    Z: () => KeyMgr.instance.setModelPos(this.player._index, this.player.sp.position),
    Y: () => this.light(),
    9: () => this.changeBoss(gainKarma),
    8: () => this.changeBoss(({ attrSystem }) => attrSystem.countHp(BOSS_HURT)),
    7: () => this.changeBoss(learnPedestals),
  }

  private get isHuman(): boolean {
    return this.player.roleData.type === EntityType.Player
  }

  private hurt(amount: number, kind: DamageKind): void {
    this.player.attrSystem.countHp(amount, kind)
    showHealth(this.player)
  }

  /** As if somebody had helped him up. */
  private heal(): void {
    this.player.attrSystem.countHp(HEALED)
    EventMgr.instance.event(EventName.RoleTreat, this.player)
  }

  private update(): void {
    const { keys } = engine
    if (keys.isDown('W')) this.fly()
    for (const [key, act] of Object.entries(this.keys)) if (keys.isDown(key)) this.use(act)
  }

  private bindPanel(): void {
    const { gameViewMgr: hud } = GameMgr.instance
    hud.settoBaoshiClick(() => this.use(this.changeBaoshi))
    hud.settoDiaoClick(() => this.use(this.changeMachine))
    hud.setDebugThirdClick(() => this.use(this.cycleCameraTarget))
  }

  private use(act: () => void): void {
    const { now } = engine.timer
    // An action never used counts as infinitely long ago, so its first use passes at any time.
    // After a use at 1000, one at 1499 is dropped and one at 1500 goes through.
    if (now - (this.lastUse.get(act) ?? Number.NEGATIVE_INFINITY) < AGAIN_MS) return
    this.lastUse.set(act, now)
    // `bindPanel` hands over bare methods, which would lose their `this` without the call. The
    // arrow functions in `keys` ignore it.
    act.call(this)
  }

  private fly(): void {
    const { keys } = engine
    const { sp } = this.player
    if (keys.isDown('G')) sp.position.addScaledVector(forward(sp, way), -STEP)
    // Q counts as +1 and Shift as -1, so both together cancel out and the height stays.
    sp.position.y += LIFT * (Number(keys.isDown('Q')) - Number(keys.isDown('Shift')))
  }

  /** To the next jewel, to the next pedestal. */
  private changeBaoshi(): void {
    const { jewels } = GameMgr.instance
    place(this.player, jewels[this.jewel++ % jewels.length]?.tempPos)
  }

  private changeMachine(): void {
    const { machines } = GameMgr.instance
    place(this.player, machines[this.machine++ % machines.length]?.checkPos)
  }

  private cycleCameraTarget(): void {
    const { bossMonsterEntitys, mapMgr, roleAIEntitys } = GameMgr.instance
    // The set drops doubles, should the player also stand in one of the two lists; otherwise the
    // camera would stop at him twice in a round.
    const roles = [...new Set([...roleAIEntitys, ...bossMonsterEntitys, this.player])]
    const role = roles[this.view++ % roles.length]
    if (role) mapMgr.cameraScript.followRole(role.sp, 'normal', false)
  }

  private onSuperSpeed(): void {
    // The instance serves as the mark of its own change, so ending it must pass the same object
    // that laid it.
    this.isFast = !this.isFast
    if (this.isFast) this.player.attrSystem.layChange(this, { speed: FAST })
    else this.player.attrSystem.endChange(this)
  }

  private changeBoss(change: (boss: RoleEntity) => void): void {
    const { bossMonsterEntitys, gameViewMgr: hud } = GameMgr.instance
    const [boss] = bossMonsterEntitys
    if (!boss) return
    // The bar is written after the change, so it shows the health the boss has now.
    change(boss)
    hud.setBossHeadhp(boss.roleData.HP, boss.roleData.MaxHP)
  }

  private getAllai(): void {
    for (const bot of GameMgr.instance.roleAIEntitys.slice(0, 3)) moveTo(bot, this.player)
  }

  /** As if a soul had been sent home. */
  private light(): void {
    const match = GameMgr.instance
    match.lightElement()
    if (!this.isHuman) return
    match.addGoodKarma(this.player, CfgMgr.instance.getGlobalCfg().goodKarmaGainByExorcise.value)
  }
}

function gainKarma(boss: RoleEntity): void {
  GameMgr.instance.reducebadKarma(boss, EVIL_KARMA)
}

function learnPedestals({ memorySystem }: RoleEntity): void {
  // Cloned records keep the two lists apart: a change to one list's record does not reach the
  // other.
  memorySystem.selfMachineMState = memorySystem.machineMState.map((record) => record.clone())
}

function moveTo(role: RoleEntity | undefined, target: RoleEntity | undefined): void {
  place(role, target?.sp.position)
}

/**
 * Either argument may be missing, as when a match has no bots or no boss, and then nothing
 * happens. The spot is copied, so the role does not share a vector with its target and can walk
 * away from it.
 */
function place(role: RoleEntity | undefined, spot: Vector3 | undefined): void {
  if (!role || !spot) return
  role.sp.position.copy(spot)
  engine.poses.cut(role.sp)
}
