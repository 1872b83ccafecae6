import type { DictateSetup } from '@/services/transcription'
import { loadDictionaryWords } from './dictionary'

const MAX_KEYTERMS = 100
/** The speech service refuses longer ones. */
const KEYTERM_MAX_LENGTH = 50

/** The words of the dictionary that the speech service can be told to expect. */
export function buildDictateKeyterms(words: readonly string[]): string[] {
  const terms = new Map<string, string>()
  for (const word of words) {
    const term = word.trim()
    const key = term.toLowerCase()
    if (term === '' || term.length > KEYTERM_MAX_LENGTH || terms.has(key)) continue
    terms.set(key, term)
    if (terms.size === MAX_KEYTERMS) break
  }
  return [...terms.values()]
}

/** Never fails: a dictation goes on without its words. */
export const loadDictateKeyterms = async (language: DictateSetup['language']): Promise<DictateSetup> => ({
  language,
  keyterms: buildDictateKeyterms(await loadDictionaryWords()),
})
