import { hits } from '../../src/ai/trees/hits'
import { combatClasses } from '../../src/combat/combatClasses'
import type { Tables } from '../../src/data/tables/Tables'
import { readTables } from './tables/makeTables'

/** Numbers that a class reads, and hits that nobody feels. */
const DATA_ONLY = new Set([
  'BuffData8001001',
  ...[4003, 4004, 4005, 4006, 4007, 4008, 4009, 4010, 4011, 4012, 4013, 4014].map((id) => `BeHitAction${id}`),
])
