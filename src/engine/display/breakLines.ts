import { isWide } from './Fonts'

interface BrokenLine {
  text: string
  width: number
}

/** Signs that may not begin a line, and signs that may not end one. */
const NOT_FIRST = new Set('，。、；：？！…—·）》〉」』】〕”’％,.;:?!)]}%')
const NOT_LAST = new Set('（《〈「『【〔“‘([{')

/**
 * Breaks a text into lines no wider than `room`. Chinese breaks between any two signs, other writing
 * after spaces and hyphens; what fits nowhere is broken where the line ends, one sign at the least.
 */
export function breakLines(text: string, room: number, measure: (sign: string) => number): BrokenLine[] {
  const lines: BrokenLine[] = []
  for (const paragraph of text.split(/\r\n|\r|\n/)) breakParagraph([...paragraph], room, measure, lines)
  return lines
}

function breakParagraph(
  signs: string[],
  room: number,
  measure: (sign: string) => number,
  lines: BrokenLine[],
) {
  const widths = signs.map(measure)
  const push = (from: number, to: number) => {
    let end = to
    if (to < signs.length) while (end > from && signs[end - 1] === ' ') end--
    let width = 0
    for (let i = from; i < end; i++) width += widths[i] as number
    lines.push({ text: signs.slice(from, end).join(''), width })
  }
  let start = 0
  let width = 0
  let chance = 0
  for (let i = 0; i < signs.length; i++) {
    if (i > start && mayBreak(signs[i - 1] as string, signs[i] as string)) chance = i
    width += widths[i] as number
    // Spaces may hang over the end of a line; the tolerance is for sums of fractions.
    if (width <= room + 0.001 || i === start || signs[i] === ' ') continue
    const end = chance > start ? chance : i
    push(start, end)
    start = end
    while (signs[start] === ' ') start++
    i = start - 1
    width = 0
  }
  push(start, signs.length)
}

function mayBreak(before: string, after: string): boolean {
  if (NOT_FIRST.has(after) || NOT_LAST.has(before) || after === ' ') return false
  return before === ' ' || before === '-' || isWide(before) || isWide(after)
}
