import { useNavigate, useSearch } from '@tanstack/react-router'
import { useEffect, useRef, useState } from 'react'
import { useDebouncedValue } from '@/hooks/use-debounced-value'

/** The lists that are searched by a text in their address. */
export type SearchedRoute = '/_private/visits' | '/_private/patients'

const SEARCH_TEXT_DEBOUNCE_MS = 300

/**
 * What is typed stands in the address at once and asks the backend once it has rested. Typing leads to the first
 * page; until the text rests, `debouncedPage` stays where it was, so that no page of the old search is fetched.
 */
export function usePaginatedSearchText(route: SearchedRoute) {
  const { searchText: given = '', page } = useSearch({ from: route })
  const navigate = useNavigate()
  const [searchText, setSearchText] = useState(given)
  // Texts on their way into the address: it follows the keys a little later, and must not take back newer ones.
  const written = useRef<string[]>([])

  useEffect(() => {
    const arrived = written.current.indexOf(given)
    if (arrived < 0) setSearchText(given)
    written.current = written.current.slice(arrived + 1)
  }, [given])

  function setPaginatedSearchText(text: string) {
    written.current.push(text)
    setSearchText(text)
    void navigate({
      to: '.',
      search: (search) => ({ ...search, page: 1, searchText: text || undefined }),
      // Back leads to the page where the search began, not to each of its letters.
      replace: page === 1,
      resetScroll: false,
    })
  }

  const debouncedSearchText = useDebouncedValue(searchText, SEARCH_TEXT_DEBOUNCE_MS)
  const isTyping = [searchText, given].some((text) => text !== debouncedSearchText)
  const [atRest, setAtRest] = useState({ text: searchText, page })
  if (!isTyping && (atRest.page !== page || atRest.text !== searchText)) setAtRest({ text: searchText, page })
  const pageWhileTyping = debouncedSearchText === atRest.text ? atRest.page : 1

  return {
    searchText,
    debouncedSearchText,
    debouncedPage: isTyping ? pageWhileTyping : page,
    setPaginatedSearchText,
  }
}
