import { useEffect, useEffectEvent, useState } from 'react'
import { takeHandoff, textToComposerDoc, useHandoff, type Draft } from '@/services/assistant'
import { prefersReducedMotion } from '@/utils/drawing/reduced-motion'
import type { ComposerWriting } from '../composer/composer-props'

const WORD_MS = 40

/**
 * A practice chat is summed up for the new chat of a patient: the summary is written into the composer, before what
 * stands there, and becomes part of the draft in the end. Whoever leaves finds it again.
 */
export function useHandoffWriting(draft: Draft, patientId: number | null) {
  const handoff = useHandoff(patientId)
  const isWriting = handoff !== null && handoff.phase !== 'failed'
  const text = isWriting ? handoff.text : ''
  const shown = useRevealedText(text)
  const isOver = handoff?.phase === 'failed' || (handoff?.phase === 'done' && shown === text)

  const end = () => {
    const ended = patientId === null ? null : takeHandoff(patientId)
    if (ended) draft.continueFrom(ended.messageId)
    return ended
  }
  const settle = useEffectEvent(() => {
    const ended = end()
    // Without a summary, the clinician's own words take its place.
    draft.text.putBefore(textToComposerDoc(ended?.phase === 'done' ? ended.text : ended?.draft))
  })
  useEffect(() => {
    if (isOver) settle()
  }, [isOver])

  const writing: ComposerWriting | null = isWriting
    ? { status: shown ? 'writing' : 'waiting', text: shown }
    : null
  return { writing, onTakeOver: end }
}

const nextWord = /^\S*\s*/

/** The text as far as it was shown, one word after the other. */
function useRevealedText(text: string): string {
  const [count, setCount] = useState(text.length)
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
