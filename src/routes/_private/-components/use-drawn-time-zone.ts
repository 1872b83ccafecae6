import { useEffect, useState } from 'react'
import { watchClock } from '@/hooks/use-now'
import { getLocalTimeZone } from '@/i18n/dates'
import { isFocusInText } from '@/services/app-version'
import { workLostBy } from '@/services/unfinished-work'

/**
 * The time zone in which the page says its days and times; the key of all that says some. On a computer that is opened
 * elsewhere they are drawn anew, as on the way back to the page. Whoever writes there finishes first.
 */
export function useDrawnTimeZone() {
  const [zone, setZone] = useState(getLocalTimeZone)
  useEffect(
    () =>
      watchClock(() => {
        if (!isFocusInText() && workLostBy('leavingPage').length === 0) setZone(getLocalTimeZone())
      }),
    [],
  )
  return zone
}
