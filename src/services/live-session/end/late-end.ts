import { useEffect, useState } from 'react'
import { pause } from '@/utils/waiting'
import { useCompletionInProgress } from '../live-visit/live-visit-hooks'
import { whenCompletionIsOver } from '../live-visit/recording-guards'

// Over a weak line the end of a session takes minutes. Its clinician hears so, and may go on meanwhile.

/** The last words of most sessions come sooner. */
const LAST_WORDS_TAKE_MS = 5_000

/** Of the end that runs now, if any. */
export const areLastWordsLate = () =>
  Promise.race([whenCompletionIsOver().then(() => false), pause(LAST_WORDS_TAKE_MS).then(() => true)])

export function useIsEndLate() {
  const isEnding = useCompletionInProgress()
  const [isLate, setLate] = useState(false)
  useEffect(() => {
    if (!isEnding) return undefined
    const timer = setTimeout(() => setLate(true), LAST_WORDS_TAKE_MS)
    return () => {
      clearTimeout(timer)
      setLate(false)
    }
  }, [isEnding])
  return isLate
}
