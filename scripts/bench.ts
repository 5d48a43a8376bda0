// Runs every file of tests/bench that measures something, each in a process of its own so that none slows
// another. Words on the command line choose files by name: `npm run bench -- ticks`.
import { spawnSync } from 'node:child_process'
import { readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const folder = fileURLToPath(new URL('../tests/bench/', import.meta.url))
const words = process.argv.slice(2)
const files = readdirSync(folder).filter(
  (file) => file !== 'measure.ts' && (words.length === 0 || words.some((word) => file.includes(word))),
)
for (const file of files.sort()) {
  const { status } = spawnSync(process.execPath, ['--import', 'tsx', folder + file], { stdio: 'inherit' })
  if (status !== 0) process.exitCode = 1
}
