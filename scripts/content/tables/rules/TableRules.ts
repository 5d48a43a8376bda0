import type { Table } from '../../../../src/data/tables/columns'
import type { TableName, Tables } from '../../../../src/data/tables/Tables'
import type { Content, Rule } from '../Rule'

type RulesOf<Row> = { readonly [Column in keyof Row]-?: Rule<Row[Column]> }

/** At fault: a row, a column, and why. */
export type RowFault = readonly [row: string | number, column: string, reason: string]

export interface TableRules<Row> {
  /** Every row has these columns and no other. */
  columns: RulesOf<Row>
  /** What must hold between the columns of one row. */
  row?(row: Readonly<Row>, content: Content): readonly [column: string, reason: string] | undefined
  /** What must hold for all rows together. */
  table?(rows: readonly Readonly<Row>[], content: Content): RowFault | undefined
}

/** Rules of tables whose rows have ids or keys. */
export type RowRules<Names extends TableName> = {
  [Name in Names]: Tables[Name] extends Table<infer Row> ? TableRules<Row> : never
}
/** Rules of tables that hold lists of rows. */
export type GroupRules<Names extends TableName> = {
  [Name in Names]: Tables[Name] extends { readonly [group: string]: readonly (infer Row)[] }
    ? TableRules<Row>
    : never
}
/** Rules of tables that hold one value for each key. */
export type ValueRules<Names extends TableName> = {
  [Name in Names]: RulesOf<{
    [Key in keyof Tables[Name]]: Tables[Name][Key] extends { readonly value: infer Value } ? Value : never
  }>
}
