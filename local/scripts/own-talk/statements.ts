import { topicOf } from './topic-of.ts'

/** What somebody states. The question before it says what a short answer is about. */
export type Statement = { text: string; question: string | undefined }

// A point in a number or after a title ends no sentence.
const SENTENCE = /(?:\b(?:Dr|Mr|Mrs|Ms)\.|\.(?=\d)|[^.!?¿¡])+[.!?]*/g
const FILLERS = new RegExp(
  '^(?:(?:' +
    '(?:oh|ah|ouch|so|and|but|then|okay|ok|yeah(?= \\w+ )|sure|hello|hi|good (?:morning|afternoon|evening)|thank you|thanks)\\b[,.!]?' +
    // Without a comma these belong to what follows: "right ear".
    '|(?:well|all right|alright|right|great|good|fine|like|you know)[,.!]' +
    ')(?: (?:doctor|there|(?:Dr|Mr|Mrs|Ms)\\. \\p{Lu}\\p{L}+)\\b[,.!]?)?\\s*)+',
  'iu',
)
const UNMARKED_QUESTION =
  /^(?:(?:do|did|have|are|were|can|could) you|is there|are there|how|what|which|where|why)\b/i
const SMALL_TALK = new RegExp(
  '^(?:' +
    '(?:please )?(?:take a seat|have a seat|sit down|come (?:on )?in\\b|lie down|breathe|take a deep|open your|one moment|wait|go ahead)' +
    '|let me (?:check|examine|feel|have a|listen|look|see|take)|my name is|nice to|bye|goodbye|have a (?:nice|good)|no,? thank' +
    "|(?:you're welcome|of course|I see|I understand|I'm sorry|no questions|I'll try|that's (?:all|it|okay|good|fine|great)" +
    "|I'm (?:okay|ok|fine|good|well)(?:,? (?:thanks|thank you))?)[,.!]?$)",
  'i',
)
/** What a talk begins and ends with: the answer says all. */
const OPEN_QUESTION =
  /\b(?:brings you|can I (?:do|help)|how (?:are|have) you(?: been| doing)?(?: today)?\??$|(?:what's|what is|seems to be) (?:wrong|the (?:matter|problem))|what happened|any (?:other )?questions|is that (?:okay|all right)|your name|hear me)\b/i

const FEWEST_WORDS = 3
const MOST_WORDS_ASKED = 9

const countWords = (text: string) => text.split(/\s+/).length

/** In a long text without any signs the answer stands, too. */
const isUnmarkedQuestion = (text: string) =>
  UNMARKED_QUESTION.test(text) && countWords(text) <= MOST_WORDS_ASKED

/** The statements of a talk, without greetings and what is said to pass the time. */
export function statementsOf(lines: string[]): Statement[] {
  const statements: Statement[] = []
  let question: string | undefined
  for (const sentence of lines.flatMap((line) => line.match(SENTENCE) ?? [])) {
    const text = sentence.trim().replace(FILLERS, '')
    if (!/\p{L}/u.test(text)) continue
    if (text.endsWith('?') || isUnmarkedQuestion(text)) {
      question = OPEN_QUESTION.test(text) ? undefined : text
      continue
    }
    const isSaid = question || countWords(text) >= FEWEST_WORDS || /\d/.test(text) || topicOf(text)
    if (isSaid && !SMALL_TALK.test(text)) statements.push({ text, question })
    question = undefined
  }
  return statements
}
