import { readdirSync } from 'node:fs'
import { projectPath, readText } from './files'

/** Signs of each font: what the game writes with it. */
interface Signs {
  text: string
  title: string
}

export const SIGNS = 'content/art/ui/signs.json'
const SOURCES = ['src', 'content/tables', 'content/town']

/** ASCII, and what Chinese texts put between their words. */
const ALWAYS =
  String.fromCharCode(...Array.from({ length: 95 }, (_, index) => 32 + index)) +
  '　、。〈〉《》「」『』【】！（），：；？～·—…‘’“”×→←↑↓％＋－／○●★☆\u2003'
/** The brush is for names and headings, so its font holds only what stands in texts up to this length. */
const TITLE_LENGTH = 8

const HAN = /[\u2e80-\u9fff]/
const QUOTED = /'([^'\n]*)'|"([^"\n]*)"|`([^`]*)`/g
const FILLED_IN = /\$\{[^}]*\}/g

/** Texts of a source or a table, also those inside what a text is filled with. */
export function quotedTexts(source: string): string[] {
  return [...source.matchAll(QUOTED)]
    .map((found) => found.slice(1).join(''))
    .flatMap((text) => [
      text.replace(FILLED_IN, ''),
      ...(text.match(FILLED_IN) ?? []).flatMap((code) => quotedTexts(code)),
    ])
    .filter((text) => HAN.test(text))
}

/** What the fonts must hold for these texts. */
export function signsOf(texts: Iterable<string>): Signs {
  const text = new Set(ALWAYS)
  const title = new Set(ALWAYS)
  for (const words of texts) {
    const signs = [...words].filter((sign) => sign >= ' ')
    for (const sign of signs) text.add(sign)
    if (signs.length <= TITLE_LENGTH) for (const sign of signs) title.add(sign)
  }
  return { text: [...text].sort().join(''), title: [...title].sort().join('') }
}

/** Of all texts that the game has now. */
export function signsOfGame(): Signs {
  const texts: string[] = []
  for (const folder of SOURCES) {
    for (const file of readdirSync(projectPath(folder), { recursive: true }) as string[]) {
      if (/\.(ts|json)$/.test(file) && !file.endsWith('.test.ts')) {
        const found = quotedTexts(readText(`${folder}/${file}`))
        // Names of bots are many and never stand in a heading.
        if (file.endsWith('nickname.json')) texts.push(found.join('').padEnd(TITLE_LENGTH + 1))
        else texts.push(...found)
      }
    }
  }
  return signsOf(texts)
}

/** Says which signs the fonts lack. They are drawn all the same, by whatever font the device has. */
export function checkSigns(): string[] {
  const held = JSON.parse(readText(SIGNS)) as Signs
  const wanted = signsOfGame()
  for (const font of ['text', 'title'] as const) {
    const missing = [...wanted[font]].filter((sign) => !held[font].includes(sign))
    if (missing.length > 0) console.warn(`Font ${font} lacks ${missing.join('')}: npm run art -- fonts`)
  }
  return []
}
