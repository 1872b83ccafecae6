import { useEffect, useRef } from 'react'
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

/** Tells the backend once where the clinician's day is, when it thinks them elsewhere. */
export function useTimezoneSync() {
  const { data: stored } = useMe({ select: (user) => user.timezone ?? '' })
  const { mutate: updateTimezone } = useUpdateTimezone()
  const hasSent = useRef(false)
  useEffect(() => {
    const timezone = canonicalTimeZone()
    if (stored === undefined || !timezone || hasSent.current || isSameTimeZone(stored, timezone)) return
    hasSent.current = true
    updateTimezone({ timezone })
  }, [stored, updateTimezone])
}
