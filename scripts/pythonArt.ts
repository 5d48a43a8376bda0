import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { projectPath, writeText } from './content/files'
import { SIGNS, signsOfGame } from './content/signs'

/** Steps of the interface's part of `npm run art`; `ui` is all of them. */
export const UI_STEPS = ['ui', 'fonts', 'icon', 'pictures', 'faces', 'paintings']

const NEEDS =
  'Debian: python3-numpy python3-scipy python3-pil python3-fonttools python3-brotli librsvg2-bin lame blender'

/** Makes fonts and pictures anew, by the Python scripts of content/art/ui/. */
export function makeUi(steps: readonly string[]): void {
  const all = steps.length === 0 || steps.includes('ui')
  if (all || steps.includes('fonts')) writeText(SIGNS, `${JSON.stringify(signsOfGame(), null, 2)}\n`)
  const folder = projectPath('content/art')
  if (!existsSync(`${folder}/node_modules`)) run('npm', ['ci', '--prefix', folder])
  python([`${folder}/ui/make.py`, ...(all ? [] : steps)])
}

/** Makes sounds and music anew: all, or those with one of these texts in their path. */
export function makeSounds(parts: readonly string[]): void {
  python([projectPath('content/art/sound/make.py'), ...parts])
}

function python(args: string[]): void {
  run(process.env.PYTHON ?? (existsSync('/usr/bin/python3') ? '/usr/bin/python3' : 'python3'), args)
}

function run(command: string, args: string[]): void {
  const { status, error } = spawnSync(command, args, { stdio: 'inherit' })
  if (error || status !== 0) throw new Error(`${command} ${args[0]} failed. It needs ${NEEDS}`)
}
