import { toast } from 'sonner'
import { create } from 'zustand'
import { t } from '@/i18n'
import { registerUnfinishedWork, workLostBy, type WorkKind } from './register'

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

/** Their record was deleted or closed while they were on their way. Several may notice it, and it is said once. */
export const tellOfRefusedFiles = () =>
  void toast.warning(t('unfinishedWork.lost.uploadsRefused'), { id: 'refused-files', duration: Infinity })

/** A page that loses its record takes its fields away first, and says why a moment later. */
const SAID_WITHIN_MS = 10_000

let left: { texts: readonly string[]; kind: WorkKind; path: string; at: number }[] = []

/** For what goes away with something typed in it, or on its way. Mostly its person wanted that. */
export const leaveWork = (texts: readonly string[], kind: WorkKind = 'text') =>
  void left.push({ texts, kind, path: location.pathname, at: Date.now() })

/**
 * The record of this page is gone, and with it what was being typed or uploaded there. Gives whether there were any
 * words.
 */
export function keepWordsOfClosedPage() {
  const typed = workLostBy('leavingPage').flatMap(({ words }) => words?.() ?? [])
  const isOfPage = ({ path, at }: (typeof left)[number]) =>
    path === location.pathname && Date.now() - at < SAID_WITHIN_MS
  const gone = left.filter(isOfPage)
  left = []
  if (gone.some(({ kind }) => kind === 'file')) tellOfRefusedFiles()
  return keepRefusedWords([...typed, ...gone.flatMap(({ texts }) => texts)])
}
