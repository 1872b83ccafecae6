import { useEffect, useRef, useSyncExternalStore } from 'react'
import { isConnectionFailure } from '@/config/backend/failure-class'
import { watchClock } from '@/hooks/use-now'
import { useUpdateTimezone } from './change-me'
import { useMe } from './queries'

/** The platform's own name of a zone: one zone may have several. */
function canonicalTimeZone(timeZone?: string): string | undefined {
  try {
    return new Intl.DateTimeFormat('en', { timeZone }).resolvedOptions().timeZone
  } catch {
    return undefined
  }
}

const isSameTimeZone = (stored: string, current: string) =>
  stored !== '' && canonicalTimeZone(stored) === canonicalTimeZone(current)

const currentTimeZone = () => canonicalTimeZone()

/** Tells the backend once where the clinician's day is, when it thinks them elsewhere: a computer travels. */
export function useTimezoneSync() {
  const { data: stored, dataUpdatedAt: readAt } = useMe({ select: (user) => user.timezone ?? '' })
  const { mutate: updateTimezone } = useUpdateTimezone()
  const timezone = useSyncExternalStore(watchClock, currentTimeZone)
  const sent = useRef({ timezone: '', until: 0 })
  useEffect(() => {
    if (stored === undefined || !timezone || isSameTimeZone(stored, timezone)) return
    if (sent.current.timezone === timezone && readAt <= sent.current.until) return
    sent.current = { timezone, until: Infinity }
    updateTimezone(
      { timezone },
      {
        onError(error) {
          // Right after a journey there is often no connection yet: whenever the user is read again, it is tried again.
          // A refusal has them read at once.
          if (isConnectionFailure(error)) sent.current = { timezone, until: readAt }
        },
      },
    )
  }, [stored, readAt, timezone, updateTimezone])
}
