import { useEffect } from 'react'
import { holdSession } from '@/services/auth'
import { useIsRecordingActive } from '../live-visit/recording-guards'

/** For the other tabs. */
export function useHoldSession() {
  const isRecording = useIsRecordingActive()
  useEffect(() => (isRecording ? holdSession() : undefined), [isRecording])
}
