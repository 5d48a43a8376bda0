/*
 * Takes the quoted texts out of a snippet and looks at which signs each font gets.
 */
import { expect, test } from 'vitest'
import { quotedTexts, signsOf } from './signs'

test('a font holds what is written with it: the brush short names only, and no code around a text', () => {
  const texts = quotedTexts(`
    const 名 = { name: '灯河镇', tip: "夜深了，水面上的灯一盏一盏地灭", id: 'r_1001' } // 注
    show(\`剩\${count}盏\${many('谅')}\`)`)
  const { text, title } = signsOf(texts)
  for (const sign of '灯河镇夜深灭剩盏谅a9，') expect(text).toContain(sign)
  for (const sign of '灯河镇剩盏') expect(title).toContain(sign)
  for (const sign of '名注') expect(text).not.toContain(sign)
  // The tip has 15 signs, above the 8 that `title` allows, so 灭 reaches `text` alone.
  expect(title).not.toContain('灭')
})
