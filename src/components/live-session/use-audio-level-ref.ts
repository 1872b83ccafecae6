import { useEffect, useRef } from 'react'
import { transcriptionEngine } from '@/services/transcription'

/** The latest audio level, for displays that read it frame by frame: levels never draw React anew. */
export function useAudioLevelRef() {
  const levelRef = useRef(0)
  useEffect(
    () =>
      transcriptionEngine.on('audioLevel', (level) => {
        levelRef.current = level
      }),
    [],
  )
  return levelRef
}
