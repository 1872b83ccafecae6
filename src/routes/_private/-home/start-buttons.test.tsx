import {
  createMemoryHistory,
  createRootRoute,
  createRouter,
  RouterContextProvider,
} from '@tanstack/react-router'
import { afterEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { SessionStartProvider } from '@/components/start-session/session-start'
import { StartNewSessionMenu } from '@/components/start-session/start-new-session-menu'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { standIn } from '@/config/testing/stand-in'
import { markSignedIn, getAuthStoreState } from '@/services/auth'
import type { CalendarEvent } from '@/services/google-calendar'
import { userQueries } from '@/services/users'
import { storedUser } from '@/services/users/user-fixture'
import type { Visit } from '@/services/visits'
import { NextSessionActions } from './next-session-actions'

const NOW = new Date('2031-05-04T09:00:00Z')
const event = standIn<CalendarEvent>({ id: 'e7', startAt: NOW.toISOString(), meetUrl: null })
const visit = standIn<Visit>({
  id: 7,
  status: 'pending',
  startDate: NOW.toISOString(),
  transcriptionPipeline: null,
  visitType: null,
})

const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })

afterEach(() => {
  getAuthStoreState().clearAuthenticated()
  queryClient.clear()
})

test.each([
  { role: 'clinician', buttons: ['Start session', 'Start session', 'Add notes', 'Start session'] },
  { role: 'it_admin', buttons: [] },
])('in the role $role the start buttons are $buttons', async ({ role, buttons }) => {
  fakeBackend(({ on }) =>
    on === 'GET me' ? { data: storedUser({ team_kind: 'clinic', team_role: role }) } : { data: null },
  )
  markSignedIn()
  await queryClient.fetchQuery(userQueries.me)
  await render(
    <RouterContextProvider router={router}>
      <SessionStartProvider>
        <StartNewSessionMenu />
        <NextSessionActions appointment={{ kind: 'visit', state: 'imminent', visit }} now={NOW} />
        <NextSessionActions appointment={{ kind: 'event', state: 'imminent', event }} now={NOW} />
      </SessionStartProvider>
    </RouterContextProvider>,
    inApp,
  )
  const names = page
    .getByRole('button')
    .elements()
    .map(({ textContent }) => textContent)
  expect(names).toEqual(buttons)
})
