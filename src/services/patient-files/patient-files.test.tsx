import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { patientFileSchema } from './records'
import { usePatientFileStatuses } from './use-patient-file-statuses'
import { usePatientFilesByIds } from './use-patient-files-by-ids'

beforeEach(() => queryClient.clear())

const stored = (id: string, state = 'ready') => ({
  id,
  state,
  name: `${id}.pdf`,
  mime_type: 'application/pdf',
  size_bytes: 1,
  uploaded_at: '2031-05-04T09:30:00.000Z',
})
const reading = ['a', 'b'].map((id) =>
  patientFileSchema.parse({ id, state: 'processing', name: id, mimeType: '', sizeBytes: 1, uploadedAt: '' }),
)

test('files that are named by their ids are looked for on the further pages only when the first lacks one', async () => {
  const pages = [['a', 'b'], ['c'], ['d', 'e']]
  const sent = fakeBackend(({ query }) => {
    const page = Number(Object.entries(query ?? {}).find(([name]) => name === 'page')?.[1])
    const meta = { current_page: page, last_page: 3, per_page: 2, total: 5 }
    return { data: pages[page - 1]?.map((id) => stored(id)), meta }
  })
  const { result, rerender } = await renderHook((ids) => usePatientFilesByIds(1, ids ?? []), {
    ...inApp,
    initialProps: ['b'],
  })
  const found = () => result.current.map(({ id }) => id)
  await vi.waitFor(() => expect(found()).toEqual(['b']))
  expect(sent).toHaveLength(1)
  await rerender(['d', 'a'])
  await vi.waitFor(() => expect(found()).toEqual(['a', 'd']))
  expect(sent).toHaveLength(3)
})

test('files that are being read carry what the backend says of them; those that it no longer knows are named', async () => {
  const sent = fakeBackend(() => ({ data: [{ id: 'a', state: 'ready' }] }))
  const { result } = await renderHook(() => usePatientFileStatuses(1, reading), inApp)
  await vi.waitFor(() =>
    expect(result.current.files.map(({ state }) => state)).toEqual(['ready', 'processing']),
  )
  expect(sent).toEqual([{ on: 'POST patients/1/files/status', body: { file_ids: ['a', 'b'] } }])
  expect([...result.current.removedIds]).toEqual(['b'])
})

test('a file that was read after all says so, whatever an earlier answer said', async () => {
  fakeBackend(() => ({
    data: [
      { id: 'a', state: 'failed' },
      { id: 'b', state: 'ready' },
    ],
  }))
  const { result, rerender } = await renderHook((files) => usePatientFileStatuses(1, files ?? []), {
    ...inApp,
    initialProps: reading,
  })
  const states = () => result.current.files.map(({ state }) => state)
  await vi.waitFor(() => expect(states()).toEqual(['failed', 'ready']))
  await rerender(reading.map((file) => ({ ...file, state: 'ready' as const })))
  expect(states()).toEqual(['ready', 'ready'])
})

test('when none of the files is there any more, all are named', async () => {
  fakeBackend(() => ({ status: 404, code: 'not_found' }))
  const { result } = await renderHook(() => usePatientFileStatuses(1, reading), inApp)
  await vi.waitFor(() => expect([...result.current.removedIds]).toEqual(['a', 'b']))
})
