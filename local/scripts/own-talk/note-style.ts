import type { Topic } from '../consultation.ts'

type Change = [spoken: RegExp, noted: string]

const ORDERS: Change[] = [
  [/^I(?:'d| would) say (?:that )?(?:we )?/i, ''],
  [
    /^(?:I|we)(?:'ll| will|'m going to|'re going to| am going to| are going to|'d like to| want to) (?:also )?/i,
    '',
  ],
  [/^(?:let's|I'd like you to|you (?:should|must|need to|have to)) /i, ''],
  [/^you can /i, 'may '],
]

const MEASURES: Change[] = [
  [/^your /i, ''],
  [/^(blood pressure|pulse|temperature|weight) (?:is|was) /i, '$1 '],
]

/** How a clinician speaks, and what a note makes of it. */
const SPOKEN: Partial<Record<Topic, Change[]>> = {
  assessment: [
    [/^I (?:think|believe|suspect)(?: that)? (?:this|it)(?:'s| is) /i, 'probably '],
    [/^I (?:think|believe|suspect)(?: that)? /i, 'probably: '],
  ],
  plan: ORDERS,
  next: ORDERS,
  examination: MEASURES,
  results: MEASURES,
}

const THIRD_PERSON: Change[] = [
  [/\b(?:I am|I'm|you are|you're)\b/gi, "they're"],
  [/\b(?:I|you) was\b/gi, 'they were'],
  [/\bI\b/gi, 'they'],
  [
    /\b(?:me\b|you(?=[.,;!]|$| (?:an?|about|again|and|at|back|for|from|in|next|on|or|some|the|to|today|tomorrow|with|your)\b))/gi,
    'them',
  ],
  [/\byou\b/gi, 'they'],
  [/\b(?:my|your)\b/gi, 'their'],
  [/\b(?:myself|yourself)\b/gi, 'themself'],
]

/** A sentence of a talk as a note has it: about the patient, not from them. A question is quoted with its answer. */
export function inNoteStyle(text: string, topic: Topic): string {
  if (text.includes('?')) return text
  const changes = [...(SPOKEN[topic] ?? []), ...THIRD_PERSON]
  const noted = changes.reduce(
    (sentence, [spoken, written]) => sentence.replace(spoken, written),
    text.replace(/^please /i, ''),
  )
  return noted.replace(/(?:^|[.!] )\p{Ll}/gu, (start) => start.toUpperCase()).replace(/[,;]?(?<![.!?])$/, '.')
}
