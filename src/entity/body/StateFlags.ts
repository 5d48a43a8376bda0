import type { Object3D } from 'three'
import type { BTDataName } from '../../core/names/BTDataName'
import { BuffId } from '../../core/names/Ids'
import { AttrName } from '../../core/names/MatchEnums'
import { EntitySystem } from '../role/EntitySystem'

/** Orders that keep a role from letting a skill go on, or from beginning one. */
const ORDERS = ['TargetHidePoint', 'TargetMahine', 'TargetTreasure', 'ExTargetHidePoint', 'PickProp'] as const
const MORE_ORDERS = ['SelSkill', 'TargetcanConDoor'] as const

/**
 * What a role does and what is done to it, one flag each. Nodes, skills, buffs and modes set and clear them.
 * Three of them are easily taken for one another: a human with no health left lies on the ground (`isFall`), one
 * whom a ghost drains is held (`isAbsorb`), and one who is out of the match is `isDead`.
 */
export abstract class StateFlags extends EntitySystem {
  // ---- Out of the match

  isDead = false
  /** Turned into a puppet; leaves the match at once. */
  isPuppet = false
  /** Escaped. */
  isClear = false

  /** Went down when his health ran out, and has not stood up since. */
  hasFallen = false

  // ---- What others do to it

  /** A ghost drains it. */
  isAbsorb = false
  /** A team-mate rescues it. */
  isBeTreat = false
  /** The boss is taking it over. */
  changeTarGetRoleisSelf = false
  /** Moved by a hit. */
  beAttackMove = false
  /** A human drives it back. */
  isRepelled = false
  /** Held in place by a buff. */
  isPinned = false
  /** Driven by a buff, at `beConSpeed`. */
  isbeBuffCon = false
  /** Driven to a place of somebody else's choice. */
  Forcedchange = false
  ismoveToForcedChangePoint = false
  /** Lit by a human. */
  isbeLight = false

  // ---- How it moves

  isMove = false
  isSneak = false
  /** Runs out: the player's thumb has let go. */
  isEase = false
  /** Looks for spirits, slowly. */
  isExploring = false
  /** In a hiding place, and there without a breath. */
  isHide = false
  isBreath = false
  /** Walks after somebody. */
  isMoveToTarGetPos = false
  isFollowing = false

  // ---- What it works at

  /** Exorcises or devours a soul. */
  isExorcising = false
  /** Lights a pedestal. */
  isLightMachine = false
  isControlDoors = false
  /** Stands at its door and has not opened it yet. */
  isplayDoor = false
  /** Uses an item. */
  isBuffHold = false
  /** Calls the key spirits, in the guide match. */
  isCallFlider = false
  /** Takes a jewel out of a pedestal. */
  isremoval = false
  /** Takes a human over. */
  isPossess = false
  /** Refuses orders to work at doors and pedestals. */
  isActLocked = false

  // ---- Ghosts who hide and show themselves

  isExposed = false
  /** A sneak attack has just ended. */
  isplaySneakSkill = false
  afterSneak = false
  isFaker = false
  isStartFaker = false
  /** Under cover: it neither hunts nor listens, and no skill finds it. */
  isConcealed = false
  /** The player is not warned of it. */
  unperceived = false

  // ---- Buffs

  /** Wears another shape and chooses no skill. */
  ishasChangSpBuff = false
  /** All attributes are boosted. */
  ishasBuffAdd = false
  /** Finds lone souls around it... */
  isuseSkillDetective = false
  /** ...for so many ms more. */
  detectiveTime = 0

  // ---- What bots make up their minds to

  /** Brave enough, by the last draw. */
  deedRollPassed = false
  /** Rushes to the portal. */
  deedDecided = false

  /** Speed with which the current walk began. */
  moveV0 = 0

  // ---- Kept for what comes: nobody sets or reads these yet

  shouldBeposs = false
  lastSp: Object3D | null = null
  lastSpActive = false
  isPickProp = false
  isbeposessDie = false
  isCaution = false
  isPlayDetectiveAction = false
  isFakerOvert = false
  isbeNormoSp = false
  isSubMitjewel = false
  delayOpenDetectiveTime = 0

  /** For whatever reason. */
  get hasLeft(): boolean {
    return this.isDead || this.isClear
  }
  /** On the ground, without health, and still in the match. */
  get isFall(): boolean {
    return !this.isDead && this.health <= 0
  }
  get isCrawl(): boolean {
    return this.entity.isMainRole && this.isFall
  }
  get isDowned(): boolean {
    return this.isAbsorb
  }
  get isControlMachine(): boolean {
    return this.isLightMachine
  }
  get isHitSlide(): boolean {
    return this.beAttackMove
  }
  get ischangeTarGetRole(): boolean {
    return this.isPossess
  }

  /** Has something to do that ends a skill. */
  canBreakSkillBehavior(): boolean {
    return this.hasOrder(ORDERS)
  }

  /** Has something to do, or cannot do anything. */
  isBusy(): boolean {
    return (
      this.canBreakSkillBehavior() ||
      this.hasOrder(MORE_ORDERS) ||
      this.hasLeft ||
      this.isCrawl ||
      this.beAttackMove ||
      this.isControlDoors ||
      this.isLightMachine
    )
  }

  canBeAttack(): boolean {
    return !this.hasLeft && !this.isAbsorb && this.health > 0
  }

  /** While true, a bot does not look after its health. */
  canRecoveryHP(): boolean {
    return (
      !this.canBreakSkillBehavior() ||
      this.hasLeft ||
      this.isAbsorb ||
      this.isFall ||
      this.isHide ||
      this.isExorcising ||
      this.isLightMachine ||
      this.beAttackMove ||
      this.isBuffHold
    )
  }

  canAddBuff(buffId: number): boolean {
    return buffId === BuffId.Revealed && this.canBeAttack()
  }

  private get health(): number {
    return this.entity.attrSystem.getData(AttrName.healthPoint)
  }

  /** An order is whatever is neither missing nor null nor false. */
  private hasOrder(names: readonly BTDataName[]): boolean {
    const database = this.entity.bttree?.database
    if (!database) return false
    for (const name of names) if (database.getDataByName(name)) return true
    return false
  }
}
