import { queryClient } from '@/config/queries/query-client'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { userQueries } from './queries'
import type { CurrentUser } from './records'

// The cached copy of the signed-in user, kept in step without asking the backend again.

export const refreshMe = () => queryClient.invalidateQueries({ queryKey: userQueries.me.queryKey })

/** The answer to a change may come after somebody else has signed in: then it tells nothing of this user. */
export const replaceMe = (changed: CurrentUser) =>
  queryClient.setQueryData<CurrentUser>(userQueries.me.queryKey, (user) =>
    user?.id === changed.id ? changed : user,
  )

/** Does nothing while nobody is cached. */
export const patchMe = (change: (user: CurrentUser) => Partial<CurrentUser>) =>
  queryClient.setQueryData<CurrentUser>(
    userQueries.me.queryKey,
    (user) => user && { ...user, ...change(user) },
  )

type MilestoneField =
  | 'calendarFirstConnectedAt'
  | 'desktopDownloadClickedAt'
  | 'desktopLinkEmailedAt'
  | 'desktopFirstOpenedAt'
  | 'extensionDetectedAt'

/** A milestone happens once: an earlier time stays. */
export const stampMeTimestamp = (field: MilestoneField) =>
  patchMe((user) => ({ [field]: user[field] ?? new Date().toISOString() }))

const DESKTOP_ACTIVE_FRESH_MS = 60_000

/** Whether the user's desktop application runs beside this browser page. */
export async function isDesktopAppActive(): Promise<boolean> {
  if (IS_DESKTOP_APP) return false
  const me = { ...userQueries.me, staleTime: DESKTOP_ACTIVE_FRESH_MS }
  return queryClient.fetchQuery(me).then(
    (user) => user.desktopActive,
    () => false,
  )
}
