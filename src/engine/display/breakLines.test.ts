/*
 * Checks where lines break, using made-up sign widths so that the expected breaks can be counted
 * by hand; `|` marks the breaks.
 */
import { expect, test } from 'vitest'
import { breakLines } from './breakLines'
import { isWide } from './Fonts'

// In the second row four signs fill 40 and the comma overflows. It may not begin a line, so the
// break moves back before 敌.
test.each([
  ['Chinese breaks anywhere', '怨灵升级厉鬼', 30, '怨灵升|级厉鬼'],
  ['closing signs stay with what they close', '不可力敌，快（跑）！', 40, '不可力|敌，快|（跑）！'],
  ['opening signs go with what they open', '激活“阵”', 30, '激活|“阵”'],
  ['words stay whole', 'run to the door', 35, 'run to|the|door'],
  ['a word longer than the line', 'abcdefghij', 25, 'abcde|fghij'],
  ['words among Chinese', '点击start开始', 30, '点击|start|开始'],
  ['several spaces at the end of a line', 'ab   cd', 10, 'ab|cd'],
  ['lines and empty lines of the text', '一\n\n二三\r\n', 10, '一||二|三|'],
  ['one sign a line when it is narrower', '捉迷藏，', 5, '捉|迷|藏|，'],
  ['no end of room', '一二 三', Number.POSITIVE_INFINITY, '一二 三'],
])('%s', (_, text, room, expected) => {
  const lines = breakLines(text, room, (sign) => (isWide(sign) || '“”'.includes(sign) ? 10 : 5))
  expect(lines.map((line) => line.text).join('|')).toBe(expected)
})
