import type { Reply } from './question.ts'

export const SMALL_TALK =
  /^(hi|hello|hey|good (morning|afternoon|evening)|thanks?( you)?|ok(ay)?|great)\b[^?]{0,12}$/i

export const smallTalk: Reply<{ text: string }> = ({ text }) =>
  /^th|^ok|^gr/i.test(text) ? "You're welcome." : 'Hello! What would you like to know?'
