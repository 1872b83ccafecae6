import { useEffect, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useLiveVisitStore } from '@/services/live-session'

/** True while an end runs that this page did not ask for: the widget did, or the clinician before they went on. */
export function useEndElsewhere(visitId: number) {
  const isCompleting = useLiveVisitStore((live) => live.completionInProgress && live.visitId === visitId)
  const [isRequested, setRequested] = useState(isCompleting)
  const [wasCompleting, setWasCompleting] = useState(isCompleting)
  if (wasCompleting !== isCompleting) {
    setWasCompleting(isCompleting)
    if (!isCompleting) setRequested(false)
  }
  useEffect(() => desktopBridge()?.onNotchRequestEndVisit(() => setRequested(true)), [])
  return isRequested && isCompleting
}
