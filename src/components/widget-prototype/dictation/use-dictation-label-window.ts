import { useEffect, useState } from 'react'
import type { DictateActivity } from '@desktop/bridge-records'

const DICTATION_LABEL_MS = 1_500

/**
 * Whether the pill may say by itself what the dictation does. Listening is announced for a moment only, and again when
 * it becomes hands-free: then the label would cover what the clinician dictates into.
 */
export function useDictationLabelWindow({ state, latched }: DictateActivity): boolean {
  const announced = state === 'listening' ? `listening ${latched}` : null
  const [passed, setPassed] = useState<string | null>(null)
  useEffect(() => {
    if (!announced) return undefined
    const timer = setTimeout(() => setPassed(announced), DICTATION_LABEL_MS)
    return () => {
      clearTimeout(timer)
      setPassed(null)
    }
  }, [announced])
  return announced === null || passed !== announced
}
