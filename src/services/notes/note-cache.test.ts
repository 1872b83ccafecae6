import { expect, test, vi } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { queryClient } from '@/config/queries/query-client'
import { visitQueries } from '@/services/visits'
import { storedNote, storedVisit } from '@/services/visits/visit-fixtures'
import { notesApi } from './api'
import { applyNoteToVisitCache } from './note-cache'

test('a written note is shown at once, also when an older copy of the visit was on its way', async () => {
  const rated = { ...storedNote(), template_name: 'SOAP', is_rated: true }
  let deliver = () => {}
  const requests = fakeBackend(async ({ on }) => {
    if (on.startsWith('PUT')) return { data: storedNote({ body: '<p>New</p>', output_language: 'fr' }) }
    if (requests.length === 2) await new Promise<void>((resolve) => (deliver = resolve))
    return { data: storedVisit({ notes: [rated] }) }
  })
  const query = visitQueries.detail(12)
  await queryClient.fetchQuery(query)
  const late = queryClient.fetchQuery({ ...query, staleTime: 0 }).catch(() => {})
  await vi.waitFor(() => expect(requests).toHaveLength(2))

  const written = await notesApi.updateNoteBody({ visitId: 12, noteId: 3, body: '<p>New</p>' })
  await applyNoteToVisitCache(12, written)
  deliver()
  await late
  expect(queryClient.getQueryData(query.queryKey)?.notes).toMatchObject([
    { body: '<p>New</p>', outputLanguage: 'en', templateName: 'SOAP', isRated: true },
  ])
  expect(queryClient.getQueryState(query.queryKey)?.isInvalidated).toBe(true)
})
