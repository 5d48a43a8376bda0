import { Vector3 } from 'three'
import { EventMgr } from '../core/EventMgr'
import { EventName } from '../core/names/EventName'
import { SoundMgr } from '../core/SoundMgr'
import { Utils } from '../core/Utils'
import { engine } from '../engine/engine'
import { Animator } from '../engine/scene/Animator'
import { Script } from '../engine/scene/Script'
import { worldPosition } from '../engine/scene/transform'

/** Clips in which one foot lands at the beginning and the other in the middle, and how it sounds. Who sneaks is not heard. */
const GAITS: Readonly<Record<string, 'onStepEvent' | 'onOtherStepEvent'>> = {
  run: 'onStepEvent',
  walk: 'onStepEvent',
  spiritexplor_run: 'onStepEvent',
  crawl: 'onOtherStepEvent',
}

const BOSS_STEP = 'bossFootstepSound'
/** Somebody drags himself along. */
const OTHER_STEP = 'seFootsteps09'
/** Galleries have floors of wood, and they lie higher than this. The planks answer every step. */
const GALLERY_Y = 4
const PLANKS = 'woodenFloorSound'

const place = new Vector3()

/** The sounds of the player's own steps. */
export class FootstepSoundScript extends Script {
  isBoss = false
  isMan = true
  /** From the beginning of a match to its end. */
  playState = true
  /** Least time between two sounds in ms. */
  readonly minStepGap = 100
  lastStepTime = -1

  private animator: Animator | null = null
  private clip = ''
  /** That the clip has taken since it began. */
  private steps = 0

  /** Again for each match. */
  init(): void {
    this.enabled = true
    this.playState = true
  }

  override onAwake(): void {
    this.animator = Animator.of(this.owner)
    EventMgr.instance.on(EventName.GAME_SOUND_STOP, this, this.endMatch)
  }

  override onUpdate(): void {
    if (!this.animator) return
    const { clip, normalizedTime } = this.animator
    const steps = Math.floor(normalizedTime * 2)
    if (steps === this.steps && clip === this.clip) return
    this.steps = steps
    this.clip = clip
    const gait = GAITS[clip]
    if (gait) this[gait]()
  }

  override onDestroy(): void {
    EventMgr.instance.off(EventName.GAME_SOUND_STOP, this, this.endMatch)
  }

  onStepEvent(): void {
    if (this.playState) this.step(this.isBoss ? BOSS_STEP : undefined)
  }

  /** Goes on after the match. */
  onOtherStepEvent(): void {
    this.step(OTHER_STEP)
  }

  private step(sound = this.randomStep()): void {
    if (engine.timer.now - this.lastStepTime <= this.minStepGap) return
    this.lastStepTime = engine.timer.now
    SoundMgr.instance.playSoundByName(sound)
    if (worldPosition(this.owner, place).y > GALLERY_Y) SoundMgr.instance.playSoundByName(PLANKS)
  }

  /** Women's steps are 01 to 08, men's 11 to 18. */
  private randomStep(): string {
    const number = Utils.RandomNum(1, 8, engine.freeChance) + (this.isMan ? 10 : 0)
    return `seFootsteps${String(number).padStart(2, '0')}`
  }

  private endMatch(): void {
    this.playState = false
  }
}
