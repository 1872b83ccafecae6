import { mergeTexts, type Merged } from '@/utils/merge-lines'
import { mergeHtml } from '../content/merge-html'
import { noteHtmlToPlainText } from '../content/plain-text'
import type { NoteText } from './note-text'

export interface Meeting {
  /** What both texts go on from. */
  before: NoteText
  /** What another device may have stored since. */
  stored: NoteText
  /** Sent from here without an answer. What is stored may be one of these. */
  sent: readonly NoteText[]
}

/** Takes into a text what another device has changed. */
export function takeOver(mine: NoteText, { before, stored, sent }: Meeting): Merged<NoteText> {
  let isDisputed = false
  function take(merge: typeof mergeTexts, partOf: (text: NoteText) => string | undefined) {
    const [was = '', own = '', theirs = own] = [before, mine, stored].map(partOf)
    if (theirs === was || sent.some((text) => isSameText(partOf(text), theirs))) return own
    if (own === was) return theirs
    const merged = merge(was, own, theirs)
    isDisputed ||= merged.isDisputed
    return merged.text
  }
  const text = {
    body: take(mergeHtml, ({ body }) => body),
    sections: Object.fromEntries(
      Object.keys(mine.sections).map((id) => [id, take(mergeTexts, ({ sections }) => sections[Number(id)])]),
    ),
  }
  return { text, isDisputed }
}

/** The backend may write HTML in its own way. */
const isSameText = (one: string | undefined, other: string) =>
  one !== undefined && noteHtmlToPlainText(one) === noteHtmlToPlainText(other)
