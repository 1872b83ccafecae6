/*
 * Reduces the facts about updates, sign-in, the user and the appointments to a single state for
 * the widget to draw. The checks run in a fixed order and the first obstacle wins; once none is
 * left, the appointments are split into today's sessions and tomorrow's first.
 */
import { mayRecordSessions } from '@/services/teams/records'
import type { CurrentUser } from '@/services/users/records'
import type { UpcomingAppointments } from '@/services/visits'
import { splitAgenda, type AgendaSession } from './agenda-sessions'

type Failure = { status: 'error'; isRetrying: boolean; retry: () => void }

export type AgendaState =
  | { status: 'updateRequired' | 'signedOut' | 'cannotRecord' | 'baaRequired' | 'loading' }
  | Failure
  | {
      status: 'ready'
      /** Today's. */
      sessions: AgendaSession[]
      tomorrowSession: AgendaSession | null
      calendarUnreachable: boolean
    }

/** What a query has to say. */
interface Asked<Answer> {
  /**
   * Looked at before `isError`, so a failed refetch does not hide an answer that is already there.
   */
  data: Answer | undefined
  isError: boolean
  isFetching: boolean
  refetch: () => unknown
}

interface AgendaFacts {
  isUpdateRequired: boolean
  isSignedOut: boolean
  /** Who is signed in is known, and requests can say so. */
  isSessionKnown: boolean
  me: Asked<CurrentUser>
  appointments: Asked<UpcomingAppointments>
  now: Date
}

/** The first thing that keeps the widget from listing sessions, or the sessions. */
export function toAgendaState(facts: AgendaFacts): AgendaState {
  const { me, appointments, now } = facts
  if (facts.isUpdateRequired) return { status: 'updateRequired' }
  if (facts.isSignedOut) return { status: 'signedOut' }
  // Has to come before the look at `me`, or an error from that query could show while the session
  // is still unknown.
  if (!facts.isSessionKnown) return { status: 'loading' }
  if (!me.data) return withoutAnswer(me)
  if (!mayRecordSessions(me.data)) return { status: 'cannotRecord' }
  if (!me.data.baaCovered) return { status: 'baaRequired' }
  // Comes last so that a user who may not record sees that reason even when this query has failed.
  if (!appointments.data) return withoutAnswer(appointments)
  const { calendarUnreachable } = appointments.data
  return { status: 'ready', ...splitAgenda(appointments.data.appointments, now), calendarUnreachable }
}

/**
 * Without data and without an error the state is loading, whether or not a fetch is running.
 */
const withoutAnswer = ({ isError, isFetching, refetch }: Asked<unknown>): AgendaState =>
  isError ? { status: 'error', isRetrying: isFetching, retry: () => void refetch() } : { status: 'loading' }
