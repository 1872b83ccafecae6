import { useEffect, useRef } from 'react'
import { queryClient } from '@/config/queries/query-client'
import { userQueries } from '@/services/users'
import { visitKeys } from '@/services/visits'

/** Before any answer, so that all count as newer. */
export const NEVER = -1

interface Session {
  /** Null until it is known. */
  isSignedIn: boolean | null
  accessToken: string | null
}

const isNewSession = (now: Session, before: Session) =>
  (now.isSignedIn === true && before.isSignedIn === false) ||
  (now.accessToken !== null && now.accessToken !== before.accessToken)

/**
 * Keeps nothing of a session that has ended, and asks anew for the next one. `onRefused` hears when the backend last
 * took nobody for signed in.
 */
export function useSessionChange(
  { isSignedIn, accessToken }: Session,
  isRefused: boolean,
  onRefused: (at: number) => void,
) {
  useEffect(() => {
    if (isSignedIn === false) queryClient.clear()
  }, [isSignedIn])

  useEffect(() => {
    if (!isRefused) return
    onRefused(Date.now())
    queryClient.removeQueries({ queryKey: visitKeys.startableAppointments.all })
  }, [isRefused, onRefused])

  const before = useRef<Session>({ isSignedIn, accessToken })
  useEffect(() => {
    const now = { isSignedIn, accessToken }
    const isNew = isNewSession(now, before.current)
    before.current = now
    if (!isNew) return
    onRefused(NEVER)
    void queryClient.resetQueries({ queryKey: userQueries.me.queryKey })
    void queryClient.resetQueries({ queryKey: visitKeys.startableAppointments.all })
  }, [isSignedIn, accessToken, onRefused])
}
