import { expect, test } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { userArrived } from '@/services/auth'
import type { NewVisitInput } from '../requests'
import { storedVisit } from '../visit-fixtures'
import { findNewVisit } from './find-new-visit'

const UPLOAD: NewVisitInput = {
  name: null,
  patientId: 7,
  visitType: 'in_person',
  startDate: '2031-05-04T09:30:00.000Z',
  endDate: '2031-05-04T10:00:00.000Z',
}
const EVENT = { ...UPLOAD, externalCalendarId: 'primary', externalEventId: 'event-1' }
const CHECK_UP = { ...EVENT, name: 'Check-up' }

const made = { name: null, status: 'pending', duration: 0, transcription_pipeline: undefined }
const linked = { ...made, name: 'Check-up', is_linked_to_calendar_event: true }

test.each<[string, NewVisitInput, object[], number | null]>([
  ['the one that was made', UPLOAD, [made], 1],
  ['nothing', UPLOAD, [], null],
  ['the one without a recording', UPLOAD, [{ ...made, transcription_pipeline: 'uploaded' }, made], 2],
  ['not one that was prepared', UPLOAD, [{ ...made, prep_notes: 'Ask about the knee' }], null],
  ["not a colleague's", UPLOAD, [{ ...made, user_id: 2 }], null],
  ['not one of another length', UPLOAD, [{ ...made, end_date: '2031-05-04T09:45:00.000Z' }], null],
  [
    'the one whose end was stored without its fraction',
    { ...UPLOAD, endDate: '2031-05-04T10:00:00.700Z' },
    [made],
    1,
  ],
  ['neither of two that are alike', UPLOAD, [made, made], null],
  ["the event's", CHECK_UP, [{ ...linked, name: 'Team meeting' }, linked], 2],
  ['not one that was made by hand', CHECK_UP, [{ ...made, name: 'Check-up' }], null],
  ['one with any title, of an event without one', EVENT, [linked], 1],
])('after a lost answer the visit is %s', async (_, asked, stored, found) => {
  userArrived(1)
  const visits = stored.map((changes, index) => storedVisit({ ...changes, id: index + 1 }))
  fakeBackend(({ on }) => ({
    data: on === 'GET visits' ? visits : visits.find(({ id }) => on === `GET visits/${id}`),
  }))
  expect((await findNewVisit(asked))?.id ?? null).toBe(found)
})
