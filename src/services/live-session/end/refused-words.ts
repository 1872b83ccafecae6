import { create } from 'zustand'
import { onSuccession } from '@/services/auth'
import { registerUnfinishedWork } from '@/services/unfinished-work'
import { hasUnsavedNotes, type LiveVisit } from '../live-visit/records'
import { unsavedWordsOf } from '../saving/left-page/kept-words'
import { withLastWords } from '../saving/recording-update'

interface RefusedWords {
  paragraphs: readonly string[]
}

/** Since the last save of a session that takes nothing more from its clinician. Nobody else has these words. */
export const useRefusedWords = create<RefusedWords>(() => ({ paragraphs: [] }))

export const forgetRefusedWords = () => useRefusedWords.setState({ paragraphs: [] })
onSuccession(forgetRefusedWords)

registerUnfinishedWork({
  kind: 'text',
  isUnfinished: () => useRefusedWords.getState().paragraphs.length > 0,
  isLostBy: (wayOut) => wayOut === 'closing',
})

/** Gives whether there are any. */
export function keepRefusedWords(visitId: number, live: LiveVisit) {
  const said = unsavedWordsOf(visitId, withLastWords(live)).transcript.map(({ text }) => text)
  const typed = hasUnsavedNotes(live) ? [live.personalNotes] : []
  const paragraphs = [...said, ...typed].filter((text) => text.trim() !== '')
  useRefusedWords.setState({ paragraphs })
  return paragraphs.length > 0
}
