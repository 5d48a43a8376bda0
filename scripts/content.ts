/*
 * Makes the content and exits with 1 if faults were counted.
 */
import { makeContent } from './content/makeContent'

const faults = await makeContent()
console.log(faults > 0 ? `content: ${faults} to mend` : 'content: all well')
process.exitCode = faults > 0 ? 1 : 0
