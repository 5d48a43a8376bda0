import type { TableName, Tables } from '../../../src/data/tables/Tables'
import type { Files } from './Files'

export type Columns = Readonly<Record<string, unknown>>

/** What a value may point at. */
export interface Content {
  readonly tables: Tables
  readonly files: Files
}

/** What one column may hold. */
export interface Rule<Value> {
  /** What is wrong with a value, or nothing. */
  check(value: unknown, content: Content, row: Columns): string | undefined
  /** What the game gets for a value: who names a file that nobody has made yet gets its stand-in. */
  use?(value: unknown, content: Content, row: Columns): unknown
  /** Only for the compiler: it holds a rule against the type of its column. */
  readonly holds?: Value
}

const show = (value: unknown) => JSON.stringify(value)

function rule<Value>(wanted: string, isIt: (value: unknown) => boolean): Rule<Value> {
  return { check: (value) => (isIt(value) ? undefined : `must be ${wanted}, is ${show(value)}`) }
}

/** `base`, and then something more. */
function but<Value>(
  base: Rule<Value>,
  more: (value: Value, content: Content, row: Columns) => string | undefined,
): Rule<Value> {
  return {
    check: (value, content, row) => base.check(value, content, row) ?? more(value as Value, content, row),
  }
}

// ---- Single values

export const text = rule<string>('a text', (value) => typeof value === 'string')
export const words = rule<string>(
  'a text that says something',
  (value) => typeof value === 'string' && value.trim() !== '',
)
export const flag = rule<boolean>('true or false', (value) => typeof value === 'boolean')
export const number = rule<number>('a number', Number.isFinite)
export const whole = rule<number>('a whole number', Number.isInteger)
export const positive = rule<number>('above 0', (value) => Number.isFinite(value) && (value as number) > 0)

export const within = (low: number, high: number) =>
  rule<number>(
    `a number from ${low} to ${high}`,
    (value) => Number.isFinite(value) && (value as number) >= low && (value as number) <= high,
  )
export const atLeast = (low: number) => within(low, Number.MAX_SAFE_INTEGER)
export const share = within(0, 1)

export const oneOf = <const Value>(...values: Value[]) =>
  rule<Value>(values.map(show).join(' or '), (value) => values.includes(value as Value))

// ---- Lists

export function listOf<Value>(item: Rule<Value>, least = 0): Rule<readonly Value[]> {
  const { use } = item
  return {
    ...(use && { use: (list, content, row) => (list as unknown[]).map((one) => use(one, content, row)) }),
    check(value, content, row) {
      if (!Array.isArray(value)) return `must be a list, is ${show(value)}`
      if (value.length < least) return `must hold at least ${least}, holds ${value.length}`
      for (const [i, one] of value.entries()) {
        const fault = item.check(one, content, row)
        if (fault) return `number ${i + 1} ${fault}`
      }
    },
  }
}

const listOfLength = <List extends readonly unknown[]>(
  item: Rule<List[number]>,
  length: number,
): Rule<List> =>
  but(listOf(item) as unknown as Rule<List>, (list) =>
    list.length === length ? undefined : `must hold ${length}, holds ${list.length}`,
  )

export const pair = <Value>(item: Rule<Value>) => listOfLength<readonly [Value, Value]>(item, 2)
export const triple = listOfLength<readonly [number, number, number]>(number, 3)
export const turn = but(listOfLength<readonly [number, number, number, number]>(number, 4), (quaternion) =>
  Math.abs(Math.hypot(...quaternion) - 1) < 0.01
    ? undefined
    : `must be a quaternion of length 1, is ${show(quaternion)}`,
)
export const range = (end: Rule<number> = number) =>
  but(pair(end), ([low, high]) => (low <= high ? undefined : `must not fall, is ${show([low, high])}`))

// ---- Rows of other tables

/** Tables whose rows have whole numbers as their keys. */
type Numbered = Exclude<
  TableName,
  'global' | 'enmityTrigger' | 'deedDecision' | 'pictrue' | 'drumlinModel' | 'pellixModel'
>

export function id(...tables: Numbered[]): Rule<number> {
  return but(whole, (value, content) =>
    tables.some((table) => content.tables[table][String(value)])
      ? undefined
      : `names ${value}, which ${tables.join(' and ')} lack${tables.length === 1 ? 's' : ''}`,
  )
}
export const idOrNone = (...tables: Numbered[]): Rule<number> => {
  const some = id(...tables)
  return { check: (value, content, row) => (value === 0 ? undefined : some.check(value, content, row)) }
}
export const idAsText = (table: Numbered): Rule<string> =>
  but(words, (value, content, row) => id(table).check(Number(value), content, row))
export const ids = (table: Numbered, least = 0) => listOf(id(table), least)

/** A key of one of the two tables of sounds. */
export const sound: Rule<string> = but(text, (key, { tables }) =>
  key === '' || tables.soundGeneral[key] || tables.sound[key]
    ? undefined
    : `names the sound "${key}", which no table has`,
)

/** A clip of a model, by its own name or by its key in the table `action`; the game gets the clip's own name. */
export const clip: Rule<string> = {
  check: (name, content, row) =>
    text.check(name, content, row) ??
    (name === '' || content.files.hasClip(clipOf(name as string, content))
      ? undefined
      : `names the clip "${name}", which no model has`),
  use: (name, content) => clipOf(name as string, content),
}
const clipOf = (name: string, { tables }: Content) => tables.action[name]?.value ?? name

/** The name of a group of points. */
export const points: Rule<string> = but(text, (key, { tables }) =>
  key === '' || tables.scenesInfo[key] ? undefined : `names the points "${key}", which scenesInfo lacks`,
)

// ---- Files

/** A file named without its folder; an empty name means none. */
export function file(folder: string | ((row: Columns) => string), ending = ''): Rule<string> {
  const folderOf = (row: Columns) => (typeof folder === 'string' ? folder : folder(row))
  return {
    check: (name, { files }, row) =>
      text.check(name, { files } as Content, row) ??
      (name === '' ? undefined : files.find(folderOf(row) + name + ending)),
    use(name, { files }, row) {
      if (name === '') return ''
      const path = files.use(folderOf(row) + name + ending)
      return path.slice(folderOf(row).length, path.length - ending.length)
    },
  }
}

/** The same, but there must be one: without a stand-in the game asks for the file itself. */
export const must = (rule: Rule<string>): Rule<string> => ({
  check: (name, content, row) => words.check(name, content, row) ?? rule.check(name, content, row),
  use: (name, content, row) => rule.use?.(name, content, row) || name,
})
