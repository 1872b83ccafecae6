import { expect, test } from 'vitest'
import { queryClient } from '@/config/queries/query-client'
import { visitKeys, type VisitStatus } from '@/services/visits'
import { INITIAL_LIVE_VISIT_STATE as elsewhere, type LiveVisit } from '../live-visit/records'
import { rememberPriorVisitState, takePriorVisitState } from './prior-visit-state'

const here: LiveVisit = { ...elsewhere, visitId: 12, visitStatus: 'paused' }

test.each<[VisitStatus, VisitStatus | undefined, LiveVisit, object]>([
  ['completed', 'in_progress', elsewhere, { status: 'in_progress', wasRecording: true }],
  ['completed', 'pending', elsewhere, { status: 'pending', wasRecording: false }],
  ['completed', undefined, elsewhere, { wasRecording: undefined }],
  ['completed', undefined, here, { wasRecording: true }],
  ['in_progress', 'completed', here, { status: 'completed' }],
  ['in_progress', undefined, here, { status: 'paused' }],
])('before an update to %s, a visit cached as %s', (status, cached, live, expected) => {
  queryClient.clear()
  queryClient.setQueryData(visitKeys.detail(12), cached && { status: cached })
  const update = { id: 12, status }
  rememberPriorVisitState(update, live)
  expect(takePriorVisitState(update)).toEqual(expected)
  expect(takePriorVisitState(update)).toBeUndefined()
})
