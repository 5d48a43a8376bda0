/*
 * Feeds one small source and one small table to `usesOf` and filters a list of names by its
 * answer.
 */
import { expect, test } from 'vitest'
import { usesOf } from './checkUse'

test('a name is used that the sources say, begin to say, or read from a table', () => {
  const source = `
    // nobody plays popup
    interface Skill { hitSound: string; endSound: string }
    play('click'); play(\`step\${foot}\`); play(skill.hitSound); show('bar_' + side)
  `
  const tables = {
    skill: { 1: { hitSound: 'cry.mp3', endSound: 'sigh.mp3' }, 2: { hitSound: ['moan', 'groan'] } },
  }
  const isUsed = usesOf(source, tables)
  // `popup` stands only in a comment, `endSound` occurs just once so `sigh` is never read, and
  // `bar` is shorter than the head `bar_`.
  const names = ['click', 'step12', 'bar_left', 'cry', 'groan', 'popup', 'sigh', 'bar', 'clicks']
  expect(names.filter(isUsed)).toEqual(['click', 'step12', 'bar_left', 'cry', 'groan'])
})
