import { stripCitationMarkers, type MessageSources } from '@/services/assistant'

const ENDS_SENTENCE = /[.!?…:;)\]"”]$/

/** An answer that was cut off shows that it was. */
export function ensureTerminalPunctuation(text: string): string {
  const trimmed = text.trimEnd()
  return ENDS_SENTENCE.test(trimmed) ? text : `${trimmed}…`
}

/** What is copied of an answer: the texts between its blocks, and the answer itself. */
export function answerCopyText(textParts: readonly string[], answer: string, sources: MessageSources | null) {
  const read = (text: string) => stripCitationMarkers(text, sources)
  return [...textParts.map((part) => read(part).trim()), read(answer)].filter(Boolean).join('\n\n')
}
