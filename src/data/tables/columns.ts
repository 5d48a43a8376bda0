/**
 * The records of all configuration tables: one JSON file under `content/tables/` each, the same names in
 * `cfg/` for the game. Times are milliseconds, distances world units, angles degrees, speeds units a second,
 * unless a column says otherwise. Tables are never changed at run time: a role that needs other numbers keeps
 * a copy of its row (`{ ...row }`).
 */

/** Both ends belong to the range. */
export type Range = readonly [low: number, high: number]
export type Triple = readonly [x: number, y: number, z: number]
export type Quad = readonly [x: number, y: number, z: number, w: number]
export type Ids = readonly number[]

/** Records by their id; the key is the id in decimal. */
export type Table<Row> = { readonly [id: string]: Readonly<Row> }

/** Named values: every key is known, every value has its own type. */
export type KeyTable<Values> = {
  readonly [Key in keyof Values]: { readonly key: Key; readonly value: Values[Key] }
}

export interface Row {
  id: number
}
