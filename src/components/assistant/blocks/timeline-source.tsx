import { patientFileIdsOf } from '../citations/patient-file-names'
import { CitationSpot } from '../citations/citation-spot'
import { getSourceLabel } from '../citations/source-labels'
import { useNamedSources } from '../citations/use-named-sources'
import { findRecordSource, sourceDisplayLabel, type CitedSource } from '@/services/assistant'
import type { BlockContext } from './block-context'
import { stripTrailingDate } from './block-values'

type TimelineSourceProps = Omit<BlockContext, 'chatId'> & { sourceId: string | undefined; date: string }

/** From which part of the record an item comes. */
export function TimelineSource({ sourceId, date, sources, sourceGroups }: TimelineSourceProps) {
  const source = findRecordSource(sources, sourceId)
  const group = source && sourceGroups.get(source.id)
  const cited: CitedSource[] = group ? [{ type: 'patient', group }] : []
  const [named] = useNamedSources(cited)
  if (!source) return null
  const isPatientFile = patientFileIdsOf(cited).length > 0
  const label = named && isPatientFile ? getSourceLabel(named) : sourceDisplayLabel(source)
  return (
    <p className="ph-no-capture mt-1 flex items-center gap-1.5 text-xs text-base-foreground-muted">
      {named && <CitationSpot sources={[named]} />}
      {label && stripTrailingDate(label, date)}
    </p>
  )
}
