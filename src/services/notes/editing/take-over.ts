import { joinStored, partOf, type KnownText, type LineRules } from '@/services/autosave/records'
import type { Merged } from '@/utils/merge-lines'
import { HTML_LINES } from '../content/merge-html'
import type { NoteText } from './note-text'

/** A note as it was read. */
export interface StoredText {
  stored: NoteText
  /** What this page knew before. */
  known: KnownText<NoteText>
}

/** Takes into a text what another device has changed. */
export function takeOver(mine: NoteText, { stored, known }: StoredText): Merged<NoteText> {
  let isDisputed = false
  function take(part: (text: NoteText) => string | undefined, rules?: LineRules) {
    const own = part(mine) ?? ''
    const knownPart = partOf(known, (text) => part(text) ?? '')
    const merged = joinStored(own, part(stored) ?? own, knownPart, rules)
    isDisputed ||= merged.isDisputed
    return merged.text
  }
  const text = {
    body: take(({ body }) => body, HTML_LINES),
    sections: Object.fromEntries(
      Object.keys(mine.sections).map((id) => [id, take(({ sections }) => sections[Number(id)])]),
    ),
  }
  return { text, isDisputed }
}
