import { newSource } from '../facts/fact.ts'
import type { Answer } from './answer.ts'

/** What markdown easily changes on its way to the screen: signs, products, numbers of lists, wide tables, sources. */
export function figuresReply(answer: Answer): string {
  const marker = `[${answer.refTo(newSource({ id: 'figures', kind: 'other', label: 'Letter' }))}]`
  return `| Drug | Dose | Unit | Route | Since | For | Remark |
| - | - | - | - | - | - | - |
| Metformin | 1000 | mg | oral | 2019 | type 2 diabetes | twice a day |
| Levothyroxine | 50 | µg | oral | 2021 | hypothyroidism | before breakfast |

- >140: start treatment
- >=180: send to hospital

15*70*2 = 2100 mg, later 5~10 mg

3. Sleep
7. Appetite
9. Thoughts of self-harm

+ Murphy sign
- rebound

[Allergies]: penicillin

${marker}5 mg of warfarin was stopped. Lisinopril ~~40 mg ${marker}~~ 20 mg`
}
