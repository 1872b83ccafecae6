import { queryClient } from '@/config/queries/query-client'
import { getNotificationPreference, getPreSessionLeadMinutes } from '@/services/notifications'
import { isDesktopAppActive } from '@/services/users'
import { visitQueries } from '@/services/visits'
import { firePreSessionReminder } from './fire-pre-session-reminder'
import { dueReminders, toReminderEntry, type ReminderEntry } from './reminder-entry'

const CHECK_INTERVAL_MS = 15_000

/** The page may stay open for days, and others schedule too. */
const FRESH_MS = 60_000

/** Without network, what was known before has to do. */
async function fetchEntries(staleTime = FRESH_MS) {
  const query = visitQueries.upcomingAppointments
  const answer = await queryClient
    .fetchQuery({ ...query, staleTime, retry: false })
    .catch(() => queryClient.getQueryData(query.queryKey))
  const entries = await Promise.all((answer?.appointments ?? []).map(toReminderEntry))
  return entries.filter((entry) => entry !== null)
}

async function hasActiveVisit() {
  const query = visitQueries.active
  const active = await queryClient
    .fetchQuery({ ...query, staleTime: FRESH_MS, retry: false })
    .catch(() => queryClient.getQueryData(query.queryKey))
  return Boolean(active)
}

const isWanted = () => getNotificationPreference('preSession').enabled

export interface OpenedReminder {
  pushReference: string
  /** The clinician clicked it: they see it again, whatever they want to be reminded of. */
  isChosen: boolean
}

/**
 * Reminds of each appointment once while it runs: shortly before it begins, or when a reminder that the backend has
 * pushed leads to this page.
 */
export function createReminderWatch() {
  const fired = new Set<string>()
  const watch = new AbortController()

  function fire({ key, reminder, pushReference }: ReminderEntry, inAppOnly: boolean) {
    fired.add(key)
    firePreSessionReminder(reminder, { pushReference, inAppOnly })
  }

  async function check() {
    if (!isWanted()) return
    const isDue = ({ key }: ReminderEntry) => !fired.has(key)
    const due = dueReminders(await fetchEntries(), Date.now(), getPreSessionLeadMinutes()).filter(isDue)
    // The desktop application reminds by itself.
    if (due.length === 0 || (await hasActiveVisit()) || (await isDesktopAppActive())) return
    if (!watch.signal.aborted) for (const entry of due.filter(isDue)) fire(entry, false)
  }

  async function showOpened({ pushReference, isChosen }: OpenedReminder) {
    const isMeant = (entry: ReminderEntry) => entry.pushReference === pushReference
    if (await hasActiveVisit()) return
    const entry = (await fetchEntries()).find(isMeant) ?? (await fetchEntries(0)).find(isMeant)
    if (!entry || watch.signal.aborted) return
    if (isChosen || (isWanted() && !fired.has(entry.key))) fire(entry, true)
  }

  const timer = setInterval(() => void check(), CHECK_INTERVAL_MS)
  document.addEventListener('visibilitychange', () => void check(), { signal: watch.signal })
  watch.signal.addEventListener('abort', () => clearInterval(timer))
  void check()
  return { showOpened, signal: watch.signal, end: () => watch.abort() }
}
