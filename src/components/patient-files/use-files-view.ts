import { sub } from 'date-fns'
import { useState } from 'react'
import { useDebouncedValue } from '@/hooks/use-debounced-value'
import type { PatientFileCategory, PatientFileOrigin, PatientFilesFilter } from '@/services/patient-files'

const SEARCH_REST_MS = 300

const UPLOADED_FROM_WINDOW_DAYS = { week: 7, month: 30, year: 365 }
export type UploadedFromWindow = keyof typeof UPLOADED_FROM_WINDOW_DAYS

interface FilesView {
  searchText: string
  category?: PatientFileCategory
  source?: PatientFileOrigin
  /** From when on, as it was when the window was chosen. */
  added?: { window: UploadedFromWindow; from: string }
}

export const addedWithin = (window: UploadedFromWindow) => ({
  window,
  from: sub(new Date(), { days: UPLOADED_FROM_WINDOW_DAYS[window] }).toISOString(),
})

/** Which of the patient's files are shown: the search, the filters and the page. */
export function useFilesView() {
  const [view, setView] = useState<FilesView>({ searchText: '' })
  const [page, setPage] = useState(1)
  const { searchText, category, source, added } = view

  const name = useDebouncedValue(searchText.trim(), SEARCH_REST_MS)
  // Typing leads to the first page, but no page of the old search is asked for on the way.
  const isTyping = name !== searchText.trim()
  const [pageAtRest, setPageAtRest] = useState(page)
  if (!isTyping && pageAtRest !== page) setPageAtRest(page)

  const isNarrowed = Boolean(name || category || added)
  const filter: PatientFilesFilter | undefined = isNarrowed
    ? { category, name: name || undefined, uploadedFrom: added?.from }
    : undefined

  return {
    ...view,
    filter,
    isFiltered: isNarrowed || source !== undefined,
    page: isTyping ? pageAtRest : page,
    setPage,
    change: (part: Partial<FilesView>) => {
      setView({ ...view, ...part })
      setPage(1)
    },
  }
}
