import { useEffect, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useCompletionInProgress } from '@/services/live-session'

/** True while an end that was asked for in the widget runs. */
export function useWidgetEndRequest() {
  const isCompleting = useCompletionInProgress()
  const [isRequested, setRequested] = useState(false)
  const [wasCompleting, setWasCompleting] = useState(isCompleting)
  if (wasCompleting !== isCompleting) {
    setWasCompleting(isCompleting)
    if (!isCompleting) setRequested(false)
  }
  useEffect(() => desktopBridge()?.onNotchRequestEndVisit(() => setRequested(true)), [])
  return isRequested && isCompleting
}
