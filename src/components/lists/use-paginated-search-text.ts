import { useNavigate, useSearch } from '@tanstack/react-router'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useDebouncedValue } from '@/hooks/use-debounced-value'

/** The lists that are searched by a text in their address. */
export type SearchedRoute = '/_private/visits' | '/_private/patients'

const SEARCH_TEXT_DEBOUNCE_MS = 300

/** What a list is searched by. Each change leads to its first page. */
export function usePaginatedSearchText(route: SearchedRoute) {
  const { searchText = '', page } = useSearch({ from: route })
  const navigate = useNavigate()
  const setPaginatedSearchText = (text: string) =>
    void navigate({
      to: '.',
      search: (search) => ({ ...search, page: 1, searchText: text || undefined }),
      // Back leads to the page where the search began, not to each of its words.
      replace: page === 1,
      resetScroll: false,
    })
  return { searchText, setPaginatedSearchText }
}

/**
 * What stands in the search field. The address follows once the text has rested: each of its changes draws the whole
 * page anew, and on a slow computer the next letters would wait for that.
 */
export function useTypedSearchText(route: SearchedRoute) {
  const { searchText: given, setPaginatedSearchText } = usePaginatedSearchText(route)
  const [typed, setTyped] = useState(given)
  // Texts on their way into the address: when they arrive, they must not take back newer ones.
  const written = useRef<string[]>([])

  useEffect(() => {
    const arrived = written.current.indexOf(given)
    if (arrived < 0) setTyped(given)
    written.current = written.current.slice(arrived + 1)
  }, [given])

  const rested = useDebouncedValue(typed, SEARCH_TEXT_DEBOUNCE_MS)
  const write = useEffectEvent((text: string) => {
    if (text === (written.current.at(-1) ?? given)) return
    written.current.push(text)
    setPaginatedSearchText(text)
  })
  useEffect(() => write(rested), [rested])

  return [typed, setTyped] as const
}
