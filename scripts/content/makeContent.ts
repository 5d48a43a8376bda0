import { checkTown } from '../../content/town/check'
import { checkSkills } from './checkSkills'
import { checkUse } from './checkUse'
import { joinPrefabs } from './joinPrefabs'
import { checkSigns } from './signs'
import { makeTables } from './tables/makeTables'

/** One step of `npm run content`: it writes its part of public/res/ and answers with what is wrong. */
type ContentStep = () => string[] | Promise<string[]>

/** In this order: what a step reads, an earlier one has written. */
const STEPS: ContentStep[] = [joinPrefabs, makeTables, checkSkills, checkTown, checkUse, checkSigns]

/** Makes what the game loads from what people author. Says what is wrong and answers how much that is. */
export async function makeContent(): Promise<number> {
  let faults = 0
  for (const step of STEPS) {
    for (const fault of await step()) {
      console.error(`${step.name}: ${fault}`)
      faults++
    }
  }
  return faults
}
