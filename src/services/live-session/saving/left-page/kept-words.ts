import { tabStorage } from '@/utils/local-storage'
import { recordingOf } from '../../live-visit/recording'
import type { LiveVisit } from '../../live-visit/records'
import type { KeptWords } from '../../live-visit/other-window-steps'
import { isNamed } from '../../live-visit/speaker-numbers'

/**
 * What was said and typed since the last save, kept in the tab over a reload: the request that a closing page sends
 * takes no long transcript, and may fail.
 */
const MEMORY_KEY = 'halvend:words-to-save'

/** Every finished line of the visit that the backend may not hold yet, and all else that it may not know. */
export function unsavedWordsOf(visitId: number, live: LiveVisit, now = Date.now()): KeptWords {
  const { personalNotes, knownNotes, saved } = live
  const savedLines = new Set(saved.transcript)
  return {
    ...recordingOf(live, now),
    visitId,
    transcript: live.transcript.filter((line) => !savedLines.has(line)),
    saved: { transcript: saved.transcript.filter(isNamed).slice(0, 1) },
    notes: { personalNotes, knownNotes },
  }
}

export const keepWords = (words: KeptWords) => tabStorage.write(MEMORY_KEY, JSON.stringify(words))
export const readKeptWords = (): KeptWords | null => JSON.parse(tabStorage.read(MEMORY_KEY) ?? 'null')
export const forgetKeptWords = () => tabStorage.remove(MEMORY_KEY)
