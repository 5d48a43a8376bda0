import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('../../', import.meta.url))

/** Absolute path of a file of the project. */
export function projectPath(path: string): string {
  return join(root, path)
}

/** Names of the JSON files of a folder, in order; none when the folder is missing. */
export function jsonFiles(folder: string): string[] {
  const path = projectPath(folder)
  if (!existsSync(path)) return []
  return readdirSync(path)
    .filter((name) => name.endsWith('.json'))
    .sort()
}

export function readText(path: string): string {
  return readFileSync(projectPath(path), 'utf8')
}

/** Leaves a file alone that says the same already, so that a running `npm run dev` does not reload. */
export function writeText(path: string, text: string): void {
  const target = projectPath(path)
  if (existsSync(target) && readFileSync(target, 'utf8') === text) return
  mkdirSync(dirname(target), { recursive: true })
  writeFileSync(target, text)
}

/** Calls `use` with what the file says; a damaged file becomes a line in `faults`. */
export function readJson(path: string, faults: string[], use: (value: unknown) => void): void {
  try {
    use(JSON.parse(readText(path)))
  } catch (error) {
    faults.push(`${path}: ${error instanceof Error ? error.message : error}`)
  }
}
