import { useEffect } from 'react'
import { create } from 'zustand'
import { rememberRecordedVisit } from '@/services/agreements'
import { holdSession } from '@/services/auth'
import { invalidateVisitAfterChange } from '@/services/visits'
import { heldTabLocks, holdTabLock } from '@/utils/windows/tab-lock'
import { pause } from '@/utils/waiting'
import { useLiveVisitStore } from '../live-visit/live-visit-store'
import { isListening, type RecordedElsewhere } from '../live-visit/records'
import { useIsRecordingActive } from '../live-visit/recording-guards'
import { useOtherDevices, type Others } from '../saving/other-devices/others'
import { useFollowOtherDevices } from './other-devices'

// What the windows of this browser know of each other's sessions.

const RECORDING = 'halvend:recording'
const LOOK_EVERY_MS = 1_000
/** What a window saves while it is closed or reloaded may still be on its way for so long. */
const LAST_SAVE_TAKES_MS = 5_000
const thisWindow = crypto.randomUUID()

/** The visit for which another window has its microphone on: nobody may read "Paused" here and speak in private. */
const useOtherWindows = create<{ recordedVisitId: number | null }>(() => ({ recordedVisitId: null }))

export const useRecordedElsewhere = () =>
  recordedElsewhere(
    useOtherWindows(({ recordedVisitId }) => recordedVisitId),
    useOtherDevices((devices) => devices.others),
  )

export function isRecordedElsewhere(visitId: number) {
  const elsewhere = recordedElsewhere(
    useOtherWindows.getState().recordedVisitId,
    useOtherDevices.getState().others,
  )
  return elsewhere?.visitId === visitId
}

function recordedElsewhere(inWindow: number | null, others: Others): RecordedElsewhere | null {
  if (inWindow !== null) return { visitId: inWindow, by: 'window' }
  if (others.status === 'asked') return { visitId: others.visitId, by: 'stoppingDevice' }
  const isRecorded = others.status === 'recording' || others.status === 'takingOver'
  return isRecorded ? { visitId: others.visitId, by: 'device' } : null
}

/** False until the page has asked whether another device records the visit. */
export const useIsRecorderKnown = (visitId: number | undefined) =>
  useOtherDevices(({ length }) => length !== null && length.visitId === visitId)

export function useHoldSession() {
  useFollowOtherDevices()
  const isActive = useIsRecordingActive()
  const recordedVisitId = useLiveVisitStore((live) => (isListening(live) ? live.visitId : null))
  useEffect(() => (isActive ? holdSession() : undefined), [isActive])
  useEffect(() => {
    if (!recordedVisitId) return undefined
    rememberRecordedVisit(recordedVisitId)
    return holdTabLock(`${RECORDING}/${recordedVisitId}/${thisWindow}`)
  }, [recordedVisitId])
  useEffect(() => {
    const timer = setInterval(() => void lookAtOtherWindows(), LOOK_EVERY_MS)
    void lookAtOtherWindows()
    return () => clearInterval(timer)
  }, [])
}

async function lookAtOtherWindows() {
  const other = (await recordings()).find(({ window }) => window !== thisWindow)
  const recordedVisitId = other?.visitId ?? null
  const { recordedVisitId: recordedBefore } = useOtherWindows.getState()
  useOtherWindows.setState({ recordedVisitId })
  if (recordedBefore === null || recordedBefore === recordedVisitId) return
  // A window that was closed or read anew could not say what it saved last.
  invalidateVisitAfterChange(recordedBefore)
  await pause(LAST_SAVE_TAKES_MS)
  invalidateVisitAfterChange(recordedBefore)
}

const recordings = async () =>
  (await heldTabLocks())
    .map((name) => name.split('/'))
    .filter(([lock]) => lock === RECORDING)
    .map(([, visitId, window]) => ({ visitId: Number(visitId), window }))

export const isRecordedInAnyWindow = async () => (await recordings()).length > 0
