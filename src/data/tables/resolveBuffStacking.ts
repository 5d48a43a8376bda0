import type { EffectControlCfg } from './combat'

export interface BuffStacking {
  /** One place for each active buff, null where it ends; then the new buff, when it is added. */
  newBuffList: (number | null)[]
  /** The active buff into which the new one merges, unchanged. */
  superposed: number | null
}

/** What happens to a role's buffs when another one arrives. `rules` are those of the new buff's type. */
export function resolveBuffStacking(
  current: readonly number[],
  added: number,
  rules: EffectControlCfg,
  typeOf: (buffId: number) => number,
): BuffStacking {
  const types = current.map(typeOf)
  if (types.some((type) => rules.highPriority.includes(type))) {
    return { newBuffList: [...current], superposed: null }
  }
  const ends = (type: number) => rules.lowPriority.includes(type) || rules.replace.includes(type)
  const newBuffList = current.map((id, place) => (ends(types[place] as number) ? null : id))
  for (const type of rules.superposition) {
    const place = types.findIndex((other, at) => other === type && newBuffList[at] !== null)
    if (place >= 0) return { newBuffList, superposed: current[place] as number }
  }
  return { newBuffList: [...newBuffList, added], superposed: null }
}
