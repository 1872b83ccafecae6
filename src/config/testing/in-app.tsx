import { QueryClientProvider } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { queryClient } from '../queries/query-client'

/** For tests: `renderHook(useSomething, inApp)` runs a hook as the screens do, on the query cache. */
export const inApp = {
  wrapper: ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  ),
}
