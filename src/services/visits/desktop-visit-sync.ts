import { useEffect } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { isWidgetWindow } from '@/utils/client-environment'
import { SOURCE, type Source } from '@desktop/analytics-source'
import type { DesktopBridge } from '@desktop/bridge'
import { invalidateVisitLists } from './refresh'

interface LiveNotes {
  visitId: number | null
  setPersonalNotes: (text: string, source: Source) => void
}

type Shell = Pick<DesktopBridge, 'onNotesUpdated' | 'onVisitListChanged'>

/**
 * Takes over what another window of the desktop application did: notes typed for the visit being recorded, and
 * changed visits. A list change is not announced again, or the windows would answer each other for ever.
 */
export function syncVisits(shell: Shell, liveNotes: () => LiveNotes) {
  const otherWindow = isWidgetWindow() ? SOURCE.APP : SOURCE.NOTCH
  const unsubscribe = [
    shell.onNotesUpdated(({ visitId, text }) => {
      const live = liveNotes()
      if (live.visitId === null || live.visitId === visitId) live.setPersonalNotes(text, otherWindow)
    }),
    shell.onVisitListChanged(invalidateVisitLists),
  ]
  return () => unsubscribe.forEach((end) => end())
}

/** Runs once in every window of the desktop application. `liveNotes` reads the store of the visit being recorded. */
export const useDesktopVisitSync = (liveNotes: () => LiveNotes) =>
  useEffect(() => {
    const shell = desktopBridge()
    return shell && syncVisits(shell, liveNotes)
  }, [liveNotes])
