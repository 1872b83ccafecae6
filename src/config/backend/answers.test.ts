import { expect, test, vi } from 'vitest'
import { z } from 'zod'
import { parsePaginated, uniqueItemsOfPages, unread } from './answers'

const PATIENT = z.object({ id: z.number(), name: z.string() })
const meta = { lastPage: 1, perPage: 20, total: 2 }
const [ana, odd] = [{ id: 1, name: 'Ana' }, { id: 2 }]

test('one odd record costs only itself, and is counted', () => {
  const report = vi.spyOn(console, 'error').mockReturnValue()
  expect(parsePaginated(PATIENT, { data: [odd, ana], meta })).toEqual({
    data: [ana],
    unreadableCount: 1,
    meta,
  })
  expect(report).toHaveBeenCalledOnce()
  report.mockRestore()
  expect(parsePaginated(PATIENT, { data: [ana], meta })).toEqual({ data: [ana], meta })
})

test('a record is read whatever became of a field that no screen reads', () => {
  const patient = PATIENT.extend(unread({ archivedAt: z.string().nullable() }))
  const read = [{}, { archivedAt: 5 }, { archivedAt: null }].map((sent) => patient.parse({ ...ana, ...sent }))
  expect(read).toEqual([ana, ana, { ...ana, archivedAt: null }])
})

test.each([
  ['nothing in it fits', { data: [odd], meta }, 'name'],
  ['it does not say how many pages there are', { data: [ana] }, 'meta'],
  ['it is no list', { data: ana, meta }, 'data'],
])('a page is refused when %s', (_, body, reason) => {
  expect(() => parsePaginated(PATIENT, body)).toThrow(reason)
})

test('a record that moved to the next page while it loaded is listed once', () => {
  const [ben, cleo] = [{ id: 2 }, { id: 3 }]
  expect(uniqueItemsOfPages([{ data: [ana, ben] }, { data: [ben, cleo] }])).toEqual([ana, ben, cleo])
})
