import { useState } from 'react'
import type { RunView } from '@/services/assistant'
import { firstOpening, followRun } from './run-opening'
import { isAnswerStarted } from './streaming-phase'

/** Open while the assistant works, closed once it answers, unless the clinician wants it otherwise. */
export function useRunOpenState({ entries, isLive }: RunView) {
  const progress = { isLive, isAnswerStarted: isAnswerStarted(entries) }
  const [opening, setOpening] = useState(() => firstOpening(progress))
  const hasMoved = opening.isLive !== isLive || opening.isAnswerStarted !== progress.isAnswerStarted
  const current = hasMoved ? followRun(opening, progress) : opening
  if (hasMoved) setOpening(current)

  const choose = (isOpen: boolean) => setOpening({ ...current, isOpen, isChosen: true })
  return [current.isOpen, choose] as const
}
