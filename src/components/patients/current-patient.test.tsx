import { QueryClientProvider } from '@tanstack/react-query'
import {
  createMemoryHistory,
  createRootRoute,
  createRoute,
  createRouter,
  RouterContextProvider,
} from '@tanstack/react-router'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { fakeBackend } from '@/config/testing/fake-backend'
import { queryClient } from '@/config/queries/query-client'
import { visitKeys } from '@/services/visits'
import { useCurrentPatientId, useIsAssistantPanelRoute } from './current-patient'

const rootRoute = createRootRoute()
const routeTree = rootRoute.addChildren([createRoute({ getParentRoute: () => rootRoute, path: '$' })])

test.each<{ path: string; patientId: number | null | undefined; hasPanel: boolean }>([
  { path: '/patients', patientId: null, hasPanel: true },
  { path: '/patients/7/files', patientId: 7, hasPanel: true },
  { path: '/visits/5/session', patientId: 9, hasPanel: true },
  { path: '/visits/6', patientId: null, hasPanel: true },
  { path: '/visits/8', patientId: undefined, hasPanel: true },
  { path: '/patientsx', patientId: null, hasPanel: false },
  { path: '/chat', patientId: null, hasPanel: false },
])('$path is about patient $patientId', async ({ path, patientId, hasPanel }) => {
  queryClient.setQueryData(visitKeys.detail(5), { patientId: 9, patient: { id: 9 } })
  queryClient.setQueryData(visitKeys.detail(6), { patientId: 9, patient: null })
  fakeBackend(() => new Promise(() => {}))
  const router = createRouter({ routeTree, history: createMemoryHistory({ initialEntries: [path] }) })
  const { result } = await renderHook(
    () => ({ patientId: useCurrentPatientId(), hasPanel: useIsAssistantPanelRoute() }),
    {
      wrapper: ({ children }) => (
        <QueryClientProvider client={queryClient}>
          <RouterContextProvider router={router}>{children}</RouterContextProvider>
        </QueryClientProvider>
      ),
    },
  )
  expect(result.current).toEqual({ patientId, hasPanel })
})
