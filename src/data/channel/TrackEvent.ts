import { z } from 'zod'
import { debugLog } from '../../core/debugLog'
import { engine } from '../../engine/engine'
import { platform } from './platform'

const ONCE_KEY = 'track_onceMap'
const TIME_KEY = 'track_timeMap'

const onceSchema = z.record(z.string(), z.string())
const timeSchema = z.record(z.string(), z.number())

/** Tells the channel what players do, by short codes. */
export class TrackEvent {
  private static isEnabled = false
  /** Codes that are never sent again. */
  private static track_onceMap: Record<string, string> = {}
  /** The highest value sent with a code. */
  private static track_timeMap: Record<string, number> = {}

  static init(): void {
    TrackEvent.isEnabled = true
    TrackEvent.track_onceMap = load(ONCE_KEY, onceSchema)
    TrackEvent.track_timeMap = load(TIME_KEY, timeSchema)
  }

  /** True when it was sent: only one channel counts events. */
  static trackEvent(code: string, value?: string): boolean {
    debugLog('trackEvent', code, value)
    if (!TrackEvent.isEnabled || !('vexa' in globalThis)) return false
    platform.channelTrackEvent(code, value)
    return true
  }

  /** Sends a code once as long as the game stays on the device. */
  static onceTrackEvent(code: string, value: unknown = null): void {
    if (code in TrackEvent.track_onceMap || !TrackEvent.trackEvent(code, String(value))) return
    TrackEvent.track_onceMap[code] = code
    engine.host.storage.set(ONCE_KEY, JSON.stringify(TrackEvent.track_onceMap))
  }

  /** Sends a code only with a higher value than ever before. */
  static timeTrackEvent(code: string, value = 0): void {
    const highest = TrackEvent.track_timeMap[code] ?? Number.NEGATIVE_INFINITY
    if (value <= highest || !TrackEvent.trackEvent(code, String(value))) return
    TrackEvent.track_timeMap[code] = value
    engine.host.storage.set(TIME_KEY, JSON.stringify(TrackEvent.track_timeMap))
  }
}

/** What is damaged begins anew. */
function load<T extends object>(key: string, schema: z.ZodType<T>): T {
  const text = engine.host.storage.get(key)
  try {
    return schema.parse(JSON.parse(text || '{}'))
  } catch (error) {
    console.warn(`The stored "${key}" is damaged and left out:`, error)
    return {} as T
  }
}
