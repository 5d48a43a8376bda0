// Makes all models from content/art/ with Blender: GLB files, and their entries for content/prefabs/models.json.
// `npm run art -- r_1001 r_5001` makes only these; `-- ui`, `-- fonts` ... the interface's pictures and fonts;
// `-- sound` all sounds, `-- sound door step_` those.
import { spawn } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { makeSounds, makeUi, UI_STEPS } from './pythonArt'

const MODELS = 'public/res/3d'
const TABLE = 'content/prefabs/models.json'
/** Blender parts that only say which jobs there are run in a moment; the jobs then share the processors. */
const RUN = ['-b', '--factory-startup', '--python', 'content/art/make.py', '--']

/**
 * Resolves with what follows "ART " on each line Blender prints. Other output is dropped, unless
 * the exit code is not 0: then its last 3000 characters become the error.
 */
function blender(args: string[]): Promise<string[]> {
  return new Promise((resolve, reject) => {
    const child = spawn(process.env.BLENDER ?? 'blender', [...RUN, ...args])
    let text = ''
    const listen = (part: Buffer) => {
      text += part
    }
    child.stdout.on('data', listen)
    child.stderr.on('data', listen)
    child.on('error', () =>
      reject(
        new Error('Blender was not found. Install it (Debian: blender python3-numpy) or name it in BLENDER.'),
      ),
    )
    child.on('close', (code) => {
      if (code === 0) resolve([...text.matchAll(/^ART (.*)$/gm)].map((match) => match[1] ?? ''))
      else reject(new Error(text.slice(-3000)))
    })
  })
}

const asked = process.argv.slice(2)
// All words after `sound` go to the sounds, and the run ends before Blender is needed.
if (asked[0] === 'sound') {
  makeSounds(asked.slice(1))
  process.exit()
}
const ui = asked.filter((name) => UI_STEPS.includes(name))
const wanted = asked.filter((name) => !UI_STEPS.includes(name))
if (ui.length > 0) makeUi(ui)
// Without this stop, an empty `wanted` would further down mean all models.
if (ui.length > 0 && wanted.length === 0) process.exit()

const all = (await blender(['list'])).flatMap((line) => line.split(' '))
const unknown = wanted.filter((name) => !all.includes(name))
if (unknown.length > 0) throw new Error(`${unknown.join(', ')}: not among ${all.join(', ')}`)

mkdirSync(MODELS, { recursive: true })
/**
 * The process id keeps the drafts of two runs at the same time apart.
 */
const draft = `${MODELS}/.draft-${process.pid}`
mkdirSync(draft)
let faults = 0
try {
  // A copy, because the workers empty it.
  const waiting = wanted.length > 0 ? [...wanted] : [...all]
  const made: string[] = []
  await Promise.all(
    Array.from({ length: Math.min(waiting.length, availableParallelism()) }, async () => {
      // The workers share one queue. Nothing is awaited between the check and `shift`, so no name
      // is taken twice: 3 names on 8 processors start 3 workers.
      for (let name = waiting.shift(); name; name = waiting.shift()) {
        try {
          for (const line of await blender([MODELS, draft, name])) console.log(line)
          made.push(name)
        } catch (error) {
          // A failed model is only counted, so its worker goes on to the next name.
          faults++
          console.error(`${name}: ${error instanceof Error ? error.message : error}`)
        }
      }
    }),
  )
  const read = (file: string) => JSON.parse(readFileSync(file, 'utf8')) as Record<string, unknown>
  let table: Record<string, unknown> = {}
  // A run for some names keeps the other entries; a full run starts empty, which drops entries of
  // models that are no longer listed.
  if (wanted.length > 0 && existsSync(TABLE)) table = read(TABLE)
  for (const name of made) Object.assign(table, read(`${draft}/${name}.json`))
  // Jobs finish in any order; sorting keeps the file the same.
  const sorted = Object.fromEntries(Object.entries(table).sort(([a], [b]) => (a < b ? -1 : 1)))
  const lines = Object.entries(sorted).map(
    ([name, entry]) => `${JSON.stringify(name)}: ${JSON.stringify(entry)}`,
  )
  mkdirSync('content/prefabs', { recursive: true })
  // After a fault, a full run would lose the failed models' entries, so the old table stays. A
  // partial run still holds their earlier ones.
  if (faults === 0 || wanted.length > 0) writeFileSync(TABLE, `{\n${lines.join(',\n')}\n}\n`)
} finally {
  rmSync(draft, { recursive: true })
}
if (faults > 0) process.exitCode = 1
else if (asked.length === 0) {
  // The portraits show the models.
  makeUi([])
  makeSounds([])
}
