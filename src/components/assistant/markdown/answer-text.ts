import {
  ensureTerminalPunctuation,
  hideTrailingPartialMarker,
  stripCitationMarkers,
  type Answer,
  type MessageSources,
} from '@/services/assistant'

/** What can be read of an answer by now. Half a marker at its end is left out. */
export function answerText({ content, ending }: Answer, isWriting: boolean) {
  const written = isWriting || ending ? hideTrailingPartialMarker(content) : content
  return ending && written ? ensureTerminalPunctuation(written) : written
}

/** What is copied of an answer: the texts between its blocks, and the answer itself. */
export function answerCopyText(
  textParts: readonly { text: string }[],
  answer: string,
  sources: MessageSources | null,
) {
  const read = (text: string) => stripCitationMarkers(text, sources)
  return [...textParts.map(({ text }) => read(text).trim()), read(answer)].filter(Boolean).join('\n\n')
}
