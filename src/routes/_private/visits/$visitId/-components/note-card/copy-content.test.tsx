import { expect, test } from 'vitest'
import { copyContentOf } from './copy-content'

test.each([
  ['BP &lt;140 &amp; <s>5 mg</s>', 'BP <140 & ~~5 mg~~'],
  ['<p>BP &lt;140</p><ul><li>Rest</li></ul>', 'BP <140\n- Rest'],
  ['<p><br></p>', undefined],
])('the note %s is copied as it reads', (body, text) => {
  expect(copyContentOf({ body, sections: [] })?.text).toBe(text)
})
