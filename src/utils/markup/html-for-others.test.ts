import { expect, test } from 'vitest'
import { htmlForOthers } from './html-for-others'

test.each([
  ['<del class="x">40 mg</del> 20 mg', '<s class="x">40 mg</s> 20 mg'],
  [
    '<mark style="color: red">new</mark>',
    '<mark style="color: red"><span style="color: red">new</span></mark>',
  ],
])('%s reaches programs that know less HTML', (html, copied) => {
  expect(htmlForOthers(html)).toBe(copied)
})
