import { z } from 'zod'
import { CryptoUtil } from '../server/CryptoUtil'
import { type ProfileField, type ProfileName, profileFields, type SaveModule } from './profileFields'

/** Their order is the one in which the server gets them. */
const SAVE_MODULES: readonly SaveModule[] = [
  'currencyInfo',
  'skinInfo',
  'activityInfo',
  'taskInfo',
  'fesActInfo',
  'itemInfo',
  'roleInfo',
]

export const profileNames = Object.keys(profileFields) as ProfileName[]
export const fieldOf = (name: ProfileName): ProfileField<unknown> => profileFields[name]
export const storedName = (name: ProfileName) => fieldOf(name).storedAs ?? `_${name}`
export const moduleOf = (name: ProfileName): SaveModule => fieldOf(name).module ?? 'roleInfo'

/** The stored names of the fields of each module. */
export function fieldsOfModules(): Record<SaveModule, string[]> {
  const fields = Object.fromEntries(SAVE_MODULES.map((module) => [module, [] as string[]]))
  for (const name of profileNames) fields[moduleOf(name)]?.push(storedName(name))
  fields.roleInfo?.push('cacheTime')
  return fields as Record<SaveModule, string[]>
}

/** Checks what comes from outside, written out as text or not. Undefined for what is damaged. */
export function readField(name: ProfileName, outside: unknown): unknown {
  const { initial, schema } = fieldOf(name)
  try {
    const isText = typeof outside === 'string' && typeof initial !== 'string'
    return schema.parse(isText ? JSON.parse(outside) : outside)
  } catch (error) {
    console.warn(`The saved "${name}" of the player is damaged and left out:`, error)
    return undefined
  }
}

/** What another device or edition has stored of a module. */
interface StoredModule {
  values: Map<ProfileName, unknown>
  /** Fields that this edition does not know, as they came. */
  others: Record<string, unknown>
}

/** Undefined when it cannot be read. */
export function readModule(module: string, data: string | undefined): StoredModule | undefined {
  let record: Record<string, unknown>
  try {
    record = z.record(z.string(), z.unknown()).parse(JSON.parse(data || '{}'))
  } catch {
    console.warn(`The server's "${module}" cannot be read: ${data}`)
    return undefined
  }
  const others = new Map(Object.entries(record))
  const values = new Map<ProfileName, unknown>()
  for (const name of profileNames) {
    if (moduleOf(name) !== module) continue
    const value = others.get(storedName(name)) ?? undefined
    others.delete(storedName(name))
    const read = value === undefined ? undefined : readField(name, value)
    if (read !== undefined) values.set(name, read)
  }
  return { values, others: Object.fromEntries(others) }
}

/** What a player holds who has played on in two places: nothing that he has won is lost. */
export function uniteValues(name: ProfileName, here: unknown, there: unknown): unknown {
  const { initial, unite } = fieldOf(name)
  if (unite === 'choice') return JSON.stringify(here) === JSON.stringify(initial) ? there : here
  if (Array.isArray(here)) return [...new Set([...here, ...(there as unknown[])])]
  if (typeof here === 'number') return Math.max(here, there as number)
  const most: Record<string, number> = { ...(here as object) }
  for (const [key, value] of Object.entries(there as Record<string, number>)) {
    most[key] = Math.max(value, most[key] ?? value)
  }
  return most
}

/**
 * A short text that is the same for records of a module that hold the same. What belongs to a page or a device does
 * not count.
 */
export function markOf(module: string, read: (name: ProfileName) => unknown): string {
  const shared = profileNames.filter((name) => moduleOf(name) === module && !fieldOf(name).of)
  return CryptoUtil.getMD5(JSON.stringify(shared.map((name) => inOrder(read(name)))))
}

/** Two records are the same whatever was written into them first. */
function inOrder(value: unknown): unknown {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return value ?? null
  return Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1))
}
