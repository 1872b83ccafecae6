import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { z } from 'zod'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { chatPatientGroupSchema, chatSchema } from '@/services/assistant/records'
import { connectorOverviewSchema, driveFilesSchema } from '@/services/connectors/records'
import { calendarConnectionSchema, calendarEventsSchema } from '@/services/google-calendar/records'
import { noteTemplateSchema, sorvantaModeSchema } from '@/services/note-templates/records'
import { noteRevisionDetailSchema, noteRevisionSchema } from '@/services/notes/records'
import { patientFileSchema } from '@/services/patient-files/records'
import { patientChatFileSchema, patientSchema } from '@/services/patients/records'
import {
  inactiveTeamSchema,
  myTeamInvitationSchema,
  teamInvitationSchema,
  teamMemberSchema,
} from '@/services/teams/records'
import { currentUserSchema, entitlementsSchema } from '@/services/users/records'
import { upcomingAppointmentsSchema } from '@/services/visits/appointments/appointments'
import {
  calendarEventSuggestionSchema,
  linkedCalendarEventSchema,
  patientSuggestionSchema,
} from '@/services/visits/appointments/suggestions'
import { activeVisitSchema, visitSchema, visitSummarySchema } from '@/services/visits/records'
import { visitDetailSchema } from '@/services/visits/visit-detail'
import { openBearerSession } from './core/people/sessions.ts'
import { startServices } from './services.ts'

type Read = { path: string; schema: z.ZodType; each?: (id: string | number) => Read[] }

const FIVE_WEEKS = 'from=2000-01-01T00:00:00Z&to=2100-01-01T00:00:00Z'

/** What the screens read, with the schema that refuses the whole answer when one value does not fit. */
const READS: Read[] = [
  { path: 'me', schema: currentUserSchema },
  { path: 'me/entitlements', schema: entitlementsSchema },
  { path: 'team/members', schema: z.array(teamMemberSchema) },
  { path: 'team/invitations', schema: z.array(teamInvitationSchema) },
  { path: 'teams/inactive', schema: z.array(inactiveTeamSchema) },
  { path: 'me/team-invitations', schema: z.array(myTeamInvitationSchema) },
  { path: 'connectors', schema: connectorOverviewSchema },
  { path: 'connectors/google_drive/files', schema: driveFilesSchema },
  { path: 'integrations/google-calendar/connection', schema: calendarConnectionSchema },
  { path: `integrations/google-calendar/events?${FIVE_WEEKS}`, schema: calendarEventsSchema },
  {
    path: 'visits?per_page=100',
    schema: z.array(visitSchema),
    each: (id) => [
      {
        path: `visits/${id}`,
        schema: visitDetailSchema,
        each: (note) => revisionsOf(`visits/${id}/notes/${note}`),
      },
      { path: `visits/${id}/patient-suggestion`, schema: patientSuggestionSchema },
      { path: `visits/${id}/calendar-event-suggestion`, schema: calendarEventSuggestionSchema },
      { path: `visits/${id}/calendar-event`, schema: linkedCalendarEventSchema.nullable() },
    ],
  },
  { path: 'visits/trash', schema: z.array(visitSchema) },
  { path: 'visits/active', schema: activeVisitSchema.nullable() },
  { path: 'visits/upcoming-appointments', schema: upcomingAppointmentsSchema },
  {
    path: 'visits/summary?start_date=2000-01-01&end_date=2100-01-01&timezone=UTC',
    schema: visitSummarySchema,
  },
  {
    path: 'chats?per_page=100',
    schema: z.array(chatSchema),
    each: (id) => [{ path: `chats/${id}`, schema: chatSchema }],
  },
  { path: 'chats/patients', schema: z.array(chatPatientGroupSchema) },
  {
    path: 'note-templates',
    schema: z.array(noteTemplateSchema),
    each: (id) => [{ path: `note-templates/${id}`, schema: noteTemplateSchema }],
  },
  { path: 'note-templates/sorvanta-modes', schema: z.array(sorvantaModeSchema) },
  {
    path: 'patients?per_page=100',
    schema: z.array(patientSchema),
    each: (id) => [
      { path: `patients/${id}`, schema: patientSchema },
      { path: `patients/${id}/files`, schema: z.array(patientFileSchema) },
      { path: `patients/${id}/chat-files`, schema: z.array(patientChatFileSchema) },
    ],
  },
]

const revisionsOf = (note: string): Read[] => [
  {
    path: `${note}/revisions`,
    schema: z.array(noteRevisionSchema),
    each: (id) => [{ path: `${note}/revisions/${id}`, schema: noteRevisionDetailSchema }],
  },
]

const OWNERS = ['owner@demo.example', 'solo@demo.example']
/** Patient 11 is disabled; the chats 217 and 218 are about this one and about a deleted one. */
const CLOSED = /^(patients\/1?0?11|chats\/1?21[78])\b/

/** Refusals that belong to the demo practice. Who owns one may read everything else in it. */
function isExpected(refusal: string, email: string, path: string): boolean {
  if (CLOSED.test(path) || refusal === 'sorvanta_account_not_linked') return true
  return ['forbidden', 'calendar_connection_needs_reconnect'].includes(refusal) && !OWNERS.includes(email)
}

let services: Awaited<ReturnType<typeof startServices>>
beforeAll(async () => {
  services = await startServices()
})
afterAll(() => services.close())

test('every account of the demo practice can read all that the screens ask for', async () => {
  const { world } = services
  const problems: string[] = []
  // What the screens leave out of a list.
  vi.spyOn(console, 'error').mockImplementation((...details) => problems.push(JSON.stringify(details)))
  for (const { id, email_address } of world.collection('users').all()) {
    const token = openBearerSession(world, id)
    const reads = [...READS]
    for (let read = reads.shift(); read; read = reads.shift()) {
      const { ids, refusal, problem } = await tryRead(token, read)
      if (refusal && !isExpected(refusal, email_address, read.path))
        problems.push(`${email_address} ${read.path}: ${refusal}`)
      if (problem) problems.push(`${email_address} ${read.path}: ${problem}`)
      if (read.each) reads.push(...ids.flatMap(read.each))
    }
  }
  expect(problems).toEqual([])
}, 600_000) // some thousand requests

async function tryRead(token: string, { path, schema }: Read) {
  const headers = { Authorization: `Bearer ${token}` }
  const response = await fetch(`${services.world.origin}/api/${path}`, { headers })
  const body = ANSWER.parse(await response.json())
  if (body.error) return { ids: [], refusal: body.error.code }
  const { error } = schema.safeParse(toCamelCaseKeys(body.data))
  const ids = LISTED.safeParse(body.data)
  return { ids: ids.data?.map(({ id }) => id) ?? [], problem: error && z.prettifyError(error) }
}

/** What can be read one by one: the records of a list, the notes of a visit. */
const LISTED = z.preprocess(
  (data) => (typeof data === 'object' && data !== null && 'notes' in data ? data.notes : data),
  z.array(z.object({ id: z.number() })),
)

const ANSWER = z.object({ data: z.unknown().optional(), error: z.object({ code: z.string() }).optional() })
