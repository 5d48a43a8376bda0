import { debugLog } from '../../core/debugLog'
import { EntitySystem } from '../role/EntitySystem'
import { CoolDown } from './CoolDown'

/** A skill's id, also as the one-element list of a skin. */
export type SkillKey = number | readonly number[]
export const idOf = (key: SkillKey): number => (typeof key === 'number' ? key : (key[0] ?? 0))

/**
 * How long each skill of a role rests, in ms. A bot's rests from its release on, the player's from his tap: his buttons
 * only show it.
 */
export abstract class SkillRests extends EntitySystem {
  readonly normalCd = new CoolDown()
  readonly repelledCd = new CoolDown()
  private readonly slotCds: CoolDown[] = []
  private readonly otherCds = new Map<number, CoolDown>()

  setnomorSkillCd(ms: number): void {
    debugLog('普攻冷却', ms)
    this.normalCd.start(ms)
  }

  canPlaynomorSkill(): boolean {
    return this.normalCd.isReady
  }

  setSkillCd(ms: number, slot: number): void {
    this.slotCds[slot] ??= new CoolDown()
    this.slotCds[slot].start(ms)
  }

  canPlaySkillAt(slot: number): boolean {
    return this.slotCds[slot]?.isReady ?? true
  }

  setRepelledSkillCd(ms: number): void {
    this.repelledCd.start(ms)
  }

  canPlayRepelledSkill(): boolean {
    return this.repelledCd.isReady
  }

  /** The skill can be used from now on; before, it cannot. */
  initOtherSkillByKey(key: SkillKey): void {
    this.otherCds.set(idOf(key), new CoolDown())
  }

  setOtherCdByKey(ms: number, key: SkillKey): void {
    const coolDown = this.otherCds.get(idOf(key)) ?? new CoolDown()
    coolDown.start(ms)
    this.otherCds.set(idOf(key), coolDown)
  }

  /** In place of the cool-down that runs. */
  updataOtherSkillCd(ms: number, key: SkillKey): void {
    this.setOtherCdByKey(ms, key)
  }

  canPlayOtherSkillByKey(key: SkillKey): boolean {
    return this.otherCds.get(idOf(key))?.isReady ?? false
  }

  /** Of a skill that the role has. */
  otherCdOf(key: SkillKey): CoolDown {
    const coolDown = this.otherCds.get(idOf(key))
    if (!coolDown) throw new Error(`The role lacks skill ${idOf(key)}`)
    return coolDown
  }
}
