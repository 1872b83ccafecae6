import { useState } from 'react'
import { useDebouncedValue } from '@/hooks/use-debounced-value'
import type { TranscriptEntry } from '@/services/visits'
import { normalizeForSearch } from '@/utils/texts/search-text'
import { findMatches, indexForSearch } from './transcript-search'

const SETTLE_MS = 120
const NOTHING: readonly ReturnType<typeof indexForSearch>[] = []

export function useTranscriptSearch(entries: readonly TranscriptEntry[]) {
  const [query, setQuery] = useState('')
  const [chosenMatch, setChosenMatch] = useState(0)
  const searched = normalizeForSearch(useDebouncedValue(query, SETTLE_MS).trim())
  const isSearching = searched !== ''

  const indexes = isSearching ? entries.map(({ text }) => indexForSearch(text)) : NOTHING
  const matchesByEntry = indexes.map((index) => findMatches(index, searched))
  const totalMatches = matchesByEntry.reduce((total, { length }) => total + length, 0)
  const activeMatch = totalMatches > 0 ? Math.min(chosenMatch, totalMatches - 1) : 0

  const goBy = (step: number) => {
    if (totalMatches > 0) setChosenMatch((activeMatch + totalMatches + step) % totalMatches)
  }
  return {
    query,
    searched,
    isSearching,
    /** One list for each entry; none while nothing is searched. */
    matchesByEntry,
    totalMatches,
    activeMatch,
    updateQuery(text: string) {
      setQuery(text)
      setChosenMatch(0)
    },
    goToNext: () => goBy(1),
    goToPrevious: () => goBy(-1),
  }
}
export type TranscriptSearch = ReturnType<typeof useTranscriptSearch>
