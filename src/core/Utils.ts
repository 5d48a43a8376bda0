import { platform } from '../data/channel/platform'
import type { Method } from '../engine/callSafely'
import type { DisplayNode } from '../engine/display/DisplayNode'
import type { PointerMessage } from '../engine/display/Pointers'
import { Sprite } from '../engine/display/Sprite'
import { engine } from '../engine/engine'
import { EventMgr } from './EventMgr'
import { EventName } from './names/EventName'
import { LTween } from './screen/LTween'

/** Taps on one button that follow each other faster are taken for one. */
const TAP_GUARD_MS = 300
const PRESS_MS = 200
/** What a pressed button grows by. */
const PRESS_SCALE = 0.05

/** Movement never covers more than two ticks at once. */
const LONGEST_DELTA_MS = 33.33

const LONG_SCREEN_RATIO = 2

type ClickArguments = [
  node: DisplayNode,
  handler: Method,
  caller: object,
  once?: boolean,
  guardMs?: number,
  args?: readonly unknown[],
]

type Scale = { scaleX: number; scaleY: number }
type ClickSound = 'unlessBanned' | 'none' | 'always'

/**
 * Small things that every part of the game uses. Random operations draw from the chance of the match unless
 * they are given another source: looks, sounds and menus pass `engine.freeChance`.
 */
export class Utils {
  /** A tap handler that plays a sound of its own sets it, and its click is not heard. */
  static banClickSound = false

  // ---- Taps

  /**
   * Makes a node a button: it grows while pressed, clicks, and calls the handler with `args` and the
   * pointer's message. Whatever listened to the node before is taken off.
   */
  static addClick(...click: ClickArguments): void {
    bindClick('unlessBanned', ...click)
  }

  /** The same without a sound. */
  static addClick3(...click: ClickArguments): void {
    bindClick('none', ...click)
  }

  /** The same with a sound in any case; the nodes above hear of the tap too. */
  static addClickSound(...click: ClickArguments): void {
    bindClick('always', ...click)
  }

  /** Calls at once when the node is on the stage, else when it gets there. */
  static uiEnableCall(
    node: DisplayNode,
    method: Method,
    thisObj: object,
    args: readonly unknown[] = [],
  ): void {
    if (node.stage) method.apply(thisObj, args as unknown[])
    else node.once('display', thisObj, method, [...args])
  }

  /** Puts the pivot into the middle, so that the node grows about it, and keeps the node where it is. */
  static centre(node: DisplayNode): void {
    const isPlaced = node.anchorX !== undefined || node.anchorY !== undefined || node.pivotX || node.pivotY
    if (isPlaced || node instanceof Sprite) return
    const before = { x: 0, y: 0 }
    const after = { x: 0, y: 0 }
    node.toParent(before)
    node.anchorX = node.anchorY = 0.5
    node.toParent(after)
    node.x += before.x - after.x
    node.y += before.y - after.y
  }

  // ---- Time

  /** Milliseconds that the movement of this frame covers. */
  static getTimeDelta(): number {
    return Math.min(engine.timer.delta, LONGEST_DELTA_MS)
  }

