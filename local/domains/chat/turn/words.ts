import type { Call } from '../../../core/server/call.ts'
import { refuse, statusOfCode } from '../../../core/server/refusal.ts'
import { scriptWords } from '../../../scripts/catalogue.ts'

/** What a test or a person asks the turn to do, beside answering. */
export type Wishes = {
  /** Words that say what is wanted in the answer: `chart`, `plan`. */
  words: string[]
  isSlow: boolean
  isCut: boolean
  isInvalid: boolean
  isUntitled: boolean
  /** Ends the answer in the middle with this code. */
  breaksWith: string | null
}

/** These happen only once the answer is on its way. */
const STREAM_ERRORS = new Set(['run_timeout', 'turn_stopped'])

export function wishesOf(call: Call, text: string): Wishes {
  const ruled = call.rule?.script
  const words = ruled === undefined ? scriptWords(text) : [ruled]
  const codeAfter = (start: string) => words.find((word) => word.startsWith(start))?.slice(start.length)
  const failing = codeAfter('fail-')
  if (failing && !STREAM_ERRORS.has(failing)) refuse(failing, { status: statusOfCode(failing) })
  return {
    words,
    isSlow: words.includes('slow'),
    isCut: words.includes('cut'),
    isInvalid: words.includes('invalid'),
    isUntitled: words.includes('untitled'),
    breaksWith: failing ?? codeAfter('break-') ?? (words.includes('fail') ? 'model_unavailable' : null),
  }
}

export const withoutWords = (text: string): string => text.replaceAll(/#[\w-]+/g, '').trim()
