/*
 * Runs resolveBuffStacking over a table of cases: the active buffs, the arriving one, the list
 * expected afterwards and the buff expected to take the merge. The arriving id gives a type, and
 * the type picks a rule from the small set kept here. The whole answer is compared, so the places
 * of ended buffs count too.
 */
import { expect, test } from 'vitest'
import type { EffectControlCfg } from './combat'
import { resolveBuffStacking } from './resolveBuffStacking'

type Rule = Partial<Pick<EffectControlCfg, 'superposition' | 'replace' | 'highPriority' | 'lowPriority'>>

/**
 * Keyed by the arriving buff's type; rules of active buffs are not consulted. So 1031 ends when
 * 2021 arrives, though 103 has no entry.
 */
const RULES: Record<number, Rule> = {
  101: { superposition: [101] },
  106: { replace: [106], highPriority: [215] },
  118: { replace: [118], highPriority: [219] },
  202: { lowPriority: [103] },
  208: { replace: [218, 215], lowPriority: [23701] },
  215: { replace: [208, 218], lowPriority: [106] },
  219: { lowPriority: [118, 119, 201, 207, 220, 234, 235] },
  239: { highPriority: [201, 219], lowPriority: [106, 107, 108, 119] },
  // A rule of its own: what ends cannot be merged into.
  900: { lowPriority: [101], superposition: [101, 202] },
}

// An id here is the buff's type and one more digit.
test.each([
  ['the first buff is added', [], 1011, [1011], null],
  ['merges into its like', [2021, 1011, 1012], 1013, [2021, 1011, 1012], 1011],
  ['takes the place of its like', [1061, 1011], 1062, [null, 1011, 1062], null],
  ['is refused by a stronger one', [1061, 2151], 1062, [1061, 2151], null],
  ['is refused while the named buffs are being removed', [2191], 1181, [2191], null],
  ['ends the weaker one', [1031, 1061], 2021, [null, 1061, 2021], null],
  ['ends what it replaces and what is weaker', [237011, 2181, 1011], 2081, [null, null, 1011, 2081], null],
  ['a change of shape ends invisibility and speed', [2081, 1061], 2151, [null, null, 2151], null],
  ['removes the named buffs only', [1181, 1061, 2341], 2191, [null, 1061, null, 2191], null],
  ['prison is refused to the invincible', [2011, 1061], 2391, [2011, 1061], null],
  ['prison ends what moves', [1061, 1071, 2021], 2391, [null, null, 2021, 2391], null],
  ['does not merge into what it ends', [1011], 9001, [null, 9001], null],
  ['merges into the next in its list instead', [1011, 2021], 9001, [null, 2021], 2021],
])('%s', (_, current, added, newBuffList, superposed) => {
  // Dropping the last digit makes 1011 and 1012 both type 101, while 237011 gives 23701.
  const typeOf = (id: number) => Math.floor(id / 10)
  const rules = { superposition: [], replace: [], highPriority: [], lowPriority: [], id: [], desc: '' }
  // The rule is spread after the empty lists, or they would wipe it out.
  const answer = resolveBuffStacking(current, added, { ...rules, ...RULES[typeOf(added)] }, typeOf)
  expect(answer).toEqual({ newBuffList, superposed })
})
