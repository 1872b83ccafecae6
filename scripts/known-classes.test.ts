import { expect, test } from 'vitest'
import { unknownClasses } from './known-classes.js'

test.each([
  ['rounded', true, ['rounded']],
  ['font-source-serif text-4xl text-balance', false, ['text-4xl']],
  ['group/row focus-ring max-md:hidden ph-no-capture', true, []],
  ['Press the hidden button', false, []],
])('of "%s" the theme lacks what gives nothing', (text, isClassName, unknown) => {
  expect(unknownClasses(text, isClassName)).toEqual(unknown)
})
