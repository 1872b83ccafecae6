import { useEffect, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useCompletionInProgress, useVisitStatus } from '@/services/live-session'
import { formatPatientName } from '@/services/patients/records'
import { VISIT_STATUS, type VisitDetail } from '@/services/visits/records'

/** Shows the session in the desktop application's widget, too. */
export function useWidgetMirror({ id, patientId, patient, prepNotes }: VisitDetail) {
  const status = useVisitStatus()
  const patientName = formatPatientName(patient)
  const isPatientDeleted = patientId !== null && patient === null

  useEffect(() => {
    const shell = desktopBridge()
    const report =
      status === VISIT_STATUS.InProgress
        ? shell?.notchSetActive
        : status === VISIT_STATUS.Paused
          ? shell?.notchSetPaused
          : undefined
    report?.(patientName, id, patientId, isPatientDeleted, prepNotes)
  }, [status, id, patientId, patientName, isPatientDeleted, prepNotes])
}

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
