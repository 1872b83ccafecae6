import { useEffect } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useActiveVisit } from '@/services/visits'
import type { DesktopBridge } from '@desktop/bridge'
import type { NotchState } from '@desktop/bridge-records'
import { useLiveVisitStore } from '../live-visit/live-visit-store'
import { toWidgetState } from './widget-state'

function reportToShell(shell: DesktopBridge, state: NotchState) {
  if (state.mode === 'idle') {
    shell.notchSetIdle()
    return
  }
  const { patientName, visitId, patientId, isPatientDeleted, prepNotes } = state
  const report = state.mode === 'paused' ? shell.notchSetPaused : shell.notchSetActive
  report(patientName, visitId, patientId, isPatientDeleted, prepNotes)
}

/** Shows the session in the widget, whatever page is open. */
export function useNotchStateSync() {
  const { data: active } = useActiveVisit()
  const live = useLiveVisitStore(useShallow(({ visitId, visitStatus }) => ({ visitId, visitStatus })))
  useEffect(() => {
    const shell = desktopBridge()
    const state = shell && toWidgetState(active, live)
    if (state) reportToShell(shell, state)
  }, [active, live])
}
