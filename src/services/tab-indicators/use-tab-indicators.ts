import { useEffect, useSyncExternalStore } from 'react'
import type { InAppNotification } from '@/services/notifications'
import { restoreFavicon, setStatusFavicon } from './favicon'
import { useNotRecordingDetector } from './not-recording-detector'
import { pickTabAnnouncement } from './tab-announcement'
import { clearTabSignal, clearTabSignals, TAB_SIGNAL_OF_CATEGORY, useTabSignalSet } from './tab-signals'
import { useRecordingFavicon } from './use-recording-favicon'

function subscribe(listener: () => void) {
  document.addEventListener('visibilitychange', listener)
  return () => document.removeEventListener('visibilitychange', listener)
}

const useIsPageHidden = () => useSyncExternalStore(subscribe, () => document.visibilityState === 'hidden')

interface TabFacts {
  notifications: readonly InAppNotification[]
  isSessionLive: boolean
  isSessionInterrupted: boolean
}

/**
 * Lets the browser tab speak for the page: its picture moves with the voice, and while another tab is looked at, its
 * title and a badge say what is most urgent.
 */
export function useTabIndicators({ notifications, isSessionLive, isSessionInterrupted }: TabFacts) {
  useNotRecordingDetector()
  const isHidden = useIsPageHidden()
  const announcement = pickTabAnnouncement(notifications, useTabSignalSet())
  const label = isHidden ? announcement?.label : undefined
  const badge = isHidden ? announcement?.badge : undefined
  useRecordingFavicon(isSessionLive && !badge)

  useEffect(() => {
    // Whoever looks at the page has seen its signals.
    if (!isHidden) clearTabSignals()
  }, [isHidden])

  useEffect(() => {
    if (!isSessionInterrupted) Object.values(TAB_SIGNAL_OF_CATEGORY).forEach(clearTabSignal)
  }, [isSessionInterrupted])

  useEffect(() => {
    if (!label || !badge) return undefined
    const ownTitle = document.title
    document.title = label
    void setStatusFavicon(badge)
    return () => {
      document.title = ownTitle
      restoreFavicon()
    }
  }, [label, badge])
}
