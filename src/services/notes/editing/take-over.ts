import { joinStored, partOf, type LineRules, type ReadText } from '@/services/autosave/records'
import type { Merged } from '@/utils/texts/merge-lines'
import { HTML_LINES } from '../content/merge-html'
import type { NoteText } from './note-text'

/** Takes into a text what another device has changed. */
export function takeOver(mine: NoteText, { stored, known, at }: ReadText<NoteText>): Merged<NoteText> {
  let isDisputed = false
  function take(part: (text: NoteText) => string | undefined, rules?: LineRules) {
    const own = part(mine) ?? ''
    const read = { stored: part(stored) ?? own, known: partOf(known, (text) => part(text) ?? ''), at }
    const merged = joinStored(own, read, rules)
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
