/** What somebody states. The question before it says what a short answer is about. */
export type Statement = { text: string; question: string | undefined }

// A point in a number or after a title ends no sentence.
const SENTENCE = /(?:\b(?:Dr|Mr|Mrs|Ms)\.|\.(?=\d)|[^.!?¿¡])+[.!?]*/g
const FILLERS =
  /^(?:(?:um+|uh+|oh|ah|well|so|and|but|then|okay|ok|all right|alright|right|great|good (?:morning|afternoon|evening)|good|fine|hello|hi|thank you|thanks)\b[,.!]?(?: (?:doctor|there|(?:Dr|Mr|Mrs|Ms)\. \p{Lu}\p{L}+)\b[,.!]?)?\s*)+/iu
const UNMARKED_QUESTION =
  /^(?:(?:do|did|have|are|were|can|could) you|is there|are there|how|what|which|where|why)\b/i
const SMALL_TALK =
  /^(?:(?:please )?(?:take a seat|have a seat|sit down|come (?:on )?in\b|lie down|breathe|take a deep|open your|let me|give me|one moment|wait)|you're welcome|of course|i see|i understand|i'm sorry|nice to|my name is|i'm dr|bye|goodbye|have a (?:nice|good)|that's (?:all|it|good|fine|great)|no questions|no,? thank)\b/i
/** What a talk begins and ends with: the answer says all. */
const OPEN_QUESTION =
  /\b(?:brings you|can I (?:do|help)|how (?:are|have) you(?: been| doing)?(?: today)?\??$|what's (?:wrong|the matter|going on)|any (?:other )?questions|is that (?:okay|all right)|your name)\b/i

const FEWEST_WORDS = 3

/** The statements of a talk, without greetings and what is said to pass the time. */
export function statementsOf(lines: string[]): Statement[] {
  const statements: Statement[] = []
  let question: string | undefined
  for (const sentence of lines.flatMap((line) => line.match(SENTENCE) ?? [])) {
    const text = sentence.trim().replace(FILLERS, '')
    if (!/\p{L}/u.test(text)) continue
    if (text.endsWith('?') || UNMARKED_QUESTION.test(text)) {
      question = OPEN_QUESTION.test(text) ? undefined : text
      continue
    }
    const isSaid = question !== undefined || text.split(/\s+/).length >= FEWEST_WORDS
    if (isSaid && !SMALL_TALK.test(text)) statements.push({ text, question })
    question = undefined
  }
  return statements
}
