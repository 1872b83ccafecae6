import { stripCitationMarkers, type MessageSources } from '@/services/assistant'

/** What is copied of an answer: the texts between its blocks, and the answer itself. */
export function answerCopyText(textParts: readonly string[], answer: string, sources: MessageSources | null) {
  const read = (text: string) => stripCitationMarkers(text, sources)
  return [...textParts.map((part) => read(part).trim()), read(answer)].filter(Boolean).join('\n\n')
}
