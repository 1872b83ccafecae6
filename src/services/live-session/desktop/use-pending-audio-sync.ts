import { useEffect } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useIsAnyFileSending } from '@/services/audio-upload'
import { useHasAudioToSend } from '../live-visit/recording-guards'

/**
 * The shell asks before it quits with audio that only this page has, and installs no update meanwhile. An upload may
 * end after the sign-out, and the shell must hear that, too.
 */
export function useAudioUploadPendingSync() {
  const hasAudioToSend = useHasAudioToSend()
  const isFileSending = useIsAnyFileSending()
  const isPending = hasAudioToSend || isFileSending
  useEffect(() => {
    if (!isPending) return undefined
    desktopBridge()?.setAudioUploadPending(true)
    return () => desktopBridge()?.setAudioUploadPending(false)
  }, [isPending])
}
