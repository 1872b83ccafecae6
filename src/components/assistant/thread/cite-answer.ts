import { ANSWER_TEXT_KEY, narrationOffsets, resolveCitations, type Answer } from '@/services/assistant'
import type { MessagePart } from './split-run-into-parts'

type TextPart = Extract<MessagePart, { type: 'text' }>

/** The words between the blocks of an answer and its text cite as one: a source has one number in all of them. */
export function citeAnswer(
  { run, sources }: Answer,
  parts: readonly TextPart[],
  text: string,
  isWriting: boolean,
) {
  const offsets = narrationOffsets(run?.entries ?? [])
  return resolveCitations({
    texts: [
      ...parts.map(({ key, seq, text }) => ({ key, text, start: offsets.bySeq.get(seq) ?? 0 })),
      { key: ANSWER_TEXT_KEY, text, start: offsets.answer },
    ],
    sources,
    isAwaitingSources: isWriting && sources === null,
  })
}
