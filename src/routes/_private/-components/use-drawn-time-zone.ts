import { useEffect, useState } from 'react'
import { watchClock } from '@/hooks/use-now'
import { getLocalTimeZone } from '@/i18n/dates'
import { isFocusInText } from '@/services/app-version'
import { workLostBy } from '@/services/unfinished-work'

const LAYER = '[role=dialog], [role=alertdialog], [role=menu], [role=listbox]'

const isInUse = () =>
  isFocusInText() || Boolean(document.activeElement?.closest(LAYER)) || workLostBy('leavingPage').length > 0

/**
 * The time zone in which the page says its days and times; the key of all that says some. On a computer that is opened
 * elsewhere they are drawn anew, as on the way back to the page. Whoever writes there, or looks at a dialog, finishes first.
 */
export function useDrawnTimeZone() {
  const [zone, setZone] = useState(getLocalTimeZone)
  useEffect(
    () =>
      watchClock(() => {
        if (!isInUse()) setZone(getLocalTimeZone())
      }),
    [],
  )
  return zone
}
