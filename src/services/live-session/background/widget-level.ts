import { useEffect } from 'react'
import { createAudioLevelSender } from '@/services/dictation'
import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine } from '@/services/transcription'

/** Shows in the desktop application's widget how loud the session is. */
export const useWidgetAudioLevelFeed = () =>
  useEffect(() => {
    const levels = createAudioLevelSender()
    const unsubscribe = [
      transcriptionEngine.on('audioLevel', levels.send),
      transcriptionEngine.on('statusChange', (status) => {
        if (status !== LIVE_TRANSCRIPTION_STATUS.RUNNING) levels.rest()
      }),
    ]
    return () => unsubscribe.forEach((end) => end())
  }, [])
