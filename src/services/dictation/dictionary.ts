/*
 * Reads and replaces the account's word list on the backend and keeps it in one query cache entry.
 * Components read that entry through a hook, and a change fetches the list, alters it, stores it
 * whole and puts the answer into the same entry. loadDictionaryWords shares the entry but gives up
 * early and answers with an empty list on failure.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { z } from 'zod'
import { readRecord, type ReadOptions } from '@/config/backend/answers'
import { apiClient } from '@/config/backend/api'
import type { Step } from '@/config/backend/own-request'
import { reportDictateDictionaryFailure } from '@/config/monitoring/error-reports'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { createQueryKeys } from '@/config/queries/query-keys'
import { t } from '@/i18n'

/** Names, drugs and acronyms that dictation spells as the clinician does. They belong to the account. */

export const DICTIONARY_MAX_WORDS = 200
/**
 * The same limit as for keyterms, where longer words are left out.
 */
const DICTIONARY_WORD_MAX_LENGTH = 50
const DICTIONARY_FETCH_TIMEOUT_MS = 2_000

const answerSchema = z.object({ words: z.array(z.string()) })

const fetchDictionary = async (options?: ReadOptions & { timeout?: number }) =>
  (await readRecord(answerSchema, apiClient.get('me/dictate/dictionary', options))).words

const replaceDictionary = async (words: readonly string[]) =>
  (await readRecord(answerSchema, apiClient.put('me/dictate/dictionary', { words }))).words

const dictionaryQuery = queryOptions({
  queryKey: createQueryKeys('dictate', { dictionary: null }).dictionary,
  queryFn: ({ signal }) => fetchDictionary({ signal }),
})

/** The words as they are now. A dictation does without them sooner than it waits. */
export async function loadDictionaryWords(): Promise<string[]> {
  try {
    // A stale time of 0 asks the backend even when a list is cached, and a retry would only
    // lengthen the wait.
    return await queryClient.fetchQuery({
      ...dictionaryQuery,
      queryFn: ({ signal }) => fetchDictionary({ signal, timeout: DICTIONARY_FETCH_TIMEOUT_MS }),
      retry: false,
      staleTime: 0,
    })
  } catch (failure) {
    reportDictateDictionaryFailure(failure)
    return []
  }
}

export const useDictateDictionary = () => useQuery(dictionaryQuery)

/**
 * Ignores case but not spaces, so words have to be trimmed before.
 */
export const isSameWord = (one: string, other: string) => one.toLowerCase() === other.toLowerCase()

export type DictionaryChange = { add: string } | { remove: string }

/**
 * Adding ignores case, removing does not: with 'Metoprolol' listed, adding 'metoprolol' changes
 * nothing, and removing needs the exact spelling.
 */
const changed = (words: readonly string[], change: DictionaryChange) => {
  if ('remove' in change) return words.filter((word) => word !== change.remove)
  return words.some((word) => isSameWord(word, change.add)) ? words : [...words, change.add]
}

/** The whole list is stored at once, so it is read just before: another computer may have added to it. */
const changeDictionary = async (change: DictionaryChange, step: Step) =>
  replaceDictionary(changed(await step(fetchDictionary), change))

export const useChangeDictateDictionary = () =>
  useDomainMutation(changeDictionary, {
    onSuccess: (words) => queryClient.setQueryData(dictionaryQuery.queryKey, words),
  })

/**
 * Trimming comes first, so blanks alone count as missing and outer spaces do not count towards the
 * 50. The messages are functions, so they are translated when a check fails rather than when the
 * module loads.
 */
export const dictionaryWordSchema = z.object({
  word: z
    .string()
    .trim()
    .min(1, { error: () => t('dictate.settings.dictionary.errors.required') })
    .max(DICTIONARY_WORD_MAX_LENGTH, {
      error: () => t('dictate.settings.dictionary.errors.tooLong', { max: DICTIONARY_WORD_MAX_LENGTH }),
    }),
})
