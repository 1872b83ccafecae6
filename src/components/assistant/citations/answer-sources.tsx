import {
  consultedRecordSources,
  consultedWebPages,
  groupRecordSources,
  mergeCitedSources,
  type CitedSource,
  type MessageSources,
} from '@/services/assistant'
import { ChatSources } from './chat-sources'
import { useNamedSources } from './use-named-sources'

type AnswerSourcesProps = {
  /** As `resolveCitations` lists them. */
  cited: readonly CitedSource[]
  sources: MessageSources | null
}

/** The sources of an answer, each once and under the name of its file. */
export function AnswerSources({ cited, sources }: AnswerSourcesProps) {
  const consulted = groupRecordSources(consultedRecordSources(sources)).map((group): CitedSource => ({
    type: 'patient',
    group,
  }))
  const citedOnce = mergeCitedSources(cited)
  const named = useNamedSources([...citedOnce, ...mergeCitedSources(consulted)])
  return (
    <ChatSources
      cited={named.slice(0, citedOnce.length)}
      consultedRecord={named.slice(citedOnce.length)}
      consultedPages={consultedWebPages(sources?.web ?? []).map((page) => ({ type: 'web', page }))}
    />
  )
}
