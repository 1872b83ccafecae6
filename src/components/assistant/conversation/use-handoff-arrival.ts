import { useEffect, useEffectEvent, useState } from 'react'
import { clearHandoff, useHandoff } from '@/services/assistant'
import { prefersReducedMotion } from '@/utils/reduced-motion'
import type { ComposerWriting } from '../composer/use-handoff-writing'

const WORD_MS = 40

interface HandoffArrival {
  patientId: number | null
  /** The summary did not come: the clinician's own words take its place. */
  onFailed: (draft: string) => void
}

/** A practice chat is being summed up for this one: the summary is written into the composer. */
export function useHandoffArrival({ patientId, onFailed }: HandoffArrival) {
  const [isAwaited, setAwaited] = useState(false)
  const [messageId, setMessageId] = useState<number | null>(null)
  const handoff = useHandoff(patientId)
  if (handoff && handoff.messageId !== null && handoff.messageId !== messageId)
    setMessageId(handoff.messageId)

  const isWriting = isAwaited && handoff !== null && handoff.phase !== 'failed'
  const text = isWriting ? handoff.text : ''
  const shown = useRevealedText(text)

  const giveUp = useEffectEvent(() => {
    setAwaited(false)
    if (!handoff || patientId === null) return
    onFailed(handoff.draft)
    clearHandoff(patientId)
  })
  const hasFailed = isAwaited && handoff?.phase === 'failed'
  useEffect(() => {
    if (hasFailed) queueMicrotask(giveUp)
  }, [hasFailed])

  const isDone = isWriting && handoff.phase === 'done' && shown === text
  const writing: ComposerWriting | null = isWriting
    ? { status: isDone ? 'done' : shown ? 'writing' : 'waiting', text: shown }
    : null
  return {
    writing,
    /** The message of the practice chat from which this conversation comes. */
    messageId,
    await: () => setAwaited(true),
    finish: () => {
      setAwaited(false)
      if (patientId !== null) clearHandoff(patientId)
    },
  }
}

const nextWord = /^\S*\s*/

/** The text as far as it was shown, one word after the other. */
function useRevealedText(text: string): string {
  const [count, setCount] = useState(0)
  const isBehind = count < text.length
  useEffect(() => {
    if (!isBehind) return undefined
    const rest = text.slice(count)
    const length = prefersReducedMotion() ? rest.length : (nextWord.exec(rest)?.[0].length ?? rest.length)
    const timer = setTimeout(() => setCount(count + length), prefersReducedMotion() ? 0 : WORD_MS)
    return () => clearTimeout(timer)
  }, [isBehind, text, count])
  return text.slice(0, count)
}
