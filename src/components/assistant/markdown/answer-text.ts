import { stripCitationMarkers, type MessageSources } from '@/services/assistant'

const ENDS_SENTENCE = /[.!?…:;)\]"”]$/

/** An answer that was cut off shows that it was. */
export function ensureTerminalPunctuation(text: string): string {
  const trimmed = text.trimEnd()
  return ENDS_SENTENCE.test(trimmed) ? text : `${trimmed}…`
}

/** What is copied of an answer: the texts between its blocks, and the answer itself. */
export const answerCopyText = (
  textParts: readonly string[],
  answer: string,
  sources: MessageSources | null,
) =>
  [...textParts.map((part) => part.trim()), answer]
    .map((text) => stripCitationMarkers(text, sources))
    .filter(Boolean)
    .join('\n\n')
