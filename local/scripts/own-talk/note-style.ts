import type { Topic } from '../consultation.ts'

type Change = [spoken: RegExp, noted: string]

const WILL = "(?:'ll|'d| will| would|'m going to|'re going to| am going to| are going to| want to)"

const ORDERS: Change[] = [
  [new RegExp(`^(?:I|we)${WILL} (?:also )?(?:like to )?(?:say (?:that )?we )?`, 'i'), ''],
  [/^(?:let's|(?:I'd like|I want) you to|you (?:should|must|need to|have to)) /i, ''],
  [/^(?:I|we) (?=(?:prescribe|recommend|suggest|do|need)\b)/i, ''],
  [/^we can /i, ''],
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

const isAboutTwo = (text: string) => /\b(?:I|me|my)\b/i.test(text) && /\byou\b/i.test(text)

/**
 * A sentence of a talk as a note has it: about the patient, not from them. Where both speak of each other, and where a
 * question stands before its answer, their words stay.
 */
export function inNoteStyle(text: string, topic: Topic): string {
  const change = (sentence: string, changes: Change[]) =>
    changes.reduce((changed, [spoken, noted]) => changed.replace(spoken, noted), sentence)
  const statement = change(text.replace(/^please /i, ''), SPOKEN[topic] ?? [])
  const noted = text.includes('?') || isAboutTwo(statement) ? statement : change(statement, THIRD_PERSON)
  return noted
    .replace(/(?:^|[.!?] )\p{Ll}/gu, (start) => start.toUpperCase())
    .replace(/[,;]?(?<![.!?])$/, '.')
}
