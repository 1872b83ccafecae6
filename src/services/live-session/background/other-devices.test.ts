import { expect, test, vi } from 'vitest'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { visitQueries } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import { followOtherDevices } from './other-devices'

const patient = (id: number, lastName: string) => ({
  patientId: id,
  patient: { id, firstName: 'Helen', lastName, dateOfBirth: null, isEnabled: true, canOpen: true },
})

test('whoever records sees whose session it is by now: it was moved to another patient elsewhere', async () => {
  const visit = visitDetail({ id: 12, status: 'in_progress', duration: 900, ...patient(1, 'Marsh') })
  queryClient.setQueryData(visitQueries.detail(12).queryKey, visit)
  const live = getLiveVisitState()
  live.hydrateFromVisit(visit)
  live.setTranscriptionStatus('running')
  fakeBackend(() => ({ data: toSnakeCaseKeys({ ...visit, ...patient(2, 'Marsh-Lee') }) }))

  const left = new AbortController()
  followOtherDevices(() => Promise.resolve(), left.signal)
  const shown = () => queryClient.getQueryData(visitQueries.detail(12).queryKey)
  await vi.waitFor(() => expect(shown()).toMatchObject(patient(2, 'Marsh-Lee')))
  await vi.waitFor(() => expect(getLiveVisitState().patientName).toBe('Helen Marsh-Lee'))
  left.abort()
})
