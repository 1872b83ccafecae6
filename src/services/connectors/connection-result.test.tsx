import { QueryClientProvider } from '@tanstack/react-query'
import {
  createMemoryHistory,
  createRootRoute,
  createRoute,
  createRouter,
  RouterProvider,
} from '@tanstack/react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { fakeBackend } from '@/config/testing/fake-backend'
import { queryClient } from '@/config/queries/query-client'
import { setAccessToken } from '@/services/auth'
import { saveConnectorChatReturn, useConnectorChatEventStore } from './chat-return'
import { useDesktopConnectorClaim } from './desktop-connection'
import { useDriveAccessRequestStore } from './drive-access-request'
import type { Connector } from './records'

type Grant = { connector: string; state: string }

/** The desktop application on its home page, with a shell that hands over grants. */
async function openDesktopApp() {
  const listening = new Promise<(grant: Grant) => void>((resolve) => {
    const onConnectorClaim = (callback: (grant: Grant) => void) => {
      resolve(callback)
      return () => {}
    }
    Object.assign(window, { desktopBridge: { onConnectorClaim } })
  })

  const rootRoute = createRootRoute({
    component: function Claims() {
      useDesktopConnectorClaim()
      return null
    },
  })
  const pages = ['/', '/chat', '/settings/connections'].map((path) =>
    createRoute({ path, getParentRoute: () => rootRoute }),
  )
  const router = createRouter({ routeTree: rootRoute.addChildren(pages), history: createMemoryHistory() })
  await render(
    <QueryClientProvider client={queryClient}>
      <RouterProvider router={router} />
    </QueryClientProvider>,
  )
  return { handOver: await listening, address: () => router.state.location.href }
}

const connected = (connector: Connector) => ({
  data: {
    connector,
    provider: 'google',
    status: 'connected',
    last_used_at: null,
    granted_scopes: ['https://www.googleapis.com/auth/drive.file'],
  },
})

beforeEach(() => {
  sessionStorage.clear()
  setAccessToken('token')
  useConnectorChatEventStore.getState().clear()
  useDriveAccessRequestStore.getState().take()
})

test('a grant handed over twice is claimed once and leads to the settings, where files are picked', async () => {
  const requests = fakeBackend(() => connected('google_drive'))
  const { handOver, address } = await openDesktopApp()

  handOver({ connector: 'google_calendar', state: 'not for us' })
  handOver({ connector: 'google_drive', state: 's1' })
  handOver({ connector: 'google_drive', state: 's1' })

  await vi.waitFor(() => expect(address()).toBe('/settings/connections?connector=google_drive'))
  expect(requests).toEqual([{ on: 'POST connectors/google_drive/claim', body: { state: 's1' } }])
  expect(useDriveAccessRequestStore.getState().take()).toBe(true)
})

test('a chat that asked for the connection gets it back and is told', async () => {
  fakeBackend(() => connected('google_drive'))
  saveConnectorChatReturn(7, 'google_drive')
  const { handOver, address } = await openDesktopApp()
  handOver({ connector: 'google_drive', state: 's2' })

  await vi.waitFor(() => expect(address()).toBe('/chat?chatId=7'))
  expect(useConnectorChatEventStore.getState().pending).toEqual({
    chatId: 7,
    event: { kind: 'connector_connected', connector: 'google_drive' },
    pickDriveFilesFirst: true,
  })
})

test('a chat that asked for another connection, or long ago, stays where it is', async () => {
  fakeBackend(() => connected('gmail'))
  saveConnectorChatReturn(7, 'dropbox')
  const { handOver, address } = await openDesktopApp()
  handOver({ connector: 'gmail', state: 's3' })
  await vi.waitFor(() => expect(address()).toBe('/settings/connections?connector=gmail'))

  const askedAt = Date.now() - 11 * 60_000
  const askedLongAgo = JSON.stringify({ chatId: 7, connector: 'gmail', savedAt: askedAt })
  sessionStorage.setItem('connectors:chat-return', askedLongAgo)
  handOver({ connector: 'gmail', state: 's4' })
  await vi.waitFor(() => expect(sessionStorage.getItem('connectors:chat-return')).toBeNull())
  expect(useConnectorChatEventStore.getState().pending).toBeNull()
})
