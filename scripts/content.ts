import { copyTables } from './content/copyTables'
import { joinPrefabs } from './content/joinPrefabs'

/** One step of `npm run content`: it writes its part of public/res/ and answers with what is wrong. */
export type ContentStep = () => string[] | Promise<string[]>

/** In this order: what a step reads, an earlier one has written. */
const STEPS: ContentStep[] = [joinPrefabs, copyTables]

let faults = 0
for (const step of STEPS) {
  for (const fault of await step()) {
    console.error(`${step.name}: ${fault}`)
    faults++
  }
}
if (faults > 0) {
  console.error(`content: ${faults} to mend`)
  process.exitCode = 1
} else console.log('content: all well')