  /** "01:02:05", or "02:05" below an hour. */
  static formatHms(seconds: number): string {
    const parts = [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(Math.floor)
    if (parts[0] === 0) parts.shift()
    return parts.map((part) => String(part).padStart(2, '0')).join(':')
  }

  // ---- Chance

  /** A whole number from `min` to `max`; the two ends come half as often as the others. */
  static RandomNum(min: number, max: number, chance = engine.chance): number {
    return min + Math.round(chance.next() * (max - min))
  }

  /** The same in steps of 0.01. */
  static RandomDecimalNum(min: number, max: number, chance = engine.chance): number {
    return Math.round(min * 100 + Math.round(chance.next() * (max - min) * 100)) / 100
  }

  /** Any element but `not`, unless there is no other. */
  static randomInArray<T>(list: readonly T[], not?: T, chance = engine.chance): T | undefined {
    const excluded = list.length > 1 && not !== undefined ? list.indexOf(not) : -1
    if (excluded < 0) return list[Math.floor(chance.next() * list.length)]
    const index = Math.floor(chance.next() * (list.length - 1))
    return list[index < excluded ? index : index + 1]
  }

  /** Mixes the list itself, lightly: elements tend to stay near their places. */
  static randomSort<T>(list: T[], chance = engine.chance): T[] {
    return list.sort(() => chance.next() - 0.5)
  }

  /** Mixes the list itself, every order being as likely. */
  static shuffle<T>(list: T[], chance = engine.chance): T[] {
    for (let last = list.length - 1; last > 0; last--) {
      const other = Math.floor(chance.next() * (last + 1))
      const element = list[other] as T
      list[other] = list[last] as T
      list[last] = element
    }
    return list
  }

  /**
   * Draws `count` items by weight. `cumulative` is 0 followed by the running sums of the weights; the answers
   * count the items from 1.
   */
  static weightedPicks(cumulative: readonly number[], count: number, chance = engine.chance): number[] {
    const sum = cumulative.at(-1) ?? 0
    return Array.from({ length: count }, () => {
      const drawn = chance.next() * sum
      return cumulative.findIndex((upTo) => upTo > drawn)
    })
  }

  // ---- Values

  static cloneArray<T>(list: readonly T[]): T[] {
    return [...list]
  }

  /** Lists and records are copied to the last member; the copied records inherit nothing. */
  static copy<T>(value: T): T {
    if (Array.isArray(value)) return value.map((member) => Utils.copy(member)) as T
    if (typeof value !== 'object' || value === null) return value
    const record = Object.create(null)
    for (const key of Object.keys(value)) record[key] = Utils.copy(value[key as keyof T])
    return record
  }

  static Clamp01(value: number): number {
    return Math.min(1, Math.max(0, value))
  }

  /** Missing, null, "", 0, false or an empty list. */
  static isEmpty(value: unknown): boolean {
    return Array.isArray(value) ? value.length === 0 : !value && !Number.isNaN(value)
  }

  static isNum(value: unknown): value is number {
    return typeof value === 'number' && !Number.isNaN(value)
  }

  static setBit(value: number, bit: number): number {
    return value | (1 << bit)
  }

  static DegToRad(degrees: number): number {
    return (degrees * Math.PI) / 180
  }

  static RadToDeg(radians: number): number {
    return (radians * 180) / Math.PI
  }

  /** Index of the largest value above the threshold, the first of equal ones; -1 when there is none. */
  static maxIndexAbove(list: readonly number[], threshold: number): number {
    let found = -1
    let highest = threshold
    list.forEach((value, index) => {
      if (value <= highest) return
      highest = value
      found = index
    })
    return found
  }

  /** Names of all members, methods and inherited ones included. */
  static getKeys(object: object): string[] {
    const keys = new Set<string>()
    for (let at = object; at && at !== Object.prototype; at = Object.getPrototypeOf(at)) {
      for (const key of Object.getOwnPropertyNames(at)) keys.add(key)
    }
    return [...keys]
  }

  // ---- Device

  /** A long screen, as phones with a notch have. */
  static isBangPhone(): boolean {
    return engine.stage.width / engine.stage.height > LONG_SCREEN_RATIO
  }

  static isIPhone(): boolean {
    return platform.getSystemInfoSync()?.system.toLowerCase().includes('ios') ?? false
  }
}

function bindClick(
  sound: ClickSound,
  node: DisplayNode,
  handler: Method,
  caller: object,
  once = false,
  guardMs = TAP_GUARD_MS,
  args: readonly unknown[] = [],
): void {
  const stop = (message: PointerMessage) => {
    if (sound !== 'always') message.stopPropagation()
  }
  let last = Number.NEGATIVE_INFINITY
  const onClick = (message: PointerMessage) => {
    stop(message)
    const now = engine.wall.now
    // A device's clock may be set back.
    if (now >= last && now - last < guardMs) return
    last = now
    if (sound === 'always') EventMgr.instance.event(EventName.SOUND_MGR_PLAY_BTN_CLICK)
    // At the end of the tick, when the handler has had its chance to ban the sound.
    else if (sound === 'unlessBanned') engine.timer.callLater(Utils, playClick)
    handler.call(caller, ...args, message)
  }
  node.offAll()
  if (once) node.once('click', caller, onClick)
  else node.on('click', caller, onClick)
  Utils.centre(node)
  growWhilePressed(node, stop)
}

function playClick(): void {
  if (!Utils.banClickSound) EventMgr.instance.event(EventName.SOUND_MGR_PLAY_BTN_CLICK)
  Utils.banClickSound = false
}

/** Scales to which nodes return that are pressed, or have been until now. */
const restScales = new WeakMap<DisplayNode, Scale>()

function growWhilePressed(node: DisplayNode, stop: (message: PointerMessage) => void): void {
  const rest = restScales.get(node) ?? { scaleX: node.scaleX, scaleY: node.scaleY }
  const grown = { scaleX: away(rest.scaleX), scaleY: away(rest.scaleY) }
  let isPressed = false
  const shrink = () => {
    LTween.getClean(node)
      .to(rest, PRESS_MS)
      .call(() => restScales.delete(node))
  }
  const press = (message: PointerMessage) => {
    isPressed = true
    stop(message)
    restScales.set(node, rest)
    LTween.getClean(node).to(grown, PRESS_MS)
  }
  const release = (message: PointerMessage) => {
    if (!isPressed) return
    isPressed = false
    stop(message)
    shrink()
  }
  // Bound anew under the player's finger: nobody else would let it go.
  if (restScales.has(node)) shrink()
  node.on('mousedown', node, press).on('mouseup', node, release).on('mouseout', node, release)
}

/** A mirrored node stays mirrored. */
function away(scale: number): number {
  return scale + (scale > 0 ? PRESS_SCALE : -PRESS_SCALE)
}
