import { create } from 'zustand'
import { registerUnfinishedWork, workLostBy } from './register'

/**
 * What a person has typed or said and no record takes any more: it was deleted, is closed to them, or its session has
 * ended elsewhere. Nobody else has these words, so they are shown until the person closes them.
 */
interface RefusedWords {
  texts: readonly string[]
  /** `recording`: it was stopped. `ended`: it was over before they could be saved. */
  of: 'text' | 'recording' | 'ended'
}

const NONE: RefusedWords = { texts: [], of: 'text' }
export const useRefusedWords = create<RefusedWords>(() => NONE)

export function forgetRefusedWords() {
  useRefusedWords.setState(NONE)
  left = []
}

registerUnfinishedWork({
  kind: 'text',
  isUnfinished: () => useRefusedWords.getState().texts.length > 0,
  isLostBy: (wayOut) => wayOut === 'closing',
})

/** Gives whether there are any. */
export function keepRefusedWords(words: readonly string[], of: RefusedWords['of'] = 'text') {
  const readable = words.filter((text) => text.trim() !== '')
  if (readable.length === 0) return false
  useRefusedWords.setState((kept) => ({
    texts: [...new Set([...kept.texts, ...readable])],
    of: of === 'text' ? kept.of : of,
  }))
  return true
}

/** A page that loses its record takes its fields away first, and says why a moment later. */
const SAID_WITHIN_MS = 10_000

let left: { texts: readonly string[]; path: string; at: number }[] = []

/** For fields that go away with something typed in them. Mostly their person wanted that. */
export const leaveWords = (texts: readonly string[]) =>
  void left.push({ texts, path: location.pathname, at: Date.now() })

/** The record of this page is gone, and what was being typed there with it. Gives whether there was anything. */
export function keepWordsOfClosedPage() {
  const typed = workLostBy('leavingPage').flatMap(({ words }) => words?.() ?? [])
  const isOfPage = ({ path, at }: (typeof left)[number]) =>
    path === location.pathname && Date.now() - at < SAID_WITHIN_MS
  const gone = left.filter(isOfPage).flatMap(({ texts }) => texts)
  left = []
  return keepRefusedWords([...typed, ...gone])
}
