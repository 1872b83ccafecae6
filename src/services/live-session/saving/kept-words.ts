import { liveDurationSeconds, hasUnsavedNotes, type LiveVisit } from '../live-visit/records'
import type { KeptWords } from '../live-visit/other-window-steps'

/**
 * What was said and typed since the last save, kept in the tab over a reload: the request that a closing page sends
 * takes no long transcript, and may fail.
 */
const MEMORY_KEY = 'halvend:words-to-save'

/** The times of lines that were saved while they were still being spoken. */
const unfinished: number[] = []
const UNFINISHED_KEPT = 20

export function rememberUnfinishedLine(timestamp: number) {
  unfinished.push(timestamp)
  if (unfinished.length > UNFINISHED_KEPT) unfinished.shift()
}

export const unfinishedLines = (): readonly number[] => unfinished

/** Everything of the visit that the backend may not hold yet, up to the word that is being spoken. */
export function unsavedWordsOf(visitId: number, live: LiveVisit, now = Date.now()): KeptWords {
  const { partialTurn, saved, recordingInterruptions } = live
  const savedLines = new Set(saved.transcript)
  const unsaved = live.transcript.filter((line) => !savedLines.has(line))
  return {
    visitId,
    transcript: partialTurn ? [...unsaved, { ...partialTurn, timestamp: now / 1_000 }] : unsaved,
    duration: liveDurationSeconds(live, now),
    recordingInterruptions,
    personalNotes: hasUnsavedNotes(live) ? live.personalNotes : undefined,
    unfinished: [...unfinished],
  }
}

export function keepWords(words: KeptWords) {
  try {
    sessionStorage.setItem(MEMORY_KEY, JSON.stringify(words))
  } catch {
    // A full storage takes nothing more.
  }
}

export function readKeptWords(): KeptWords | null {
  try {
    const kept: KeptWords | null = JSON.parse(sessionStorage.getItem(MEMORY_KEY) ?? 'null')
    return kept
  } catch {
    return null
  }
}

export const forgetKeptWords = () => globalThis.sessionStorage?.removeItem(MEMORY_KEY)
