import { useEffect } from 'react'
import { holdSession } from '@/services/auth'
import { VISIT_STATUS } from '@/services/visits'
import { heldTabLocks, holdTabLock } from '@/utils/tab-lock'
import { useLiveVisitStore } from '../live-visit/live-visit-store'
import { useIsRecordingActive } from '../live-visit/recording-guards'

// What the other windows of this browser know of a session here.

const RECORDING = 'halvend:recording'

export function useHoldSession() {
  const isActive = useIsRecordingActive()
  const isRecording = useLiveVisitStore(({ visitStatus }) => visitStatus === VISIT_STATUS.InProgress)
  useEffect(() => (isActive ? holdSession() : undefined), [isActive])
  useEffect(() => (isRecording ? holdTabLock(RECORDING) : undefined), [isRecording])
}

export const isRecordedInAnyWindow = async () => (await heldTabLocks()).includes(RECORDING)
