import { readdirSync } from 'node:fs'
import { projectPath, readText } from './files'
import { Files } from './tables/Files'
import { readTables } from './tables/makeTables'
import { clip } from './tables/Rule'

const RES = 'public/res'
const COMMENT = /\/\*[\s\S]*?\*\/|\/\/.*/g
const WORD = /\w+/g
/** The head of a name that goes on with a value, as in `step${number}` or 'step_' + number. */
const HEAD = /(\w{2,})\$\{|(\w+_)['"`]/g
const PLAYED = /\b(?:Role|Ghost|GhostKing)Clip\.(\w+)/g

/** Tells whether the sources use a name: they say it, or a column of a table that they read holds it. */
export function usesOf(source: string, tables: object): (name: string) => boolean {
  const code = source.replace(COMMENT, '')
  const heads = [...code.matchAll(HEAD)].map(([, head, rest]) => (head ?? rest) as string)
  const times = new Map<string, number>()
  for (const [word] of code.matchAll(WORD)) times.set(word, (times.get(word) ?? 0) + 1)
  const names = new Set(times.keys())
  const collect = (value: unknown, column = ''): void => {
    if (Array.isArray(value)) for (const one of value) collect(one, column)
    else if (value && typeof value === 'object') {
      for (const [key, one] of Object.entries(value)) collect(one, key)
    } else if ((times.get(column) ?? 0) > 1) {
      // A column is declared once; who reads it says its name again.
      for (const [word] of String(value).matchAll(WORD)) names.add(word)
    }
  }
  collect(tables)
  return (name) => names.has(name) || heads.some((head) => name.startsWith(head))
}

/**
 * Nobody should load what nobody can see or hear: sounds, pictures and models that the game never uses. And what the
 * sources play must be there.
 */
export function checkUse(): string[] {
  const { sound, soundGeneral, ...tables } = readTables([])
  const source = sources()
  const isUsed = usesOf(source, tables)
  const faults: string[] = []
  const content = { tables: { ...tables, sound, soundGeneral }, files: Files.ofProject() }
  for (const [played, key] of source.matchAll(PLAYED)) {
    const fault = clip.check(key, content, {})
    if (fault) faults.push(`${played} ${fault}`)
  }
  const heard = new Set<string>()
  for (const [key, { soundPath, value }] of Object.entries({ ...sound, ...soundGeneral })) {
    const files = [value].flat().filter(Boolean)
    if (files.length > 0 && !isUsed(key)) faults.push(`nobody plays the sound "${key}": leave its row empty`)
    for (const file of files) heard.add(`${soundPath}/${file}`)
  }
  const { pictures } = JSON.parse(readText(`${RES}/sizes.json`)) as { pictures: object }
  const models = readdirSync(projectPath(`${RES}/3d`)).filter((file) => !file.endsWith('_clips.glb'))
  for (const path of [...Object.keys(pictures), ...models]) {
    const [name = ''] = path.slice(path.lastIndexOf('/') + 1).match(WORD) ?? []
    if (!isUsed(name)) faults.push(`nobody shows ${path}: remove it with its source`)
  }
  for (const file of readdirSync(projectPath(RES), { recursive: true }) as string[]) {
    if (file.endsWith('.mp3') && !heard.has(file))
      faults.push(`no sound is ${file}: remove it with its source`)
  }
  return faults
}

function sources(): string {
  const files = readdirSync(projectPath('src'), { recursive: true }) as string[]
  const isCode = (file: string) => file.endsWith('.ts') && !file.endsWith('.test.ts')
  return files
    .filter(isCode)
    .map((file) => readText(`src/${file}`))
    .join('\n')
}
