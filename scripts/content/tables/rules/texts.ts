/*
 * Gives, for seven tables, the rule that each named column's values must pass. The `satisfies` at
 * the end compares the table names and rules with `RowRules` at compile time, yet keeps the exact
 * type of each entry. Both sound tables get their columns from `soundColumns`, which can be called
 * above its declaration because function declarations are hoisted.
 */
import { file, flag, listOf, must, number, oneOf, type Rule, text, whole, words } from '../Rule'
import { ms, rowId } from './columns'
import type { RowRules } from './TableRules'

export const texts = {
  nickname: { columns: { id: rowId, nickname: words } },

  annunciation: {
    columns: {
      id: rowId,
      showSwitch: flag,
      serveMode: oneOf(0, 1, 2),
      triggerCondition: words,
      annunceWay: oneOf(0, 1, 2, 3),
      publicScreenPrefix: text,
      content: words,
      triggerConditionValue: number,
      showTime: ms,
      function: text,
    },
  },

  drumlinPopupWindow: {
    columns: {
      id: rowId,
      annunceWay: whole,
      triggerCondition: whole,
      triggerCondition_desc: words,
      triggerConditionValue: number,
      content: words,
      showTime: ms,
    },
  },

  sorrelShare: { columns: { id: rowId, content: words } },

  // Whoever plays a clip is asked whether a model has it. Some rows nobody plays.
  action: { columns: { key: words, value: words, actionPerTime: ms, ifLoop: flag } },

  soundGeneral: { columns: soundColumns() },

  sound: { columns: soundColumns() },
} satisfies RowRules<
  'nickname' | 'annunciation' | 'drumlinPopupWindow' | 'sorrelShare' | 'action' | 'soundGeneral' | 'sound'
>

/** A sound, or several of which one is drawn; an empty name is silence. */
function soundColumns() {
  // The folder comes from the same row: a `soundPath` of `ui` gives `ui/`.
  const one = file((row) => `${row.soundPath}/`)
  const several = listOf(must(one), 1)
  // Picks by the shape of the value: an array goes to `several`, anything else, a missing value
  // included, to `one`. `check` and `use` both ask here, so they cannot disagree about a cell.
  const fitting = (value: unknown) => (Array.isArray(value) ? several : one)
  const value: Rule<string | readonly string[]> = {
    check: (value, content, row) => fitting(value).check(value, content, row),
    use: (value, content, row) => fitting(value).use?.(value, content, row),
  }
  return { key: words, value, soundPath: text, isLoad: flag }
}
