import { expect, test } from 'vitest'
import { copiedAnswer } from './copied-answer'

const ANSWER = `## Plan

**Stop** warfarin, see [the letter](sandbox:/mnt/letter.pdf).
Call Dr. Weber.

- Stopped:
  - Ibuprofen
- Lisinopril ~~40 mg~~ 20 mg
- [x] ECG

3. Sleep
7. Appetite

| Drug | Morning | Evening |
| - | - | - |
| Metformin | | 500 mg |

> Dear Dr. Weber,
>
> he is well.

~~~
Dear Dr. Weber,

  he is **well**.
~~~`

test('an answer is copied formatted, and without signs of markdown where nothing is formatted', () => {
  const { html, text } = copiedAnswer(ANSWER)
  expect(text).toBe(`Plan

Stop warfarin, see the letter.
Call Dr. Weber.

- Stopped:
    - Ibuprofen
- Lisinopril ~~40 mg~~ 20 mg
- [x] ECG

3. Sleep
7. Appetite

Drug · Morning · Evening
Metformin · – · 500 mg

Dear Dr. Weber,

he is well.

Dear Dr. Weber,

  he is **well**.`)
  expect(html).toContain('<h2>Plan</h2>')
  expect(html).toContain('<td>500 mg</td>')
})
