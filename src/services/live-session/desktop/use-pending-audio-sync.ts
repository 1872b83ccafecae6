import { useEffect } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useIsAnyFileSending } from '@/services/audio-upload'
import { useHasAudioToSend } from '../live-visit/recording-guards'

/** The shell asks before it quits with audio that only this page has. */
export function useAudioUploadPendingSync() {
  const hasAudioToSend = useHasAudioToSend()
  const isFileSending = useIsAnyFileSending()
  const isPending = hasAudioToSend || isFileSending
  useEffect(() => {
    desktopBridge()?.setAudioUploadPending(isPending)
  }, [isPending])
}
