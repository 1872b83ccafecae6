import { useRouter } from '@tanstack/react-router'

/** `/visits` for `/visits/12/session`. */
const listAbove = (path: string) => /^\/[^/]+(?=\/)/.exec(path)?.[0] ?? '/'

/** One step back in the history, but never out of the product: where that would lead, the list above opens. */
export function useGoBack() {
  const { history } = useRouter()
  return () => (history.canGoBack() ? history.back() : history.push(listAbove(history.location.pathname)))
}
