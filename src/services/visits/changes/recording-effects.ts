import type { UseNavigateResult } from '@tanstack/react-router'
import type { Source } from '@desktop/analytics-source'
import type { VisitUpdateRequest } from '../requests'
import type { VisitDetail } from '../visit-detail'

/** What a change of a visit means for its recording. Each runs before the visit's copies in the cache follow. */
export interface RecordingEffects {
  beforeUpdate: (update: VisitUpdateRequest) => void
  /** Settles when the backend may hear of the end. Rejects without a connection. */
  beforeEnd: (update: VisitUpdateRequest) => Promise<void>
  updated: (visit: VisitDetail, update: VisitUpdateRequest, source: Source) => void
  updateFailed: (update: VisitUpdateRequest) => void
  /** An update was refused, because the visit has been completed: it takes no more changes. */
  completedElsewhere: (visitId: number, source: Source, navigate: UseNavigateResult<string>) => void
  trashed: (visitId: number) => void
  deleted: (visitId: number) => void
}

let registered: RecordingEffects | undefined

/** The live session stands above this domain, so it hands over what it adds. */
export function registerRecordingEffects(effects: RecordingEffects) {
  registered = effects
}

export const recordingEffects = () => registered
